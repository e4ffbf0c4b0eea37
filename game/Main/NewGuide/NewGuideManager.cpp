// Plays the steps of the tutorial's stages one after the other. The tutorial is a node of the city: it pauses
// during battles and stops when the city is closed. If a step makes no progress, the tutorial stops until the
// next login, so that nobody gets stuck.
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
constexpr int mostTaps = 3;     ///< taps on one widget without progress, before the tutorial gives up
constexpr double patience = 10; ///< seconds with nothing to point at, before the tutorial gives up
constexpr double afterTap = .3; ///< seconds for which the finger is hidden after a tap

/// The level-up popup can open at any time, in front of the step's widget. The finger then points at its
/// button.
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
    void onSceneEvent(SceneEvent event) override;

    Enum_NewGuide_Type stage = Enum_NewGuide_Type_1;
    Steps steps;
    std::size_t current = 0;
    Life stepLife;
    std::string currentPath;             ///< path of the widget that the finger points at
    std::map<std::string, int> taps;     ///< taps in this step, by path
    double searching = 0, pauseLeft = 0; ///< seconds without a target; seconds until the finger can return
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
    searching = pauseLeft = 0;
    if (number == steps.size()) return UpdateNewGuideProcess(stage + 1);
    current = number;
    setDusk(!steps[current].bright);
    // Copied, because `steps` is replaced if this call finishes the stage at once.
    if (auto play = steps[current].play) play(stepLife, stepLife.guard([this] { begin(current + 1); }));
}

void NewGuideManager::frame(double seconds) {
    // Pushes arrive before the reply to a request. If the step were checked between them, it could end before
    // the reply opens its popup.
    if (waiting()) return DeleteGuideIcon();
    if (over()) return begin(current + 1);
    if ((pauseLeft -= seconds) > 0) return;

    bool pointing = point();
    bool endsByItself = !steps[current].until && !steps[current].once;
    searching = pointing || endsByItself ? 0 : searching + seconds;
    if (searching > patience || (pointing && taps.contains(currentPath) && taps[currentPath] >= mostTaps))
        giveUp();
}

bool NewGuideManager::over() const {
    const Step& step = steps[current];
    bool reached =
        step.once ? taps.contains(step.paths.front())
                  : (step.until && step.until()) || (step.reports && GetCurServerProcess() > stage);
    return reached && !shown(levelUp);
}

bool NewGuideManager::point() {
    const Step& step = steps[current];
    auto tryPath = [this](const std::string& path) { return findShown(*parent(), currentPath = path); };
    Node* widget = nullptr;
    if (shown(levelUp))
        widget = tryPath(levelUpButton);
    else
        for (auto path = step.paths.begin(); !widget && path != step.paths.end(); ++path)
            widget = tryPath(*path);
    if (widget) return AddGuideIcon(*widget, !step.instead || currentPath == levelUpButton);
    DeleteGuideIcon();
    return false;
}

void NewGuideManager::tapped() {
    pauseLeft = afterTap;
    if (currentPath == levelUpButton) return;
    ++taps[currentPath];
    if (steps[current].reports) PostPacket(stepLife, stage);
    callBack(steps[current].instead);
}

void NewGuideManager::giveUp() {
    stepLife.restart();
    wantFrames(false);
    visible = false;
    givenUp = true;
    Session::current().data.OPEN_GUIDE = false; // from now on the lord's battles are ordinary ones
}

void NewGuideManager::onSceneEvent(SceneEvent event) {
    NewGuideLayer::onSceneEvent(event);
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
