// The screen of the ranked contest: the lord's card, three rivals to challenge, and the challenges left
// today.
#pragma once

#include <functional>

#include "game/Base/kinds.h"
#include "game/Common/countdown.h"
#include "game/Common/screen.h"
#include "game/serverDB/arena.h"

namespace contest {

class CompetitionLayer : public Screen {
public:
    CompetitionLayer();

private:
    void wireButtons();
    void showLord();
    void showCost();
    void showChallenges();
    void showOpponents();
    void drawOpponent(View slot, const ContestOpponentRecord& opponent);
    void showOffer(View control, bool open);
    void coolDownFor(Count seconds);

    void challenge(const ContestOpponentRecord& opponent);
    void ShowUpTips(Count challengedRank);
    void offer(enumVIPFunction function, TipId question, std::function<void()> bought);

    Countdown coolDown;
};

} // namespace contest
