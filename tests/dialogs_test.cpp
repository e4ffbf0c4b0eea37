// Icons, effects and popups, without the screens that use them.
#include <fmt/format.h>

#include "engine/label.h"
#include "engine/layout.h"
#include "engine/scroll.h"
#include "game/Common/dialogs.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/itemtip.h"
#include "game/Common/screen.h"
#include "game/Common/sources.h"
#include "game/Common/tips.h"
#include "game/Common/widgets.h"
#include "game/Main/Chat/GamerInfoLayer.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Main/Mail/MailContentLayer.h"
#include "game/Network/packet/mail.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/chat.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/mail.h"
#include "game/serverDB/matrix.h"
#include "tests/game.h"
#include "tests/online.h"

using namespace engine;

/// Shows dialogs without the rest of the game. look() puts the city behind them.
struct Dialogs : Game {
    void look(const std::string& name, double seconds = .5) {
        if (!scene.find("city"))
            if (auto city = Layout::load("Scene_zhucheng")) scene.add(std::move(city), -1, -1).name = "city";
        pass(seconds);
        Game::look(name);
    }

    Scene& scene = stage.show();
};

TEST_F(Dialogs, ANewIconReplacesTheOldOne) {
    server_generalDB.edit().push_back({});
    GeneralRecord& general = server_generalDB.edit()[0];
    general.Grid = Grid(1), general.ItemID = GeneralId(6001), general.Lv = 38, general.Star = 4,
    general.GoOut = true;
    server_equipDB.edit().push_back({.Grid = Grid(2), .TempID = EquipId(2153), .Updatlevel = 24});
    server_equipDB.edit().push_back(
        {.Grid = Grid(3), .TempID = EquipId(4245), .Updatlevel = 7, .xilianTimes = 3});

    auto& sheet = scene.add<Sprite>("kit/content");
    sheet.size = {900, 420};
    sheet.position = {570, 320};
    Icon many = ItemId(208), worn = equipIcon(Grid(2));
    many.count = "x12";
    worn.mark = wornMark;
    float x = -380, y = 110;
    for (const Icon& icon : {Icon(ItemId(208)), many, Icon(ItemId(1014)), Icon(ItemId(21031)),
                             Icon(ItemId(36001)), Icon(ItemId(6001)), worn, equipIcon(Grid(3)),
                             generalIcon(Grid(1)), Icon(GeneralId(6024)), Icon(CoinId(1)), Icon(CoinId(17)),
                             Icon(ImageId(141)), Icon(MonsterId(1010111)), scienceIcon(1, 3), Icon()}) {
        auto& place = sheet.add<Sprite>("Image/imgres/common/kuang_getgoods.png");
        place.position = {x, y};
        MakeHeadIcon(place, icon);
        if ((x += 108) > 400) x = -380, y -= 150;
    }
    AddVIPImage(sheet, 6, {-350, -160});
    look("icons");

    auto& place = scene.add<Sprite>("kit/frame-slot");
    for (const Icon& icon : {worn, generalIcon(Grid(1)), Icon(ItemId(208))}) MakeHeadIcon(place, icon);
    EXPECT_EQ(place.children().size(), 1u);
    MakeHeadIcon(place, Icon());
    EXPECT_TRUE(place.children().empty());
}

TEST_F(Dialogs, ReceivedGoodsShareOnePopupThatScrolls) {
    Gains gains{{{CoinId(1), 5000}, {CoinId(2), 50}}, {}};
    for (int item : {208, 209, 219, 36001, 21031, 1014, 2153, 4245, 210, 211, 212, 213}) {
        int closed = 0;
        gains.items.push_back({ItemId(item), item % 7 + 1});
        if (gains.items.size() != 1 && gains.items.size() != 4 && gains.items.size() != 12) continue;
        createGetGoods(life, gains, [&] { ++closed; });
        look(fmt::format("gains-{}", gains.items.size() + 2), 2);
        auto* goods = scene.find<ScrollView>("sv_goods");
        ASSERT_TRUE(goods);
        EXPECT_EQ(goods->inner().size.height > goods->size.height, gains.items.size() == 12);
        if (gains.items.size() == 4)
            createGetGoods(life, gains, [&] { closed += 10; }); // replaces the open window
        stage.pass(.5);
        tap("btn_confirm");
        EXPECT_EQ(closed, gains.items.size() == 4 ? 10 : 1);
        EXPECT_FALSE(openScreen(layerGetGoodsTag));
    }
}

