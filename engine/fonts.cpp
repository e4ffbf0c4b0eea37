// Measures characters and renders lines of text at the device's resolution. Each character is rendered once
// per size and cached in main memory; a finished line becomes one small picture on a shared texture, as cheap
// to show as an icon.
#include <SDL_ttf.h>
#include <fontconfig/fontconfig.h>

#include <cstring>
#include <unordered_map>

#include "engine/content.h"
#include "engine/image.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/written.h"

namespace engine {

namespace {

/// The height of a line, and the distance from its lower edge up to the baseline, as multiples of the font
/// size. With these values, characters are vertically centred in the line.
constexpr float lineHeight = 1.2f, lineDepth = .22f;
constexpr float measuringSize = 100;     ///< font size in pixels at which widths are measured
constexpr std::size_t manyGlyphs = 4000; ///< purge() clears a font's glyphs if it has more than this
constexpr int maxWidth = 8192;           ///< maximum width of a line in pixels; no screen shows more

constexpr struct {
    const char* name;
    const char* pattern; ///< describes the font to Fontconfig
} fonts[] = {
    {"text", "LXGW WenKai"},
    {"title", "LXGW WenKai:bold"}, // newer versions only have a medium weight, which is the closest
    {"number", "Smiley Sans"},
};

/// Opens the installed font that is closest to the pattern, if possible one with Chinese characters.
TTF_Font* openInstalled(const char* pattern) {
    using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;
    Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8*>(pattern)), FcPatternDestroy);
    FcPatternAddString(wanted.get(), FC_LANG, reinterpret_cast<const FcChar8*>("zh-cn"));
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());
    FcResult result{};
    Pattern found(FcFontMatch(nullptr, wanted.get(), &result), FcPatternDestroy);
    FcChar8* file = nullptr;
    int index = 0; // a file can contain several fonts
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) return nullptr;
    FcPatternGetInteger(found.get(), FC_INDEX, 0, &index);
    return TTF_OpenFontIndex(reinterpret_cast<const char*>(file), int(measuringSize), index);
}

/// A rendered character: the coverage of its pixels, and its lower left corner relative to the pen.
struct Glyph {
    int left = 0, low = 0, width = 0, height = 0;
    std::vector<std::uint8_t> cover;
};

using Font = std::unique_ptr<TTF_Font, void (*)(TTF_Font*)>;

struct Face {
    Font measuring{nullptr, TTF_CloseFont}, drawing{nullptr, TTF_CloseFont};
    std::unordered_map<char32_t, float> advances; ///< widths of characters, as multiples of the font size
    std::unordered_map<std::uint64_t, Glyph> glyphs;
    int size = 0, outline = 0; ///< current settings of `drawing`

    /// `wantedSize` is in eighths of a pixel, `wantedOutline` in pixels.
    const Glyph& glyph(char32_t sign, int wantedSize, int wantedOutline) {
        auto [known, fresh] = glyphs.try_emplace(
            std::uint64_t(sign) << 32 | std::uint64_t(wantedSize) << 8 | std::uint64_t(wantedOutline & 255));
        Glyph& glyph = known->second;
        if (!fresh) return glyph;
        // At 72 dpi a font size of 1 is one pixel, so at 9 dpi it is an eighth of a pixel.
        if (std::exchange(size, wantedSize) != wantedSize)
            TTF_SetFontSizeDPI(drawing.get(), wantedSize, 9, 9);
        if (std::exchange(outline, wantedOutline) != wantedOutline)
            TTF_SetFontOutline(drawing.get(), wantedOutline);
        draw(glyph, sign);
        if (wantedOutline > 0) {
            // Centres the outline on the character, whatever the font's metrics say.
            const Glyph& inner = this->glyph(sign, wantedSize, 0);
            glyph.left = inner.left - (glyph.width - inner.width + 1) / 2;
            glyph.low = inner.low - (glyph.height - inner.height + 1) / 2;
        }
        return glyph;
    }

private:
    void draw(Glyph& glyph, char32_t sign) {
        TTF_Font* font = drawing.get();
        int bearing = 0;
        TTF_GlyphMetrics32(font, sign, &bearing, nullptr, nullptr, nullptr, nullptr);
        std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> drawn(
            TTF_RenderGlyph32_Blended(font, sign, {255, 255, 255, 255}), SDL_FreeSurface);
        if (!drawn) return;
        auto cover = [&](int x, int y) {
            auto row = static_cast<const std::uint8_t*>(drawn->pixels) + y * drawn->pitch;
            return std::uint8_t(reinterpret_cast<const std::uint32_t*>(row)[x] >> 24);
        };
        // The surface is as high as a line. Only the part that the character covers is kept.
        int left = drawn->w, right = -1, top = drawn->h, low = -1;
        for (int y = 0; y < drawn->h; ++y)
            for (int x = 0; x < drawn->w; ++x)
                if (cover(x, y))
                    left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), low = y;
        if (right < 0) return;
        glyph.left = std::min(bearing, 0) + left;
        glyph.low = TTF_FontAscent(font) - low - 1;
        glyph.width = right - left + 1;
        glyph.height = low - top + 1;
        for (int y = top; y <= low; ++y)
            for (int x = left; x <= right; ++x) glyph.cover.push_back(cover(x, y));
    }
};

} // namespace

