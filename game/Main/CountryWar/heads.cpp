// A team's prison time is in its record, but the end of its contract is in a separate cache.
#include "game/Main/CountryWar/heads.h"

#include <fmt/format.h>

#include "game/Rules/say.h"

using namespace engine;

namespace war {

static bool expired(const TeamRecord& team) {
    return server_CountryWarTeamLifeDB->GetTeamLife(team.TeamIndex);
}
static bool jailed(const TeamRecord& team) { return team.CellTime >= 0; }

Icon teamIcon(const TeamRecord& team) {
    return team.TeamIndex == TeamId(0) ? Icon(team.TeamFace) : Icon(team.TeamRes);
}

void showTeamHead(View head, const TeamRecord& team) {
    head.setIcon("Image_Head", teamIcon(team));
    head.setGrey("Image_Head", jailed(team));
    head.setText("Label_Level", fmt::format("Lv{}", team.TeamLevel));
    head.widget<LoadingBar>("ProgressBar_Blood").percent =
        GetBloodPercend(team.TeamBloodCur, team.TeamBloodMax);
    head.setShown("Image_LifeEnd", expired(team));
    head.setShown("Image_Cell", jailed(team));
}

void showWhyUnfit(const TeamRecord& team) {
    createTimeLayer(expired(team) ? "已过期,无法出战" : jailed(team) ? "牢狱中,无法出战" : "队伍无法出战");
}

} // namespace war
