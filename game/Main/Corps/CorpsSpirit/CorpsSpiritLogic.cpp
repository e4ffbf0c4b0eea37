// The beasts' names and movements are listed here because no table has them.
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"

#include <algorithm>

namespace legion {

namespace {

struct Beast {
    std::string_view soul = "灵兽军团", title = "未知", standing, touched;
};
const std::vector<Beast> beasts{
    {"青龙之魂", "青龙之魂", "Animation7", "Animation1"},
    {"白虎之魂", "白虎之魂", "Animation8", "Animation2"},
    {"朱雀之魂", "朱雀之魂", "Animation9", "Animation3"},
    {"玄武之魂", "玄武之魂", "Animation10", "Animation4"},
    {"灵兽军团", "巴哈姆特", "Animation5", "Animation6"}};

} // namespace

TableRow GetSpiritInfoByLevel(SpiritBeastIndex beast, int level) {
    return table("legion_monster").first("MonsterID", beast, "TechLv", std::max(level, 1));
}

Tribute::Tribute(TableRow beast, Count gathered)
    : prestige(std::max<Count>(0, gathered)),
      ReputCost(beast.number("ReputCost")),
      GoldExchange(beast.number("GoldExchange")) {}

double Tribute::progress() const {
    return ReputCost > 0 ? std::min(1., double(prestige) / double(ReputCost)) : 0;
}

Count Tribute::gold() const {
    if (GoldExchange <= 0 || prestige >= ReputCost) return 0;
    return (ReputCost - prestige + GoldExchange - 1) / GoldExchange;
}

std::string_view soulName(SpiritBeastIndex beast) { return nthOrEmpty(beasts, beast).soul; }
std::string_view garrisonTitle(SpiritBeastIndex beast) { return nthOrEmpty(beasts, beast).title; }
std::string_view GetNormalSpiritAnimation(SpiritBeastIndex beast) {
    return nthOrEmpty(beasts, beast).standing;
}
std::string_view GetClickSpiritAnimation(SpiritBeastIndex beast) { return nthOrEmpty(beasts, beast).touched; }

} // namespace legion