struct Fonts::Inside {
    const Content& content;
    Pictures& pictures;
    Renderer& renderer;
    std::unordered_map<std::string, Face> faces; ///< by the name in `fonts`
    std::unordered_map<std::string, Face*> names;
    std::unordered_map<std::string, Picture> numberFonts; ///< by font name; an empty picture for normal fonts
    std::unordered_map<std::string, std::weak_ptr<const RenderedLine>> written;
    Subscription purging;
    Subscription renewing = content.changed.listen([this] { numberFonts.clear(); });

    Face& face(const std::string& font) {
        auto& known = names[font];
        if (known) return *known;
        // Accepts paths such as "fonts/title.ttf" too. For an unknown name, the text font is used.
        std::string name = std::filesystem::path(content.name(font)).stem().string();
        auto wanted = std::begin(fonts);
        for (auto& one : fonts)
            if (name == one.name) wanted = &one;
        auto [place, fresh] = faces.try_emplace(wanted->name);
        known = &place->second;
        if (!fresh) return *known;
        if (!TTF_WasInit()) TTF_Init();
        auto path = content.file(fmt::format("fonts/{}.ttf", wanted->name));
        for (Font* one : {&known->measuring, &known->drawing}) {
            one->reset(path.empty() ? openInstalled(wanted->pattern)
                                    : TTF_OpenFont(path.c_str(), int(measuringSize)));
            if (*one) TTF_SetFontHinting(one->get(), TTF_HINTING_LIGHT_SUBPIXEL);
        }
        if (!known->drawing || (path.empty() && !TTF_GlyphIsProvided32(known->drawing.get(), U'国')))
            log("text: the font {} is missing or broken", path.empty() ? wanted->pattern : path.string());
        return *known;
    }

    /// The font with this name, or the text font if the named font lacks the character.
    Face& faceOf(char32_t sign, const std::string& font) {
        Face& wanted = face(font);
        if (wanted.drawing && TTF_GlyphIsProvided32(wanted.drawing.get(), sign)) return wanted;
        return face("text");
    }
};

Fonts::Fonts(const Content& content, Pictures& pictures, Renderer& renderer)
    : inside(new Inside{content, pictures, renderer}) {
    inside->purging = pictures.purging.listen([this] { purge(); });
}
Fonts::~Fonts() = default;

const Picture& Fonts::numbers(const std::string& font) {
    auto known = inside->numberFonts.find(font);
    if (known != inside->numberFonts.end()) return known->second;
    bool painted = !inside->content.find("pictures", font)["glyphs"].isNull();
    return inside->numberFonts[font] = painted ? inside->pictures.find(font) : Picture();
}

float Fonts::line(const TextStyle& style) {
    if (auto& picture = numbers(style.font)) return picture.size().height;
    return style.size * lineHeight;
}

float Fonts::depth(const TextStyle& style) { return numbers(style.font) ? 0 : style.size * lineDepth; }

