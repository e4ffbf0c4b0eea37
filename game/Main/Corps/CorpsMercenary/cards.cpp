// Teams face right, as in battle: the general at position 1 is the rightmost.
#include "game/Main/Corps/CorpsMercenary/cards.h"

#include <fmt/format.h>

#include "game/Common/icons.h"
#include "game/Common/widgets.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"

namespace legion {

void showLeader(View card, const MercenaryRecord& team) {
    constexpr float nameRoom = 160, powerRoom = 100;
    Icon head(team.iconID);
    head.level = fmt::format("Lv.{}", team.level);
    card.setIcon("Image_heroIcon", head);
    card.setText("Label_name", team.name, nameRoom);
    card.setText("Label_power", std::to_string(team.power), powerRoom);
}

void showTeam(View place, const std::vector<RankMatrixEntry>& team) {
    constexpr int positions = 6;
    for (int position = 1; position <= positions; ++position) {
        const RankMatrixEntry& general = nthOrEmpty(team, position);
        if (!general.FaceID) continue;
        Icon head(general.FaceID);
        head.stars = general.Star;
        place.setIcon(fmt::format("Image_hero{}", position), head); // {} = 1..6
    }
}

void showRebate(View badge, Count rebate) {
    badge.node().visible = rebate < fullPrice;
    setCaption(badge.node(), fmt::format("{}折", double(rebate) / 100));
}

} // namespace legion
