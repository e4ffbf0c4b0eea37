// Opens the buildings whose screens use the legion's technologies. The town requests the technologies when it
// is built; until they arrive, buildings that depend on them do not open.
#include "game/Common/door.h"
#include "game/Common/home.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryLayers.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceUpLayer.h"
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritlayer.h"
#include "game/Main/Corps/CorpsWelfare/CorpsMessHallLayer.h"
#include "game/Main/Corps/CorpsWelfare/CorpsTreeLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/welfare.h"

namespace legion {

static bool technologiesKnown() { return !server_ScienceLevelDB->empty(); }

/// One message serves all three welfare buildings. If the reply is about another building, the screen does
/// not open.
static auto asksWelfare(Science_Type building) {
    return [building](Life& life, std::function<void()> arrived) {
        GetScienceUpdate(building).reset();
        Packet_CorpsScienceUpDate.ask(life, {building}, [building, arrived] {
            if (GetScienceUpdate(building)) arrived();
        });
    };
}

bool ShowTechnology(Science_Type chosen) {
    auto request = [](Life& life, std::function<void()> arrived) {
        Packet_CorpsGetMemList.send({}); // the lord's rights on this screen depend on his rank
        Packet_ScienceLevel.ask(life, {}, arrived);
    };
    return openDoor({.tag = layerCorpsTeachTag, .request = request, .make = [chosen] {
                         return createTeachLayer(chosen);
                     }});
}

bool ShowDivineTree() {
    return openDoor({.tag = layerCopTree_tag,
                     .gate = technologiesKnown,
                     .request = asksWelfare(E_SCIENCE_TYPE_CORPS_TREE),
                     .make = showTreeLayer,
                     .pushed = false});
}

bool ShowMessHall() {
    return openDoor({.tag = layerCorpsPresentTag,
                     .gate = [] { return checkResearched(E_SCIENCE_TYPE_CORPS_MESS); },
                     .request = asksWelfare(E_SCIENCE_TYPE_CORPS_MESS),
                     .make = CreateMessLayer});
}

bool ShowCharity() {
    auto make = [] {
        if (engine::Node* technologies = openScreen(layerCorpsTeachTag)) technologies->remove();
        return CreatePresentLayer();
    };
    return openDoor({.tag = layerCorpsPresentTag,
                     .gate = [] { return checkResearched(E_SCIENCE_TYPE_CORPS_DONATE); },
                     .request = asksWelfare(E_SCIENCE_TYPE_CORPS_DONATE),
                     .make = make});
}

bool ShowMercenaries() {
    return openDoor({.tag = layerCorpsMercenaryTag,
                     .gate = technologiesKnown,
                     .request = asks(Packet_CorpsYetMercenary),
                     .make = showMercenaryLayer});
}

bool CreateSpiriteLayer() {
    auto request = [](Life& life, std::function<void()> arrived) {
        // The town loads the technologies and the legion's record, but a lord who comes from the war may
        // never have been in the town. GetCurParent() is false if he came through the town.
        if (GetCurParent()) {
            Packet_ScienceLevel.send({});
            Packet_CorpsGetInfo.send({});
        }
        Packet_AniGetPerstige.ask(life, {}, arrived);
    };
    return openDoor({.tag = layerSpiritTag, .request = request, .make = showSpiritLayer});
}

} // namespace legion
