// Saves of the built-in server: a player must not lose his progress because of a broken file, a new build, a
// second running game or a full disk. Also tests how stamina recovers, and the veteran.
#include <gmock/gmock.h>

#include <fstream>
#include <semaphore>

#include "engine/files.h"
#include "engine/lock.h"
#include "engine/log.h"
#include "engine/store.h"
#include "game/Base/times.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/welfare.h"
#include "game/Rules/gate.h"
#include "game/serverDB/arena.h"
#include "server/world/legion.h"
#include "server/world/lords.h"
#include "server/world/progress.h"
#include "server/world/rest.h"
#include "server/world/standing.h"
#include "server/world/war.h"
#include "tests/folder.h"
#include "tests/online.h"

using engine::Json;
namespace fs = std::filesystem;

namespace {

struct Saves : Online {
    ~Saves() { restart({}); }
    void startWith(const std::string& save) {
        restart({});
        std::ofstream(file) << save;
        restart(folder.path);
    }
    Folder folder;
    fs::path file = folder.path / "server.json";
    const std::string committed = engine::bytesOf("tests/saves/server.json").value_or("");
};

std::string replaced(std::string text, std::string_view what, std::string_view by) {
    return text.replace(text.find(what), what.size(), by);
}

void expectWithin(const Json& old, const Json& now, const std::string& path) {
    for (const auto& [name, value] : old.fields()) expectWithin(value, now[name], path + "/" + name);
    for (std::size_t i = 0; i < old.list().size(); ++i)
        expectWithin(old[i], now[i], path + "/" + std::to_string(i));
    if (old.isList() || saved::isObject(old)) return;
    bool sameNumber = !old.isText() && old.number() && old.number() == now.number(); // 0 may become 0.0
    EXPECT_TRUE(sameNumber || now.serialized() == old.serialized())
        << path << " is lost. If this is intended, remove it from tests/saves/server.json";
}

struct Before {
    Count gold = 0;
    std::string letter;
};
struct After {
    Count added = 7, gold = 0;
    std::string letter;
};

} // namespace

template <>
inline constexpr auto wire<Before> = fields<&Before::gold, nullptr, fields<&Before::letter>>;
template <>
inline constexpr auto wire<After> = fields<&After::added, &After::letter, &After::gold>;

TEST(SavedRecords, KeepTheirValuesWhenFieldsAreAddedAndMoved) {
    std::vector<After> after;
    ASSERT_TRUE(saved::read(saved::write(std::vector<Before>{{20, "一\n二"}}), after));
    EXPECT_EQ(after.at(0).added, 7);
    EXPECT_EQ(after.at(0).gold, 20);
    EXPECT_EQ(after.at(0).letter, "一\n二");
}

TEST_F(Saves, OlderAndNewerSavesLoseNothing) {
    std::string save = replaced(committed, R"("matrix":)", R"("unknownToThisBuild":{"new":[7]},"matrix":)");
    startWith(save);
    ASSERT_TRUE(fs::exists(file)) << "the save can no longer be read";
    server->save();
    expectWithin(Json::parse(save).value(), Json::parse(*engine::bytesOf(file)).value(), "");
    EXPECT_EQ(fs::status(file).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    EXPECT_EQ(server->lord("liubei1").main.gold, 4321);
}

TEST_F(Saves, TheFirstSavesWithoutFieldNamesCanStillBeRead) {
    startWith(replaced(committed, R"("missions":{)", R"("missions":[20240101,0,[[5,1]],[3],[1],[2]],"x":{)"));
    ASSERT_EQ(server->lord("liubei1").main.gold, 4321);
    server->save();
    EXPECT_THAT(engine::bytesOf(file).value_or(""), testing::HasSubstr(R"("steps":[2])"));
}

TEST_F(Saves, AnOlderSaveGainsNewerChapters) {
    startWith(committed); // this save contains only one campaign point of each kind
    const Progress &old = Progress::of(server->lord("liubei1")),
                   &fresh = Progress::of(server->lord("guanyu"));
    ASSERT_EQ(old.normal.size(), fresh.normal.size());
    EXPECT_EQ(old.normal[0].Point.size(), fresh.normal[0].Point.size());
    EXPECT_EQ(old.normal[0].Point[0].Stars, 3);
    EXPECT_EQ(old.normal.back().SceneID, fresh.normal.back().SceneID);
    EXPECT_EQ(old.tower.MaxLayer, 8);
}

TEST_F(Saves, AnOlderSaveKeepsItsKingdomMissionsUntilNoon) {
    startWith(committed); // from a build in which these missions still changed at midnight
    enter();
    Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_THREE_KINGDOMS});
    settle();
    EXPECT_EQ(server_NormalMissionCWarDB->PersonalMission.size(), 1u);
    clock.set(clock.now() + 3 * anHour);
    Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_THREE_KINGDOMS});
    settle();
    EXPECT_EQ(server_NormalMissionCWarDB->PersonalMission.size(), 4u);
}

