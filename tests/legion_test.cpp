// The legion's town and members: the rules without UI, and the screens in the running game.
#include <fmt/format.h>

#include "engine/textfield.h"
#include "game/Base/times.h"
#include "game/Common/home.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsLogic.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/shop.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/welfare.h"
#include "server/world/legion.h"
#include "tests/warmap.h"

using namespace engine;

namespace legion {

using enum CorpsOfficial;
using Texts = std::vector<std::string>;

TEST(LegionRules, NamesAreCheckedForLengthSpacesAndDuplicates) {
    const std::pair<const char*, int> suits[] = {
        {"一二三四五六", 0}, {"一二三四五六七", 1469}, {"abcdefghijkl", 0},      {"abcdefghijklm", 1469},
        {"😀😀😀😀", 0},     {"😀😀😀😀a", 1469},      {"一二三四 五六七", 1468}};
    for (auto [name, tip] : suits) EXPECT_EQ(CheckNameIsSuit(name), TipId(tip)) << name;
    const std::pair<const char*, int> founds[] = {{"", 1416}, {"ab", 1409}, {"义", 0}, {"虎贲营", 1410}};
    for (auto [name, tip] : founds) EXPECT_EQ(checkFoundingName(name, {otherLegion(1)}), TipId(tip)) << name;
    EXPECT_EQ(CheckSentText("é 😀 a é"), "é😀aé");
}

TEST(LegionRules, SettingsStayWithinTheirLimits) {
    const std::tuple<int, int, int> levels[] = {
        {0, 0, 10}, {5, 5, 15}, {90, 80, 100}, {95, 85, 95}, {100, 90, 100}};
    for (auto [level, less, more] : levels)
        EXPECT_EQ(std::pair(steppedLevel(level, Step::Back), steppedLevel(level, Step::Forward)),
                  std::pair(less, more));
    EXPECT_EQ(stepped(CorpsAdmission::Open, Step::Back), CorpsAdmission::Open);
    EXPECT_EQ(stepped(CorpsAdmission::Closed, Step::Forward), CorpsAdmission::Closed);
    for (auto [bytes, fits] : {std::pair{2, false}, {3, true}, {90, true}, {91, false}})
        EXPECT_EQ(fitsAsNotice(std::string(bytes, 'a')), fits) << bytes;
}

TEST(LegionRules, MemberAndOfficerLimitsDependOnTheLevel) {
    for (auto [level, members, officers] :
         {std::tuple{0, 0, 0}, {1, 20, 0}, {2, 40, 1}, {4, 80, 3}, {5, 0, 0}}) {
        EXPECT_EQ(GetTotalLimitNum(level), members);
        EXPECT_EQ(GetOfficalLimitNum(Saintess, level), officers);
    }
}

TEST(LegionRules, TheTreesAgeDependsOnItsGrowth) {
    for (auto [growth, age] : {std::pair{0, 0}, {39, 0}, {40, 1}, {79, 2}, {99, 3}, {100, 4}, {500, 4}})
        EXPECT_EQ(treeAge(growth, 100), age) << growth;
    EXPECT_EQ(treeAge(5, 0), 0);
}

TEST(LegionRules, PickableIconsFillWholeRows) { EXPECT_EQ(pickableIcons(5).size(), 40u); }

namespace {

struct LegionTown : Game {
    static constexpr auto legionHouse = "14013", cityGate = "14569";

    void visit() {
        enter();
        tap(legionHouse);
    }
    bool inTown() const { return !GetCurParent() && stage.scene() == HomeScene::host(); }
    /// Gives the lord this rank; the first member who had it becomes the leader.
    void giveRank(CorpsOfficial position) {
        std::ranges::find(corps.members, position, &CorpsMemberRecord::position)->position = Leader;
        corps.find(lord.id)->position = position;
    }
    void openPanel(const char* tab = nullptr) {
        visit();
        tap("Image_CorpsIcon");
        if (tab) tap(tab);
    }
    void openCard(const std::string& name) {
        scrollTo("ListView_item/0");
        tapText(name);
    }
    CorpsMemberRecord& plainMember() { return corps.members.back(); }

