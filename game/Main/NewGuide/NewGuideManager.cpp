// Plays the steps of the stages, one after the other. It lives on the city and ends with it; under a battle
// its frames wait, and it goes on where it was. Nobody is ever locked in: when a step gets nowhere, the lord
// is left to play by himself until his next login.
#include <map>

#include "game/Common/finger.h"
#include "game/Common/home.h"
#include "game/Main/NewGuide/NewGuideLayer.h"
#include "game/Main/NewGuide/doors.h"
#include "game/Main/NewGuide/stages.h"
#include "game/Session/session.h"

using namespace engine;

namespace tutorial {

namespace {

constexpr int guideTag = 999999;
constexpr int mostTaps = 3;     ///< on one widget, without getting any further
constexpr double patience = 10; ///< seconds with nothing to point at
constexpr double afterTap = .3; ///< seconds in which the same widget is not offered again

/// A new level may be celebrated at any time, over whatever the step means.
const std::string levelUp = "HeroUpGrade", levelUpButton = "HeroUpGrade/Button_return";

class NewGuideManager : public NewGuideLayer {
public:
    NewGuideManager() { wantFrames(); }
    void UpdateNewGuideProcess(int next);

private:
    void begin(std::size_t number);
    void frame(double seconds) override;
    bool over() const;
    bool point();
    void tapped() override;
    void giveUp();
    void happened(SceneEvent event) override;

    Enum_NewGuide_Type stage = Enum_NewGuide_Type_1;
    Steps steps;
    std::size_t current = 0;
    Life stepLife;
    std::string way;                 ///< on which the finger is
    std::map<std::string, int> taps; ///< in this step, by way
    double lost = 0, resting = 0;    ///< seconds
    bool givenUp = false;
};

void NewGuideManager::UpdateNewGuideProcess(int next) {
    if (next > Enum_NewGuide_Type_15) return remove();
    stage = Enum_NewGuide_Type(next);
    steps = stepsOf(stage);
    begin(0);
}

void NewGuideManager::begin(std::size_t number) {
    stepLife.restart();
    DeleteGuideIcon();
    taps.clear();
    lost = resting = 0;
    if (number == steps.size()) return UpdateNewGuideProcess(stage + 1);
    current = number;
    setDusk(!steps[current].bright);
    // A copy, since what is done at once goes on into the next stage.
    if (auto play = steps[current].play) play(stepLife, stepLife.guard([this] { begin(current + 1); }));
}

void NewGuideManager::frame(double seconds) {
    // What the server pushes comes before its reply: a step that looked now would miss the reply's popup.
    if (waiting()) return DeleteGuideIcon();
    if (over()) return begin(current + 1);
    if ((resting -= seconds) > 0) return;

    bool pointing = point();
    bool endsByItself = !steps[current].until && !steps[current].once;
    lost = pointing || endsByItself ? 0 : lost + seconds;
    if (lost > patience || (pointing && taps.contains(way) && taps[way] >= mostTaps)) giveUp();
}

bool NewGuideManager::over() const {
    const Step& step = steps[current];
    bool reached =
        step.once ? taps.contains(step.ways.front())
                  : (step.until && step.until()) || (step.reports && GetCurServerProcess() > stage);
    return reached && !shown(levelUp);
}

bool NewGuideManager::point() {
    const Step& step = steps[current];
    auto tryWay = [this](const std::string& path) { return findShown(*parent(), way = path); };
    Node* widget = nullptr;
    if (shown(levelUp))
        widget = tryWay(levelUpButton);
    else
        for (auto path = step.ways.begin(); !widget && path != step.ways.end(); ++path)
            widget = tryWay(*path);
    if (widget) return AddGuideIcon(*widget, !step.instead || way == levelUpButton);
    DeleteGuideIcon();
    return false;
}

void NewGuideManager::tapped() {
    resting = afterTap;
    if (way == levelUpButton) return;
    ++taps[way];
    if (steps[current].reports) PostPacket(stepLife, stage);
    callBack(steps[current].instead);
}

void NewGuideManager::giveUp() {
    stepLife.restart();
    wantFrames(false);
    visible = false;
    givenUp = true;
    Session::current().data.OPEN_GUIDE = false; // his battles are ordinary ones now
}

void NewGuideManager::happened(SceneEvent event) {
    NewGuideLayer::happened(event);
    if (event != SceneEvent::Cleanup) return;
    stepLife.restart();
    if (givenUp) Session::current().data.OPEN_GUIDE = true;
}

} // namespace

void CreateNewGuideManager(HomeScene& home) {
    if (home.kind != HomeScene::Kind::City || home.child(guideTag) || !GetBGuide()) return;
    if (auto* manager = showScreen<NewGuideManager>(guideTag))
        manager->UpdateNewGuideProcess(GetCurServerProcess());
}

} // namespace tutorial