TEST_F(Saves, AnOlderLegionGetsTheCurrentNamesAndKeepsTheLordsContribution) {
    std::string save = replaced(committed, R"("seven":0)", R"("seven":70)");
    save = replaced(save, R"("applicants":[)", R"("applicants":[{"userID":1000007,"name":"旧名"},)");
    save = replaced(save, R"("members":[)", R"("members":[{"userID":1000008,"name":"旧名"},)");
    startWith(replaced(save, R"("limitType":1)", R"("limitType":2)")); // no further applicants
    enter();
    Legion& legion = Legion::of(server->lord("liubei1"));
    legion.researched = E_SCIENCE_TYPE_CORPS_TREE, legion.researchEnds = clock.now() + 1000;
    pass(1.1);
    EXPECT_TRUE(legion.researched) << "the simulated past must not end it";
    EXPECT_EQ(legion.applicants.at(0).name, otherLord(Count(7)).name);
    EXPECT_EQ(legion.members.at(0).name, otherLord(Count(8)).name);
    EXPECT_EQ(legion.members.at(1).ofWeek(clock.now()), 70);
}

TEST_F(Saves, ASaveShowsWhetherItsFirstLordHasAnAccount) {
    startWith(committed);
    server->lord(Server::channelPlayer); // a second lord, who must not change the result
    EXPECT_TRUE(server->firstLordHasAccount());
    startWith("{}");
    EXPECT_FALSE(server->firstLordHasAccount());
    server->lord(Server::channelPlayer);
    server->lord("guanyu");
    EXPECT_FALSE(server->firstLordHasAccount());
}

TEST_F(Saves, AnUnreadableSaveIsRenamedAndNotUsed) {
    int count = 0;
    for (const std::string& broken : {
             committed.substr(0, committed.rfind('}')),
             std::string("[]"),
             replaced(committed, R"("tili":)", R"("tili":"much","x":)"),
             replaced(committed, R"("gold":4321)", R"("gold":null)"),
             replaced(committed, R"("eliteFought":)",
                      R"("eliteFought":[],"x":)"), // records of features are checked too
             replaced(committed, R"("form":1)", R"("form":99)"),
         }) {
        std::string said;
        engine::setLogSink([&](std::string_view line) { said += line; });
        startWith(broken);
        engine::setLogSink({});
        EXPECT_NE(server->lord("liubei1").main.gold, 4321);
        server->save();
        std::string aside = file.string() + ".unread-" + std::to_string(++count);
        EXPECT_EQ(engine::bytesOf(aside), broken);
        EXPECT_THAT(said, testing::HasSubstr(aside));
    }
}

