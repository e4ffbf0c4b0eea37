// Connects the playback, which times the events of the battle, with the field that draws them, and wires the
// buttons. The playback pauses while this screen is off the stage, and catches up afterwards.
#include "game/Main/CountryWar/AtkCity/AtkCityScene.h"

#include <fmt/format.h>

#include "game/Common/StackScene.h"
#include "game/Common/colors.h"
#include "game/Fight/doors.h"
#include "game/Main/CountryWar/AtkCity/dialogs.h"
#include "game/Main/CountryWar/AtkCity/field.h"
#include "game/Main/CountryWar/AtkCity/playback.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Main/CountryWar/operations.h"
#include "game/Network/packet/siege.h"
#include "game/Network/packet/war.h"
#include "game/Session/session.h"

using namespace engine;

namespace war {

namespace {

constexpr const char *battleIsOver = "当前激战已结束，不能观战",
                     *howToDuel = "回到地图，点击队伍头像开始单挑";
constexpr int resultTag = 1, armyListTag = 200;
constexpr double fogTeamsDelay = .1; ///< seconds to wait if the list of teams has not arrived yet

double now() { return Stage::current().scheduler.now(); }

COUNTRY_TYPE defenderOfWatch() {
    const auto& rounds = server_getCountryWarInfo->rounds;
    return rounds.empty() ? COUNTRY_TYPE() : fighterOf(rounds.front(), WarSide::Defenders).nCountry;
}

void ExitGuanZhan(WatchMode mode) {
    stopWatching(mode);
    server_getCountryWarInfo.edit().DeleteBufferData();
}

class AtkCityScene : public SiegeField {
public:
    AtkCityScene(CountryWarScene& map, CityId city, WatchMode mode, std::int64_t target,
                 std::vector<TeamId> teams)
        : SiegeField(city, defenderOfWatch()),
          map(map),
          city(city),
          mode(mode),
          target(target),
          heads(std::move(teams)) {
        wireButtons();
        followServer();
        followPlayback();
        UpdateWJHead();
        playback.advance(now());
        wantFrames();
    }

protected:
    void frame(double) override {
        if (std::exchange(roundsMissed, false)) {
            playback.resume(now());
            for (WarSide side : sides) showBlood(side, playback.blood(side));
        }
        playback.advance(now());
    }

    void onSceneEvent(SceneEvent event) override {
        SiegeField::onSceneEvent(event);
        if (event == SceneEvent::Exit) roundsMissed = true;
    }

private:
    void wireButtons() {
        onTap("btn_back", [this] { CloseAtkCityScene(); });
        onTap("btn_fight", [this] { ToWarFight(); });
        onTap("img_red", [this] { ToShowArmyInfo(WarSide::Attackers); });
        onTap("img_blue", [this] { ToShowArmyInfo(WarSide::Defenders); });
        onTap("btn_1", [this] { moveOn(E_CityEventState_Retreat); });
        onTap("btn_2", [this] { moveOn(E_CityEventState_Dart); });
        onTap("btn_3", [this] { ToTellSingleFihgt(); });
        onTap("btn_4", [this] {
            subview("btn_4").setColour("img_caption", kit::gold);
            replaceChild(CreateAvatarLayer(life, heads, city), layerAtkWarAvatar_Tag);
        });
    }

    void followServer() {
        server_countrywarResultDB.reset(); // drops the result of an earlier battle
        life.keep(server_countrywarResultDB.changed.listen([this](Change) {
            playback.resultArrived();
            showResult();
        }));

        life.keep(Session::current().network.reconnected.listen([this] { watchAgain(); }));

        auto count = [this](Change) {
            UpdateTeamNum(*server_CityWarTeamNum);
            playback.UpdateTeamNum(*server_CityWarTeamNum);
        };
        life.keep(server_CityWarTeamNum.changed.listen(count));
        if (server_CityWarTeamNum) count({});

        life.keep(warTeamStopped.listen([this](TeamId team, CityId at) { UpdateHeadWJData(team, at); }));
        life.keep(map.state.teams.changed.listen([this](TeamId team) {
            PlayerState state = map.state.teams.GetState(team);
            if (!map.state.teams.has(team) || state == E_PlayerState_Cell || state == E_PlayerState_Solo)
                dropHead(team);
        }));
    }

