// The lord's actions on the war's map: healing and freeing teams, a city's ring, high orders and rewards.
#include "tests/warops.h"

#include "game/Base/kinds.h"
#include "game/Common/home.h"
#include "game/Main/CountryLevel/CountryLevelLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/war.h"

namespace war {

using Texts = std::vector<std::string>;

struct WarOps : Game {
    WarOps() { openWarWithTeams(*this); }
    Player& lord() { return warLord(*this); }

    Texts ordersAt(CityId city) {
        openRing(*this, city);
        return texts("Panel_buttons");
    }
};

TEST_F(WarOps, WoundedTeamsUseNoMoreHealingItemsThanNeeded) {
    EXPECT_FALSE(find("Button_RecoveryBtn"));
    changeTeam(*this, 1, [](TeamRecord& team) { team.TeamBloodCur = 25; });
    EXPECT_EQ(shown("Image_Teamer2")->position.y, 120);
    tap("Image_Teamer2/Button_RecoveryBtn");
    tap("Button_Plus_10");
    EXPECT_EQ(text("Label_Result"), " 8个, 将恢复队伍80生命值");

    changeTeam(
        *this, 1, [](TeamRecord& team) { team.TeamBloodCur = 75, team.TeamState = E_PlayerState_Rest; });
    EXPECT_EQ(text("Label_Blood"), "75/100");
    EXPECT_FALSE(find("Button_RecoveryBtn"));
    tap("Button_Sure");
    EXPECT_EQ(toasts().back(), "队伍不在空闲或移动状态，无法调养");
    changeTeam(*this, 1, [](TeamRecord& team) { team.TeamState = E_PlayerState_Free; });
    tap("Button_Sure");
    EXPECT_EQ(sent(Packet_CountryWarEatBlood).front(), "[1,232,3]");
    EXPECT_FALSE(find("Button_Sure") || find("Button_RecoveryBtn"));
    EXPECT_EQ(shown("Image_Teamer2")->position.y, 70);
}

TEST_F(WarOps, CapturedTeamsCountDownSeparatelyAndCanBeFreed) {
    jail(*this, 0, captivity);
    TeamRecord longer = War::of(lord()).teams.front();
    longer.CellTime = 3725;
    lord().push(MS_C_BS_UPDATE_CORPS_DATA, std::vector{longer});
    jail(*this, 1, 90);
    pass(2);
    EXPECT_EQ(text("Image_Teamer1/Label_CellTime"), "62分03秒");
    Count gold = std::exchange(lord().main.gold, 0);
    tap("Image_Teamer2");
    tapText("确定");
    EXPECT_TRUE(says("解除牢房失败"));
    lord().main.gold = gold;
    tap("Image_Teamer2");
    tapText("确定");
    EXPECT_EQ(text("Image_Teamer2/Image_StateBg"), "空闲");
    EXPECT_TRUE(find("Image_Teamer1/Label_CellTime") && !find("Image_Teamer2/Label_CellTime"));

    tap("Image_Teamer1");
    changeTeam(*this, 0, [](TeamRecord& team) { team.TeamState = E_PlayerState_Free, team.CellTime = -1; });
    tapText("确定");
    EXPECT_EQ(sent(Packet_CountryWarUnlockCell), (Texts{"[1]", "[1]"})) << "the first team is free already";
}

TEST_F(WarOps, TheOrdersInACitysRingDependOnItsState) {
    setCity(*this, hanjiaTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE);
    EXPECT_EQ(ordersAt(hanjiaTown), (Texts{"召集", "观战"}));
    tapWithoutEffect("btn_gz");
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WU, COUNTRYWAR_CITY_PEACE);
    EXPECT_EQ(texts("Panel_buttons"), (Texts{"召集", "观战", "血战"}));
    EXPECT_EQ(text("label_cityName"), "【吴】汉嘉");
    EXPECT_FALSE(says("汉嘉97")) << "the ring is in the place of the name plate";

    defendTown(*this, 0);
    EXPECT_EQ(ordersAt(guangduTown), (Texts{"召集", "观战", "坚守", "突进", "撤退"}));
    EXPECT_EQ(text("label_my_num_1"), "8");
    tap("btn_tj");
    EXPECT_EQ(toasts().back(), "没有可突进的队伍");
    openRing(*this, guangduTown);
    refuse(Packet_GetCountryWarInfo, 0);
    tap("btn_gz");
    EXPECT_EQ(toasts().back(), "当前激战已结束，不能观战");
    tap("img_click_bg/103/img_head");
    EXPECT_EQ(sent(Packet_CountryWarMove), Texts{"[2,2,1,[103]]"});
}

