// Texts broken into lines, and the signs that they are drawn with. Places are measured once in units; the
// signs are drawn for the pixels of the device and kept on the textures that small pictures lie on.
#include "engine/text.h"

#include <SDL_ttf.h>

#include <unordered_map>

#include "engine/canvas.h"
#include "engine/content.h"
#include "engine/image.h"
#include "engine/log.h"
#include "engine/looks.h"
#include "engine/renderer.h"
#include "engine/stage.h"
#include "engine/utf8.h"

namespace engine {

struct Glyph {
    // From a font:
    std::shared_ptr<const Spot> spot; ///< nothing: a blank
    Size pixels;
    Vec offset; ///< of the lower left corner from the pen, in pixels
    float density = 1;
    // Or from a number font:
    Picture picture;
    Rect part;
};

namespace {

/// Characters stand in the middle of their line and reach so far below what they stand on, of their size.
constexpr float charDepth = .12f;
constexpr float measure = 100; ///< pixels at which widths are read

struct FontFile {
    const char* name;
    const char* file;
    const char* folder; ///< where Debian puts it
};
constexpr FontFile files[] = {
    {"text", "LXGWWenKai-Regular.ttf", "/usr/share/fonts/truetype/lxgw-wenkai"},
    {"title", "LXGWWenKai-Bold.ttf", "/usr/share/fonts/truetype/lxgw-wenkai"},
    {"number", "SmileySans-Oblique.ttf", "/usr/share/fonts/truetype/smiley-sans"},
};

using Font = std::unique_ptr<TTF_Font, void (*)(TTF_Font*)>;

struct Face {
    Font measuring{nullptr, TTF_CloseFont}, drawing{nullptr, TTF_CloseFont};
    std::unordered_map<char32_t, float> advances; ///< of a character's size
    int size = 0, outline = 0;                    ///< to which `drawing` is set
};

struct Need {
    const Face* face;
    char32_t sign;
    int size, outline;
    bool operator==(const Need&) const = default;
};
struct NeedHash {
    std::size_t operator()(const Need& key) const {
        std::size_t mixed = reinterpret_cast<std::size_t>(key.face) / 16;
        for (std::size_t part : {std::size_t(key.sign), std::size_t(key.size), std::size_t(key.outline)})
            mixed = mixed * 1000003 ^ part;
        return mixed;
    }
};

constexpr auto npos = std::u32string_view::npos;

/// Signs that never begin a line, and those that never end one.
bool closes(char32_t sign) {
    return std::u32string_view(U"，。！？；：、）》】」』”’…—％,.!?;:)]}%").find(sign) != npos;
}
bool opens(char32_t sign) { return std::u32string_view(U"（《【「『“‘([{").find(sign) != npos; }
/// Part of a word that stays together.
bool latin(char32_t sign) { return sign > ' ' && sign < 0x2E80; }

} // namespace

struct Fonts::Inside {
    const Content& content;
    Pictures& pictures;
    Renderer& renderer;
    std::unordered_map<std::string, Face> faces;
    std::unordered_map<std::string, Picture> numberFonts; ///< by name; nothing: it is none
    std::unordered_map<Need, std::shared_ptr<const Glyph>, NeedHash> glyphs;

    const Picture& numbers(const std::string& font) {
        auto known = numberFonts.find(font);
        if (known != numberFonts.end()) return known->second;
        bool painted = !content.find("pictures", font)["glyphs"].absent();
        return numberFonts[font] = painted ? pictures.find(font) : Picture();
    }

