// Most pictures are complete icons, with a background plate and a frame. Even so, a frame in the colour of
// the quality is drawn over them, because things of different quality can share a picture. Portraits are
// smaller and have no plate, so one is drawn behind them.
#include "game/Common/icons.h"

#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/label.h"
#include "engine/stage.h"
#include "game/Base/kinds.h"
#include "game/Common/widgets.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/lord.h"

using namespace engine;

Icon::Icon(const ThingInfo& thing)
    : picture(thing.picture), quality(thing.quality), fragment(thing.isFragment()) {
    suit = thing.kind == E_BAGITEM_TYPE_SUIT;
    if (fragment)
        seal = fmt::format("Image/imgres/common/color/{}_{}.png", // {} = hun stone, {} = 1..7
                           thing.kind == E_BAGITEM_TYPE_GENERALFRAGMENT ? "hun" : "stone", quality);
}

Icon::Icon(ItemId item) : Icon(infoOf(item)) {}
Icon::Icon(CoinId coin) : Icon(infoOf(coin)) {}
Icon::Icon(GeneralId general) : Icon(infoOf(general)) {}
Icon::Icon(MonsterId monster) : Icon(infoOf(monster)) {}
Icon::Icon(ImageId head) : picture(::picture(head)), quality(7) {}

Icon playerIcon() { return server_mainDB->nHeadID; }

Icon generalIcon(Grid grid) {
    const GeneralRecord& general = server_generalDB->get(grid);
    TableRow row = table("general").getDataById(general.ItemID);
    Icon icon(general.ItemID);
    icon.level = fmt::format("Lv.{}", std::min(general.Lv, MAX_PLAYER_LEVEL));
    if (auto kind = row.number("attribute"); kind == 1 || kind == 2)
        icon.seal = fmt::format("Image/imgres/wujiang/attribute_{}.png", kind); // {} = 1..2
    if (general.GoOut) icon.mark = "Image/imgres/wujiang/up.png";
    if (GeneralType(row.number("Type")) != GeneralType::HuFa) icon.stars = general.Star;
    return icon;
}

Icon equipIcon(Grid grid, int level) {
    const EquipRecord& equip = server_equipDB->get(grid);
    ThingInfo kind = infoOf(equip.TempID);
    Icon icon(kind);
    if (level < 0)
        level = kind.kind == E_BAGITEM_TYPE_LINGBAO ? equip.Updatlevel : std::max(0, equip.Updatlevel);
    icon.level = fmt::format("Lv.{}", level);
    if (kind.kind == E_BAGITEM_TYPE_TREASURE) icon.starLevel = equip.xilianTimes;
    return icon;
}

Icon scienceIcon(int technology, int level) {
    Icon icon(table("technolog").getDataById(technology).id<ImageId>("ResimgID"));
    icon.quality = 0;
    if (level >= 0) icon.level = fmt::format("Lv.{}", level);
    return icon;
}

namespace {

constexpr float iconSize = 96;
constexpr int iconTag = 50;

Sprite& part(Node& icon, std::string_view picture, Vec place, float width = 0) {
    auto& sprite = icon.add<Sprite>(picture);
    sprite.position = place;
    if (width > 0) sprite.scale = Vec{1, 1} * (width / std::max(1.f, sprite.size.width));
    return sprite;
}

void text(Node& icon, const std::string& text, Vec place, float side, float size = 18) {
    if (text.empty()) return;
    auto& label = icon.add<Label>(
        text, TextStyle{.font = "number", .size = size, .colour = {255, 244, 218}, .outlineWidth = 2});
    label.anchor = {side, .5f};
    label.position = place;
    fit(label, 78);
}

} // namespace

void MakeHeadIcon(Sprite& place, const Icon& icon) {
    Pictures& pictures = Stage::current().pictures;
    place.removeChild(iconTag);
    if (icon.picture.empty()) return place.setPicture("Image/imgres/common/kuang_getgoods.png");

    auto parts = std::make_unique<Node>();
    Picture shown = pictures.find(icon.picture), mask;
    if (icon.fragment) mask = pictures.find("Image/imgres/common/color/jianghun_mask.png");
    auto cut = [&](const Picture& picture) { return icon.fragment ? picture.masked(mask) : picture; };
    if (shown.size().width < iconSize) {
        auto& face = parts->add<Sprite>(cut(shown));
        face.scale = Vec{1, 1} * (84 / std::max(1.f, face.size.width));
        shown = pictures.find(fmt::format("mark/plate-q{}", icon.quality)); // {} = 1..7
    }
    place.setPicture(cut(shown));

    if (icon.quality > 0)
        part(
            *parts,
            // {} = item wj, {} = 1..7
            fmt::format("Image/imgres/common/color/{}_pz{}.png", icon.fragment ? "item" : "wj", icon.quality),
            {});
    if (icon.suit) parts->add<Figure>("WJ-wuqikuang").play("Animation1");
    if (!icon.seal.empty()) part(*parts, icon.seal, {34, 34}, 30);
    if (!icon.mark.empty()) part(*parts, icon.mark, {-34, 34}, 28);
    if (icon.starLevel > 0) {
        part(*parts, "Image/imgres/common/star.png", {24, 33}, 22);
        text(*parts, std::to_string(icon.starLevel), {35, 33}, 0);
    }
    text(*parts, icon.level, {-39, -27}, 0);
    text(*parts, icon.count, {39, -27}, 1, 21);
    for (int star = 0; icon.stars >= 0 && star < 6; ++star)
        part(*parts,
             star < icon.stars ? "Image/imgres/common/star.png" : "Image/imgres/common/star_black.png",
             {(star - 2.5f) * 15, -57}, 17);

    parts->scale = Vec{1, 1} * (place.size.width / iconSize);
    place.replaceChild(std::move(parts), iconTag);
}