    /// When the connection broke, the server forgot that the lord was watching, and rounds may have been
    /// missed.
    void watchAgain() {
        if (resultDue) return;
        Packet_GetCountryWarInfo.ask(life, {mode, target}, [this](bool running) {
            roundsMissed = true;
            if (running) return;
            createTimeLayer(battleIsOver);
            CloseAtkCityScene();
        });
    }

    void followPlayback() {
        life.keep(playback.placed.listen([this] {
            for (WarSide side : sides) removeFighter(side);
            showRound();
        }));
        life.keep(playback.marched.listen([this](WarSide side, int row) { moveUp(side, row); }));
        life.keep(playback.arriving.listen([this](WarSide side, std::string_view movement) {
            showRound();
            playArrival(side, movement, [this] {
                playback.arrived();
                offerFight(!fighting);
            });
        }));
        life.keep(playback.struck.listen([this](WarSide side, const Hit& hit) {
            takeHit(side, hit);
            attack(side, hit.move);
        }));
        life.keep(playback.counted.listen([this](Count left) { showTime(left); }));
        life.keep(playback.fell.listen([this](WarSide loser) {
            offerFight(false);
            for (WarSide side : sides) showBlood(side, playback.blood(side));
            playDeath(loser, [this] { playback.died(); });
        }));
        life.keep(playback.over.listen([this] {
            offerFight(false);
            showResult();
        }));
    }

    void showRound() {
        for (WarSide side : sides) {
            placeFighter(side, fighterOf(playback.round(), side), playback.blood(side));
            showTroops(side, playback.troops(side));
        }
    }

    // The lord's teams.

    void UpdateWJHead() {
        for (Count place = 1; place <= Count(warTeams); ++place) {
            bool taken = place <= std::ssize(heads);
            setShown(fmt::format("Panel_{}", place), taken); // {} = 1..4
            if (taken)
                setIcon(fmt::format("head_{}", place), // {} = 1..4
                        teamIcon(map.state.teams.record(heads.rbegin()[place - 1])));
        }
        setShown("Label_8", heads.empty());
        setText("Label_8", duels() ? howToDuel : "您没有队伍在此作战");
        setShown("Panel_btn", !heads.empty() && mode == WatchMode::City);
    }

    /// Whether one of the lord's teams here is about to fight a duel.
    bool duels() const {
        return std::ranges::any_of(map.state.teams.all(), [this](TeamId team) {
            return map.state.teams.GetState(team) == E_PlayerState_Solo &&
                   map.state.teams.GetCurNode(team) == city;
        });
    }

    void UpdateHeadWJData(TeamId team, CityId at) {
        if (at != city) return dropHead(team);
        if (!map.state.teams.has(team) || std::ranges::count(heads, team)) return;
        heads.push_back(team);
        UpdateWJHead();
    }

    void dropHead(TeamId team) {
        if (std::erase(heads, team)) UpdateWJHead();
    }

    void moveOn(CityEventState purpose) {
        ToGetWarTCList(life, map, city, purpose, [this, purpose] {
            if (!checkAnyCanGo(purpose)) return;
            CloseAtkCityScene();
            purpose == E_CityEventState_Dart ? map.tujin(city) : map.chetui(city);
        });
    }

    void ToTellSingleFihgt() {
        Packet_WarSingleFight.ask(life, {city}, [this](std::optional<TeamId> team) {
            if (!team) return createTimeLayer("没有可以单挑的人选");
            map.state.teams.SetPlayerState(*team, E_PlayerState_Solo);
            createTimeLayer(howToDuel);
            // A double tap must not take another team out of the battle.
            Stage::current().touches.requirePause(widget("btn_3"));
        });
    }

    void ToShowArmyInfo(WarSide side) {
        ToGetNextPageData(life, mode, side, 1,
                          [this, side] { replaceChild(CreateArmyInfoLayer(life, side, mode), armyListTag); });
    }

    // The lord's own fight, and the end of the battle.

    void offerFight(bool offered) {
        setShown("btn_fight", offered);
        setShown("img_time_bg", offered);
    }

