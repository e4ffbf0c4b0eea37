// Reads layout files: lines into a tree, words of the kit into the engine's own. Whatever is wrong with a
// line is told once, and the rest is read.
#include "engine/blueprint.h"

#include <charconv>
#include <fstream>
#include <optional>
#include <sstream>

#include "engine/content.h"
#include "engine/log.h"

namespace engine {

namespace {

using Kind = Blueprint::Kind;
using Word = Blueprint::Word;
using Length = Blueprint::Length;
using Setting = Blueprint::Setting;

constexpr int deepest = 40, most = 20000; ///< nodes below each other, and in one file

constexpr std::pair<std::string_view, Kind> kinds[] = {
    {"Node", Kind::Node},           {"Sprite", Kind::Sprite},         {"Button", Kind::Button},
    {"CheckBox", Kind::CheckBox},   {"LoadingBar", Kind::LoadingBar}, {"Slider", Kind::Slider},
    {"Backdrop", Kind::Backdrop},   {"Label", Kind::Label},           {"RichText", Kind::RichText},
    {"TextField", Kind::TextField}, {"ScrollView", Kind::ScrollView}, {"ListView", Kind::ListView},
    {"PageView", Kind::PageView},   {"Figure", Kind::Figure},
};

enum class Value { None, Number, Pair, Length, Colour, Text, Maybe };

struct Known {
    std::string_view name;
    Word word;
    Value value = Value::None; ///< Maybe: a pair or nothing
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

/// What makes the look of a text, and goes on to the caption of whatever is no text itself.
constexpr Word textWords[] = {Word::Text,   Word::Size,    Word::Wrap,  Word::Font,
                              Word::Colour, Word::Outline, Word::Plain, Word::Line};

std::optional<float> number(std::string_view text) {
    float result = 0;
    if (text.starts_with('+')) text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
    if (error != std::errc() || end != text.data() + text.size() || std::abs(result) > 1e6f) return {};
    return result;
}

/// "160x60", "-1,1"; one number stands for both.
std::optional<Vec> pair(std::string_view text) {
    auto cut = text.find_first_of("x,");
    auto first = number(text.substr(0, cut)),
         second = cut == text.npos ? first : number(text.substr(cut + 1));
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

/// A number, or the name of an edge with or without one: "left+20", "middle".
std::optional<Length> length(std::string_view text,
                             std::initializer_list<std::pair<std::string_view, float>> edges) {
    for (auto& [name, part] : edges) {
        if (!text.starts_with(name)) continue;
        auto rest = text.substr(name.size());
        if (rest.empty()) return Length{0, part};
        auto units = rest[0] == '+' || rest[0] == '-' ? number(rest) : std::nullopt;
        return units ? std::optional(Length{*units, part}) : std::nullopt;
    }
    auto units = number(text);
    return units ? std::optional(Length{*units, -1}) : std::nullopt;
}

using Place = std::pair<Length, Length>;
std::optional<Place> place(std::string_view text) {
    auto comma = text.find(',');
    if (comma == text.npos) return {};
    auto x = length(text.substr(0, comma), {{"left", 0}, {"middle", .5f}, {"right", 1}});
    auto y = length(text.substr(comma + 1), {{"bottom", 0}, {"middle", .5f}, {"top", 1}});
    return x && y ? std::optional(Place{*x, *y}) : std::nullopt;
}

/// A line as it was written.
struct Line {
    std::string where; ///< file and number
    std::string kind, name, place;
    std::vector<std::pair<std::string, std::string>> words; ///< the value is empty if there is none
    std::vector<Line> children;
};
using Given = std::map<std::string, std::string, std::less<>>;

/// Words apart at spaces, unless they stand in quotes.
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

bool isKnown(std::string_view word) {
    return std::any_of(std::begin(known), std::end(known), [&](auto& one) { return one.name == word; });
}

Line lineOf(std::string_view text, std::string where) {
    Line line{std::move(where), {}, {}, {}, {}, {}};
    auto words = split(text);
    std::size_t next = 0;
    if (next < words.size()) line.kind = words[next++];
    auto plain = [&] { return next < words.size() && words[next].find('=') == std::string::npos; };
    // In a definition a place may wait for its values: "@from@,0".
    auto isPlace = [](const std::string& word) {
        return place(word) || (word.find('@') != word.npos && word.find(',') != word.npos);
    };
    if (!line.kind.ends_with(':')) { // what a definition stands for has neither name nor place
        if (plain() && !isPlace(words[next]) && !isKnown(words[next])) line.name = words[next++];
        if (plain() && isPlace(words[next])) line.place = words[next++];
    }
    for (; next < words.size(); ++next) {
        auto equals = words[next].find('=');
        line.words.emplace_back(words[next].substr(0, equals),
                                equals == std::string::npos ? "" : words[next].substr(equals + 1));
    }
    return line;
}

} // namespace

struct LayoutFiles::Inside {
    const Content& content;
    std::map<std::string, Line, std::less<>> kit;
    std::map<std::string, std::shared_ptr<const LayoutFile>, std::less<>> files;
    bool kitRead = false;