TEST_F(Dialogs, TheChosenAmountStaysInRange) {
    struct Case {
        Count most;
        std::vector<const char*> taps;
        Count chosen;
    };
    for (const Case& one : {Case{5, {"Button_add_ten"}, 5}, Case{5, {"Button_add_ten", "Button_sub_ten"}, 1},
                            Case{5, {"Button_add", "Button_add", "Button_sub"}, 2},
                            Case{1, {"Button_add"}, 1}, Case{0, {"Button_add_ten"}, 1}}) {
        Count chosen = 0;
        createPiLiangLayer(
            life, {.kind = Batch::Sell, .item = ItemId(208), .owned = one.most, .most = one.most},
            [&](Count count) { chosen = count; });
        look("sell");
        for (auto button : one.taps) tap(button);
        tap("Button_OK");
        EXPECT_EQ(chosen, one.chosen);
        EXPECT_FALSE(scene.find("Button_OK"));
    }
    createPiLiangLayer(
        life,
        {.kind = Batch::Buy,
         .item = ItemId(208),
         .owned = 3,
         .most = 20,
         .price = [](Count count) { return Batch::Price{count * 8, CoinId(2)}; }},
        [](Count) { ADD_FAILURE(); });
    stage.pass(.5);
    tap("Button_add_ten");
    EXPECT_EQ(text("Label_num_02"), "88");
    look("buy");
    tap("Button_close");
}

TEST_F(Dialogs, OnlyTheLatestOkDialogIsShown) {
    int done = 0;
    createOkTipLayer(life, "第一个", [&] { done += 1; });
    createOkTipLayer(life, "恭喜您获得 3000 武将经验", [&] { done += 10; });
    look("ok");
    EXPECT_EQ(text("Label_Text"), "恭喜您获得 3000 武将经验");
    Tips().tip(TipId(1023)); // the tip opens in front of the dialog
    EXPECT_TRUE(GetGuideTipsOK());
    createOkTipLayer(life, "又一个", [&] { done += 100; });
    stage.pass(.5);
    tap("Button_Ok");
    EXPECT_EQ(done, 100);
    createOkTipLayer(life, "不必回答", [&] { ++done; });
    stage.pass(.5);
    tap("Button_Close");
    createOkTipLayer(life, "换了场景", [&] { ++done; });
    stage.show();
    EXPECT_FALSE(GetGuideTipsOK());
    EXPECT_EQ(done, 100);
}

TEST_F(Dialogs, HoldingAnIconShowsATooltipWithinTheScreen) {
    auto& icon = scene.add<Sprite>("kit/frame-slot");
    icon.position = {300, 200};
    MakeHeadIcon(icon, ItemId(208));
    explain(icon, ItemId(208));
    stage.press({300, 200});
    look("bubble");
    Node* bubble = scene.find("Panel_ItemTip");
    ASSERT_TRUE(bubble);
    EXPECT_EQ(bubble->toStage(Vec()), (Vec{300, 248})) << "centred above the icon";
    EXPECT_EQ(text("Label_Name"), "经验丹");
    EXPECT_EQ(text("Label_Text"), "持有:0");
    stage.release({300, 200});
    EXPECT_FALSE(scene.find("Panel_ItemTip"));

    for (Subject subject : {Subject(CoinId(2)), Subject(MonsterId(1010111))}) {
        icon.position = {1100, 600};
        CreateItemTipLayer(icon, subject);
        Rect box = scene.find("Panel_ItemTip")->toStage().boundingBoxOf(scene.find("Panel_ItemTip")->area());
        EXPECT_EQ(stage.visibleArea().intersection(box), box) << "the tooltip stays on the screen";
    }
    EXPECT_EQ(text("Label_Name"), "黄巾兵(兵丁)");
    icon.remove();
    stage.pass();
    EXPECT_FALSE(scene.find("Panel_ItemTip"));
}

