// Splits layout files into lines and words, and parses the values of the words.
#include "engine/layoutline.h"

#include <charconv>
#include <fstream>

#include "engine/content.h"
#include "engine/log.h"

namespace engine {

namespace {

using Kind = Blueprint::Kind;
using Word = Blueprint::Word;
using Length = Blueprint::Length;
using Setting = Blueprint::Setting;

constexpr std::pair<std::string_view, Kind> kinds[] = {
    {"Node", Kind::Node},           {"Sprite", Kind::Sprite},         {"Button", Kind::Button},
    {"CheckBox", Kind::CheckBox},   {"LoadingBar", Kind::LoadingBar}, {"Slider", Kind::Slider},
    {"Backdrop", Kind::Backdrop},   {"Label", Kind::Label},           {"RichText", Kind::RichText},
    {"TextField", Kind::TextField}, {"ScrollView", Kind::ScrollView}, {"ListView", Kind::ListView},
    {"PageView", Kind::PageView},   {"Figure", Kind::Figure},
};

/// The kind of value that a layout word takes. Maybe: a pair of numbers that may be left out.
enum class Value { None, Number, Pair, Length, Colour, Text, Maybe };

struct Known {
    std::string_view name;
    Word word;
    Value value = Value::None; ///< the kind of value that follows the word
};
constexpr Known known[] = {
    {"w", Word::Width, Value::Length},
    {"h", Word::Height, Value::Length},
    {"left", Word::Left},
    {"right", Word::Right},
    {"top", Word::Top},
    {"bottom", Word::Bottom},
    {"anchor", Word::Anchor, Value::Pair},
    {"stand", Word::Stand},
    {"scale", Word::Scale, Value::Pair},
    {"turn", Word::Turn, Value::Number},
    {"opacity", Word::Opacity, Value::Number},
    {"tint", Word::Tint, Value::Colour},
    {"grey", Word::Grey},
    {"z", Word::Z, Value::Number},
    {"tag", Word::Tag, Value::Number},
    {"hidden", Word::Hidden},
    {"shown", Word::Shown},
    {"touch", Word::Touch, Value::Maybe},
    {"quick", Word::Quick},
    {"priority", Word::Priority, Value::Number},
    {"clip", Word::Clip},
    {"text", Word::Text, Value::Text},
    {"size", Word::Size, Value::Number},
    {"wrap", Word::Wrap, Value::Number},
    {"font", Word::Font, Value::Text},
    {"colour", Word::Colour, Value::Colour},
    {"outline", Word::Outline},
    {"plain", Word::Plain},
    {"line", Word::Line, Value::Number},
    {"picture", Word::Picture, Value::Text},
    {"fixed", Word::Fixed},
    {"pressed", Word::Pressed, Value::Text},
    {"disabled", Word::Disabled, Value::Text},
    {"off", Word::Off},
    {"chosen", Word::Chosen, Value::Text},
    {"on", Word::On},
    {"percent", Word::Percent, Value::Number},
    {"from", Word::From, Value::Text},
    {"bar", Word::Bar, Value::Text},
    {"thumb", Word::Thumb, Value::Text},
    {"gap", Word::Gap, Value::Number},
    {"sideways", Word::Sideways},
    {"inner", Word::Inner, Value::Pair},
    {"still", Word::Still},
    {"stiff", Word::Stiff},
    {"locked", Word::Locked},
    {"placeholder", Word::Placeholder, Value::Text},
    {"limit", Word::Limit, Value::Number},
    {"password", Word::Password},
    {"capitals", Word::Capitals},
    {"figure", Word::Figure, Value::Text},
    {"play", Word::Play, Value::Text},
    {"pace", Word::Pace, Value::Number},
    {"fill", Word::Fill, Value::Colour},
    {"beyond", Word::Beyond, Value::Number},
    {"ease", Word::Ease, Value::Text},
};

/// Parses "160x60" or "-1,1". A single number is used for both.
std::optional<Vec> pair(std::string_view text) {
    auto cut = text.find_first_of("x,");
    auto first = numberOf(text.substr(0, cut)),
         second = cut == text.npos ? first : numberOf(text.substr(cut + 1));
    if (!first || !second) return {};
    return Vec{*first, *second};
}

std::optional<Colour> colour(std::string_view text) {
    unsigned value = 0;
    if (text.size() != 7 || text[0] != '#') return {};
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + 7, value, 16);
    if (error != std::errc() || end != text.data() + 7) return {};
    return Colour{std::uint8_t(value >> 16), std::uint8_t(value >> 8), std::uint8_t(value)};
}

/// Parses a number, or the name of an edge with an optional offset: "left+20", "middle".
std::optional<Length> length(std::string_view text,
                             std::initializer_list<std::pair<std::string_view, float>> edges) {
    for (auto& [name, part] : edges) {
        if (!text.starts_with(name)) continue;
        auto rest = text.substr(name.size());
        if (rest.empty()) return Length{0, part};
        auto units = rest[0] == '+' || rest[0] == '-' ? numberOf(rest) : std::nullopt;
        return units ? std::optional(Length{*units, part}) : std::nullopt;
    }
    auto units = numberOf(text);
    return units ? std::optional(Length{*units, -1}) : std::nullopt;
}

/// Splits at spaces, except inside quotes.
std::vector<std::string> split(std::string_view text) {
    std::vector<std::string> words;
    bool quoted = false, inside = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char sign = text[i];
        if (sign == ' ' && !quoted) {
            inside = false;
            continue;
        }
        if (!std::exchange(inside, true)) words.emplace_back();
        if (sign == '"') {
            quoted = !quoted;
        } else if (sign == '\\' && i + 1 < text.size() && text[i + 1] == 'n') {
            words.back() += '\n';
            ++i;
        } else {
            words.back() += sign;
        }
    }
    return words;
}

