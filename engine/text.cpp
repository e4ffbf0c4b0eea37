// Text layout: line breaks and the position of each character, in units. fonts.cpp draws the characters.
#include "engine/text.h"

#include "engine/canvas.h"
#include "engine/image.h"
#include "engine/stage.h"
#include "engine/utf8.h"
#include "engine/written.h"

namespace engine {

namespace {

/// closes(): punctuation that never begins a line. opens(): punctuation that never ends one.
bool closes(char32_t sign) {
    return std::u32string_view(U"，。！？；：、）》】」』”’…—％,.!?;:)]}%").find(sign) !=
           std::u32string_view::npos;
}
bool opens(char32_t sign) {
    return std::u32string_view(U"（《【「『“‘([{").find(sign) != std::u32string_view::npos;
}
/// Whether the character is part of a word that is kept on one line. Chinese characters are not.
bool latin(char32_t sign) { return sign > ' ' && sign < 0x2E80; }

} // namespace

std::vector<std::string_view> lines(std::string_view text, const TextStyle& style, float wrap, float taken) {
    Fonts& fonts = Stage::current().fonts;
    std::vector<std::string_view> result;
    auto signs = characters(text);
    const char* start = text.data();
    const char* end = start + text.size();
    const char* lastBreak = nullptr; ///< the last position at which this line may end
    float width = taken, sinceBreak = 0;
    char32_t before = 0;
    for (auto character : signs) {
        const char* here = character.data();
        char32_t sign = codepoint(character);
        if (sign == '\n') {
            result.emplace_back(start, here);
            start = here + 1;
            lastBreak = nullptr;
            width = before = 0;
            continue;
        }
        bool may =
            before && !closes(sign) && !opens(before) && !(latin(before) && latin(sign)) && sign != ' ';
        if (may || (taken > 0 && here == start && result.empty())) lastBreak = here, sinceBreak = 0;
        float step = fonts.advance(sign, style);
        if (wrap > 0 && width + step > wrap + .01f && sign != ' ' && (here > start || taken > 0)) {
            // A word that is longer than a line is split where the line is full.
            if (!lastBreak || (lastBreak == start && !(taken > 0 && result.empty())))
                lastBreak = here, sinceBreak = 0;
            result.emplace_back(start, lastBreak);
            start = lastBreak;
            width = sinceBreak;
            lastBreak = nullptr;
        }
        width += step;
        sinceBreak += step;
        before = sign;
    }
    result.emplace_back(start, end);
    return result;
}

Text::Text(std::string_view text, const TextStyle& style, float wrap, Align align) : style(style) {
    Fonts& fonts = Stage::current().fonts;
    auto wrapped = engine::lines(text, style, wrap);
    float line = fonts.line(style), edge = 0;
    depth = fonts.depth(style);
    numbers = fonts.numbers(style.font);
    // The distance from one line to the next. The first and the last line get no extra space, so a single
    // line looks the same with any spacing.
    float spacing = numbers ? line : style.size * style.line;
    if (numbers) edge = 2 * numbers.inner()->edge;
    std::vector<float> widths;
    for (auto row : wrapped) {
        rows.push_back({signs.size(), 0, {}});
        float width = edge;
        for (auto character : characters(row)) {
            signs.push_back(codepoint(character));
            pens.push_back({width - edge, 0});
            width += fonts.advance(signs.back(), style);
        }
        rows.back().count = signs.size() - rows.back().first;
        widths.push_back(width);
        extent.width = std::max(extent.width, width);
        // A line break counts as a character, so that the caret can be placed before it.
        bool broken = row.data() + row.size() < text.data() + text.size() && row.data()[row.size()] == '\n';
        if (broken || rows.size() == wrapped.size()) pens.push_back({width - edge, 0});
        if (broken) signs.push_back('\n');
    }
    if (wrap > 0 && align != Align::Left) extent.width = std::max(extent.width, wrap);
    extent.height = line + spacing * float(rows.size() - 1);
    for (std::size_t row = 0; row < rows.size(); ++row) {
        float room = extent.width - widths[row], low = spacing * float(rows.size() - 1 - row) + depth;
        std::size_t end = row + 1 < rows.size() ? rows[row + 1].first : pens.size();
        for (std::size_t i = rows[row].first; i < end; ++i)
            pens[i] += {align == Align::Left ? 0 : align == Align::Middle ? room / 2 : room, low};
        rows[row].pen = pens[rows[row].first];
    }
}

Vec Text::caret(std::size_t character) const {
    if (pens.empty()) return {};
    Vec pen = pens[std::min(character, pens.size() - 1)];
    return {pen.x, pen.y - depth};
}

std::size_t Text::at(Vec point) const {
    std::size_t best = 0;
    float least = 1e9f, spacing = lines() > 1 ? rows[0].pen.y - rows[1].pen.y : extent.height;
    for (std::size_t i = 0; i < pens.size(); ++i) {
        Vec place = caret(i);
        float off = std::abs(place.x - point.x) + 1000 * std::abs(std::floor((point.y - place.y) / spacing));
        if (off < least) least = off, best = i;
    }
    return best;
}

void Text::draw(Canvas& canvas, Vec corner) const {
    canvas.trail.pass(rows, numbers);
    // Text outside the visible area is not rendered. Outlines and descenders extend a little beyond the
    // lines.
    Rect covered = Rect{corner.x, corner.y, extent.width, extent.height}.grown(2 * depth);
    if (canvas.hidden(covered)) return;
    if (numbers) {
        auto& image = *numbers.inner();
        for (std::size_t i = 0; i < signs.size(); ++i)
            if (auto sign = image.signs.find(signs[i]); sign != image.signs.end())
                canvas.part(numbers, {sign->second.left, 0, sign->second.width, image.size.height},
                            Transform::move(pens[i] + corner), style.colour);
        return;
    }
    // The text is rendered at the device's resolution or, if it is shown larger, in one of three larger
    // sizes. Its exact scale is not used, because a text that grows in an animation would then be rendered
    // again in every frame.
    Stage& stage = Stage::current();
    float base = stage.density(), grown = canvas.density() / base, wanted = base;
    for (float step : {1.5f, 2.f, 3.f})
        if (grown > step * .85f) wanted = base * step;
    bool anew = std::exchange(density, wanted) != wanted;
    canvas.trail.pass(rows);
    for (auto& row : rows) {
        if (row.count == 0) continue;
        if (anew || !row.written)
            row.written =
                stage.fonts.write(std::u32string_view(signs).substr(row.first, row.count), style, density);
        if (!row.written->region) continue;
        canvas.trail.pass(*row.written);
        canvas.trail.pass(*row.written->region);
        canvas.pixels(*row.written->region, row.written->pixels, density,
                      row.pen + corner + row.written->offset * (1 / density));
    }
}

} // namespace engine
