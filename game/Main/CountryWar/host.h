// Keeps the map of the country war. The map takes long to load and the war goes on without the player, so it
// is built on the first visit and then kept. On each visit, an empty screen opens in the lord's city or his
// legion's town, and the map is put there.
#pragma once

#include <functional>
#include <memory>

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace war {

class CountryWarScene;

class Host {
public:
    Host();
    ~Host();
    Host(const Host&) = delete;
    /// The only host, which the client owns.
    static Host& current();

    /// Shows the map, and loads it first if necessary. It scrolls to `city`; if that is 0, it stays where it
    /// was. Calls `opened` when the map is there.
    void OpenCountryWarLayer(CityId city, std::function<void()> opened);
    /// nullptr until the map is built.
    CountryWarScene* map() const { return built; }
    /// Drops the map and all data about the war. The next visit loads both again.
    void forget();

private:
    class Visit;

    CountryWarScene* built = nullptr;
    std::unique_ptr<CountryWarScene> kept; ///< owns the map while no screen shows it
    Visit* visit = nullptr;                ///< the open visit; nullptr if there is none
    Life following;                        ///< listens for reconnects, to request the war's data again
};

} // namespace war
