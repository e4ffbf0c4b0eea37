// The older HUD of a battle: five heads with life, engine and a button each, a countdown, three counters,
// boxes and two switches. It follows nothing by itself; its scene tells it every value.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "game/Common/screen.h"
#include "game/Fight/definitions.h"

namespace fight {
class Battle;
}

namespace retired {

class FightLayer : public Screen {
public:
    FightLayer(fight::Battle& battle, std::function<void()> pause);

    /// The first report of a fighter gives him the next head. Only 0 to 100 percent count.
    void SetFightHp(fight::FightPos key, float percent, std::string_view headImage = {});
    void SetFightPower(fight::FightPos key, float percent, std::string_view headImage = {});

    void SetFightTitleAround(std::string_view text) { setText("Image_51", text); }
    void SetFightTitleMoney(std::string_view text) { setText("Image_8", text); }
    void SetFightTitleBox(int count);

    /// Counts down from there, and gives the battle up a second after 0.
    void SetFightDelayTime(int seconds);
    void StopFightDelayTime() { countdown.cancel(); }

    void ShowFightLayer(bool shown) { visible = shown; }

    void AddBox(engine::Vec point, ItemId item);
    void TakeAllBox();

private:
    int cardOf(fight::FightPos key, float percent, std::string_view headImage);
    View head(int card) const;
    engine::Node& action(int card) const;
    void setReady(int card, bool ready);
    void FightSkillBtnClick(int card);
    void fly(engine::Node& box);

    fight::Battle& battle;
    std::vector<fight::FightPos> keys; ///< by card
    int secondsLeft = 0, boxesShown = 0, nextBox = 1;
    engine::Timer countdown;
};

} // namespace retired
