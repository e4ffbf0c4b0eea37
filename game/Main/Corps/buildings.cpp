// The doors of the buildings in which the legion grows. Their screens read the technologies, which the town
// asks for when it is built: until those have come, a building that needs them stays shut.
#include "game/Common/door.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/welfare.h"

namespace legion {

static bool technologiesKnown() { return !server_ScienceLevelDB->empty(); }

/// All three welfare buildings are answered by one message: what it says of another one opens nothing.
static auto asksWelfare(Science_Type building) {
    return [building](Life& life, std::function<void()> arrived) {
        Packet_CorpsScienceUpDate.ask(life, {building}, [building, arrived] {
            if (server_CorpsScienceUpDate->t_type == building) arrived();
        });
    };
}

bool ShowTechnology(Science_Type) {
    auto request = [](Life& life, std::function<void()> arrived) {
        Packet_CorpsGetMemList.send({}); // what the lord may do there hangs on his rank
        Packet_ScienceLevel.ask(life, {}, arrived);
    };
    return openDoor({.tag = layerCorpsTeachTag, .request = request, .make = comingSoon("军团科技")});
}

bool ShowDivineTree() {
    return openDoor({.tag = layerCopTree_tag,
                     .gate = technologiesKnown,
                     .request = asksWelfare(E_SCIENCE_TYPE_CORPS_TREE),
                     .make = comingSoon("神树"),
                     .pushed = false});
}

bool ShowMessHall() {
    return openDoor({.tag = layerCorpsPresentTag,
                     .gate = [] { return researchedOrTold(E_SCIENCE_TYPE_CORPS_MESS); },
                     .request = asksWelfare(E_SCIENCE_TYPE_CORPS_MESS),
                     .make = comingSoon("食堂")});
}

bool ShowCharity() {
    auto make = [charity = comingSoon("捐献")] {
        if (engine::Node* technologies = openScreen(layerCorpsTeachTag)) technologies->remove();
        return charity();
    };
    return openDoor({.tag = layerCorpsPresentTag,
                     .gate = [] { return researchedOrTold(E_SCIENCE_TYPE_CORPS_DONATE); },
                     .request = asksWelfare(E_SCIENCE_TYPE_CORPS_DONATE),
                     .make = make});
}

bool ShowMercenaries() {
    return openDoor({.tag = layerCorpsMercenaryTag,
                     .gate = technologiesKnown,
                     .request = asks(Packet_CorpsYetMercenary),
                     .make = comingSoon("佣兵")});
}

bool CreateSpiriteLayer() {
    return openDoor(
        {.tag = layerSpiritTag, .request = asks(Packet_AniGetPerstige), .make = comingSoon("灵兽")});
}

} // namespace legion