float Fonts::advance(char32_t sign, const TextStyle& style) {
    if (auto& picture = numbers(style.font)) {
        auto& image = *picture.inner();
        auto known = image.signs.find(sign);
        return known == image.signs.end() ? 0 : known->second.width - 2 * image.edge;
    }
    if (sign < ' ') return 0;
    Face& face = inside->faceOf(sign, style.font);
    auto [known, fresh] = face.advances.try_emplace(sign, sign < 0x2E80 ? .5f : 1.f);
    int advance = 0;
    if (fresh && face.measuring &&
        TTF_GlyphMetrics32(face.measuring.get(), sign, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
        known->second = float(advance) / measuringSize;
    return known->second * style.size;
}

std::shared_ptr<const RenderedLine> Fonts::write(std::u32string_view signs, const TextStyle& style,
                                                 float density) {
    // Equal texts in the same style share one picture.
    std::string key(reinterpret_cast<const char*>(signs.data()), signs.size() * sizeof(char32_t));
    const float sizes[]{style.size, style.outlineWidth, density};
    const Colour colours[]{style.colour, style.outline};
    key.append(reinterpret_cast<const char*>(sizes), sizeof sizes);
    key.append(reinterpret_cast<const char*>(colours), sizeof colours);
    key += style.font;
    auto& known = inside->written[key];
    if (auto row = known.lock()) return row;

    int size = std::clamp(int(std::lround(style.size * density * 8)), 8, 400 * 8);
    int outline =
        style.outlineWidth > 0 ? std::clamp(int(std::lround(style.outlineWidth * density)), 1, 100) : 0;
    struct Placed {
        const Glyph* glyph;
        int pen;
    };
    std::vector<Placed> under, over;
    int left = 0, low = 0, right = 0, top = 0;
    float pen = 0;
    for (char32_t sign : signs) {
        Face& face = inside->faceOf(sign, style.font);
        int place = int(std::lround(pen * density));
        if (place > maxWidth) break;
        pen += advance(sign, style);
        if (!face.drawing || sign <= ' ') continue;
        auto put = [&](std::vector<Placed>& where, int width) {
            const Glyph& glyph = face.glyph(sign, size, width);
            if (glyph.cover.empty()) return;
            where.push_back({&glyph, place});
            left = std::min(left, place + glyph.left);
            right = std::max(right, place + glyph.left + glyph.width);
            low = std::min(low, glyph.low);
            top = std::max(top, glyph.low + glyph.height);
        };
        if (outline > 0) put(under, outline);
        put(over, 0);
    }
    auto row = std::make_shared<RenderedLine>();
    known = row;
    if (over.empty()) return row;

    Pixels pixels(right - left, top - low);
    std::fill(pixels.colours.begin(), pixels.colours.end(), Colour{0, 0, 0, 0});
    auto paint = [&](const std::vector<Placed>& placed, Colour colour) {
        for (auto& [glyph, place] : placed)
            for (int y = 0; y < glyph->height; ++y) {
                const std::uint8_t* cover = &glyph->cover[std::size_t(y * glyph->width)];
                Colour* to = &pixels.at(place + glyph->left - left, top - glyph->low - glyph->height + y);
                for (int x = 0; x < glyph->width; ++x) {
                    int solid = cover[x] * colour.alpha / 255, rest = 255 - solid;
                    if (solid == 0) continue;
                    auto mix = [&](int above, int below) {
                        return std::uint8_t((above * solid + below * rest + 127) / 255);
                    };
                    to[x] = {mix(colour.red, to[x].red), mix(colour.green, to[x].green),
                             mix(colour.blue, to[x].blue), mix(255, to[x].alpha)};
                }
            }
    };
    paint(under, style.outline);
    paint(over, style.colour);
    row->region = inside->renderer.upload(pixels);
    row->pixels = {float(pixels.width), float(pixels.height)};
    row->offset = {float(left), float(low)};
    return row;
}

void Fonts::purge() {
    std::erase_if(inside->written, [](auto& one) { return one.second.expired(); });
    // Clears only fonts with very many glyphs, because cleared glyphs have to be rendered again for the next
    // screen.
    for (auto& [file, face] : inside->faces)
        if (face.glyphs.size() > manyGlyphs) face.glyphs.clear();
}

} // namespace engine
