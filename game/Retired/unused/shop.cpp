// These functions are kept apart from ShopLogic.cpp, which contains only code in use.
#include "game/Retired/unused/shop.h"

namespace shop {

std::string_view GetTradeTipInfo(CoinType coin) {
    switch (coin) {
        case CoinType::Sliver: return "银币不足！";
        case CoinType::Gold: return "金币不足！";
        case CoinType::PVP: return "比武币不足！";
        case CoinType::Family: return "军团币不足！";
        default: return "";
    }
}

std::optional<GoodsGrid> CheckItemByGrid(const GridList<Goods>& goods, ItemId item) {
    const Goods& found = goods.first(&Goods::ItemID, item);
    return found.Grid ? std::optional(found.Grid) : std::nullopt;
}

bool meets(Condition condition, Count value, const MainDataRecord& lord) {
    switch (condition) {
        case Condition::Level: return value <= lord.level;
        case Condition::None:
        case Condition::VipLv:
        case Condition::Officer:
        case Condition::power:
        case Condition::nLevel: return true;
    }
    return false;
}

} // namespace shop
