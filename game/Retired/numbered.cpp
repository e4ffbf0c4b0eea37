// A file in this format looks like a script, but it is only parsed, never run.
#include "game/Retired/numbered.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <map>
#include <string_view>

#include <fmt/format.h>

#include "engine/files.h"

namespace retired::numbered {

namespace {

class Writer {
public:
    std::string write(const Graph& graph) {
        std::string text = "return {\n";
        for (std::size_t done = 0; done < order.size(); ++done) {
            const Table& one = graph.at(order[done]);
            text += fmt::format("-- Table: {{{}}}\n{{\n", done + 1);
            for (const Value& value : one.sequence) text += fmt::format("   {},\n", spell(value));
            for (auto& [key, value] : one.keyed) {
                text += fmt::format("   [{}]=", spell(key));
                text += spell(value) + ",\n";
            }
            text += "},\n";
        }
        return text + "}";
    }

private:
    std::string spell(const Value& value) {
        if (auto* number = std::get_if<double>(&value)) return fmt::format("{:.14g}", *number);
        if (auto* other = std::get_if<Reference>(&value)) {
            auto [known, fresh] = numbers.emplace(other->index, order.size() + 1);
            if (fresh) order.push_back(other->index);
            return fmt::format("{{{}}}", known->second);
        }
        std::string quoted = "\"";
        for (char letter : std::get<std::string>(value)) {
            if (letter == '"' || letter == '\\' || letter == '\n') quoted += '\\';
            quoted += letter == '\n' ? 'n' : letter;
        }
        return quoted + '"';
    }

    std::vector<std::size_t> order{0};                  ///< indices of tables, in the order of their numbers
    std::map<std::size_t, std::size_t> numbers{{0, 1}}; ///< each table's number, by its index
};

class Reader {
public:
    explicit Reader(std::string_view text) : rest(text) {}

    std::optional<Graph> read() {
        Graph graph;
        expect("return");
        expect("{");
        while (valid && !take("}")) {
            graph.push_back(nextTable());
            expect(",");
        }
        if (!valid || highest > graph.size()) return {};
        return graph;
    }

private:
    Table nextTable() {
        Table one;
        expect("{");
        while (valid && !take("}")) {
            if (take("[")) {
                Value key = nextValue();
                expect("]");
                expect("=");
                one.keyed.emplace_back(std::move(key), nextValue());
            } else {
                one.sequence.push_back(nextValue());
            }
            expect(",");
        }
        return one;
    }

    Value nextValue() {
        if (take("\"")) return restOfText();
        if (!take("{")) return nextNumber<double>();
        auto number = nextNumber<std::size_t>();
        valid = valid && number > 0;
        highest = std::max(highest, number);
        expect("}");
        return Reference{number - 1};
    }

    template <class Number>
    Number nextNumber() {
        Number number{};
        auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        valid = valid && error == std::errc();
        rest.remove_prefix(std::size_t(end - rest.data()));
        return number;
    }

    std::string restOfText() {
        std::string text;
        for (; !rest.empty() && rest[0] != '"'; rest.remove_prefix(1)) {
            bool escaped = rest[0] == '\\' && rest.size() > 1;
            if (escaped) rest.remove_prefix(1);
            text += escaped && rest[0] == 'n' ? '\n' : rest[0];
        }
        expect("\"");
        return text;
    }

    /// Skips blanks and comments. If the text then continues with `signs`, skips that too and returns true.
    bool take(std::string_view signs) {
        for (;;) {
            rest.remove_prefix(std::min(rest.find_first_not_of(" \n"), rest.size()));
            if (!rest.starts_with("--")) break;
            rest.remove_prefix(std::min(rest.find('\n'), rest.size()));
        }
        if (!rest.starts_with(signs)) return false;
        rest.remove_prefix(signs.size());
        return true;
    }

    void expect(std::string_view signs) { valid = valid && take(signs); }

    std::string_view rest;
    bool valid = true;
    std::size_t highest = 1; ///< highest table number that is referred to
};

} // namespace

std::string save(const Graph& graph, const std::filesystem::path& file) {
    std::ofstream to(file, std::ios::binary);
    return to << Writer().write(graph) << std::flush ? "" : fmt::format("cannot write {}", file.string());
}

std::optional<Graph> load(const std::filesystem::path& file) {
    auto text = engine::bytesOf(file);
    return text ? Reader(*text).read() : std::nullopt;
}

} // namespace retired::numbered