    Face& face(const std::string& font) {
        auto known = faces.find(font);
        if (known != faces.end()) return known->second;
        // "fonts/title.ttf" is the title font too; whatever is unknown is prose.
        std::string name = std::filesystem::path(content.name(font)).stem().string();
        const FontFile* file = files;
        for (auto& one : files)
            if (name == one.name) file = &one;
        if (font != file->name) return faces[font] = {}, face(file->name);
        if (!TTF_WasInit()) TTF_Init();
        auto path = content.file(std::string("fonts/") + file->file);
        if (path.empty()) path = std::filesystem::path(file->folder) / file->file;
        Face& made = faces[font];
        made.measuring.reset(TTF_OpenFont(path.c_str(), int(measure)));
        made.drawing.reset(TTF_OpenFont(path.c_str(), int(measure)));
        if (!made.drawing) log("text: the font {} is missing or broken", path.string());
        for (auto* one : {made.measuring.get(), made.drawing.get()})
            if (one) TTF_SetFontHinting(one, TTF_HINTING_LIGHT_SUBPIXEL);
        return made;
    }

    /// The font itself, or prose where it lacks the sign.
    Face& faceOf(char32_t sign, const std::string& font) {
        Face& wanted = face(font);
        if (wanted.drawing && TTF_GlyphIsProvided32(wanted.drawing.get(), sign)) return wanted;
        return face("text");
    }
};

Fonts::Fonts(const Content& content, Pictures& pictures, Renderer& renderer)
    : inside(new Inside{content, pictures, renderer}) {}
Fonts::~Fonts() = default;

float Fonts::line(const TextStyle& style) {
    if (auto& numbers = inside->numbers(style.font)) return numbers.size().height;
    return style.size * style.line;
}

float Fonts::depth(const TextStyle& style) {
    if (inside->numbers(style.font)) return 0;
    return style.size * (charDepth + (style.line - 1) / 2);
}

float Fonts::advance(char32_t sign, const TextStyle& style) {
    if (auto& numbers = inside->numbers(style.font)) {
        auto& image = *numbers.inner();
        auto known = image.signs.find(sign);
        return known == image.signs.end() ? 0 : known->second.width - 2 * image.edge;
    }
    if (sign < ' ') return 0;
    Face& face = inside->faceOf(sign, style.font);
    auto [known, fresh] = face.advances.try_emplace(sign, sign < 0x2E80 ? .5f : 1.f);
    int advance = 0;
    if (fresh && face.measuring &&
        TTF_GlyphMetrics32(face.measuring.get(), sign, nullptr, nullptr, nullptr, nullptr, &advance) == 0)
        known->second = float(advance) / measure;
    return known->second * style.size;
}

namespace {

/// Draws a sign as a font gives it, with a clear edge; the offset leads from the pen to its lower left
/// corner.
std::pair<Pixels, Vec> drawSign(TTF_Font* font, char32_t sign) {
    int left = 0;
    TTF_GlyphMetrics32(font, sign, &left, nullptr, nullptr, nullptr, nullptr);
    std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> drawn(
        TTF_RenderGlyph32_Blended(font, sign, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!drawn) return {};
    auto cover = [&](int x, int y) {
        auto row = static_cast<const std::uint8_t*>(drawn->pixels) + y * drawn->pitch;
        return std::uint8_t(reinterpret_cast<const std::uint32_t*>(row)[x] >> 24);
    };
    // The surface is as high as a line: only what is drawn is kept.
    int x0 = drawn->w, x1 = -1, y0 = drawn->h, y1 = -1;
    for (int y = 0; y < drawn->h; ++y)
        for (int x = 0; x < drawn->w; ++x)
            if (cover(x, y)) x0 = std::min(x0, x), x1 = std::max(x1, x), y0 = std::min(y0, y), y1 = y;
    if (x1 < 0) return {};
    Pixels pixels(x1 - x0 + 3, y1 - y0 + 3);
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) {
            bool inside = x > 0 && y > 0 && x < pixels.width - 1 && y < pixels.height - 1;
            std::uint8_t part = inside ? cover(x0 + x - 1, y0 + y - 1) : 0;
            pixels.at(x, y) = {part, part, part, part};
        }
    return {std::move(pixels), {float(std::min(left, 0) + x0 - 1), float(TTF_FontAscent(font) - y1 - 2)}};
}

} // namespace

std::shared_ptr<const Glyph> Fonts::glyph(char32_t sign, const TextStyle& style, float density, Part part) {
    if (auto& numbers = inside->numbers(style.font)) {
        auto& image = *numbers.inner();
        auto known = image.signs.find(sign);
        if (known == image.signs.end() || part != Part::Sign) return nullptr;
        Glyph glyph;
        glyph.picture = numbers;
        glyph.part = {known->second.left, 0, known->second.width, image.size.height};
        return std::make_shared<Glyph>(glyph);
    }
    Face& face = inside->faceOf(sign, style.font);
    TTF_Font* font = face.drawing.get();
    if (!font || sign <= ' ') return nullptr;
    int size = std::clamp(int(std::lround(style.size * density * 8)), 8, 400 * 8); // in eighths of a pixel
    int width = part == Part::Sign ? 0 : std::max(1, int(std::lround(style.outlineWidth * density)));
    Need need{&face, sign, size, part == Part::Hollow ? -width : width};
    if (auto known = inside->glyphs.find(need); known != inside->glyphs.end()) return known->second;

    auto draw = [&](int outline) {
        if (std::exchange(face.size, size) != size)
            TTF_SetFontSizeDPI(font, size, 9, 9); // 72 / 8 dots an inch
        if (std::exchange(face.outline, outline) != outline) TTF_SetFontOutline(font, outline);
        return drawSign(font, sign);
    };
    auto [pixels, offset] = draw(0);
    if (width > 0) {
        // It lies round the sign, whatever the font says of its widths.
        auto round = draw(width).first;
        int left = (round.width - pixels.width + 1) / 2, top = (round.height - pixels.height) / 2;
        if (part == Part::Hollow)
            for (int y = 0; y < pixels.height; ++y)
                for (int x = 0; x < pixels.width; ++x)
                    if (x + left >= 0 && y + top >= 0 && x + left < round.width && y + top < round.height)
                        fade(round.at(x + left, y + top), 1 - float(pixels.at(x, y).alpha) / 255);
        offset -= {float(left), float(round.height - pixels.height - top)};
        pixels = std::move(round);
    }
    auto glyph = std::make_shared<Glyph>();
    glyph->density = density;
    glyph->offset = offset;
    glyph->pixels = {float(pixels.width), float(pixels.height)};
    glyph->spot = inside->renderer.keep(pixels);
    return inside->glyphs[need] = glyph;
}

void Fonts::purge() {
    std::erase_if(inside->glyphs, [](auto& one) { return one.second.use_count() == 1; });
}

std::vector<std::string_view> lines(std::string_view text, const TextStyle& style, float wrap, float taken) {
    Fonts& fonts = Stage::current().fonts;
    std::vector<std::string_view> result;
    auto signs = characters(text);
    const char* start = text.data();
    const char* end = start + text.size();
    const char* chance = nullptr; ///< the last place where this line may end
    float width = taken, sinceChance = 0;
    char32_t before = 0;
    for (auto character : signs) {
        const char* here = character.data();
        char32_t sign = codepoint(character);
        if (sign == '\n') {
            result.emplace_back(start, here);
            start = here + 1;
            chance = nullptr;
            width = before = 0;
            continue;
        }
        bool may =
            before && !closes(sign) && !opens(before) && !(latin(before) && latin(sign)) && sign != ' ';
        if (may || (taken > 0 && here == start && result.empty())) chance = here, sinceChance = 0;
        float step = fonts.advance(sign, style);
        if (wrap > 0 && width + step > wrap + .01f && sign != ' ' && (here > start || taken > 0)) {
            // A word or a row of signs that fills more than a line is cut where the line is full.
            if (!chance || (chance == start && !(taken > 0 && result.empty())))
                chance = here, sinceChance = 0;
            result.emplace_back(start, chance);
            start = chance;
            width = sinceChance;
            chance = nullptr;
        }
        width += step;
        sinceChance += step;
        before = sign;
    }
    result.emplace_back(start, end);
    return result;
}

Text::Text(std::string_view text, const TextStyle& style, float wrap, Align align) : style(style) {
    Fonts& fonts = Stage::current().fonts;
    auto rowsOfText = engine::lines(text, style, wrap);
    rows = int(rowsOfText.size());
    float line = fonts.line(style), edge = 0;
    depth = fonts.depth(style);
    if (auto& numbers = fonts.inside->numbers(style.font)) edge = 2 * numbers.inner()->edge;
    std::vector<float> widths;
    for (auto row : rowsOfText) {
        float width = edge;
        for (auto character : characters(row)) width += fonts.advance(codepoint(character), style);
        widths.push_back(width);
        extent.width = std::max(extent.width, width);
    }
    if (wrap > 0 && align != Align::Left) extent.width = std::max(extent.width, wrap);
    extent.height = line * float(rows);
    for (std::size_t row = 0; row < rowsOfText.size(); ++row) {
        float room = extent.width - widths[row];
        last = {align == Align::Left     ? 0
                : align == Align::Middle ? room / 2
                                         : room,
                extent.height - line * float(row + 1) + depth};
        for (auto character : characters(rowsOfText[row])) {
            char32_t sign = codepoint(character);
            signs.push_back({sign, last});
            last.x += fonts.advance(sign, style);
        }
        const char* after = rowsOfText[row].data() + rowsOfText[row].size();
        if (row + 1 < rowsOfText.size() && after != rowsOfText[row + 1].data()) signs.push_back({'\n', last});
    }
}

Vec Text::caret(std::size_t character) const {
    Vec pen = character < signs.size() ? signs[character].place : last;
    return {pen.x, pen.y - depth};
}

std::size_t Text::at(Vec point) const {
    std::size_t best = 0;
    float least = 1e9f;
    for (std::size_t i = 0; i <= signs.size(); ++i) {
        Vec place = caret(i);
        float line = extent.height / float(std::max(1, rows));
        float off = std::abs(place.x - point.x) + 1000 * std::abs(std::floor((point.y - place.y) / line));
        if (off < least) least = off, best = i;
    }
    return best;
}

void Text::draw(Canvas& canvas, Vec corner) const {
    if (signs.empty() || canvas.hidden({corner.x, corner.y, extent.width, extent.height})) return;
    // Drawn for the device's pixels, or in a few steps larger: what grows for a moment is not drawn anew all
    // the time.
    Stage& stage = Stage::current();
    float base = stage.density(), now = canvas.density() / base, wanted = base;
    for (float step : {1.5f, 2.f, 3.f})
        if (now > step * .85f) wanted = base * step;
    bool fades = canvas.fading() && style.outlineWidth > 0;
    if (wanted != density || fades != hollow) {
        density = wanted;
        hollow = fades;
        for (auto& sign : signs) {
            if (sign.code == '\n') continue;
            sign.fill = stage.fonts.glyph(sign.code, style, density, Fonts::Part::Sign);
            if (style.outlineWidth > 0)
                sign.outline = stage.fonts.glyph(sign.code, style, density,
                                                 hollow ? Fonts::Part::Hollow : Fonts::Part::Outline);
        }
    }
    auto drawAll = [&](auto Sign::*which, Colour colour) {
        for (auto& sign : signs) {
            auto* glyph = (sign.*which).get();
            if (!glyph) continue;
            Vec pen = sign.place + corner;
            if (glyph->picture)
                canvas.part(glyph->picture, glyph->part, Transform::move(pen), colour);
            else if (glyph->spot)
                canvas.pixels(*glyph->spot, glyph->pixels, glyph->density,
                              pen + glyph->offset * (1 / glyph->density), colour);
        }
    };
    if (style.outlineWidth > 0) drawAll(&Sign::outline, style.outline);
    drawAll(&Sign::fill, style.colour);
}

} // namespace engine
