// A screen is made before anything gives way to it, so that nothing is lost when it cannot be made.
#include "game/Main/openers.h"

#include <map>

#include "game/Base/kinds.h"
#include "game/Base/prompts.h"
#include "game/Main/StackScene.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/rank.h"
#include "game/Network/packet/shop.h"
#include "game/Network/packet/signin.h"
#include "game/Network/packet/vip.h"
#include "game/Network/packet/war.h"
#include "game/Rules/gate.h"

using namespace engine;

namespace {

/// Asks a message with these values.
template <class Message, class... Asked>
auto asks(Message& message, Asked... asked) {
    return [&message, asked...](Life& life, const About&, std::function<void()> arrived) {
        message.ask(life, {asked...}, [arrived](auto...) { arrived(); });
    };
}
/// Asks a message for the kind that the screen is to show.
template <class Kind, class Message>
auto asksAbout(Message& message) {
    return [&message](Life& life, const About& about, std::function<void()> arrived) {
        message.ask(life, {Kind(about[0])}, arrived);
    };
}

auto needs(enumVIPFunction function, const char* name) {
    return [=] { return openOrTold(function, name); };
}
/// The message keeps its callback for whatever is answered later; this asks only once.
void entersWar(Life& life, const About&, std::function<void()> arrived) {
    Packet_CountryWarLoadFinish.ask(life, {}, [arrived, asked = true](WarEntry entry) mutable {
        if (!std::exchange(asked, false)) return;
        if (entry == WarEntry::Open) return arrived();
        entry == WarEntry::Locked ? void(openOrTold(eVipFunction_26, "国战")) : say().toast("国战服未开启");
    });
}

bool towerIsOpen() {
    auto level = levelForTower();
    if (level) say().tip(TipId(1643), {"通天塔", std::to_string(*level)});
    return !level;
}
bool hasLegion() {
    if (!server_mainDB->nCorps) say().tip(TipId(1507));
    return bool(server_mainDB->nCorps);
}

// clang-format off
std::map<Feature, Opener> features() { return {
    {Feature::Bag, {.tag = layerItemList_Tag, .request = asks(Packet_GetItemList)}},
    {Feature::Campaign, {.tag = lyaerActivityList_Tag}},
    {Feature::Contest, {.tag = layerCompetition_Tag, .gate = needs(eVipFunction_27, "比武"), .request = asks(Packet_GetCompetitionData)}},
    {Feature::CountryWar, {.tag = layerCountryWarTag, .gate = needs(eVipFunction_26, "国战"), .request = entersWar}},
    {Feature::Formation, {.tag = layerMatrix_Tag, .request = asks(Packet_GetMatrix)}},
    {Feature::Generals, {.tag = layerWujiangList_Tag, .request = asks(Packet_GetGeneralList)}},
    {Feature::LegionFinder, {.tag = layerCorpsTag, .gate = needs(eVipFunction_25, "创建军团功能"), .pushed = false}},
    {Feature::LegionTown, {.gate = hasLegion, .request = asks(Packet_CorpsGetInfo)}},
    {Feature::Mail, {.tag = layerMail_Tag}},
    {Feature::Missions, {.tag = layerMissionNormal_tag, .request = asksAbout<MissionKind>(Packet_GetNormalMissionData)}}, // tab
    {Feature::Player, {.tag = layerUserSettingTag, .pushed = false}},
    {Feature::Plunder, {.tag = layerDobk_Tag, .gate = needs(eVipFunction_28, "夺宝"), .request = asks(Packet_DobkInfo, DOBK_TYPE_SW)}},
    {Feature::Ranking, {.tag = layerRankListTag, .request = asksAbout<RANKING_LIST_TYPE>(Packet_GetRankData)}}, // list
    {Feature::Shop, {.tag = layerMall_Tag, .request = asksAbout<int>(Packet_GetShopList)}}, // type, shop
    {Feature::SignIn, {.tag = 30, .request = asks(Packet_SignInReward)}},
    {Feature::Tavern, {.tag = layerSmithy_Tag}},
    {Feature::TopUp, {.tag = layerVIPCharge_tag, .request = asks(Packet_VIPRewardStatus)}}, // where its way back leads
    {Feature::Tower, {.tag = layerPataTag, .gate = towerIsOpen, .request = asks(Packet_GetFuBenInfo, DungeonsType::ClimbingTower)}},
}; }
// clang-format on

bool isOpen(const Opener& door) { return door.tag && openScreen(door.tag); }

void show(const Opener& door, const About& about) {
    if (isOpen(door)) return; // it came up while the answer was on its way
    auto screen = door.make(about);
    if (door.pushed)
        PushUILayer(std::move(screen), door.tag);
    else if (screen && screen->whole())
        Stage::current().scene()->put(std::move(screen), door.tag);
}

} // namespace

Opener& opener(Feature feature) {
    static std::map<Feature, Opener> all = features();
    return all.at(feature);
}

bool open(Feature feature, const About& about) {
    const Opener& door = opener(feature);
    auto* home = dynamic_cast<StackScene*>(Stage::current().scene());
    if (!home || isOpen(door)) return false;
    if (door.gate && !door.gate()) return true;
    if (!door.make)
        say().toast("尚未开放，敬请期待");
    else if (door.request)
        door.request(home->life, about, [&door, about] { show(door, about); });
    else
        show(door, about);
    return true;
}
