// JSON values, as in message bodies, saved data and content files. Servers send numbers as strings and
// strings as numbers, so the getters convert. Missing values read as null.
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

    Json() = default; ///< null, which also stands for missing values
    Json(std::same_as<bool> auto flag) : value(flag) {}
    Json(std::integral auto whole)
        requires(!std::same_as<decltype(whole), bool>)
        : value(std::int64_t(whole)) {}
    Json(double number) : value(number) {}
    Json(std::string text) : value(std::move(text)) {}
    Json(std::string_view text) : value(std::string(text)) {}
    Json(const char* text) : value(std::string(text)) {}
    Json(List list) : value(std::move(list)) {}
    Json(Fields fields) : value(std::move(fields)) {}

    /// Returns nullopt if the text is not valid JSON or is nested deeper than `depth`.
    static std::optional<Json> parse(std::string_view text, int depth = 64);
    /// This value as compact JSON.
    std::string serialized() const;

    bool isNull() const { return std::holds_alternative<std::monostate>(value); }
    bool isList() const { return std::holds_alternative<List>(value); }
    bool isText() const { return std::holds_alternative<std::string>(value); }

    /// An integer. Strings, bools and floating-point numbers are converted if their value is integral;
    /// anything else gives nullopt.
    std::optional<std::int64_t> integer() const;
    std::optional<double> number() const;
    /// A string as it is, a number as text; "" for anything else.
    std::string string() const;
    /// Returns true for the value `true`, a number other than 0, or a string that is such a number.
    bool flag() const;

    /// The values of a list; empty for anything else.
    const List& list() const;
    const Fields& fields() const;
    /// A value of a list by index, or a field by name; null if it is missing.
    const Json& operator[](std::size_t place) const;
    const Json& operator[](std::string_view name) const;

    /// Returns the list in this value, so that it can be changed. A value that is not a list is first
    /// replaced by an empty one.
    List& edit();

    bool operator==(const Json&) const = default;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Fields> value;
};

} // namespace engine
