// The ranking lists, and the cards of listed players.
#include "game/Main/RankList/doors.h"
#include "tools/picture/shots.h"

namespace ranking {

static const Shots shots{
    {"ranking",
     [](PlayedGame& game) { game.enter(), ranking::ShowRankList(RANKING_LIST_ATHLETICS), game.pass(.4); }},
    {"ranking-card",
     [](PlayedGame& game) { playTo("ranking", game), game.tap("ListView_Rank/1/Image_Click"); }},
    {"ranking-power",
     [](PlayedGame& game) {
         playTo("ranking", game), game.tap("Button_1"), game.tap("ListView_Rank/1/Image_Click");
     }},
};

} // namespace ranking
