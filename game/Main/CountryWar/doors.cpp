// The message keeps its callback for whatever is answered later; a caller hears of one answer only.
#include "game/Main/CountryWar/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/war.h"
#include "game/Rules/gate.h"

namespace war {

static bool warOpenOrTold() { return openOrTold(eVipFunction_26, "国战"); }

void OpenCountryWarMap(CityId city) { OpenCountryWarMap(sceneLife(), city, {}, {}); }

void OpenCountryWarMap(Life& caller, CityId, std::function<void()>, std::function<void(Entered)> result) {
    auto report = caller.guard([result](Entered entered) { engine::callBack(result, entered); });
    auto request = [report](Life& life, std::function<void()> arrived) {
        Packet_CountryWarLoadFinish.ask(life, {}, [report, arrived, asked = true](WarEntry entry) mutable {
            if (!std::exchange(asked, false)) return;
            if (entry == WarEntry::Locked) warOpenOrTold();
            if (entry == WarEntry::Closed) createTimeLayer("国战服未开启");
            if (entry != WarEntry::Open) return;
            arrived();
            if (openScreen(layerCountryWarTag)) report(warOpenOrTold() ? Entered::Open : Entered::Locked);
        });
    };
    openDoor({.tag = layerCountryWarTag, .request = request, .make = comingSoon("国战")});
}

} // namespace war
