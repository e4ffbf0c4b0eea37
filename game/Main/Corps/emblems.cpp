// Countries arrive from the server as plain numbers, so they are checked before they become part of a file
// name.
#include "game/Main/Corps/emblems.h"

#include <fmt/format.h>

#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Main/CountryWar/CountryWarData.h"
#include "game/serverDB/DataTable.h"

namespace legion {

std::string GetCountry(int country) {
    if (!war::isKingdom(COUNTRY_TYPE(country))) return {};
    return fmt::format("Image/imgres/common/country/country_{}.png", country); // {} = 1..3
}

void GetAnimationByCountryID(engine::Node& place, int country) {
    constexpr int bannerTag = 14091;
    constexpr std::string_view banners[] = {"zhenying_wei02", "zhenying_shu02", "zhenying_wu02"};
    if (war::isKingdom(COUNTRY_TYPE(country)))
        GetAnimationByName(place, "Scene_juntuan_zhenying", banners[country - 1], {0, -5}, {}, bannerTag);
}

Icon bannerOf(ImageId icon) {
    // Some legion icons have the same number as an item, so the picture is not named after `icon` but after
    // its row in `legioicon`.
    Icon standard(icon);
    // {} = 0..41
    standard.picture = fmt::format("standard/{}", table("legioicon").first("iconid", icon).number("ID"));
    return standard;
}

Icon headOf(ImageId face) { return face ? Icon(face) : playerIcon(); }

engine::Colour colourOf(CorpsOfficial position) {
    switch (position) {
        case CorpsOfficial::Leader: return {100, 4, 101};
        case CorpsOfficial::Deputy: return {8, 141, 23};
        case CorpsOfficial::Protector:
        case CorpsOfficial::Saintess: return {17, 59, 152};
        default: return {49, 31, 21};
    }
}

} // namespace legion