const Known* find(std::string_view word) {
    auto found =
        std::find_if(std::begin(known), std::end(known), [&](auto& one) { return one.name == word; });
    return found == std::end(known) ? nullptr : found;
}

} // namespace

void fault(std::string_view where, std::string_view what) { log("layouts/{}: {}", where, what); }

std::optional<Kind> kindOf(std::string_view name) {
    for (auto& [own, kind] : kinds)
        if (own == name) return kind;
    return {};
}

bool isWord(std::string_view name) { return find(name); }

std::optional<float> numberOf(std::string_view text) {
    float result = 0;
    if (text.starts_with('+')) text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
    if (error != std::errc() || end != text.data() + text.size() || std::abs(result) > 1e6f) return {};
    return result;
}

std::optional<std::pair<Length, Length>> placeOf(std::string_view text) {
    auto comma = text.find(',');
    if (comma == text.npos) return {};
    auto x = length(text.substr(0, comma), {{"left", 0}, {"middle", .5f}, {"right", 1}});
    auto y = length(text.substr(comma + 1), {{"bottom", 0}, {"middle", .5f}, {"top", 1}});
    return x && y ? std::optional(std::pair{*x, *y}) : std::nullopt;
}

std::optional<Setting> settingOf(std::string_view word, const std::string& value) {
    auto found = find(word);
    if (!found) return {};
    Setting setting{found->word, {}, {}, white, {}};
    bool good = true;
    auto take = [&](auto read, auto& into) {
        if (read)
            into = *read;
        else
            good = false;
    };
    switch (found->value) {
        case Value::None: good = value.empty(); break;
        case Value::Number: {
            auto read = numberOf(value);
            take(read, setting.pair.x);
            break;
        }
        case Value::Maybe:
            if (value.empty()) break;
            [[fallthrough]];
        case Value::Pair: take(pair(value), setting.pair); break;
        case Value::Length: take(length(value, {{"full", 1}}), setting.length); break;
        case Value::Colour: take(colour(value), setting.colour); break;
        case Value::Text: setting.text = value; break;
    }
    return good ? std::optional(std::move(setting)) : std::nullopt;
}

LayoutLine lineOf(std::string_view text, std::string where) {
    LayoutLine line{std::move(where), {}, {}, {}, {}, {}};
    auto words = split(text);
    std::size_t next = 0;
    if (next < words.size()) line.kind = words[next++];
    auto plain = [&] { return next < words.size() && words[next].find('=') == std::string::npos; };
    // In a definition, a node's position may contain placeholders: "@from@,0".
    auto isPlace = [](const std::string& word) {
        return placeOf(word) || (word.find('@') != word.npos && word.find(',') != word.npos);
    };
    // Whether this is a layout word that needs no value. A word that needs one, such as "chosen", is read as
    // the node's name if it is written without a value.
    auto standsAlone = [](const std::string& word) {
        const Known* one = find(word);
        return one && (one->value == Value::None || one->value == Value::Maybe);
    };
    if (!line.kind.ends_with(':')) { // definitions have neither a name nor a position
        if (plain() && !isPlace(words[next]) && !standsAlone(words[next])) line.name = words[next++];
        if (plain() && isPlace(words[next])) line.place = words[next++];
    }
    for (; next < words.size(); ++next) {
        auto equals = words[next].find('=');
        line.words.emplace_back(
            words[next].substr(0, equals), equals == std::string::npos ? "" : words[next].substr(equals + 1));
    }
    return line;
}

// Not recursive, so that deep nesting in a file cannot overflow the stack.
std::optional<std::vector<LayoutLine>> linesOf(const Content& content, const std::string& name) {
    auto path = content.fileUnder("layouts", name + ".txt");
    if (path.empty()) return {};
    std::ifstream stream(path);
    std::vector<LayoutLine> roots;
    std::vector<std::vector<LayoutLine>*> levels{&roots};
    std::string text;
    bool depthLogged = false;
    for (int number = 1; std::getline(stream, text); ++number) {
        if (text.ends_with('\r')) text.pop_back();
        auto start = text.find_first_not_of(' ');
        if (start == text.npos || text[start] == '#') continue;
        std::string where = fmt::format("{}.txt:{}", name, number);
        std::size_t level = start / 4;
        if (start % 4 || level >= levels.size() + (levels.back()->empty() ? 0 : 1)) {
            if (level < maxDepth) fault(where, "wrong indentation: use four spaces per level");
            level = std::min(level, levels.size() - 1);
        }
        if (level >= std::size_t(maxDepth)) {
            if (!std::exchange(depthLogged, true)) fault(where, "nested too deeply; such lines are skipped");
            continue;
        }
        levels.resize(std::min(levels.size(), level + 1));
        if (level == levels.size()) levels.push_back(&levels.back()->back().children);
        levels.back()->push_back(lineOf(std::string_view(text).substr(start), std::move(where)));
    }
    return roots;
}

} // namespace engine
