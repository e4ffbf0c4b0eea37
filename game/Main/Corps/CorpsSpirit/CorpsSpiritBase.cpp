// The countdown to a beast's arrival is a child of its row, so it is removed together with the row.
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritBase.h"

#include <algorithm>

#include "engine/figure.h"
#include "engine/shape.h"
#include "game/Base/times.h"
#include "game/Common/countdown.h"
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"
#include "game/Main/CountryWar/CountryWarData.h"

using namespace engine;

namespace legion {

namespace {

constexpr CityId anyCity{246};
constexpr Count largeCity = 5, longestWait = 1000 * anHour;
constexpr float largeCityScale = .6f;

struct GarrisonCityItem : Node {
    Countdown coming;
};

void showCity(Node& place, CityId city) {
    TableRow look = war::GetCountryCityRes(city);
    if (!look) return;
    Figure& figure = place.add<Figure>(look.text("ani_name"));
    figure.play(look.text("ani_act"));
    if (war::GetIndexByCTag(city).number("CityType") == largeCity) figure.scale = Vec{1, 1} * largeCityScale;
}

} // namespace

void ShowListCityItem(View row, const GarrisonEntry& garrison, std::function<void(CityId)> chosen) {
    CityId city = garrison.nCountryID;
    showCity(row.widget("place_city"), city ? city : anyCity);
    row.setText("Label_title", garrisonTitle(garrison.nType));
    row.setShown("Image_name", bool(city));
    if (!city) return;

    auto ready = [row, city, chosen] {
        row.setShown("Label_name", false);
        row.setShown("Panel_city", true);
        row.setText("Label_city", war::GetCityNameByCityID(city));
        auto& name = row.widget<Label>("Label_city");
        name.add(line({0, 1}, {name.size.width, 1}, name.style().colour, 1));
        row.onTap("Image_bg", [city, chosen] { chosen(city); });
    };
    if (garrison.nTime == garrison.nTotalTime) return ready();
    // One second more than the text shows, so that 00:00 is visible for a second.
    row.node().add<GarrisonCityItem>().coming.start(
        std::clamp<Count>(garrison.nTime, 0, longestWait) + 1,
        [row](Count left) { row.setText("Label_name", minutesAndSeconds(left - 1) + " 后刷新"); }, ready);
}

} // namespace legion
