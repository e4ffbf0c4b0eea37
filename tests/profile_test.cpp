// The lord's profile: what he can choose, what it costs, and what is saved.
#include <gmock/gmock.h>

#include "game/Common/colors.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Network/packet/account.h"
#include "game/Rules/things.h"
#include "server/world/legion.h"
#include "server/world/others.h"
#include "server/world/standing.h"
#include "tests/game.h"
#include "tests/holdings.h"

namespace profile {

using testing::ElementsAre;

namespace {

struct Profile : Game {
    void open(std::string_view button) { enter(), tap("Image_heroHead"), tap(button); }
};

} // namespace

TEST_F(Profile, AvailablePortraitsAndFiguresDependOnTheLord) {
    auto heads = [](MainDataRecord lord) {
        std::string all = std::to_string(profile::baseHeads(lord)[0].value);
        for (auto& head : profile::GetUniqueHead(lord))
            if (head.unlocked) all += " " + std::to_string(head.resID.value);
        return all;
    };
    EXPECT_EQ(heads({.gender = 1, .vip = 3}), "141");
    EXPECT_EQ(heads({.gender = 1, .vip = 4, .historyTour = 1}), "141 147 150");
    EXPECT_EQ(heads({.gender = 2, .vip = 6, .historyTour = 1}), "144 147 148 151");

    Generals generals;
    for (auto [id, level] : {std::pair{6002, 39}, {6003, 40}, {7001, 60}, {80011, 60}}) {
        GeneralRecord& general = generals.emplace_back();
        general.ItemID = GeneralId(id), general.Lv = level, general.MainStay = id == 80011;
    }
    EXPECT_THAT(profile::GetImageData({{GeneralId(80012), 2}, {GeneralId(80021), 0}}, generals),
                ElementsAre(GeneralId(80012), GeneralId(80011), GeneralId(6003)));
    EXPECT_NE(picture(ImageId(80012)), "") << "a job's portrait has a picture too";
}

TEST_F(Profile, PortraitAndFigureAreSavedTogether) {
    open("btn_change_head");
    tap("scrollview_head/5/Head_2");
    EXPECT_TRUE(sent(Packet_SaveModel).empty()) << "he has never been first in the contest";
    EXPECT_TRUE(says("尚未解锁"));
    tap("scrollview_head/4/Head_1");
    EXPECT_TRUE(says("保存成功"));
    EXPECT_FALSE(find("scrollview_head"));
    tap("btn_change_img"), tap("ScrollView_image/1/Head_1"), tap("btn_save_image");
    EXPECT_TRUE(find("btn_save_image"));
    tap("UserSettingChangeImage/btn_close"), tap("btn_change_head"), tap("scrollview_head/4/Head_2");
    std::string figure =
        std::to_string(profile::GetImageData(*g_MainZhuanJingTable, *server_generalDB).at(4).value);
    EXPECT_THAT(
        sent(Packet_SaveModel), ElementsAre("[80011,147]", "[" + figure + ",147]", "[" + figure + ",148]"));
}

TEST_F(Profile, ReachingFirstPlaceUnlocksTheContestPortrait) {
    Standing::of(server.lord("liubei1")) = {30, 1};
    open("btn_change_head");
    tap("scrollview_head/5/Head_2");
    EXPECT_THAT(sent(Packet_SaveModel), ElementsAre("[80011,150]"));
}

TEST_F(Profile, OnlyTheFirstRenameIsFree) {
    server.lord("liubei1").main.gold = 19;
    open("btn_change_name");
    EXPECT_TRUE(says("免费修改一次"));
    Holdings holdings;
    holdings.changes();
    type("img_changeName", otherLord(Count(1)).name), tap("btn_ok");
    EXPECT_TRUE(says("名字已被使用"));
    for (auto [name, price] : {std::pair{"刘玄德", ""}, {"刘皇叔", "元宝-10"}}) {
        type("img_changeName", name), tap("btn_ok");
        EXPECT_EQ(text("UserSettingLayer/Label_name"), name);
        EXPECT_EQ(holdings.changes(), price);
        tap("btn_change_name");
    }
    type("img_changeName", "刘豫州"), tap("btn_ok");
    EXPECT_THAT(toasts(), ElementsAre("消耗品不足"));
    EXPECT_EQ(sent(Packet_ChangeName).size(), 3u);

    server.lord("liubei1").main.gold = 1000; // he tops up
    pass(2);
    EXPECT_EQ(shown<engine::Label>("place_costs/1/61")->style().colour, kit::green);
}

TEST_F(Profile, LeavingTheLegionUpdatesTheProfileAtOnce) {
    Player& lord = server.lord("liubei1");
    Legion& corps = Legion::of(lord);
    std::swap(corps.find(lord.id)->position, corps.members.back().position);
    open("btn_1");
    tapText("确定");
    EXPECT_EQ(text("UserSettingLayer/Label_14"), "");
    EXPECT_FALSE(find("UserSettingLayer/btn_1"));
}

TEST_F(Profile, SoundSwitchesAreSaved) {
    open("btn_setting");
    tap("img_music"), tap("UserSettingSystem/btn_close"), tap("btn_setting");
    EXPECT_TRUE(says("音乐：关") && says("音效：开"));
    EXPECT_FALSE(session.store.flag("m_isBgmOpen"));
    EXPECT_TRUE(session.store.flag("m_isSoundEffectOpen"));
    tap("img_sound");
    EXPECT_FALSE(session.store.flag("m_isSoundEffectOpen"));
}

} // namespace profile
