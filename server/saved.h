// How the server saves records: each field under its own name. A record needs only its list of fields
// (game/Base/wire.h). Add new fields at its end, because the first saves have no names, only the values in
// this order. Saves without a field leave it at its default. A renamed field loses its saved value; the tests
// notice this when they load tests/saves/server.json. If a field changes its meaning, rename it.
#pragma once

#include <ranges>
#include <string_view>

#include "game/Network/codec.h"

namespace saved {

using engine::Json;

/// The name of a member. The compiler's description of this function ends in "field = &Camp::hired]".
template <auto field>
constexpr auto nameOf() {
    std::string_view signature = __PRETTY_FUNCTION__;
    signature.remove_suffix(1);
    return signature.substr(signature.rfind(':') + 1);
}
static_assert(nameOf<&std::pair<int, int>::second>() == "second");

/// Calls `visit(name, value)` for each field until it returns false. Nested fields are visited like all
/// others.
template <class Record, class Visit, auto... members>
bool eachField(Record& record, const Visit& visit, Fields<members...>) {
    auto one = [&]<auto member>(Fields<member>) {
        if constexpr (std::is_member_pointer_v<decltype(member)>)
            return visit(nameOf<member>(), record.*member);
        else if constexpr (std::same_as<decltype(member), std::nullptr_t>)
            return true;
        else
            return eachField(record, visit, member);
    };
    return (one(fields<members>) && ...);
}
template <class Record, class Visit>
bool eachField(Record& record, const Visit& visit) {
    return eachField(record, visit, wire<std::remove_const_t<Record>>);
}

template <class T>
concept Optional = std::same_as<T, std::optional<typename T::value_type>>;
template <class T>
concept Pair = std::same_as<T, std::pair<typename T::first_type, typename T::second_type>>;
template <class T>
concept List = std::ranges::range<T> && !std::same_as<T, std::string>;

template <class T>
Json write(const T& value) {
    if constexpr (codec::Record<T>) {
        Json::Fields fields;
        eachField(value, [&](std::string_view name, const auto& field) {
            fields.emplace_back(name, saved::write(field));
            return true;
        });
        return fields;
    } else if constexpr (Optional<T>) {
        return value ? saved::write(*value) : Json();
    } else if constexpr (Pair<T>) {
        return Json::List{saved::write(value.first), saved::write(value.second)};
    } else if constexpr (List<T>) {
        Json::List list;
        for (const auto& one : value) list.push_back(saved::write(one));
        return list;
    } else {
        return codec::write(value);
    }
}

inline bool isObject(const Json& json) { return !json.fields().empty() || json == Json(Json::Fields()); }

/// Returns false if a value does not fit its field; `out` is unusable then.
template <class T>
[[nodiscard]] bool read(const Json& json, T& out);

/// A field that is missing in the save keeps its default. If its value is null, the real value was lost, and
/// reading fails. Null is valid only for optional fields and for floating-point numbers, because infinities
/// and NaNs are written as null.
template <class T>
[[nodiscard]] bool readField(const Json& record, std::string_view name, T& out) {
    for (const auto& [key, value] : record.fields())
        if (key == name)
            return value.isNull() ? Optional<T> || std::floating_point<T> : saved::read(value, out);
    return true;
}

template <class T>
bool read(const Json& json, T& out) {
    if (json.isNull()) return true;
    if constexpr (codec::Record<T>) {
        if (json.isList()) return codec::read(json, out); // the first saves listed the values in wire order
        return isObject(json) && eachField(out, [&](std::string_view name, auto& field) {
                   return saved::readField(json, name, field);
               });
    } else if constexpr (Optional<T>) {
        return saved::read(json, out.emplace());
    } else if constexpr (Pair<T>) {
        return json.isList() && saved::read(json[0], out.first) && saved::read(json[1], out.second);
    } else if constexpr (List<T>) {
        if constexpr (requires { out.resize(0); }) out.resize(json.list().size());
        if (!json.isList() || json.list().size() > out.size()) return false;
        for (std::size_t i = 0; i < out.size(); ++i)
            if (!saved::read(json[i], out[i])) return false;
        return true;
    } else if constexpr (std::same_as<T, std::string>) {
        out = json.string();
        return json.isText();
    } else {
        return codec::read(json, out);
    }
}

} // namespace saved
