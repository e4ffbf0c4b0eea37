// A card is a fighter's portrait with his bars and his button. Cards are numbered from 1, like their widgets.
#include "game/Retired/FightLayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Fight/Battle.h"
#include "game/Rules/things.h"

using namespace engine;

namespace retired {
namespace {

constexpr int cards = fight::MaxTeamPlayCount;
constexpr float headY = 105;
/// The x coordinates of the portraits, by the number of cards shown.
constexpr float headX[cards][cards]{
    {350}, {525, 175}, {525, 350, 175}, {620, 445, 255, 80}, {620, 485, 350, 215, 80}};

} // namespace

FightLayer::FightLayer(fight::Battle& battle, std::function<void()> pause)
    : Screen("FightLayer"), battle(battle) {
    widget<CheckBox>("CheckBox_10").onChange = [&battle](bool on) { battle.SetFightAuto(on); };
    onTap("CheckBox_Pause", std::move(pause));
    for (int card = 1; card <= cards; ++card)
        View(action(card)).onTap([this, card] { FightSkillBtnClick(card); }, false);
}

// {} = 1..5
View FightLayer::head(int card) const { return View(widget(fmt::format("Image_Icon_0{}", card))); }
// {} = 1..5
Node& FightLayer::action(int card) const { return widget(fmt::format("Image_Action_0{}", card)); }

/// The card of a fighter. A new fighter gets the next card. Returns 0 if there is no card left or `percent`
/// is invalid.
int FightLayer::cardOf(fight::FightPos key, float percent, std::string_view headImage) {
    int card = int(std::ranges::find(keys, key) - keys.begin()) + 1;
    if (percent < 0 || percent > 100 || card > cards) return 0;
    if (card > std::ssize(keys)) {
        keys.push_back(key);
        head(card).node().visible = true;
        for (int one = 1; one <= card; ++one) head(one).node().position = {headX[card - 1][one - 1], headY};
    }
    if (!headImage.empty()) head(card).setPicture("Image_head", headImage);
    return card;
}

void FightLayer::SetFightHp(fight::FightPos key, float percent, std::string_view headImage) {
    int card = cardOf(key, percent, headImage);
    if (!card) return;
    widget<LoadingBar>(fmt::format("ProgressBar_Hp_0{}", card)).percent = percent; // {} = 1..5
    if (percent > 0) return;
    head(card).setGrey("Image_head", true);
    SetFightPower(key, 0);
}

void FightLayer::SetFightPower(fight::FightPos key, float percent, std::string_view headImage) {
    int card = cardOf(key, percent, headImage);
    if (!card) return;
    widget<LoadingBar>(fmt::format("ProgressBar_Power_0{}", card)).percent = percent; // {} = 1..5
    setReady(card, percent == 100);
}

void FightLayer::setReady(int card, bool ready) {
    if (std::exchange(action(card).visible, ready) == ready) return;
    std::string pulse = fmt::format("Animation0{}", card);
    if (ready)
        layout->play(pulse);
    else
        layout->stop(pulse);
}

void FightLayer::FightSkillBtnClick(int card) {
    fight::FightPos key = keys.at(std::size_t(card - 1));
    if (!battle.record.IsPKScene() && battle.CanUseEngineSkill(key)) battle.UseEngineSkill(key);
}

void FightLayer::SetFightDelayTime(int seconds) {
    if (seconds < 0) return;
    secondsLeft = seconds;
    setText("Image_7", minutesAndSeconds(seconds));
    if (countdown.running()) return;
    countdown = Stage::current().scheduler.every(1, [this] {
        if (secondsLeft > 0) return SetFightDelayTime(secondsLeft - 1);
        StopFightDelayTime();
        battle.OnTimeOver();
    });
}

void FightLayer::SetFightTitleBox(int count) { setNumber("Image_9", boxesShown = count); }

void FightLayer::AddBox(Vec point, ItemId item) {
    constexpr float aside = 50, drop = 50, bounce = 25;
    Node& box = widget("Panel_boxes").add(Layout::load("FightLayerBox"));
    box.position = point;
    ++nextBox;
    View view(box);
    view.widget("Image_light").run(forever(rotateBy(4, 360)));
    view.widget("Image_light").run(forever(sequence(scaleTo(2, .5f), scaleTo(2, 1))));
    box.run(jumpBy(.5, {clientDice().roll(0, 1) ? aside : -aside, -drop}, bounce, 2));
    view.onTap("Button_box", [this, view, item] {
        if (std::string_view icon = infoOf(item).picture; !icon.empty()) {
            view.setPicture("Image_item", icon);
            view.setShown("Image_item", true);
            view.setShown("Image_light", false);
            view.setShown("Button_box", false);
        }
        fly(view.node());
    });
}

void FightLayer::TakeAllBox() {
    for (auto& box : widget("Panel_boxes").children()) fly(*box);
}

void FightLayer::fly(Node& box) {
    constexpr float margin = 50;
    Rect screen = Stage::current().visibleArea();
    Vec corner{screen.x + screen.width - margin, screen.y + screen.height - margin};
    box.stopActions();
    box.run(sequence(scaleTo(.05, 1.2f), wait(.2), moveTo(.5, corner), scaleTo(.5, 0),
                     call([this] { SetFightTitleBox(std::min(boxesShown + 1, nextBox)); }), removeSelf()));
}

} // namespace retired