    // While a file is read:
    std::map<std::string, Line, std::less<>> own;
    std::vector<std::pair<std::string, std::string>> unused; ///< what no word takes; a definition's lines may
    int nodes = 0;
    bool told = false; ///< that it is too much

    static void fault(std::string_view where, std::string_view what) { log("layouts/{}: {}", where, what); }

    const Line* definition(std::string_view name) const {
        for (auto* words : {&own, &kit})
            if (auto found = words->find(name); found != words->end()) return &found->second;
        return nullptr;
    }
    static std::optional<Kind> engineKind(std::string_view name) {
        for (auto& [own, kind] : kinds)
            if (own == name) return kind;
        return {};
    }
    bool isKind(std::string_view name) const {
        for (int i = 0; i < deepest; ++i) {
            if (engineKind(name) || name.find('/') != name.npos) return true;
            auto found = definition(name);
            if (!found) return false;
            name = found->kind;
        }
        return false;
    }

    /// The lines of a file as a tree, without recursion however deep they go.
    std::optional<std::vector<Line>> lines(const std::string& name) {
        auto path = content.file("layouts/" + name + ".txt");
        if (path.empty()) return {};
        std::ifstream stream(path);
        std::vector<Line> roots;
        std::vector<std::vector<Line>*> levels{&roots};
        std::string text;
        bool deepTold = false;
        for (int number = 1; std::getline(stream, text); ++number) {
            if (text.ends_with('\r')) text.pop_back();
            auto start = text.find_first_not_of(' ');
            if (start == text.npos || text[start] == '#') continue;
            std::string where = fmt::format("{}.txt:{}", name, number);
            std::size_t level = start / 4;
            if (start % 4 || level >= levels.size() + (levels.back()->empty() ? 0 : 1)) {
                if (level < deepest)
                    fault(where, "stands in by something else than four spaces more than its parent");
                level = std::min(level, levels.size() - 1);
            }
            if (level >= std::size_t(deepest)) {
                if (!std::exchange(deepTold, true)) fault(where, "lies too deep; such lines are left out");
                continue;
            }
            levels.resize(std::min(levels.size(), level + 1));
            if (level == levels.size()) levels.push_back(&levels.back()->back().children);
            levels.back()->push_back(lineOf(std::string_view(text).substr(start), std::move(where)));
        }
        return roots;
    }

    void define(Line line, std::map<std::string, Line, std::less<>>& words) {
        std::string name = line.kind.substr(0, line.kind.size() - 1);
        // What it stands for: a kind with words, or mere words.
        line.kind.clear();
        if (!line.words.empty() && line.words[0].second.empty() && isKind(line.words[0].first)) {
            line.kind = line.words[0].first;
            line.words.erase(line.words.begin());
        }
        if (definition(name) && &words == &kit) fault(line.where, "defines " + name + " a second time");
        words.insert_or_assign(name, std::move(line));
    }

    void readKit() {
        if (std::exchange(kitRead, true)) return;
        auto all = lines("kit");
        if (!all) return log("layouts: there is no kit.txt");
        for (auto& line : *all)
            if (line.kind.ends_with(':'))
                define(std::move(line), kit);
            else
                fault(line.where, "should define a word");
    }

    // --- from lines to blueprints ---------------------------------------------------------------------

