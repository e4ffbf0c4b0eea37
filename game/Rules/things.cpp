// Nothing is cached: the tables are in memory, and finding a row by its id is fast.
#include "game/Rules/things.h"

#include <algorithm>

#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/corps.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"

namespace {

int quality(std::int64_t given) { return int(std::clamp<std::int64_t>(given, 1, 7)); }

/// Generals and monsters refer to their figure; the figure's row has the portrait.
std::string_view head(std::int64_t figure) {
    return table("AnimationData").getDataById(figure).text("ImagefileName_Head");
}

} // namespace

std::string_view picture(ImageId image) {
    if (TableRow row = table("resimg").getDataById(image)) return row.text("icon_path");
    // If a lord uses the portrait of one of his jobs, the id is that of the job.
    return table("job").getDataById(image) ? infoOf(GeneralId(image.value)).picture : std::string_view();
}

ThingInfo infoOf(ItemId item) {
    TableRow row = table("item").getDataById(item);
    auto path = picture(row.id<ImageId>("res_id"));
    return {.name = row.text("name"),
            .description = row.text("des"),
            .picture = path.empty() ? picture(ImageId(201)) : path,
            .quality = quality(row.number("pinzhi")),
            .kind = E_BAGITEM_TYPE(row.number("item_type"))};
}

ThingInfo infoOf(EquipId equip) {
    TableRow row = table("equipt").getDataById(equip);
    return {.name = row.text("Name"),
            .description = row.text("Tips"),
            .picture = picture(row.id<ImageId>("AnimationID")),
            .quality = quality(row.number("Color")),
            .kind = E_BAGITEM_TYPE(row.number("Type"))};
}

ThingInfo infoOf(GeneralId general) {
    TableRow row = table("general").getDataById(general);
    return {.name = row.text("Name"),
            .description = row.text("Des"),
            .picture = head(row.number("ResID")),
            .quality = quality(row.number("Colour")),
            .kind = E_BAGITEM_TYPE_GENERAL};
}

ThingInfo infoOf(MonsterId monster) {
    TableRow row = table("monst").getDataById(monster);
    return {.name = row.text("Name"),
            .description = row.text("Des"),
            .picture = head(row.number("resID")),
            .quality = quality(row.number("Colour"))};
}

ThingInfo infoOf(CoinId coin) {
    TableRow row = table("coin").getDataById(coin);
    return {.name = row.text("Name"),
            .description = "可购买其他东西",
            .picture = picture(ImageId(row.number("ResID", -1))),
            .quality = 0};
}

std::string_view smallIcon(CoinId coin) {
    switch (coin.value) {
        case 1: return "kit/glyph-coin";
        case 2: return "kit/glyph-sycee";
        case 3: return "kit/glyph-chicken-leg";
        case 4: return "kit/glyph-dumpling-bao";
        case 9: return "kit/glyph-crossed-swords";
        case 10:
        case 11:
        case 12:
        case 14: return "kit/glyph-flag";
        case 13: return "kit/glyph-silver-sycee";
        case 17: return "kit/glyph-polar-star";
        default: return infoOf(coin).picture;
    }
}

Count MainDataRecord::* purseOf(CoinId coin) {
    switch (coin.value) {
        case coins::silver.value: return &MainDataRecord::silver;
        case coins::gold.value: return &MainDataRecord::gold;
        case coins::stamina.value: return &MainDataRecord::tili;
        case coins::endurance.value: return &MainDataRecord::naili;
        case coins::lordExp.value: return &MainDataRecord::exp;
        case coins::generalExp.value: return &MainDataRecord::GeneralExpPool;
        case coins::contestFame.value: return &MainDataRecord::BiWu_Prestige;
        case coins::contribution.value: return &MainDataRecord::Family_Prestige;
        case coins::starSouls.value: return &MainDataRecord::XingHun;
        default: return nullptr;
    }
}

Count GetCoinNum(CoinId coin) {
    if (coin == coins::legionFunds)
        return server_CorpsGetInfoDB->m_uCorpsMoney; // the legion's silver is not in the lord's record
    auto purse = purseOf(coin);
    return purse ? (*server_mainDB).*purse : 0;
}

Count numberOwned(ItemId item) {
    ThingInfo about = infoOf(item);
    return about.kind == E_BAGITEM_TYPE_GENERAL ? server_generalDB->GetIsHaveWJ(GeneralId(item.value))
           : about.isEquipment()                ? server_equipDB->GetEquipNumberByTempId(EquipId(item.value))
                                                : server_itemDB->GetItemNumberByTempId(item);
}

namespace {

struct Attribute {
    int type = -1;
    std::string_view icon = "", name = "";
};

Attribute attribute(int type) {
    static constexpr Attribute shown[]{
        {ARRTRIBUTE_TYPE_HP, "Image/imgres/common/hp.png", "生命"},
        {ARRTRIBUTE_TYPE_ATTACK, "Image/imgres/common/att.png", "攻击"},
        {ARRTRIBUTE_TYPE_PHYDEF, "Image/imgres/common/wf.png", "物防"},
        {ARRTRIBUTE_TYPE_MAGICDEF, "Image/imgres/common/ff.png", "法防"},
        {ARRTRIBUTE_TYPE_DODGE, "Image/imgres/common/shan.png", "闪避"},
        {ARRTRIBUTE_TYPE_HIT, "Image/imgres/common/bao.png", "暴击"},
        {ARRTRIBUTE_TYPE_SHIPO, "Image/imgres/common/po.png", "识破"},
        {ARRTRIBUTE_TYPE_ADD_GONGJI, "Image/imgres/common/att.png", "穿透"},
        {ARRTRIBUTE_TYPE_ADD_FANGYU, "Image/imgres/common/att.png", "免伤"},
    };
    auto found = std::ranges::find(shown, type, &Attribute::type);
    return found == std::end(shown) ? Attribute() : *found;
}

} // namespace

std::string_view GetIconPath(int type) { return attribute(type).icon; }
std::string_view GetIconName(int type) { return attribute(type).name; }
