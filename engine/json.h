// A JSON value as the game meets it: in message bodies, stored values and content files. Servers send
// numbers as texts and texts as numbers, so the readers convert; what is not there reads as nothing.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

class Json {
public:
    using List = std::vector<Json>;
    using Fields = std::vector<std::pair<std::string, Json>>;

    Json() = default; ///< Nothing: JSON's null, and every value that is absent.
    Json(std::same_as<bool> auto flag) : value(flag) {}
    Json(std::integral auto whole) requires(!std::same_as<decltype(whole), bool>)
        : value(std::int64_t(whole)) {}
    Json(double number) : value(number) {}
    Json(std::string text) : value(std::move(text)) {}
    Json(std::string_view text) : value(std::string(text)) {}
    Json(const char* text) : value(std::string(text)) {}
    Json(List list) : value(std::move(list)) {}
    Json(Fields fields) : value(std::move(fields)) {}

    /// Reads a text; nothing when it is broken or nested deeper than `depth`.
    static std::optional<Json> parse(std::string_view text, int depth = 64);
    /// The shortest text of this value.
    std::string text() const;

    bool absent() const { return std::holds_alternative<std::monostate>(value); }
    bool isList() const { return std::holds_alternative<List>(value); }
    bool isText() const { return std::holds_alternative<std::string>(value); }

    /// A whole number, also from a text or a fraction that names one; nothing from anything else.
    std::optional<std::int64_t> whole() const;
    std::optional<double> number() const;
    /// A text as it is, a number as it would be written; "" from anything else.
    std::string string() const;
    /// True for true, a number other than 0 and a text of such a number.
    bool flag() const;

    /// The values of a list; none of anything else.
    const List& list() const;
    const Fields& fields() const;
    /// A value of a list (from 0) or a field by name; nothing when there is none.
    const Json& operator[](std::size_t place) const;
    const Json& operator[](std::string_view name) const;

    /// For writing: the list inside, made when there is none yet.
    List& edit();

    bool operator==(const Json&) const = default;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Fields> value;
};

} // namespace engine