    /// Adds a word; one that stands for others adds those.
    void set(Blueprint& plan, const std::string& name, const std::string& value, const std::string& where,
             Given& given, int depth = 0) {
        if (!value.empty()) given.insert_or_assign(name, value);
        auto found =
            std::find_if(std::begin(known), std::end(known), [&](auto& one) { return one.name == name; });
        if (found == std::end(known)) {
            auto words = definition(name);
            if (words && words->kind.empty() && depth < deepest && value.empty()) {
                for (auto& [word, its] : words->words) set(plan, word, its, words->where, given, depth + 1);
            } else if (value.empty()) {
                fault(where, "nothing is called " + name);
            } else {
                unused.emplace_back(name, where);
            }
            return;
        }
        Setting setting{found->word, {}, {}, white, {}};
        bool good = true;
        auto take = [&](auto read, auto& into) {
            if (read)
                into = *read;
            else
                good = false;
        };
        switch (found->value) {
            case Value::None:
                good = value.empty();
                break;
            case Value::Number: {
                auto read = number(value);
                take(read, setting.pair.x);
                break;
            }
            case Value::Maybe:
                if (value.empty()) break;
                [[fallthrough]];
            case Value::Pair:
                take(pair(value), setting.pair);
                break;
            case Value::Length:
                take(length(value, {{"full", 1}}), setting.length);
                break;
            case Value::Colour:
                take(colour(value), setting.colour);
                break;
            case Value::Text:
                setting.text = value;
                break;
        }
        if (!good) return fault(where, name + " does not take '" + value + "'");
        std::erase_if(plan.settings, [&](auto& one) { return one.word == setting.word; });
        plan.settings.push_back(std::move(setting));
    }
    /// `@level@` becomes what the using line gives; false when it gives nothing.
    static bool fill(std::string& text, const Given& given, Given* taken) {
        for (std::size_t from = 0; (from = text.find('@', from)) != text.npos;) {
            auto to = text.find('@', from + 1);
            if (to == text.npos) return true;
            auto name = text.substr(from + 1, to - from - 1);
            if (taken) taken->emplace(name, "");
            auto value = given.find(name);
            if (value == given.end()) return false;
            text.replace(from, to + 1 - from, value->second);
            from += value->second.size();
        }
        return true;
    }

    void expand(const Line& written, const Given* around, std::vector<Blueprint>& into, int depth,
                Given* taken = nullptr) {
        if (depth > deepest || ++nodes > most) {
            if (!std::exchange(told, true)) fault(written.where, "leads too deep or makes too much");
            return;
        }
        Line line = written;
        if (around) {
            bool whole = fill(line.name, *around, taken) & fill(line.place, *around, taken);
            for (auto& word : line.words) whole &= fill(word.second, *around, taken);
            if (!whole) {
                note(written, taken);
                return;
            }
        }
        Blueprint plan;
        // From the line down to the engine's own kind.
        std::vector<const Line*> chain;
        std::string kind = line.kind;
        while (auto found = definition(kind)) {
            if (found->kind.empty() || int(chain.size()) > deepest) break;
            chain.push_back(found);
            kind = found->kind;
        }
        Given given;
        if (auto own = engineKind(kind)) {
            plan.kind = *own;
        } else if (kind.starts_with("layout/")) {
            plan.kind = Kind::Layout;
            set(plan, "picture", kind.substr(7), line.where, given);
        } else if (kind.find('/') != kind.npos) {
            bool moves = !content.find("figures", kind).absent() || !content.find("skeletons", kind).absent();
            plan.kind = moves ? Kind::Figure : Kind::Sprite;
            if (!moves && content.find("pictures", kind).absent())
                fault(line.where, "there is no picture " + kind);
            set(plan, moves ? "figure" : "picture", kind, line.where, given);
        } else {
            return fault(line.where, "there is no kind " + kind);
        }
        given.clear();
        auto before = std::exchange(unused, {});
        for (auto one = chain.rbegin(); one != chain.rend(); ++one)
            for (auto& [word, value] : (*one)->words) set(plan, word, value, (*one)->where, given);
        for (auto& [word, value] : line.words) set(plan, word, value, line.where, given);
        auto open = std::exchange(unused, std::move(before));

        if (int tag = 0; !line.name.empty()) {
            auto [end, error] = std::from_chars(line.name.data(), line.name.data() + line.name.size(), tag);
            if (error == std::errc() && end == line.name.data() + line.name.size())
                plan.tag = tag;
            else
                plan.name = line.name;
        }
        if (definition(plan.name))
            fault(line.where, plan.name + " is taken for a name: a place should stand before it");
        if (auto at = place(line.place)) {
            plan.placed = true;
            plan.x = at->first;
            plan.y = at->second;
        }

        Given asked;
        for (auto one = chain.rbegin(); one != chain.rend(); ++one)
            for (auto& child : (*one)->children) expand(child, &given, plan.children, depth + 1, &asked);
        for (auto& [word, where] : open)
            if (!asked.contains(word)) fault(where, "nothing takes " + word + "=");
        caption(plan, asked.contains("text"), line.where, depth);
        for (auto& child : line.children) expand(child, around, plan.children, depth + 1, taken);
        into.push_back(std::move(plan));
    }

