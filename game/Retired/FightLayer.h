// The older HUD of a battle: five portraits, each with a life bar, an engine bar and a button; a countdown,
// three counters, treasure boxes and two switches. It does not listen to the battle: its scene passes it the
// values.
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

    /// The first call for a fighter gives him the next portrait. Values outside 0 to 100 percent are ignored.
    void SetFightHp(fight::FightPos key, float percent, std::string_view headImage = {});
    void SetFightPower(fight::FightPos key, float percent, std::string_view headImage = {});

    void SetFightTitleAround(std::string_view text) { setText("Image_51", text); }
    void SetFightTitleMoney(std::string_view text) { setText("Image_8", text); }
    void SetFightTitleBox(int count);

    /// Starts a countdown, which ends the battle one second after it has reached 0.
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
    std::vector<fight::FightPos> keys; ///< the fighters, in the order of their cards
    int secondsLeft = 0, boxesShown = 0, nextBox = 1;
    engine::Timer countdown;
};

} // namespace retired
