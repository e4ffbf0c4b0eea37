// The screen opens over the legion's town. The kingdoms' powers come in a separate reply and are not cached.
#include "game/Main/CountryLevel/doors.h"

#include "game/Common/door.h"
#include "game/Main/CountryLevel/CountryLevelUpLayer.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/corps.h"

namespace country {

bool ShowCountryLevel(CountryTab tab) {
    auto powers = std::make_shared<std::vector<Count>>();
    auto request = [powers](Life& life, std::function<void()> arrived) {
        auto country = COUNTRY_TYPE(server_CorpsGetInfoDB->country);
        Packet_GetCountryLevelUpData.ask(life, {country}, [=, &life] {
            Packet_GetCountryFight.ask(life, {}, [=](Count wei, Count shu, Count wu) {
                *powers = {wei, shu, wu};
                arrived();
            });
        });
    };
    return openDoor({.tag = layerCountryWarLevelUp_tag,
                     .request = request,
                     .make = [=] { return std::make_unique<CountryLevelUpLayer>(tab, *powers); },
                     .pushed = false});
}

} // namespace country
