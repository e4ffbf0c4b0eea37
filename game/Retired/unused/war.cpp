#include "game/Retired/unused/war.h"

#include "engine/sprite.h"
#include "game/Common/figures.h"
#include "game/Main/CountryWar/CountryWarData.h"
#include "game/Retired/unused/AtkCityManager.h"
#include "game/Rules/things.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace war {

static std::int64_t lordsFigure() { return GetGeneralResId(server_mainDB->nModeID); }

std::vector<TeamId> GetStateRole(const Teams& teams, PlayerState state) {
    auto found = teams.all();
    std::erase_if(found, [&](TeamId team) { return teams.GetState(team) != state; });
    return found;
}

std::vector<TeamId> GetBloodWarOrDefenseRole(const Teams& teams, CityId city) {
    static constexpr PlayerState callable[] = {E_PlayerState_Free, E_PlayerState_Move,   E_PlayerState_Fight,
                                               E_PlayerState_CWar, E_PlayerState_Battle, E_PlayerState_Rest};
    auto found = teams.all();
    std::erase_if(found, [&](TeamId team) {
        return teams.GetCurNode(team) == city || !std::ranges::count(callable, teams.GetState(team));
    });
    return found;
}

int GetTeamCount(const Teams& teams) {
    int count = 0;
    while (teams.has(TeamId(count + 1))) ++count;
    return count;
}

void PlayAnimateBySiege(Figure& town, bool shown) {
    constexpr int tag = 100 + COUNTRYWAR_CITY_SIEGE;
    town.removeChild(tag);
    if (shown) town.replaceChild(effect(cityEffects, "Animation5"), tag);
}

Node& CreateExpeDition(Node& parent, const ExpeditionEvent& army) {
    constexpr int firstArmy = 2999;
    auto image = table("expendition").getDataById(army.Index).id<ImageId>("AResImgID");
    Sprite& made = parent.replaceChild(std::make_unique<Sprite>(picture(image)), firstArmy + army.Index);
    made.position = placeOf(army.CityID) + Vec{2 * float(army.Index) - 50, 50};
    return made;
}

void RoleForWardToCity(Figure& figure, CityId from, CityId to, std::function<void()> done) {
    auto step = [walk = Walk(from, {to})](Node& node, float part) {
        Walk now = walk;
        now.advance(part * walk.steps().back().time);
        node.position = now.place();
        node.scale = {now.facesLeft() ? -teamScale : teamScale, teamScale};
    };
    figure.play(GetAniName_Res_ID(lordsFigure(), "Ani_run"));
    figure.run(sequence(tween(roadTime(from, to), step),
                        call([&figure] { figure.play(GetAniName_Res_ID(lordsFigure(), "Ani_stand")); }),
                        call(std::move(done))));
}

void CityEventByRoleForWardToCity(const std::vector<std::pair<CityId, CityId>>& marches, Node& layer) {
    constexpr int inFront = 1301;
    for (auto [from, to] : marches) {
        Figure& shadow = layer.add(CreatAnimateByResID(lordsFigure()), inFront, -1);
        shadow.position = placeOf(from);
        shadow.scale = {teamScale, teamScale};
        shadow.opacity = 150;
        RoleForWardToCity(shadow, from, to, [&shadow] { shadow.remove(); });
    }
}

void RunCreateCityAction(Node& node, std::function<void(int, int, bool)> batch, int total) {
    constexpr int size = 10;
    auto from = [=](int first) { batch(first, std::min(first + size - 1, total), first + size > total); };
    std::vector<Action> rest;
    for (int first = 1 + size; first <= total; first += size)
        rest.push_back(sequence(wait(.05), call([=] { from(first); })));
    node.stopActions();
    node.run(sequence(std::move(rest)));
    from(1);
}

CityId GetTunTianByCountry(COUNTRY_TYPE country) { return cityOfKingdom(country, 2); }

} // namespace war
