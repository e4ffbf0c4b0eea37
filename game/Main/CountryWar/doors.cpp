// The request to enter the war keeps its callback and runs it for later replies too, but each caller must be
// notified only once. So `asked` makes the callback ignore later replies.
#include "game/Main/CountryWar/doors.h"

#include "game/Common/home.h"
#include "game/Main/CountryWar/host.h"
#include "game/Network/packet/war.h"
#include "game/Rules/gate.h"

namespace war {

static bool checkWarUnlocked() { return checkUnlocked(eVipFunction_26, "国战"); }

/// The message in the legion's town, where GetCurParent() is false, is shorter than in the city.
static void tellLocked() {
    if (GetCurParent())
        checkWarUnlocked();
    else if (auto gate = CheckVIPFunction(eVipFunction_26, *server_mainDB); gate && !gate->vipLimit)
        createTimeLayer(std::to_string(gate->level) + "级开启国战");
}

void OpenCountryWarMap(CityId city) { OpenCountryWarMap(sceneLife(), city, {}, {}); }

void OpenCountryWarMap(Life& caller, CityId city, std::function<void()> opened,
                       std::function<void(Entered)> result) {
    auto reportOpened = caller.guard([opened] { engine::callBack(opened); });
    auto report = caller.guard([result](Entered entered) { engine::callBack(result, entered); });
    auto answered = [=, scene = engine::Stage::current().scene(), asked = true](WarEntry entry) mutable {
        if (!std::exchange(asked, false) || engine::Stage::current().scene() != scene) return;
        if (entry == WarEntry::Locked) tellLocked();
        if (entry == WarEntry::Closed) createTimeLayer("国战服未开启");
        if (entry != WarEntry::Open) return;
        Host::current().OpenCountryWarLayer(city, reportOpened);
        if (result) report(checkWarUnlocked() ? Entered::Open : Entered::Locked);
    };
    Packet_CountryWarLoadFinish.ask(sceneLife(), {}, answered);
}

} // namespace war