TEST_F(WarOps, AHighOrderIsPaidForEachChosenMercenaryAndEndsOnce) {
    for (int team : {2, 3}) server_CountryWarTeamMesDB.edit().find(TeamId(team))->TeamID = 1;
    jail(*this, 2, 600);
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    Count silver = std::exchange(lord().main.silver, 999);
    openRing(*this, hanjiaTown);
    tap("btn_js");
    EXPECT_EQ(text("Label_Cost"), "消耗:     1500");
    lord().push(MS_C_MERCENARY_STATE, 0, 0, 1);
    settle();
    EXPECT_TRUE(find("Image_Teamer4/Image_LifeEnd"));
    EXPECT_EQ(text("Label_Cost"), "消耗:     1000");
    for (auto [widget, refusal] : {std::pair{"Image_Team3", "牢狱中,无法出战"},
                                   {"Image_Team4", "已过期,无法出战"},
                                   {"Button_1", "银币不足"}}) {
        tap(widget);
        EXPECT_EQ(toasts().back(), refusal);
    }
    lord().main.silver = silver;
    lord().pushChanges();
    tap("Image_Team1");
    setCity(*this, hanjiaTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE); // another team has taken it
    tap("Button_1");
    EXPECT_EQ(toasts().back(), "当前激战已结束");
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    tap("Button_1");
    EXPECT_EQ(sent(Packet_CountryWarStopHighOrder), Texts{"[1,97,1,[1]]"});
    EXPECT_EQ(server_mainDB->silver, silver - 1000);

    tap("Image_BtnClose");
    EXPECT_EQ(text("Image_Show"), "血战中");
    tap("Image_Show");
    EXPECT_EQ(text("Label_Minutes"), "29分");
    addBattleResult(War::of(lord()).order, {1, 2});
    tap("Button_1");
    EXPECT_EQ(text("Label_streak"), "2");
    tap("Panel_WarResult");
    EXPECT_EQ(text("Label_Prompt"), "血战已经结束");
    tapText("知道了");
    EXPECT_FALSE(find("Image_Show") || find("Button_1"));
}

