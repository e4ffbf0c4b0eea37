// A screen shows either this bar or the city's currency bar, so both have the same position and tag.
#include "game/Main/Corps/CorpsTopLayer.h"

#include "game/Common/screen.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Rules/things.h"
#include "game/serverDB/corps.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace legion {

namespace {

constexpr int legionPower = 2; ///< for explainOnTap(): the legion's power, not the lord's
constexpr float amountRoom = 96, powerRoom = 120;

class CorpsTopLayer : public Screen {
public:
    explicit CorpsTopLayer(TopBar fourth) : Screen("Image/CorpsTopLayer.json"), fourth(fourth) {
        position = barPlace;
        explainOnTap(widget("Image_4_2"), false, coins::gold.value);
        explainOnTap(widget("Image_4_3"), false, coins::silver.value);
        explainOnTap(widget("Image_4"), false, coins::contribution.value);
        explainOnTap(widget("Image_4_0"), false, coins::legionFunds.value);
        explainOnTap(widget("Image_4_1"), true, legionPower);
        setPicture("Image_money", smallIcon(fourth == TopBar::Stamina ? coins::stamina : coins::legionFunds));
        shine(subview("Image_4_2").widget("Image_contibute"), coins::gold);
        shine(subview("Image_4_3").widget("Image_contibute"), coins::silver);

        life.keep(server_mainDB.changed.listen([this](Change) { GetUpdateMoney(); }));
        life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { GetUpdateMoney(); }));
        GetUpdateMoney();
    }

private:
    void GetUpdateMoney() {
        const MainDataRecord& lord = *server_mainDB;
        const CorpsInfoRecord& corps = *server_CorpsGetInfoDB;
        setText("Label_gNum", withCommas(lord.silver), amountRoom);
        setText("Label_SNum", withCommas(lord.gold), amountRoom);
        setText("Label_cNum", withCommas(lord.Family_Prestige), amountRoom);
        setText("Label_MNum", withCommas(fourth == TopBar::Stamina ? lord.tili : corps.m_uCorpsMoney),
                amountRoom);
        setText("Label_power", withCommas(corps.CorpsPower), powerRoom);
    }

    TopBar fourth;
};

} // namespace

void ShowTopLayer(Node& screen, TopBar fourth) {
    auto bar = std::make_unique<CorpsTopLayer>(fourth);
    if (bar->hasAllWidgets()) screen.replaceChild(std::move(bar), layerCoinBar_Tag);
}

} // namespace legion
