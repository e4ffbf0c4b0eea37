// Turns the lines of layout files into blueprints, and replaces the words that kit.txt or the file itself
// defines. Errors in a line are logged; the rest of the file is still used.
#include "engine/blueprint.h"

#include <charconv>

#include "engine/content.h"
#include "engine/layoutline.h"
#include "engine/log.h"

namespace engine {

namespace {

using Kind = Blueprint::Kind;
using Word = Blueprint::Word;
using Setting = Blueprint::Setting;

constexpr int maxNodes = 20000; ///< maximum number of nodes in one layout file

/// The layout words that describe a text. On a node that is not a text, they describe its caption.
constexpr Word textWords[] = {
    Word::Text, Word::Size, Word::Wrap, Word::Font, Word::Colour, Word::Outline, Word::Plain, Word::Line};

using Given = std::map<std::string, std::string, std::less<>>;

} // namespace

struct LayoutFiles::Inside {
    const Content& content;
    std::map<std::string, LayoutLine, std::less<>> kit;
    std::map<std::string, std::shared_ptr<const LayoutFile>, std::less<>> files;
    bool kitRead = false;
    Subscription renewing = content.changed.listen([this] {
        kit.clear();
        files.clear();
        kitRead = false;
    });

    // State while a file is being read:
    std::map<std::string, LayoutLine, std::less<>> own;
    /// Words with a value (`word=value`) that are not properties of a node, each with its file and line. They
    /// are parameters of the node's kind. If the definition of that kind does not contain `@word@`, an error
    /// is logged.
    std::vector<std::pair<std::string, std::string>> unused;
    int nodes = 0;
    bool limitLogged = false; ///< whether "too many nodes" was logged

    const LayoutLine* definition(std::string_view name) const {
        for (auto* words : {&own, &kit})
            if (auto found = words->find(name); found != words->end()) return &found->second;
        return nullptr;
    }
    bool isKind(std::string_view name) const {
        for (int i = 0; i < maxDepth; ++i) {
            if (kindOf(name) || name.find('/') != name.npos) return true;
            auto found = definition(name);
            if (!found) return false;
            name = found->kind;
        }
        return false;
    }

    void define(LayoutLine line, std::map<std::string, LayoutLine, std::less<>>& words) {
        std::string name = line.kind.substr(0, line.kind.size() - 1);
        // A definition may begin with the kind of node on which it is based ("button w=96"). Otherwise it
        // consists only of words ("gold size=26").
        line.kind.clear();
        if (!line.words.empty() && line.words[0].second.empty() && isKind(line.words[0].first)) {
            line.kind = line.words[0].first;
            line.words.erase(line.words.begin());
        }
        if (definition(name) && &words == &kit) fault(line.where, name + " is already defined");
        words.insert_or_assign(name, std::move(line));
    }

    void readKit() {
        if (std::exchange(kitRead, true)) return;
        auto all = linesOf(content, "kit");
        if (!all) return log("layouts: kit.txt is missing");
        for (auto& line : *all)
            if (line.kind.ends_with(':'))
                define(std::move(line), kit);
            else
                fault(line.where, "expected a definition, `name: words`");
    }

    // --- from lines to blueprints ---------------------------------------------------------------------

    /// Adds a layout word to a blueprint. If the word is defined in a layout file, adds the words of its
    /// definition instead.
    void set(Blueprint& plan, const std::string& name, const std::string& value, const std::string& where,
             Given& given, int depth = 0) {
        if (!value.empty()) given.insert_or_assign(name, value);
        if (!isWord(name)) {
            auto words = definition(name);
            if (words && words->kind.empty() && depth < maxDepth && value.empty()) {
                for (auto& [word, its] : words->words) set(plan, word, its, words->where, given, depth + 1);
            } else if (value.empty()) {
                fault(where, "unknown word " + name);
            } else {
                unused.emplace_back(name, where);
            }
            return;
        }
        auto setting = settingOf(name, value);
        if (!setting) return fault(where, "invalid value '" + value + "' for " + name);
        std::erase_if(plan.settings, [&](auto& one) { return one.word == setting->word; });
        plan.settings.push_back(std::move(*setting));
    }
    /// Sets the node's name or tag, and its position.
    static void address(Blueprint& plan, const std::string& who, const std::string& place) {
        int tag = 0;
        auto [end, error] = std::from_chars(who.data(), who.data() + who.size(), tag);
        if (error == std::errc() && end == who.data() + who.size())
            plan.tag = tag;
        else
            plan.name = who;
        if (auto at = placeOf(place)) {
            plan.placed = true;
            plan.x = at->first;
            plan.y = at->second;
        }
    }

    /// Replaces each `@name@` in the text by the value given for `name`, and adds the names to `taken`.
    /// Returns false if a value is missing.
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

