// Teams attack a region that is covered by fog from wherever they are. They do not walk there.
#include "game/Main/CountryWar/MistyManager.h"

#include <fmt/format.h>

#include "game/Common/popup.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Main/CountryWar/operations.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/Network/packet/war.h"

using namespace engine;

namespace war {

namespace {

constexpr int dialogTag = 100;
constexpr double fadeSeconds = .8;
constexpr TipId fogIsGone(1503);
/// The picture of this reward is shown at twice the scale of the others.
constexpr ImageId smallReward(5);

/// The dialog with the defenders of a region, and the lord's teams to send against them.
class MistyLayer : public Popup {
public:
    MistyLayer(Life& opener, CountryWarScene& map, FogId region, const MistyCity& defender)
        : Popup(opener, "Image/CountryWarMistyLayer.json", "Image_Window", "Button_Return"),
          map(map),
          teams(map.state.teams),
          region(region) {
        showDefender(defender);
        for (TeamId team; exists(team); ++team.value) {
            onTap(fmt::format("Image_Teamer{}", team.value + 1), [this, team] { toggle(team); }); // {} = 1..4
            choose(team, canGo(team) && teams.record(team).CellTime < 0);
            showTeam(team);
        }
        life.keep(teams.changed.listen([this](TeamId team) { showTeam(team); }));
        onTap("Button_Attack", [this] { attack(); });
    }

private:
    void showDefender(const MistyCity& defender) {
        View monster = subview("Image_Monster");
        monster.setIcon("Image_Head", defender.general);
        monster.setText("Label_Name", defender.name, 240);
        monster.setText("Label_Level", fmt::format("Lv.{}", defender.level));
        monster.widget<LoadingBar>("ProgressBar_Blood").percent =
            GetBloodPercend(defender.curHP, defender.maxHP);
        monster.setText("Label_CurBlood", fmt::format("{}/{}", defender.curHP, defender.maxHP));
        setText("Label_MonsterNum", fmt::format("剩余队伍数量 : {}", map.state.fog(region).MonsterNums));
    }

    bool canGo(TeamId team) const {
        return std::ranges::count(teams.GetCurStateRole(), team) && !teams.inBloodWar(team);
    }

    void showTeam(TeamId team) {
        View head = subview(fmt::format("Image_Teamer{}", team.value + 1)); // {} = 1..4
        head.node().visible = teams.has(team);
        if (teams.has(team)) showTeamHead(head, teams.record(team));
        if (!canGo(team)) choose(team, false);
    }

    void choose(TeamId team, bool chosen) {
        std::erase(SelectTab, team);
        if (chosen) SelectTab.push_back(team);
        setShown(fmt::format("Image_SelectFrame_{}", team.value + 1), chosen); // {} = 1..4
    }

    void toggle(TeamId team) {
        choose(team, canGo(team) && !std::ranges::count(SelectTab, team));
        if (!canGo(team)) showWhyUnfit(teams.record(team));
    }

    void attack() {
        if (SelectTab.empty()) return createTimeLayer("请选择出战队伍");
        setEnabled("Button_Attack", false);
        for (TeamId team : SelectTab) teams.SetAttackMistyIndex(team, region);
        auto answered = [this](MistyWarResult result) {
            if (result == MistyWarResult::Success) {
                ToFogGuanZhan(map, map.state.fog(region).centre(), region);
                remove();
            } else if (result == MistyWarResult::Over || result == MistyWarResult::Mismatch) {
                createTimeLayer(result == MistyWarResult::Over ? "该城市战斗已结束" : "没有队伍可出战");
                setEnabled("Button_Attack", true);
            }
        };
        Packet_CountryWarBeginMistyWar.ask(life, {region, SelectTab}, answered, closeIfConnectionLost());
    }

    CountryWarScene& map;
    Teams& teams;
    const FogId region;
    std::vector<TeamId> SelectTab; ///< in the order of selection
};

/// Clouds that are lifted fade out if they are on the screen, and vanish at once otherwise.
void showClouds(Node& clouds, bool covered) {
    clouds.stopActions();
    if (!covered && clouds.visible && clouds.onStage())
        return clouds.run(sequence(fadeOut(fadeSeconds), call([&clouds] { clouds.visible = false; })));
    clouds.visible = covered;
    clouds.opacity = 255;
}

std::unique_ptr<Node> marksOf(const FogLook& look) {
    auto made = look.marked ? Layout::load("MistyMarks") : nullptr;
    if (!made) return nullptr;
    made->position = placeOf(look.centre());
    View marks(*made);
    auto reward = table("misty").getDataById(look.MistyIndex).id<ImageId>("ResIcon");
    marks.setPicture("spReward", picture(reward));
    if (reward == smallReward) marks.widget("spReward").scale = {.7f, .7f};
    marks.widget<LoadingBar>("Blood_LoadingBarBack").percent = GetBloodPercend(look.MonsterBlood, 100);
    marks.setShown("spAttack", !look.WaitLock);
    marks.setShown("spUnlock", look.WaitLock);
    return made;
}

} // namespace

void showFog(Terrain& terrain, FogId region, const FogLook& look) {
    if (Node* clouds = terrain.clouds(region)) showClouds(*clouds, look.covered());
    terrain.mark(region, marksOf(look));
}

void Fun_InitMistyInfoLayer(CountryWarScene& map, Life& life, FogId region) {
    Packet_CountryMistyCityInfo.ask(life, {region}, [&map, &life, region](const MistyCity& answer) {
        CityId centre = map.state.fog(region).centre();
        switch (answer.state) {
            case MistyCityState::Lock: showPopup<MistyLayer>(life, dialogTag, map, region, answer); break;
            case MistyCityState::Fight: ToFogGuanZhan(map, centre, region); break;
            case MistyCityState::WaitUnlock:
                ShowCommonTips(fogIsGone, {GetCityNameByCityID(centre)});
                [[fallthrough]];
            case MistyCityState::Unlock: map.state.Fun_UnlockMistyCity(region);
        }
    });
}

} // namespace war
