// Keeps the map of the country war. It takes long to load and the war goes on without the player, so it is
// built once for a lord; whenever he comes, it hangs on a screen of his city or town that only lends it a
// place.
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
    /// The client's.
    static Host& current();

    /// Shows the map, after loading it the first time. It looks at a city, or where it looked last. `comeIn`
    /// is called when it is there.
    void OpenCountryWarLayer(CityId city, std::function<void()> comeIn);
    /// nullptr until it is built.
    CountryWarScene* map() const { return built; }
    /// Drops the map and what was known of the war: the next visit begins afresh.
    void forget();

private:
    class Visit;

    CountryWarScene* built = nullptr;
    std::unique_ptr<CountryWarScene> kept; ///< while it hangs on no screen
    Visit* visit = nullptr;                ///< the latest
    Life following;                        ///< since the servers were asked to tell of the war
};

} // namespace war