    void expand(const LayoutLine& written, const Given* around, std::vector<Blueprint>& into, int depth,
                Given* taken = nullptr) {
        if (depth > maxDepth || ++nodes > maxNodes) {
            if (!std::exchange(limitLogged, true))
                fault(written.where, "too many nodes, or nested too deeply");
            return;
        }
        LayoutLine line = written;
        if (around) {
            bool whole = fill(line.name, *around, taken) & fill(line.place, *around, taken);
            for (auto& word : line.words) whole &= fill(word.second, *around, taken);
            if (!whole) {
                note(written, taken);
                return;
            }
        }
        Blueprint plan;
        // Layouts can define kinds, each based on another kind. Follows these definitions down to a kind that
        // is not defined in a layout: a built-in kind, or the name of a layout, figure or picture.
        std::vector<const LayoutLine*> chain;
        std::string kind = line.kind;
        while (auto found = definition(kind)) {
            if (found->kind.empty() || int(chain.size()) > maxDepth) break;
            chain.push_back(found);
            kind = found->kind;
        }
        Given given;
        if (auto own = kindOf(kind)) {
            plan.kind = *own;
        } else if (kind.starts_with("layout/")) {
            plan.kind = Kind::Layout;
            set(plan, "picture", kind.substr(7), line.where, given);
        } else if (kind.find('/') != kind.npos) {
            bool moves = !content.find("figures", kind).isNull() || !content.find("skeletons", kind).isNull();
            plan.kind = moves ? Kind::Figure : Kind::Sprite;
            if (!moves && content.find("pictures", kind).isNull())
                fault(line.where, "unknown picture " + kind);
            set(plan, moves ? "figure" : "picture", kind, line.where, given);
        } else {
            return fault(line.where, "unknown kind " + kind);
        }
        given.clear();
        auto before = std::exchange(unused, {});
        for (auto one = chain.rbegin(); one != chain.rend(); ++one)
            for (auto& [word, value] : (*one)->words) set(plan, word, value, (*one)->where, given);
        for (auto& [word, value] : line.words) set(plan, word, value, line.where, given);
        auto open = std::exchange(unused, std::move(before));

        address(plan, line.name, line.place);
        if (definition(plan.name))
            fault(line.where, plan.name + " is read as the node's name: put a place before it");

        Given asked;
        for (auto one = chain.rbegin(); one != chain.rend(); ++one)
            for (auto& child : (*one)->children) expand(child, &given, plan.children, depth + 1, &asked);
        for (auto& [word, where] : open)
            if (!asked.contains(word)) fault(where, word + "= has no effect here");
        caption(plan, asked.contains("text"), line.where, depth);
        for (auto& child : line.children) expand(child, around, plan.children, depth + 1, taken);
        into.push_back(std::move(plan));
    }

    /// Called for a line that is skipped. Adds the names of all parameters (`@name@`) in the line and its
    /// children to `taken`, so that the values given for them are not reported as having no effect.
    static void note(const LayoutLine& line, Given* taken) {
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

    /// If a node that is not a text has words that describe a text, including `text` itself, they create a
    /// caption in its middle. `used`: whether the definition of the node's kind contains `@text@`. If so, the
    /// definition already shows the text, and no caption is added.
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

    void timeline(const LayoutLine& line, LayoutFile& into) {
        Timeline& made = into.timelines[line.name];
        for (auto& [word, value] : line.words) {
            if (word == "loop")
                made.loops = true;
            else if (word == "start")
                made.starts = true;
            else
                fault(line.where, "unknown timeline option " + word);
        }
        for (auto& step : line.children) {
            auto dash = step.name.find('-');
            auto from = numberOf(std::string_view(step.name).substr(0, dash)),
                 to = dash == std::string::npos ? from
                                                : numberOf(std::string_view(step.name).substr(dash + 1));
            if (!from || !to || *to < *from) {
                fault(step.where, "expected: node, start-end in seconds, new state");
                continue;
            }
            Timeline::Step one{{}, *from, *to};
            Given given;
            for (auto& [word, value] : step.words) set(one.goal, word, value, step.where, given);
            address(one.goal, step.kind, step.place);
            made.length = std::max(made.length, one.to);
            made.steps.push_back(std::move(one));
        }
    }

    std::shared_ptr<const LayoutFile> read(const std::string& name) {
        auto all = linesOf(content, name);
        if (!all) {
            log("layouts: there is no {}.txt", name);
            return nullptr;
        }
        auto made = std::make_shared<LayoutFile>();
        made->root.kind = Kind::Layout;
        own.clear();
        unused.clear();
        nodes = 0;
        limitLogged = false;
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
        // The words that are still here come from `layout` lines and timelines, which take no parameters.
        for (auto& [word, where] : unused) fault(where, word + "= has no effect here");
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
