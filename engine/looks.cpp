// Recolours pixels for each look. Pixels are premultiplied with alpha, so the light that a look adds to them
// must be multiplied with alpha too.
#include "engine/looks.h"

namespace engine {

namespace {

/// Moves a colour towards grey by `grey` (0 to 1), multiplies it by red, green and blue, and adds `light`.
/// The opacity is multiplied by `solid`.
struct Wash {
    float grey, red, green, blue, light, solid;
};

Wash wash(Look look) {
    switch (look) {
        case Look::Grey: return {1, .9f, .9f, .9f, 0, 1};
        case Look::Frozen: return {.8f, .62f, .86f, 1.15f, .12f, 1};
        case Look::Ice: return {.6f, .75f, .95f, 1.1f, .22f, 1};
        case Look::Poison: return {.7f, .7f, .98f, .55f, .02f, 1};
        case Look::Stone: return {1, .86f, .82f, .74f, .06f, 1};
        case Look::Red: return {.5f, 1.25f, .55f, .5f, .06f, 1};
        case Look::Banish: return {.9f, .5f, .42f, .66f, 0, .8f};
        case Look::Invisible: return {.4f, 1, 1, 1, .1f, .4f};
        default: return {0, 1, 1, 1, 0, 1};
    }
}

/// Horizontal motion blur. Alpha is not blurred: a figure's parts are close together on their sheet, so each
/// would spread into its neighbours.
void blur(Pixels& pixels) {
    constexpr int reach = 5;
    for (int y = 0; y < pixels.height; ++y) {
        std::vector<Colour> row(&pixels.at(0, y), &pixels.at(0, y) + pixels.width);
        for (int x = 0; x < pixels.width; ++x) {
            int red = 0, green = 0, blue = 0, alpha = 0, own = row[std::size_t(x)].alpha;
            for (int i = std::max(0, x - reach); i <= std::min(pixels.width - 1, x + reach); ++i) {
                const Colour& near = row[std::size_t(i)];
                red += near.red, green += near.green, blue += near.blue, alpha += near.alpha;
            }
            if (alpha == 0) continue;
            auto mixed = [&](int sum) { return std::uint8_t(sum * own / alpha); };
            pixels.at(x, y) = {mixed(red), mixed(green), mixed(blue), std::uint8_t(own)};
        }
    }
}

} // namespace

void recolour(Pixels& pixels, Look look) {
    if (look == Look::Normal) return;
    if (look == Look::Blur) return blur(pixels);
    Wash to = wash(look);
    for (auto& colour : pixels.colours) {
        float alpha = colour.alpha;
        float tone = .3f * colour.red + .59f * colour.green + .11f * colour.blue;
        auto mix = [&](float part, float factor) {
            float value = (part + (tone - part) * to.grey) * factor + alpha * to.light;
            return std::uint8_t(std::min(value, alpha) * to.solid + .5f);
        };
        colour = {mix(colour.red, to.red), mix(colour.green, to.green), mix(colour.blue, to.blue),
                  std::uint8_t(alpha * to.solid + .5f)};
    }
}

} // namespace engine