    /// Notes what the lines of a definition ask for, also those that are left out.
    static void note(const Line& line, Given* taken) {
        if (!taken) return;
        auto look = [&](std::string text) {
            for (std::size_t from = 0; (from = text.find('@', from)) != text.npos;) {
                auto to = text.find('@', from + 1);
                if (to == text.npos) return;
                taken->emplace(text.substr(from + 1, to - from - 1), "");
                from = to + 1;
            }
        };
        look(line.name);
        look(line.place);
        for (auto& word : line.words) look(word.second);
        for (auto& child : line.children) note(child, taken);
    }

    /// A text on what is no text itself hangs in its middle.
    void caption(Blueprint& plan, bool used, const std::string& where, int depth) {
        if (plan.kind == Kind::Label || plan.kind == Kind::RichText || plan.kind == Kind::TextField) return;
        std::vector<Setting> own;
        std::erase_if(plan.settings, [&](auto& one) {
            if (std::find(std::begin(textWords), std::end(textWords), one.word) == std::end(textWords))
                return false;
            own.push_back(std::move(one));
            return true;
        });
        if (used || std::none_of(own.begin(), own.end(), [](auto& one) { return one.word == Word::Text; }))
            return;
        std::vector<Blueprint> made;
        expand(lineOf("caption middle,middle", where), nullptr, made, depth + 1);
        if (made.empty()) return;
        made[0].tag = 1;
        for (auto& one : own) {
            std::erase_if(made[0].settings, [&](auto& old) { return old.word == one.word; });
            made[0].settings.push_back(std::move(one));
        }
        plan.children.push_back(std::move(made[0]));
    }

    void timeline(const Line& line, LayoutFile& into) {
        Timeline& made = into.timelines[line.name];
        for (auto& [word, value] : line.words) {
            if (word == "loop")
                made.loops = true;
            else if (word == "start")
                made.starts = true;
            else
                fault(line.where, "a timeline is not " + word);
        }
        for (auto& step : line.children) {
            auto dash = step.name.find('-');
            auto from = number(std::string_view(step.name).substr(0, dash)),
                 to = dash == std::string::npos ? from : number(std::string_view(step.name).substr(dash + 1));
            if (!from || !to || *to < *from) {
                fault(step.where, "should be: who, from when to when, what it becomes");
                continue;
            }
            Timeline::Step one{{}, *from, *to};
            Given given;
            for (auto& [word, value] : step.words) set(one.goal, word, value, step.where, given);
            if (auto at = place(step.place)) {
                one.goal.placed = true;
                one.goal.x = at->first;
                one.goal.y = at->second;
            }
            auto [end, error] =
                std::from_chars(step.kind.data(), step.kind.data() + step.kind.size(), one.goal.tag);
            if (error != std::errc() || end != step.kind.data() + step.kind.size()) one.goal.name = step.kind;
            made.length = std::max(made.length, one.to);
            made.steps.push_back(std::move(one));
        }
    }

    std::shared_ptr<const LayoutFile> read(const std::string& name) {
        auto all = lines(name);
        if (!all) {
            log("layouts: there is no {}.txt", name);
            return nullptr;
        }
        auto made = std::make_shared<LayoutFile>();
        made->root.kind = Kind::Layout;
        own.clear();
        unused.clear();
        nodes = 0;
        told = false;
        for (auto& line : *all) {
            if (line.kind.ends_with(':')) {
                define(std::move(line), own);
            } else if (line.kind == "timeline") {
                timeline(line, *made);
            } else if (line.kind == "layout") {
                Given given;
                for (auto& [word, value] : line.words) set(made->root, word, value, line.where, given);
                made->root.name = line.name;
                for (auto& child : line.children) expand(child, nullptr, made->root.children, 1);
            } else {
                expand(line, nullptr, made->root.children, 1);
            }
        }
        return made;
    }
};

LayoutFiles::LayoutFiles(const Content& content) : inside(new Inside{content}) {}
LayoutFiles::~LayoutFiles() = default;

std::shared_ptr<const LayoutFile> LayoutFiles::read(std::string_view path) {
    std::string name(path.substr(path.rfind('/') + 1));
    if (auto dot = name.rfind('.'); dot != name.npos) name.resize(dot);
    auto known = inside->files.find(name);
    if (known == inside->files.end()) {
        inside->readKit();
        known = inside->files.emplace(name, inside->read(name)).first;
    }
    return known->second;
}

} // namespace engine