    Player& lord = server.lord("liubei1");
    Legion& corps = Legion::of(lord);
};

struct NoLegion : LegionTown {
    NoLegion() { leaveLegion(lord); }
};

} // namespace

// The town.

TEST_F(LegionTown, EachBuildingOpensItsScreen) {
    visit();
    const std::tuple<const char*, AnyRequest*, const char*> cases[] = {
        {"14017", &Packet_CorpsScienceUpDate, "[1]"},   {"14020", &Packet_CorpsScienceUpDate, "[5]"},
        {"14027", &Packet_CorpsScienceUpDate, "[4]"},   {"14021", &Packet_CorpsYetMercenary, "[]"},
        {"14022", &Packet_ScienceLevel, "[]"},          {"14023", &Packet_AniGetPerstige, "[]"},
        {"14024", &Packet_GetNormalMissionData, "[2]"}, {"14025", &Packet_GetShopList, "[3]"}};
    for (auto [building, request, arguments] : cases) {
        std::size_t before = sent(*request).size();
        tap(building);
        ASSERT_GT(sent(*request).size(), before) << building;
        EXPECT_EQ(sent(*request)[before], arguments) << building;
        EXPECT_TRUE(ShowCorpsScene()) << "closes the open screen";
    }
    for (auto [building, tag] : {std::pair{"14018", layerPrisonTag}, {"14019", layerCountryWarLevelUp_tag}}) {
        tap(building);
        EXPECT_TRUE(openScreen(tag)) << building;
        ShowCorpsScene();
    }
    tap("14026");
    EXPECT_TRUE(says("正在修建"));
    EXPECT_EQ(shown<Figure>("14026")->look(), Look::Grey);
    tap(cityGate);
    EXPECT_TRUE(GetCurParent());
}

TEST_F(LegionTown, DraggingFromABuildingDoesNotOpenIt) {
    visit();
    Vec granary = shown("14020")->toStage({40, 60});
    drag(granary, granary + Vec{-80, 0});
    EXPECT_EQ(sent(Packet_CorpsScienceUpDate), Texts{"[1]"});
}

TEST_F(LegionTown, ABuildingWithoutItsTechnologyOffersResearch) {
    corps.raise(E_SCIENCE_TYPE_CORPS_SHOP, 0);
    visit();
    tap("14025");
    tapText("取消");
    EXPECT_EQ(sent(Packet_ScienceLevel).size(), 1u);
    tap("14025");
    tapText("前往");
    EXPECT_EQ(sent(Packet_ScienceLevel).size(), 2u);
    EXPECT_EQ(sent(Packet_GetShopList), Texts{});
}

TEST_F(LegionTown, TreeAndCampFiguresMatchTheirState) {
    server.refuseWith(Packet_CorpsScienceUpDate, {1, 1, 1, 1, 10, 100, 85, 0, 10});
    visit();
    EXPECT_EQ(shown<Figure>("14017")->movement(), "Animation7");
    hold("14019");
    EXPECT_EQ(shown<Figure>("14019")->movement(), "zhenying_shu01");
    release();
    ShowCorpsScene();
    EXPECT_EQ(shown<Figure>("14019")->movement(), "zhenying_shu");
}

TEST_F(LegionTown, TheCurrencyBarUpdatesAfterAPurchase) {
    lord.main.Family_Prestige = 900, lord.main.silver = 1234, lord.main.gold = 56;
    visit();
    EXPECT_EQ((Texts{text("Label_gNum"), text("Label_SNum"), text("Label_cNum"), text("Label_MNum")}),
              (Texts{"1,234", "56", "900", "300,000"}));
    tap("14025");
    tap("ListView_Items/0/Image_ShopItem_1");
    corps.info.m_uCorpsMoney = 777;
    tap("Button_OK");
    tap("ShopLayer/Button_Return");
    EXPECT_LT(lord.main.Family_Prestige, 900);
    EXPECT_EQ(text("Label_cNum"), std::to_string(lord.main.Family_Prestige));
    EXPECT_EQ(text("Label_MNum"), "777");
    tap("Image_4_0");
    EXPECT_TRUE(says("军团银币"));
}

TEST_F(LegionTown, ExpelledMembersReturnToTheCityOnTheirNextTap) {
    visit();
    leaveLegion(lord);
    pass(1.1);
    tap("14022");
    ++lord.main.silver; // when the lord's record changes again, there is no second message
    pass(1.1);
    EXPECT_EQ(
        std::ranges::count(stage.scene()->children(), "TipsCommonLayer", [](auto& one) { return one->name; }),
        1);
    tapText("返回主城");
    EXPECT_TRUE(GetCurParent());
    EXPECT_EQ(sent(Packet_ScienceLevel).size(), 1u);
}

TEST_F(LegionTown, MembersExpelledDuringABattleAreSentHomeAfterIt) {
    visit();
    tap("Image_CorpsIcon");
    stage.push(std::make_unique<Scene>());
    leaveLegion(lord);
    pass(1.1);
    stage.pop();
    pass(.1);
    tapText("返回主城");
    EXPECT_TRUE(GetCurParent());
}

TEST_F(LegionTown, ExpelledMembersAreSentHomeFromEveryScreenExceptTheWarMap) {
    const Legion former = corps;
    auto expel = [&] {
        leaveLegion(lord);
        pass(1.1);
        ++lord.main.silver; // when the lord's record changes again, there is no second message
        pass(1.1);
    };
    enter();
    for (const Texts& taps :
         {Texts{"Image_CorpsIcon"},
          {"Image_CorpsIcon", "CheckBox_member", "ListView_item/1/Image_click"},
          {"14017"},
          {"14018"},
          {"14022"}}) {
        SCOPED_TRACE(taps.back());
        tap(legionHouse);
        for (const std::string& one : taps) tap(one);
        expel();
        tapText("返回主城");
        EXPECT_TRUE(GetCurParent());
        EXPECT_FALSE(says("返回主城"));
        corps = former;
        lord.main.nCorps = former.info.id;
        pass(1.1);
    }
    tap(legionHouse);
    tap("14568");
    waitUntil([&] { return find("ScrollView_Map") && !find(std::to_string(layerLoading_Tag)); });
    expel();
    EXPECT_FALSE(says("您已不在这个军团"));
}

TEST_F(LegionTown, TheWarMapOpensFromTheTownAlsoAfterChangingLegions) {
    giveRank(Member);
    visit();
    tap("14568");
    waitUntil([&] { return find("ScrollView_Map") && !find(std::to_string(layerLoading_Tag)); });
    warMap().toLegion();
    tap("Image_CorpsIcon");
    tap("Button_jiesan");
    tapText("确定");
    EXPECT_TRUE(GetCurParent());
    EXPECT_TRUE(says("您已离开军团"));

    corps.leftAt = 0;
    lord.main.nCountry = COUNTRY_TYPE_WU; // so that the legions on the list serve Wu
    tap(legionHouse);
    tap("ListView_Add/1/Button_48");
    ASSERT_TRUE(inTown());
    EXPECT_EQ(text("Label_CorpsName"), "青龙会");
    EXPECT_EQ(shown<Figure>("14019")->movement(), "zhenying_wu");
    tap("14568");
    waitFor("ScrollView_Map");
    warMap().MainCity();
    EXPECT_TRUE(GetCurParent());
}

// Without a legion.

TEST_F(NoLegion, AnAcceptedApplicationOpensTheTownOnce) {
    visit();
    tapQuickly("ListView_Add/2/Button_48"); // the second tap does not withdraw the application
    EXPECT_EQ(sent(Packet_CorpsApplyCanncel), Texts{});
    tap("ListView_Add/2/Button_48");
    EXPECT_EQ(sent(Packet_CorpsApplyCanncel), Texts{"[103]"});
    tap("ListView_Add/0/Button_48");
    tap("CheckBox_Add");
    EXPECT_EQ((Texts{text("ListView_Add/0/Button_48"), text("ListView_Add/1/Button_48"),
                     text("ListView_Add/3/Button_48")}),
              (Texts{"取消申请", "取消申请", "申请加入"}));
    tap("CheckBox_Create");
    tap("Image_Money");
    tapText("前往"); // to the top-up
    waitUntil([&] { return inTown(); });
    EXPECT_EQ(text("Label_CorpsName"), "虎贲营");
    ++lord.main.silver;
    pass(2);
    tap(cityGate);
    EXPECT_TRUE(GetCurParent());
    EXPECT_FALSE(openScreen(layerCorpsTag) || openScreen(layerVIPCharge_tag));
}

TEST_F(NoLegion, AnApplicationAcceptedDuringABattleOpensTheTownAfterwards) {
    visit();
    tap("ListView_Add/0/Button_48");
    stage.push(std::make_unique<Scene>());
    pass(10);
    EXPECT_TRUE(server_mainDB->nCorps && GetCurParent());
    stage.pop();
    pass(.1);
    EXPECT_TRUE(inTown());
}

TEST_F(NoLegion, ApplyingNeedsTheRequiredLevel) {
    lord.main.level = 29;
    visit();
    tap("ListView_Add/1/Button_48");
    EXPECT_TRUE(says("等级未达到"));
    EXPECT_EQ(sent(Packet_CorpsApply), Texts{});
}

TEST_F(NoLegion, ScrollingTheLegionListLoadsFurtherPages) {
    visit();
    for (int pull = 0; pull < 12; ++pull) drag("ListView_Add", Vec{0, 280});
    EXPECT_EQ(sent(Packet_CorpsFind), (Texts{"[1]", "[2]", "[3]"}));
    EXPECT_EQ(shown<ListView>("ListView_Add")->count(), otherLegions);
}

TEST_F(NoLegion, TheLegionSearchAcceptsOnlyNumbers) {
    visit();
    tap("CheckBox_Find");
    for (const char* words : {"", "12a", "99999999999999999999", "7", "104"}) {
        type("TextField_Search", words);
        tap("Button_Find");
    }
    EXPECT_EQ(sent(Packet_CorpsFindOne), (Texts{"[1,7]", "[1,104]"}));
    EXPECT_EQ(text("ListView_FindResult/0/Label_CorpsName"), "铜雀台");
    tap("CheckBox_Find");
    EXPECT_EQ(text("TextField_Search"), "");
    EXPECT_FALSE(find("ListView_FindResult"));
}

TEST_F(NoLegion, FoundingALegionNeedsAValidNameAndConfirmation) {
    visit();
    tap("CheckBox_Create");
    auto tryName = [&](const char* name, const char* button) {
        type("TextField_Name", name);
        tap("Button_AddGuid");
        if (button) tapText(button);
    };
    tryName("桃园 义军", nullptr);
    EXPECT_TRUE(says("不能有空格哦"));
    tryName("虎贲营", "确定");
    EXPECT_TRUE(says("同名的军团"));
    tryName("新野义军", "再想想");
    EXPECT_EQ(sent(Packet_CreateCorps), Texts{});

    refuse(Packet_CreateCorps, 1023);
    tryName("新野义军", "确定");
    EXPECT_TRUE(says("元宝不足"));
    pass(2);
    tap("Panel_Create/Image_Item");
    tap("ScrollView_iconItem/7/icon_5");
    tryName("新野义军", "确定");
    EXPECT_EQ(sent(Packet_CreateCorps), (Texts{R"(["新野义军",2,2])", R"(["新野义军",240,2])"}));
    ASSERT_TRUE(inTown());
    EXPECT_EQ(text("Label_CorpsName"), "新野义军");
}

TEST_F(NoLegion, ALegionCanBeFoundedWithoutPickingAnIcon) {
    visit();
    tap("CheckBox_Create");
    type("TextField_Name", "新野义军");
    tap("Button_AddGuid");
    tapText("确定");
    EXPECT_TRUE(inTown());
}

// The panel.

TEST_F(LegionTown, SettingsChangeOnlyWhenTheServerConfirmsThem) {
    openPanel();
    refuse(Packet_CorpsSettingInfo, 1);
    tap("Button_add");
    EXPECT_EQ(text("Label_levelNum"), "0");
    tap("Button_add");
    tap("Button_left");
    EXPECT_EQ((Texts{text("Label_levelNum"), text("Label_typeNum")}), (Texts{"10", "无条件加入"}));

    tapQuickly("Button_notice", 2); // opens the field without closing it again
    type("TextField_notice", "ab");
    EXPECT_TRUE(says("请输入1到30个汉字"));
    pass(.1);
    tap("Button_notice");
    shown<TextField>("TextField_notice")->typed("今晚|n|2|攻城");
    hold("Button_notice");
    release();
    EXPECT_FALSE(find("TextField_notice"));
    EXPECT_EQ(text("Label_NoticeText"), "今晚|n|2|攻城");
    tap("Button_explain");
    shown<TextField>("TextField_explain")->typed("有酒同饮");
    tap("Button_add"); // also ends typing, so two settings change at once
    EXPECT_EQ((Texts{text("Label_explainText"), text("Label_levelNum")}), (Texts{"有酒同饮", "20"}));

    refuse(Packet_CorpsSettingInfo, 1);
    tap("Image_ItemIcon");
    tap("ScrollView_iconItem/0/icon_2");
    EXPECT_EQ(server_CorpsGetInfoDB->flag, ImageId(201));
    tap("ScrollView_iconItem/0/icon_3");
    EXPECT_EQ(server_CorpsGetInfoDB->flag, ImageId(203));
    EXPECT_FALSE(find("ScrollView_iconItem"));
    EXPECT_EQ(sent(Packet_CorpsSettingInfo), (Texts{"[4,10]", "[4,10]", "[3,0]", R"([7,"今晚|n|2|攻城"])",
                                                    R"([6,"有酒同饮"])", "[4,20]", "[1,202]", "[1,203]"}));
}

TEST_F(LegionTown, ControlsAndAppointmentsDependOnRank) {
    // Another member's power and contribution happen to equal the lord's id. That member must not be mistaken
    // for the lord.
    corps.members[1].power = corps.members[1].seven = lord.id.value;
    const struct {
        CorpsOfficial rank;
        std::size_t rights;
        /// One digit per position, beginning with the leader's: 1 if the lord may appoint somebody to it.
        std::string open;
    } cases[] = {{Leader, 13, "11111"},
                 {Deputy, 11, "00111"},
                 {Protector, 8, "00000"},
                 {Saintess, 8, "00101"},
                 {Member, 1, ""}};
    visit();
    for (auto& [position, rights, open] : cases) {
        SCOPED_TRACE(int(position));
        corps.find(lord.id)->position = position;
        tap("Image_CorpsIcon");
        EXPECT_EQ(GetOfficalControl(position).size(), rights);
        EXPECT_EQ(text("Button_jiesan"), position == Leader ? "解散军团" : "离开军团");
        EXPECT_EQ(shown<Button>("Button_left")->enabled(), position != Member);
        EXPECT_EQ(bool(find("Button_notice")), position != Member);
        if (position == Member) tapWithoutEffect("Image_ItemIcon");

        tap("CheckBox_member");
        openCard(lord.main.name);
        EXPECT_FALSE(find("Button_PrivateChat") || find("Button_LeaveCorps") || find("Button_alterPosition"));
        tap("Image_BG/Button_return");
        tap("ListView_item/1/Image_click");
        EXPECT_TRUE(find("Button_PrivateChat"));
        EXPECT_EQ(bool(find("Button_LeaveCorps")), position != Member);
        std::string posts;
        if (find("Button_alterPosition")) {
            tap("Button_alterPosition");
            for (auto post :
                 {"Image_general", "Image_Ugeneral", "Image_42", "Image_shengnv", "Image_ComPeople"})
                posts += shown(post)->touchable ? '1' : '0';
        }
        EXPECT_EQ(posts, open);
        ShowCorpsScene();
    }
}

TEST_F(LegionTown, TheLordCountsAsAMemberWhileHisRankIsUnknown) {
    refuse(Packet_CorpsGetMemList, 1);
    visit();
    refuse(Packet_CorpsGetMemList, 1);
    tap("Image_CorpsIcon");
    EXPECT_EQ(text("Button_jiesan"), "离开军团");
    tap("CheckBox_Set");
    EXPECT_EQ(text("Button_jiesan"), "解散军团");
}

TEST_F(LegionTown, PostsShowTheirCountAndListTheirRightsWhenPressed) {
    corps.raise(E_SCIENCE_TYPE_CORPS_OFFICER, 3);
    plainMember().position = Protector;
    openPanel();
    EXPECT_EQ((Texts{text("Label_officalNum2"), text("Label_officalNum3")}), (Texts{"1/2", "2/2"}));
    hold("Image_offical_0");
    EXPECT_EQ(texts("Image_bg").size(), 11u);
    EXPECT_EQ(texts("Image_bg").back(), "离开军团");
    release();
    EXPECT_FALSE(find("Image_bg"));
}

TEST_F(LegionTown, MembersAreSortedByTheChosenColumn) {
    plainMember().totalContibute = 99999;
    openPanel("CheckBox_member");
    EXPECT_EQ(text("Label_menNum"), "15/40");
    EXPECT_EQ(text("ListView_item/0/Label_Name"), lord.main.name);
    std::string power = text("Label_power");
    plainMember().power *= 2;
    tap("Image_switch");
    tap("Button_total");
    EXPECT_NE(text("Label_power"), power) << "the legion's power is that of the listed members";
    EXPECT_EQ(
        (Texts{text("Label_first"), text("ListView_item/0/Label_data")}), (Texts{"军团总贡献", "99999"}));
    tap("CheckBox_Set");
    tap("CheckBox_member");
    EXPECT_EQ(text("Label_first"), "最后上线时间");
}

TEST_F(LegionTown, ALeaderCanExpelMembersAndHandOverTheLegion) {
    enter();
    pass(5); // lets a member chat before the test sets the order, because that moves him up the list
    // Ordinary members are the first on the list.
    for (LegionMember& one : corps.members) one.lastTime = one.position == Member ? lord.clock.now() - 1 : 0;
    tap(legionHouse), tap("Image_CorpsIcon"), tap("CheckBox_member");
    std::string expelled = text("ListView_item/1/Label_Name");
    openCard(expelled);
    tap("Button_LeaveCorps");
    tapText("取消");
    EXPECT_EQ(sent(Packet_CorpsExpel), Texts{});
    tap("Button_LeaveCorps");
    tapText("确定");
    EXPECT_EQ(text("Label_menNum"), "14/40");
    EXPECT_NE(text("ListView_item/1/Label_Name"), expelled);

    tap("ListView_item/1/Image_click");
    tap("Button_alterPosition");
    tap("Button_certain");
    EXPECT_TRUE(says("已经是帮众了"));
    tap("Image_Ugeneral");
    tap("Button_certain");
    EXPECT_TRUE(says("该职位没有空缺"));
    tap("Image_general");
    tap("Button_certain");
    EXPECT_EQ((Texts{text("ListView_item/0/Label_guanzhi"), text("ListView_item/1/Label_guanzhi")}),
              (Texts{"帮众", "将军"}));
    tap("CheckBox_Set");
    EXPECT_EQ(text("Button_jiesan"), "离开军团");
}

TEST_F(LegionTown, AMemberCardOpensResearchOrAPrivateChat) {
    corps.raise(E_SCIENCE_TYPE_CORPS_OFFICER, 0);
    openPanel("CheckBox_member");
    tap("ListView_item/1/Image_click");
    tap("Button_alterPosition");
    tap("Button_certain");
    std::size_t before = sent(Packet_ScienceLevel).size();
    tapText("前往");
    EXPECT_GT(sent(Packet_ScienceLevel).size(), before);
    EXPECT_EQ(sent(Packet_CorpsAppoint), Texts{});
    if (Node* technologies = openScreen(layerCorpsTeachTag)) technologies->remove();
    EXPECT_FALSE(find("Image_general"));

    tap("ListView_item/1/Image_click");
    tap("Button_PrivateChat");
    EXPECT_EQ(sent(Packet_GetGamerInfo).size(), 1u);
    EXPECT_FALSE(openScreen(layerCorpsMemberTag));
}

TEST_F(LegionTown, ApplicantsAreAnsweredOneByOneOrAllAtOnce) {
    corps.applicants.resize(5);
    Texts answers;
    for (auto& one : corps.applicants)
        answers.push_back(fmt::format("[{},{}]", one.userID.value, int(!answers.empty())));
    openPanel("CheckBox_member");
    tap("Button_apply");
    tap("ListView_HeroList/0/Button_refuse");
    tap("ListView_HeroList/0/Button_accept");
    EXPECT_EQ(shown<ListView>("ListView_HeroList")->count(), 3);
    tap("Button_certain");
    EXPECT_TRUE(says("目前没有申请的玩家"));
    tap("Button_cancel");
    EXPECT_EQ(sent(Packet_CorpsApplyOperator), answers);
    EXPECT_FALSE(openScreen(layerLoading_Tag));
    tap("Button_Retuen");
    EXPECT_EQ(text("Label_menNum"), "19/40");
    corps.applicants = {{PlayerId(77)}};
    tap("Button_apply");
    tap("Button_cancel");
    EXPECT_EQ(sent(Packet_CorpsApplyOperator).back(), "[77,0]");
}

TEST_F(LegionTown, ApplicantsCanBeAcceptedInQuickSuccession) {
    corps.applicants.clear();
    for (int i = 1; i <= 6; ++i) corps.applicants.push_back({PlayerId(i)});
    openPanel("CheckBox_member");
    tap("Button_apply");
    auto accepted = [this] { return sent(Packet_CorpsApplyOperator).size(); };
    Vec first = TestStage::middle(*shown("ListView_HeroList/0/Button_accept"));
    for (int i = 0; i < 3; ++i) { // one tap every 0.4 s; the server needs 0.1 s
        server.hold();
        stage.tap(first);
        pass(.1);
        server.release();
        pass(.3 - 2 * Stage::frameTime);
    }
    EXPECT_EQ(accepted(), 3u);
    tapQuickly("ListView_HeroList/0/Button_accept", 2);
    EXPECT_EQ(accepted(), 4u) << "the next one was not meant";
    refuse(Packet_CorpsApplyOperator, 1055);
    tap("ListView_HeroList/0/Button_accept");
    EXPECT_EQ(shown<ListView>("ListView_HeroList")->count(), 2) << "the legion is full";
}

TEST_F(LegionTown, TheLegionLogDescribesEventsAndShowsNamesAsPlainText) {
    Count now = lord.clock.now();
    corps.log.clear();
    for (int ago = 39; ago >= 0; --ago)
        corps.log.push_back({CorpsEvent::LevelUp, "", 0, now - ago * aDay / 2});
    openPanel("CheckBox_dynamic");
    EXPECT_EQ(shown<ListView>("ListView_dynamic")->percent().y, 100) << "the latest events are visible";
    corps.log = {{CorpsEvent::Appointed, "|size|90|甲|", 2, now},
                 {CorpsEvent::Appointed, "乙", 4, now},
                 {CorpsEvent(7), "丙", 0, now},
                 {CorpsEvent::LevelUp, "丁", 0, now},
                 {CorpsEvent::Contributed, "戊", -50, now}};
    tap("CheckBox_dynamic");
    Texts lines = texts("ListView_dynamic");
    std::erase(lines, "9:00");
    EXPECT_EQ(lines, (Texts{"1月1日", "|size|90|甲| 被任命为护法", "乙 被撤为帮众", "军团升级",
                            "戊 使用了军团贡献 -50"}));
}

TEST_F(LegionTown, ALeaderCanDisbandButNotLeaveTheLegion) {
    enter();
    LeaveCorps(life);
    pass(.1);
    EXPECT_TRUE(says("不能丢下军团"));
    tap(legionHouse);
    tap("Image_CorpsIcon");
    tap("Button_jiesan");
    tap("Button_Canel");
    tap("Button_jiesan");
    refuse(Packet_CorpsDelete, 1);
    tap("Button_certain");
    EXPECT_TRUE(inTown());
    tap("Button_certain");
    EXPECT_TRUE(GetCurParent());
    tap(legionHouse);
    EXPECT_TRUE(find("CheckBox_Create"));
}

TEST_F(LegionTown, DisbandingOrLeavingWithoutAReplyReturnsTheLordToTheCity) {
    const Legion former = corps;
    enter();
    for (CorpsOfficial rank : {Leader, Member}) {
        corps = former;
        lord.main.nCorps = former.info.id;
        if (rank == Member) giveRank(Member);
        pass(1.1);
        tap(legionHouse);
        tap("Image_CorpsIcon");
        tap("Button_jiesan");
        server.breakConnectionsAfter(rank == Leader ? Packet_CorpsDelete : Packet_CorpsLeave);
        tapText("确定");
        waitForText("返回主城");
        tapText("返回主城");
        EXPECT_TRUE(GetCurParent());
    }
}

} // namespace legion