TEST_F(WarOps, NoHighOrderBeginsForABattleThatHasEnded) {
    defendTown(*this, 0);
    openRing(*this, guangduTown);
    tap("btn_js");
    auto isRefused = [&] {
        tap("Button_1");
        server.release();
        settle();
        EXPECT_EQ(toasts(), Texts{"当前激战已结束"});
        EXPECT_FALSE(War::of(lord()).order.city);
        pass(5);
    };
    setCity(*this, guangduTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    isRefused();
    setCity(*this, guangduTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    server.hold(); // the battle ends while the request is on its way
    setCity(*this, guangduTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE);
    isRefused();
}

TEST_F(WarOps, TheKingdomsScreenFollowsConquests) {
    tap("Button_Army");
    tap("14019");
    std::string power = text("Label_Power");
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    EXPECT_NE(text("Label_Power"), power) << "it has lost a city";
}

TEST_F(WarOps, TheCityRingCanBeUsedAtTheEdgesOfScreenAndMap) {
    const CityId southern(250);
    for (FogId region; exists(region); ++region.value) warMap().state.Fun_UnlockMistyCity(region);
    for (auto [city, onScreen] : {std::pair{southern, engine::Vec{570, 0}}, {CityId(157), {240, 250}}}) {
        setCity(*this, city, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
        warMap().MoveToPt(war::placeOf(city) + engine::Vec{570, 320} - onScreen);
        pass(.6);
        tap(shown("12000/" + std::to_string(city.value))->toStage({0, 35}));
        pass(1);
        tap(shown("btn_js")->toStage({}));
        EXPECT_EQ(text("Label_City"), war::GetCityNameByCityID(city));
        tap("Image_BtnClose");
    }
}

TEST_F(WarOps, AHoldOrderFightsAndReportsItsRewards) {
    defendTown(*this, 0, 2);
    openRing(*this, guangduTown);
    for (auto button : {"btn_js", "Button_1", "Image_BtnClose"}) tap(button);
    waitUntil([] { return !war::front().burns(guangduTown); }, 90);
    EXPECT_EQ(text("Image_Teamer1/Image_StateBg"), "空闲");
    for (auto button : {"Image_Show", "Button_1"}) tap(button);
    EXPECT_EQ(text("Label_streak"), "2");
    EXPECT_NE(text("Label_lost"), "0");
    EXPECT_EQ(text("img_r1/Label_num"), "10000");
    EXPECT_EQ(shown<engine::ScrollView>("ScrollView_jl")->inner().children().size(), 1u);
}

TEST_F(WarOps, AChargeConquersTheNextTown) {
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    defendTown(*this, 2);
    watchTown(*this);
    tap("btn_2");
    tapCity(*this, chengdu);
    EXPECT_EQ(toasts().back(), "无法突进到成都");
    tapCity(*this, hanjiaTown);
    EXPECT_EQ(sent(Packet_CountryWarMove), (Texts{"[0,8,1,[97]]", "[1,8,1,[97]]"}));
    waitUntil([] { return war::front().owns(hanjiaTown); }, 90);
    EXPECT_EQ(country::mayRise(War::of(lord()).countries[1]), country::Rise::Allowed);
}

TEST_F(WarOps, AChargeWithoutTargetsIsRefused) {
    defendTown(*this, 1);
    openRing(*this, guangduTown);
    tap("btn_tj");
    EXPECT_EQ(toasts().back(), "没有可突进的城池");
    EXPECT_FALSE(find("btn_cancel"));
}

TEST_F(WarOps, AHighOrderSelectsOnlyIdleTeams) {
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    auto busy = [&](int team) {
        changeTeam(*this, team, [](TeamRecord& record) { record.TeamState = E_PlayerState_Solo; });
    };
    for (int team : {0, 1, 3}) busy(team);
    openRing(*this, hanjiaTown);
    tap("btn_js");
    for (auto [requests, running] : {std::pair{1u, true}, {3u, false}}) {
        // Begins the order, and then ends it.
        server.hold();
        tapQuickly("Button_1");
        EXPECT_EQ(sent(Packet_CountryWarStopHighOrder).size(), requests);
        server.release();
        tapQuickly("Button_1", 2); // the button already has its next meaning
        EXPECT_EQ(text("Button_1"), running ? "停止血战" : "知道了");
        if (running) {
            EXPECT_EQ(warMap().state.teams.highOrder()->teams, std::vector{TeamId(2)});
            server.refuseWith(Packet_CountryWarStopHighOrder, {1, 1, 0});
            tap("Button_1");
            EXPECT_EQ(text("Button_1"), "停止血战") << "the server did not stop it";
        }
    }
    for (auto widget : {"Panel_WarResult", "Button_1"}) tap(widget);

    War::of(warLord(*this)).marches.clear(); // an arrival would end the duel
    busy(2);
    openRing(*this, hanjiaTown);
    tap("btn_js");
    tap("Button_1");
    EXPECT_EQ(toasts().back(), "沒有可血战的队伍");
}

TEST_F(WarOps, AHighOrderIsCarriedOutEvenIfItsReplyIsLost) {
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    defendTown(*this, 1); // the first team has to leave a battle, the second is idle
    openRing(*this, hanjiaTown);
    tap("btn_js");
    server.breakConnections();
    pass(3);
    EXPECT_EQ(text("Button_1"), "开战") << "the dialog stays open";
    server.breakConnectionsAfter(Packet_CountryWarStopHighOrder);
    tap("Button_1");
    waitUntil([this] { return !session.packets.waiting(); });
    pass(1);
    for (TeamId team : {TeamId(0), TeamId(1)})
        EXPECT_TRUE(warMap().state.teams.walkOf(team)) << "team " << team.value;
    EXPECT_EQ(text("Button_1"), "停止血战");
    EXPECT_EQ(text("Label_Minutes"), "29分");

    server.breakConnectionsAfter(Packet_CountryWarStopHighOrder);
    tap("Button_1");
    waitUntil([this] { return !session.packets.waiting(); });
    pass(1);
    EXPECT_EQ(text("Label_Prompt"), "血战已经结束");
    tap("Button_1");
    EXPECT_FALSE(find("Image_Show"));
}

TEST_F(WarOps, ABloodWarOnlyReleasesTeamsThatHaveBeenInPrison) {
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    openRing(*this, hanjiaTown);
    for (auto widget : {"btn_js", "Button_1", "Image_BtnClose"}) tap(widget);
    tapCity(*this, CityId(105));
    EXPECT_FALSE(find("Image_SelectFrame_1"));
    tap("Image_Teamer1");
    EXPECT_EQ(toasts().back(), "队伍无法出战") << "teams cannot leave it for the fog";
    tap("Button_Return");

    War::of(lord()).marches.clear();
    jail(*this, 1, 1);
    pass(2);
    for (TeamId team : {TeamId(1), TeamId(2)}) warMap().PlayerMove(team, guangduTown);
    EXPECT_EQ(toasts().back(), "血战尚未结束,无法移动");
    settle();
    EXPECT_EQ(sent(Packet_CountryWarMove).back(), "[1,2,1,[103]]");
}

TEST_F(WarOps, ATeamOnItsWayThroughTheCityOfAHoldOrderStopsThere) {
    defendTown(*this, 0);
    warMap().PlayerMove(TeamId(0), hanjiaTown);
    pass(.5);
    Packet_CountryWarStopHighOrder.ask(life, {guangduTown, {TeamId(0)}});
    const war::Teams& teams = warMap().state.teams;
    waitUntil([&] { return !teams.walkOf(TeamId(0)) && teams.GetState(TeamId(0)) != E_PlayerState_Free; });
    EXPECT_EQ(teams.GetCurNode(TeamId(0)), guangduTown);
}

TEST_F(WarOps, ATeamThatLeftItsHoldOrderIsNotSentBack) {
    defendTown(*this, 0, 1);
    openRing(*this, guangduTown);
    for (auto widget : {"btn_js", "Button_1", "Image_BtnClose"}) tap(widget);
    auto allStand = [&](CityId city) {
        const war::Teams& teams = warMap().state.teams;
        return std::ranges::all_of(
            teams.all(), [&](TeamId team) { return teams.GetCurNode(team) == city && !teams.walkOf(team); });
    };
    auto reconnect = [&] { server.breakConnections(); };
    auto restart = [&] {
        war::Host::current().forget(); // as when the game is started again
        goToWar(*this);
    };
    waitUntil([&] { return allStand(guangduTown) && !war::front().burns(guangduTown); }, 90);
    for (auto& interrupt : {std::function<void()>(reconnect), std::function<void()>(restart)}) {
        pass(3);
        warMap().zhaoji(chengdu);
        pass(1);
        interrupt(); // while they walk
        waitUntil([&] { return allStand(chengdu); });
        pass(3);
        interrupt();
        pass(5);
        EXPECT_EQ(text("Image_Show"), "坚守中");
        EXPECT_TRUE(allStand(chengdu));
        warMap().zhaoji(guangduTown);
        waitUntil([&] { return allStand(guangduTown); });
    }
}

TEST_F(WarOps, TeamsMarchOnThroughEnemyLandWhenTheirBloodWarHasEnded) {
    for (int city : {96, 97, 98, 99}) setCity(*this, CityId(city), COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    Packet_CountryWarStopHighOrder.ask(life, {CityId(96), {TeamId(0)}});
    pass(1);
    Packet_CountryWarStopHighOrder.ask(life, {});
    pass(1);
    war::Host::current().forget(); // as when the game is started again
    goToWar(*this);
    EXPECT_EQ(sent(Packet_CountryWarMove), (Texts{"[0,10,3,[103,99,96]]", "[0,10,2,[99,96]]"}));
}

TEST_F(WarOps, AHoldOrderEndsWhenItsCityFalls) {
    defendTown(*this, 0);
    openRing(*this, guangduTown);
    for (auto widget : {"btn_js", "Button_1", "Image_BtnClose"}) tap(widget);
    findOrStartBattle(lord(), WatchMode::City, guangduTown.value)->others[1] = 0; // before his teams arrive
    waitUntil([] { return !war::front().owns(guangduTown); }, 3);
    EXPECT_EQ(text("Label_Prompt"), "坚守已经结束");
}

TEST_F(WarOps, AHighOrderIsShownEvenIfItsDialogWasClosedBeforeTheReply) {
    setCity(*this, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    defendTown(*this, 0);
    allowFault("was refused with code 0");
    using Body = engine::Json::List;
    const Body notBegun{1, 1, 0}, failed{0, 0}, noReply;
    for (auto [city, refusal] :
         {std::pair{hanjiaTown, &notBegun},
          {guangduTown, &failed},
          {hanjiaTown, &noReply},
          {guangduTown, nullptr}}) {
        if (refusal) server.refuseWith(Packet_CountryWarStopHighOrder, *refusal);
        openRing(*this, city);
        tap("btn_js");
        EXPECT_EQ(text("Label_City"), war::GetCityNameByCityID(city));
        server.hold();
        for (auto widget : {"Button_1", "Image_BtnClose"}) tap(widget);
        server.release();
        pass(refusal == &noReply ? 35 : 0); // after 30 s, the connection counts as lost
        EXPECT_EQ(bool(find("Image_Show")), !refusal);
    }
    tap("Image_Show");
    pass(1);
    EXPECT_EQ(text("Label_City"), "广都屯田");
    EXPECT_EQ(text("Label_Minutes"), "29分");
}

TEST_F(WarOps, AWalkingTeamStopsWhenItAttacksFog) {
    warMap().PlayerMove(TeamId(0), hanjiaTown);
    tapCity(*this, CityId(105));
    tap("Button_Attack");
    EXPECT_FALSE(warMap().state.teams.walkOf(TeamId(0)));
}

TEST_F(WarOps, HudButtonsOpenTheirScreens) {
    float strip = shown("Image_Chat")->size.height;
    for (auto button : {"Button_Event", "MissionNormalLayer/Button_Return", "Image_ShowChat"}) tap(button);
    EXPECT_GT(shown("Image_Chat")->size.height, strip);
    tap("Button_Army");
    waitUntil([] { return !GetCurParent(); });
    EXPECT_FALSE(find("Button_Reward"));
}

TEST_F(WarOps, ANewHudShowsTheRunningHighOrder) {
    defendTown(*this, 0);
    openRing(*this, guangduTown);
    tap("btn_js");
    tap("Button_1");
    pass(70);
    war::Host::current().forget();
    goToWar(*this);
    EXPECT_FALSE(find("Button_1"));
    tap("Image_Show");
    EXPECT_EQ(text("Button_1"), "停止坚守");
    EXPECT_EQ(text("Label_Minutes"), "28分");
}

TEST_F(WarOps, RewardsAreClaimedOneByOneOrAllAtOnce) {
    addWarRewards(lord(), {{17, 4, "空格"}, {2, 0, "已领"}});
    tap("Button_Reward");
    EXPECT_EQ(shown<engine::ListView>("ListView_item")->count(), 3);
    // While a bag is full, nothing is sent.
    server_itemDB.edit().resize(MAX_BAG_ITME_COUNT);
    tap("ListView_item/1/Button_get");
    server_itemDB.fill(lord().items);
    server_equipDB.edit().resize(MAX_BAG_EQUIP_COUNT);
    tap("ListView_item/1/Button_get");
    server_equipDB.fill(lord().equips);
    EXPECT_TRUE(says("背包放不下了"));
    tap("ListView_item/1/Button_get");
    EXPECT_EQ(text("ListView_item/1/Label_typeNum"), "分身符");
    pass(3);
    tapQuickly("Button_have");
    EXPECT_FALSE(says("无奖励可领取")) << "a double tap claims them without a refusal";
    tap("Button_have");
    EXPECT_TRUE(says("无奖励可领取"));
    EXPECT_EQ(sent(Packet_RewardGet), (Texts{"[6]", "[-1]"}));
}

TEST_F(WarOps, ABattleFarAwayIsBetweenTheOtherTwoKingdoms) {
    CityId far = war::GetAroundLinkCity(war::GetMainCityByCountry(COUNTRY_TYPE_WEI)).at(0);
    setCity(*this, far, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_BURN);
    Packet_GetCityFightCountryInfo.ask(life, {far});
    settle();
    EXPECT_EQ(server_getCityFightCountryInfo->of(WarSide::Attackers).at(0).nCityState, COUNTRY_TYPE_WU);
}

} // namespace war
