// One long day of the veteran, played by taps alone: the test prepares nothing and never sets the result of a
// battle. It shows that the features work together; their details are tested in their own files.
#include "engine/files.h"
#include "tests/battles.h"
#include "tests/round.h"
#include "tests/sight.h"
#include "tests/warmap.h"

namespace {

struct Veteran : Game {
    Player& lord = server.lord("liubei1");

    void taps(std::initializer_list<std::string_view> paths) {
        for (std::string_view path : paths) tap(path);
    }
    void go(const std::vector<Stop>& round, std::string_view home) {
        for (const Stop& stop : round) {
            SCOPED_TRACE(stop.name);
            for (std::string_view path : stop.in) tap(path);
            pass(1);
            EXPECT_TRUE(says(stop.says));
            for (std::string_view path : stop.out) tap(path);
            pass(1);
            EXPECT_TRUE(sight::pointThatReaches(*shown(home))) << "a screen is still open in front";
        }
    }

    void buyAndEquip() {
        Count gold = server_mainDB->gold, power = server_mainDB->power;
        taps({"14009", "ListView_Items/0/Image_ShopItem_1", "Button_OK"});
        EXPECT_LT(server_mainDB->gold, gold);
        pass(2);
        taps({"Button_Return", "Button_Fomation", "Image_143_0/Button_139"});
        pass(2);
        EXPECT_GT(server_mainDB->power, power);
        tap("Button_retrun");
    }

    void fightEveryKind() {
        tap("14016");
        for (auto tab : {"CheckBox_World", "CheckBox_Elite"}) {
            Count stamina = server_mainDB->tili;
            taps({tab, "point_1/pointImg", "Button_StartFight"});
            fightToTheEnd(*this);
            pass(1);
            EXPECT_LT(server_mainDB->tili, stamina) << tab;
        }
        taps({"CheckBox_Activity", "Image_Act_1", "Image_Level_1"});
        tap("Button_StartFight");
        fightToTheEnd(*this);
        EXPECT_EQ(text("ActivitySelectLayer/Label_Times"), "9/10");
        taps({"ActivitySelectLayer/Button_Close", "Button_Close"});

        tap("14017");
        pass(3);
        tap("Image_Guardian");
        fightToTheEnd(*this);
        pass(5);
        EXPECT_EQ(text("Label_Floor"), "9");
        tap("Button_Return");

        taps({"14012", "Panel_1/btn_role_compete"});
        fightToTheEnd(*this);
        EXPECT_TRUE(says("比武排名升至"));
        pass(2);
        tap("btn_back");

        Count endurance = server_mainDB->naili;
        taps({"14014", "btn_ld", "ListView_dobk/0/img_dobk_bg"});
        waitFor("img_3");
        pass(.4);
        taps({"img_3", "btn_hc", "DobkListLayer/btn_back", "btn_back"});
        EXPECT_LT(server_mainDB->naili, endurance);
    }

    void serveTheLegion() {
        taps({"14020", "Image_bulebg/Button_take"});
        waitForText("捐献成功", 1);
        pass(4);
        taps({"Button_return", "14027", "Image_bulebg/Button_take"});
        waitForText("饱餐一顿", 1);
        pass(4);
        taps({"Button_return", "14017", "Button_get"});
        waitForText("武将经验", 1);
        tap("Button_29");
    }

    void marchToASiege() {
        tap("14568");
        waitUntil([&] { return find("ScrollView_Map") && !find(std::to_string(layerLoading_Tag)); });
        war::Front front{*server_CountryWarAllMesDB, *server_CountryWarMistyMesDB, COUNTRY_TYPE_SHU};
        auto near = std::ranges::find_if(war::cities(), [&](const auto& city) {
            return front.burns(city.CurNode) && !front.PathFinding(chengdu, city.CurNode).way.empty();
        });
        ASSERT_NE(near, war::cities().end());
        CityId burning = near->CurNode;
        tapCity(*this, burning);
        pass(1);
        tap("btn_zj");
        waitUntil([&] { return War::of(lord).teams.front().TeamCity == burning; }, 120);
        pass(2);
        tapCity(*this, burning);
        pass(1);
        taps({"btn_gz", "btn_3"});
        waitFor("img_bg_result", 300);
        tap("Panel_WarResult");
    }

    /// Saves and loads the lord, who has a record of nearly every feature by now.
    void saveAndReload() {
        using engine::Json;
        const Json evening = Json::parse(lord.save().serialized()).value();
        Player morning(lord.id, stage.clock, dice);
        ASSERT_TRUE(morning.load(evening));
        const Json again = morning.save();
        const Json committed = Json::parse(engine::bytesOf("tests/saves/server.json").value()).value();
        for (const auto& [name, record] : evening.fields()) {
            EXPECT_EQ(again[name].serialized(), record.serialized());
            EXPECT_FALSE(committed["lords"][0][2][name].isNull())
                << "add " << name << " to tests/saves/server.json, so that later builds have to read it";
        }
    }
};

} // namespace

TEST_F(Veteran, PlaysThroughEveryFeatureInOneDay) {
    enter();
    go(cityRound, "Image_heroHead");
    buyAndEquip();
    fightEveryKind();
    tap("14013");
    go(townRound, "Image_CorpsIcon");
    serveTheLegion();
    marchToASiege();
    saveAndReload();
}