    void ToWarFight() {
        fighting = true;
        setEnabled("btn_back", false);
        offerFight(false);
        auto refused = [this](int) {
            offerFight(playback.phase() == Playback::Phase::Fighting);
            SetOpenResult();
        };
        auto begin = [this, refused](const ServerBattle& battle) {
            auto back = [this](const fight::BattleReport&) { SetOpenResult(); };
            if (!fight::EnterBaseScene(life, battle, fight::BattleKind::CityWar, back)) refused(unreadable);
        };
        Packet_GetCountryWarFightData.askQuietly(life, {mode, city}, begin, refused);
    }

    void SetOpenResult() {
        fighting = false;
        setEnabled("btn_back", true);
        if (resultDue) showResult();
    }

    void showResult() {
        resultDue = true;
        if (fighting || child(resultTag)) return;
        removeChild(armyListTag);
        removeChild(layerAtkWarAvatar_Tag);
        replaceChild(CreateAtkWarResultLayer(TYPE_RESULT_ENDWAR, [this] { CloseAtkCityScene(); }), resultTag);
    }

    void CloseAtkCityScene() {
        ExitGuanZhan(mode);
        map.guanzhan(true);
        remove();
    }

    CountryWarScene& map;
    const CityId city;
    const WatchMode mode;
    const std::int64_t target; ///< number of the city or of the region in the fog, as the server expects it
    std::vector<TeamId> heads; ///< the lord's teams in this battle
    Playback playback{server_getCountryWarInfo.edit()};
    /// Whether the playback has to catch up, because the screen was off the stage or the client has
    /// reconnected.
    bool roundsMissed = false;
    bool fighting = false; ///< whether the lord's own fight is running or requested: the result has to wait
    bool resultDue = false;
};

void CreateAtkCity(CountryWarScene& map, CityId city, WatchMode mode, std::int64_t target,
                   std::vector<TeamId> teams) {
    if (map.child(layerAtkWar_Tag)) return;
    map.guanzhan(false);
    map.replaceChild(
        std::make_unique<AtkCityScene>(map, city, mode, target, std::move(teams)), layerAtkWar_Tag);
}

/// The request belongs to the scene, since the caller may close before the reply arrives.
void watch(CountryWarScene& map, WatchMode mode, std::int64_t target, std::function<void()> granted) {
    if (map.child(layerAtkWar_Tag)) return;
    server_getCountryWarInfo.edit().DeleteBufferData();
    Packet_GetCountryWarInfo.ask(sceneLife(), {mode, target}, [there = Handle(map), granted](bool running) {
        if (!running) return createTimeLayer(battleIsOver);
        if (there) granted();
    });
}

void openFogWatch(CountryWarScene& map, CityId centre, FogId region) {
    if (!server_FogWarTeam) return ExitGuanZhan(WatchMode::Fog);
    std::vector<TeamId> teams;
    for (ListedTeam team : *server_FogWarTeam)
        if (map.state.teams.has(team.Type) && !std::ranges::count(teams, team.Type))
            teams.push_back(team.Type);
    CreateAtkCity(map, centre, WatchMode::Fog, region.value, std::move(teams));
}

} // namespace

void ToGuanZhan(CountryWarScene& map, CityId city) {
    if (!server_CountryWarAllMesDB->GetCityState(city)) return createTimeLayer(battleIsOver);
    watch(map, WatchMode::City, city.value, [&map, city] {
        CreateAtkCity(map, city, WatchMode::City, city.value, map.state.teams.GetCurWJCityTag(city));
    });
}

void ToFogGuanZhan(CountryWarScene& map, CityId centre, FogId region) {
    watch(map, WatchMode::Fog, region.value, [&map, centre, region] {
        auto open = [&map, centre, region] { openFogWatch(map, centre, region); };
        server_FogWarTeam ? open() : void(map.run(sequence(wait(fogTeamsDelay), call(open))));
    });
}

void ToGetWarTCList(Life& life, CountryWarScene& map, CityId city, CityEventState purpose,
                    std::function<void()> then) {
    Packet_GetWarTCList.ask(
        life, {purposeOf(purpose), map.state.teams.GetCurWJCityTag(city)}, std::move(then));
}

bool checkAnyCanGo(CityEventState purpose) {
    if (!server_getWarTCDB->empty()) return true;
    createTimeLayer(purpose == E_CityEventState_Retreat ? "没有可撤退的队伍" : "没有可突进的队伍");
    return false;
}

} // namespace war
