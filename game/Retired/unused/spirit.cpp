// The tribute popup updates its progress bar from the reply to each tribute.
#include "game/Retired/unused/spirit.h"

#include <fmt/format.h>

#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsSpirit/blessings.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Network/packet/spirit.h"

namespace legion {

namespace {

const std::vector<std::string_view> portraits{
    "Image/imgres/corps/qinglong.png", "Image/imgres/corps/WhiteTiger.png", "Image/imgres/corps/zhuque.png",
    "Image/imgres/corps/xuanwu.png"};

class TributeLayer : public Popup {
public:
    TributeLayer(Life& opener, const BeastInfoRecord& info)
        : Popup(opener, "CorpsSpiritGoods", "Image_bg", "Button_return"), beast(info.nType) {
        constexpr float width = 420;
        if (auto portrait = nthOrEmpty(portraits, beast); !portrait.empty())
            setPicture("Image_spirit", portrait);
        setText("Label_name", fmt::format("灵兽:{}", soulName(beast)));
        setText(
            "Label_times", fmt::format("赐福次数:上限{}次(已赐福{}次)", info.BlessNum, info.Cur_BlessNum));
        setMarkup("Label_desc", fmt::format("赐福说明:{}", rowOf(beast).text("MonsterDesc")), width);
        show(info.Cue_Per);

        setShown("Button_prestige", beast == SpiritBeast_Corps);
        onTap("Button_prestige", [this] { pay(TributeKind::Prestige); });
        onTap("Button_gold", [this] {
            if (beast == SpiritBeast_Corps) return pay(TributeKind::Gold);
            offerTribute(life, beast, {rowOf(beast), gathered}, [this] {
                show(*server_AniCurPer);
                createGetGoods(life, blessingReward(beast));
            });
        });
    }

private:
    void pay(TributeKind kind) {
        Packet_AniTribute.ask(life, {beast, kind}, [this] { show(*server_AniCurPer); });
    }

    void show(Count prestige) {
        gathered = prestige;
        showTribute(*this, {rowOf(beast), gathered});
    }

    const SpiritBeastIndex beast;
    Count gathered = 0;
};

} // namespace

TableRow GetBlessNumTotal(int BlessType) { return table("legion_monsterpara").first("BlessType", BlessType); }
TableRow GetMonster_para(int BlessIndex) { return table("legion_monsterpara").getDataById(BlessIndex); }

std::array<std::vector<GarrisonEntry>, SpiritBeast_XuanWu> SortQueryInfo() {
    std::array<std::vector<GarrisonEntry>, SpiritBeast_XuanWu> cities;
    for (const GarrisonEntry& one : *server_AniQueryInfo)
        if (one.nType >= SpiritBeast_QingLong && one.nType <= SpiritBeast_XuanWu)
            cities[one.nType - 1].push_back(one);
    return cities;
}

void showTributeLayer(Life& temple) {
    showPopup<TributeLayer>(temple, layerSpiritGoldTag, *server_AniInfoDB);
}

} // namespace legion
