// Converts between JSON and records, in the field order that each record declares (game/Base/wire.h). Numbers
// may arrive as strings, and strings as numbers. An absent value leaves the field at its default; a value of
// the wrong type makes the whole read fail. Strings lose invalid UTF-8 and all control characters but line
// breaks.
#pragma once

#include <array>
#include <cmath>
#include <concepts>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/json.h"
#include "engine/utf8.h"
#include "game/Base/ids.h"
#include "game/Base/wire.h"

namespace codec {

using engine::Json;

template <class T>
concept Record = !std::same_as<decltype(wire<T>), const std::nullptr_t>;

// Each `read` converts a JSON value to the type of `out`. It returns false if the value does not fit that
// type.
inline bool read(const Json& json, Json& out) { return out = json, true; }

inline bool read(const Json& json, std::string& out) {
    if (json.isNull()) return true;
    if (json.isList()) return false;
    out = engine::cleaned(json.string());
    return true;
}

/// Integers up to this limit are exact in every JSON parser, and leave headroom for arithmetic.
inline constexpr std::int64_t largest = std::int64_t(1) << 53;

inline bool absentOrEmpty(const Json& json) {
    return json.isNull() || (json.isText() && json.string().empty());
}

template <std::integral T>
bool read(const Json& json, T& out) {
    if (absentOrEmpty(json)) return true;
    auto whole = json.integer();
    // Servers send some integers with a fraction, which is cut off.
    if (auto number = json.number(); !whole && number && std::abs(*number) < largest)
        whole = std::int64_t(*number);
    if (!whole || *whole < -largest || *whole > largest) return false;
    return std::in_range<std::conditional_t<std::same_as<T, bool>, int, T>>(*whole) &&
           (out = T(*whole), true);
}

inline bool read(const Json& json, double& out) {
    if (absentOrEmpty(json)) return true;
    auto number = json.number();
    return number && std::abs(*number) <= largest && (out = *number, true);
}

template <class T>
    requires std::is_enum_v<T>
bool read(const Json& json, T& out) {
    static_assert(requires { T{0}; }, "servers may send any number: give the enum a fixed underlying type");
    auto number = std::underlying_type_t<T>(out);
    return read(json, number) && (out = T(number), true);
}

template <class Kind>
bool read(const Json& json, Id<Kind>& out) {
    return read(json, out.value);
}

template <class T>
bool read(const Json& json, std::optional<T>& out);
template <class T>
bool read(const Json& json, std::vector<T>& out);
template <class T, std::size_t N>
bool read(const Json& json, std::array<T, N>& out);
template <class A, class B>
bool read(const Json& json, std::pair<A, B>& out);
template <Record T>
bool read(const Json& json, T& out);

template <class T>
bool read(const Json& json, std::optional<T>& out) {
    if (json.isNull()) return out.reset(), true;
    return read(json, out.emplace());
}

/// The longest list that is accepted, far longer than any in the game. Without this limit, a few megabytes of
/// empty brackets would become gigabytes of empty records.
inline constexpr std::size_t longestList = 20'000;

template <class T>
bool read(const Json& json, std::vector<T>& out) {
    if (json.isNull()) return true;
    if (!json.isList() || json.list().size() > longestList) return false;
    out.assign(json.list().size(), T());
    for (std::size_t i = 0; i < out.size(); ++i)
        if (!read(json[i], out[i])) return false;
    return true;
}

template <class T, std::size_t N>
bool read(const Json& json, std::array<T, N>& out) {
    if constexpr (requires { T::requiresAllEntries; })
        if (json.list().size() < N) return false;
    if (json.isNull()) return true;
    if (!json.isList()) return false;
    for (std::size_t i = 0; i < N; ++i)
        if (!read(json[i], out[i])) return false;
    return true;
}

template <class A, class B>
bool read(const Json& json, std::pair<A, B>& out) {
    if (json.isNull()) return true;
    return json.isList() && read(json[0], out.first) && read(json[1], out.second);
}

/// Reads fields from a list, starting at an index. Nested fields are read from a nested list.
template <class T, auto... members>
bool readFields(const Json& list, std::size_t index, T& out, Fields<members...>) {
    auto one = [&]<class Field>(Field field) {
        const Json& json = list[index++];
        if constexpr (std::same_as<Field, std::nullptr_t>)
            return true;
        else if constexpr (std::is_member_pointer_v<Field>)
            return read(json, out.*field);
        else
            return json.isNull() || (json.isList() && readFields(json, 0, out, field));
    };
    return (one(members) && ...);
}

/// Reads a record's fields from a list, starting at an index.
template <Record T>
bool readFrom(const Json& list, std::size_t index, T& out) {
    return readFields(list, index, out, wire<T>);
}

template <Record T>
bool read(const Json& json, T& out) {
    if (json.isNull()) return true;
    // A record with one field may also arrive as the bare value, without a list.
    if constexpr (wire<T>.size == 1)
        if (!json.isList()) return readFrom(Json::List{json}, 0, out);
    return json.isList() && readFrom(json, 0, out);
}

inline Json write(const Json& json) { return json; }
inline Json write(const std::string& text) { return text; }
inline Json write(double number) { return number; }
template <std::integral T>
Json write(T whole) {
    return std::int64_t(whole);
}
template <class T>
    requires std::is_enum_v<T>
Json write(T value) {
    return std::int64_t(value);
}
template <class Kind>
Json write(Id<Kind> id) {
    return id.value;
}
template <class T>
Json write(const std::optional<T>& value);
template <class T>
Json write(const std::vector<T>& list);
template <class T, std::size_t N>
Json write(const std::array<T, N>& list);
template <class A, class B>
Json write(const std::pair<A, B>& pair);
template <Record T>
Json write(const T& record);

template <class T>
Json write(const std::optional<T>& value) {
    return value ? write(*value) : Json();
}

template <class T>
Json write(const std::vector<T>& list) {
    Json::List out;
    for (const auto& one : list) out.push_back(write(one));
    return out;
}

template <class T, std::size_t N>
Json write(const std::array<T, N>& list) {
    Json::List out;
    for (const auto& one : list) out.push_back(write(one));
    return out;
}

template <class A, class B>
Json write(const std::pair<A, B>& pair) {
    return Json::List{write(pair.first), write(pair.second)};
}

template <class T, auto... members>
Json writeFields(const T& record, Fields<members...>) {
    auto one = [&]<class Field>(Field field) -> Json {
        if constexpr (std::same_as<Field, std::nullptr_t>)
            return 0;
        else if constexpr (std::is_member_pointer_v<Field>)
            return write(record.*field);
        else
            return writeFields(record, field);
    };
    return Json::List{one(members)...};
}

template <Record T>
Json write(const T& record) {
    return writeFields(record, wire<T>);
}

} // namespace codec