TEST_F(Saves, IncompleteRecordsDoNotStopTheServer) {
    Player& lord = server->lord("liubei1");
    War& war = War::of(lord);
    war.marches = {{TeamId(0), E_PlayerState_Move}};
    for (int number : {0, 1'000'000'000}) {
        TeamRecord team;
        team.TeamIndex = TeamId(number);
        team.TeamCity = CityId(number ? 103 : 100);
        team.TeamState = number ? E_PlayerState_Fight : E_PlayerState_Move;
        war.teams.put(team);
    }
    changeCity(lord, CityId(103), COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    Legion::of(lord).members.clear();
    Legion::of(lord).nextVisit = clock.now();
    enter();
    pass(3);
    EXPECT_EQ(war.teams[0].TeamState, E_PlayerState_Free) << "a march without a way has ended";
    int refused = 0;
    Packet_CorpsPersonInfo.ask(life, {}, {}, [&](int code) { refused = code; });
    settle();
    EXPECT_EQ(refused, 1045);
}

TEST_F(Saves, AFailedSaveIsReportedOnceAndRetried) {
    restart(folder.path);
    fs::path obstacle = file.string() + ".new";
    fs::create_directory(obstacle);
    int told = 0;
    server->cannotSave = [&] { ++told; };
    enter();
    pass(25);
    EXPECT_EQ(told, 1);
    fs::remove(obstacle);
    pass(11);
    EXPECT_THAT(engine::bytesOf(file).value_or(""), testing::HasSubstr("liubei1"));
}

TEST_F(Saves, TheMainLoopDoesNotWaitForTheDiskButTheEndOfTheGameDoes) {
    restart(folder.path);
    enter();
    fs::path obstacles[] = {file.string() + ".new", folder.path / "values.json.new"};
    for (auto& obstacle : obstacles) fs::create_directory(obstacle);
    std::counting_semaphore<> failed(0), framesPassed(0);
    auto inTime = [](auto& event) { return event.try_acquire_for(std::chrono::seconds(10)); };
    engine::setLogSink([&](std::string_view) { // keeps the saves from ending, like a slow disk
        failed.release();
        EXPECT_TRUE(inTime(framesPassed)) << "the main loop waits until the file is written";
    });
    server->lord("liubei1").main.silver = 1234567;
    Packet_Heart.askQuietly(life, {});
    settle();
    session->login.SaveFightSet(true);
    for (int second = 0; second < 10; ++second) {
        clock.set(clock.now() + 1);
        server->pump();
    }
    EXPECT_TRUE(inTime(failed) && inTime(failed));
    for (auto& obstacle : obstacles) fs::remove(obstacle);
    framesPassed.release(2);
    restart({});
    engine::setLogSink({});
    EXPECT_THAT(engine::bytesOf(file).value_or(""), testing::HasSubstr(R"("silver":1234567,)"));
    EXPECT_TRUE(engine::Store(folder.path / "values.json").flag("FightSet"));
}

TEST_F(Saves, RecoveredStaminaIsSavedAfterTheClockWasSetBack) {
    restart(folder.path);
    server->lord("liubei1").main.tili = 10;
    enter();
    clock.set(clock.now() - 400 * aDay);
    pass(1);
    clock.set(clock.now() + restForAPoint);
    pass(11);
    EXPECT_THAT(engine::bytesOf(file).value_or(""), testing::HasSubstr(R"("tili":11,)"));
}

TEST_F(Saves, SettingTheClockBackEndsRunningWaits) {
    Player& lord = server->lord("liubei1");
    TowerRecord& tower = Progress::of(lord).tower;
    tower.CurrentLayer = 1;
    tower.SaoDangBeginTime = clock.now();
    tower.SaoDangEndTime = clock.now() + 140;
    Legion& legion = Legion::of(lord);
    int level = legion.level(E_SCIENCE_TYPE_CORPS_TREE);
    legion.researched = E_SCIENCE_TYPE_CORPS_TREE;
    legion.researchEnds = clock.now() + 300;
    Standing::of(lord).pauseUntil = clock.now() + 600;
    enter();
    Packet_CorpsTreeGet.ask(life, {});
    settle();

    clock.set(clock.now() - 400 * aDay);
    Packet_GetCompetitionData.ask(life, {});
    Packet_CorpsScienceUpDate.ask(life, {E_SCIENCE_TYPE_CORPS_TREE});
    settle();
    EXPECT_EQ(server_biwuDB->EndTime, 0);
    EXPECT_EQ(tower.CurrentLayer, tower.MaxLayer);
    EXPECT_EQ(legion.level(E_SCIENCE_TYPE_CORPS_TREE), level + 1);
    EXPECT_GE(GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE)->nCurCount, 0);
}

TEST_F(Saves, LoadingASaveReplacesEverythingTheLordHad) {
    Player fresh(PlayerId(7), clock, dice), other(PlayerId(7), clock, dice);
    makeNewLord(fresh, "关云长", 1, ImageId(141), 2);
    makeVeteran(other, "刘玄德");
    ASSERT_TRUE(other.load(fresh.save()));
    EXPECT_EQ(other.save().serialized(), fresh.save().serialized());
}

TEST_F(Saves, TheLordOwnsTheSameAfterARestart) {
    auto owned = [] {
        return std::vector{
            codec::write(*server_mainDB).serialized(),   codec::write(*server_generalDB).serialized(),
            codec::write(*server_itemDB).serialized(),   codec::write(*server_equipDB).serialized(),
            codec::write(*server_matrixDB).serialized(), codec::write(*g_MainZhuanJingTable).serialized()};
    };
    restart(folder.path);
    enter();
    Packet_MainStay_JiHuo.ask(life, {Grid(1), GeneralId(80031)}); // activates a second job
    settle();
    auto before = owned();
    Grid last = server->lord("liubei1").newGrid();
    restart(folder.path);
    enter();
    EXPECT_EQ(owned(), before);
    EXPECT_GT(server->lord("liubei1").newGrid().value, last.value) << "two things have the same id";
}

TEST_F(Saves, OnlyOneGameAtATimeCanUseASaveFolder) {
    {
        engine::FolderLock first(folder.path);
        EXPECT_FALSE(first.isLockedElsewhere());
        EXPECT_TRUE(engine::FolderLock(folder.path).isLockedElsewhere());
    }
    std::optional<engine::FolderLock> saving(std::in_place, folder.path);
    saving->onlySaving();
    auto next =
        std::async(std::launch::async, [&] { return engine::FolderLock(folder.path).isLockedElsewhere(); });
    EXPECT_EQ(next.wait_for(std::chrono::milliseconds(200)), std::future_status::timeout);
    saving.reset();
    EXPECT_FALSE(next.get());
}

TEST_F(Saves, StaminaAndEnduranceRecoverWhileTheGameIsClosed) {
    restart(folder.path);
    MainDataRecord& main = server->lord("liubei1").main;
    main.tili = 10;
    main.naili = main.max_naili - 2;
    enter();
    clock.set(clock.now() + restForAPoint + restForAPoint / 2);
    settle();
    EXPECT_EQ(server_mainDB->tili, 11);
    restart(folder.path);
    clock.set(clock.now() + 4 * restForAPoint + restForAPoint / 2);
    enter();
    EXPECT_EQ(server_mainDB->tili, 16);
    EXPECT_EQ(server_mainDB->naili, server_mainDB->max_naili);

    // What he has won or bought beyond the maximum is kept.
    server->lord("liubei1").main.naili += 10;
    clock.set(clock.now() + restForAPoint);
    settle();
    EXPECT_EQ(server_mainDB->naili, server_mainDB->max_naili + 10);
}

TEST_F(Saves, EveryFeatureIsOpenToTheVeteran) {
    server->veteran = "刘玄德";
    session->login.SaveUserInfo("newcomer", "taoyuan3");
    session->login.handleToMainLayer();
    settle();
    ASSERT_EQ(screens.scene, "city");
    constexpr int openToNobody = 19;
    for (int function = 1; function <= 29; ++function)
        EXPECT_TRUE(openFor(function, *server_mainDB) || function == openToNobody) << function;
    EXPECT_EQ(server_mainDB->max_tili, 160);
    EXPECT_LE(server_mainDB->GeneralExpPool, 94100);
    Player& lord = server->lord("newcomer");
    EXPECT_TRUE(hasMercenary(lord, 1));
    for (int item : {213, 214, 215, 216, 230, 237})
        EXPECT_GT(lord.items.GetItemNumberByTempId(ItemId(item)), 0) << item;
    bool begun = false;
    Packet_BattleBegin.ask(life, {SceneId(20100), PointIndex(1)}, [&](auto&&...) { begun = true; });
    settle();
    EXPECT_TRUE(begun) << "an elite battle can be started";
}