TEST_F(Dialogs, AMailReportsHowItWasClosed) {
    MailDetailRecord mail{
        .ID = MailId(3),
        .Title = "桃园之约",
        .SenderName = "水镜先生",
        .Content =
            "主公亲启：|n|1|乱世已至，群雄并起。|color|138,37,22|望主公善待黎民|color|49,"
            "31,21|，早日一统天下。",
        .hasReward = 0};
    std::string closed;
    mail::createMailContentLayer(life, mail, [&](bool changed) { closed += changed ? "read " : "left "; });
    look("mail");
    tap("MailContent_Btn");
    mail.hasReward = 1;
    mail.RewardCoin = {{CoinId(1), 5000}, {CoinId(2), 100}};
    mail.RewardItem = {{ItemId(208), 2}, {ItemId(36001), 10}, {ItemId(1014), 1}};
    mail::createMailContentLayer(life, mail, [&](bool changed) { closed += changed ? "read " : "left "; });
    look("mail-reward");
    stage.tap(Vec{20, 20});
    EXPECT_EQ(closed, "read left ");
}

TEST_F(Dialogs, ThePlayerCardStartsAPrivateChat) {
    bool talks = false;
    chat::createGamerInfoLayer(
        life,
        {.level = 38,
         .vipLevel = 6,
         .face = ImageId(144),
         .power = 128560,
         .name = "云中君",
         .bang_pai = "白马义从"},
        [&] { talks = true; });
    look("card");
    tap("Image_PrivateChat");
    EXPECT_TRUE(talks);
    EXPECT_EQ(scene.children().size(), 1u);
}

TEST_F(Dialogs, EffectsPlayOnceAndAreRemoved) {
    expectFault("there is no nothing");
    int done = 0, shown = 0;
    auto& actor = scene.add(CreatAnimateByResID(501));
    actor.position = {500, 200};
    actor.z = 7;
    for (int i = 0; i < 2; ++i) // the second effect replaces the first
        GetAnimationByName(scene, "StrengthenEquip_effect_01", "qianghua02", {300, 300}, [&] { ++done; }, 40);
    PlayEffect(actor, "nothing", "nowhere", true, [&] { ++shown; });
    AddBloodEffect(actor, -3, scene);
    stage.pass(.2);
    auto* damage = dynamic_cast<Label*>(scene.children().back().get());
    ASSERT_TRUE(damage);
    EXPECT_EQ(damage->text(), "-1");
    EXPECT_GT(damage->position.y, 250);
    look("effects", .05);
    stage.pass(4);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(scene.children().size(), 2u); // the city and the actor
}

TEST_F(Dialogs, TappingAnIconAsksForItsSources) {
    std::vector<Source> asked;
    auto listening = sourcesWanted.listen([&](const Source& source) { asked.push_back(source); });
    auto& icon = scene.add<Sprite>("kit/frame-slot");
    icon.position = {300, 300};
    RegisteGuide(icon, ItemId(219));
    RegisteGuide(icon, CoinId(17));
    stage.tap(Vec{300 + 52, 300});
    EXPECT_EQ(asked, std::vector<Source>{CoinId(17)});
}

TEST_F(Online, AMailRewardIsClaimedFromItsPopup) {
    enter();
    TestStage stage;
    auto& scene = stage.show();
    MailId gift;
    for (const MailRecord& mail : *server_mailDB)
        if (mail.hasReward && !gift) gift = mail.ID;
    Packet_GetMailInfo.ask(life, {gift}, [&] {
        mail::createMailContentLayer(life, *server_mailInfoDB, [&](bool changed) {
            screens.said.push_back(changed ? "drawn" : "left");
        });
    });
    settle();
    stage.pass(.5);
    stage.look("mail-gift");
    Count silver = server_mainDB->silver;
    stage.tap(*scene.find("MailContent_Btn"));
    EXPECT_TRUE(scene.children().empty()) << "the popup closes before the reply";
    settle();
    EXPECT_EQ(screens.said, std::vector<std::string>{"drawn"});
    EXPECT_GT(server_mainDB->silver, silver);

    // The popup closes with its opener.
    auto opener = std::make_unique<Life>();
    mail::createMailContentLayer(*opener, *server_mailInfoDB);
    opener.reset();
    EXPECT_TRUE(scene.children().empty());
}
