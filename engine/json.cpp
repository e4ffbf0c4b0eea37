// The parser builds our own values directly, through the library's event interface (SAX), so that it can stop
// as soon as the nesting is too deep.
#include "engine/json.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Library = nlohmann::json;

struct Builder {
    int depth;
    std::vector<Json> values;        // elements of all open lists and objects; in the end, the result
    std::vector<std::string> keys;   // names of the open objects' fields
    std::vector<std::size_t> firsts; // index in `values` of each open list's or object's first element

    template <class Value>
    bool put(Value&& value) {
        values.emplace_back(std::forward<Value>(value));
        return true;
    }
    bool open() {
        firsts.push_back(values.size());
        return std::ssize(firsts) <= depth;
    }
    /// Removes the elements of the innermost list or object, and returns them without spare capacity.
    Json::List close() {
        auto first = values.begin() + std::ptrdiff_t(firsts.back());
        Json::List list(std::make_move_iterator(first), std::make_move_iterator(values.end()));
        values.erase(first, values.end());
        firsts.pop_back();
        return list;
    }

    bool null() { return put(Json()); }
    bool boolean(bool flag) { return put(flag); }
    bool number_integer(Library::number_integer_t number) { return put(number); }
    bool number_unsigned(Library::number_unsigned_t number) {
        return number > std::uint64_t(INT64_MAX) ? put(double(number)) : put(std::int64_t(number));
    }
    bool number_float(Library::number_float_t number, const std::string&) { return put(number); }
    bool string(std::string& text) { return put(std::move(text)); }
    bool binary(Library::binary_t&) { return false; }
    bool start_array(std::size_t) { return open(); }
    bool end_array() { return put(close()); }
    bool start_object(std::size_t) { return open(); }
    bool key(std::string& name) {
        keys.push_back(std::move(name));
        return true;
    }
    bool end_object() {
        Json::List inner = close();
        std::size_t first = keys.size() - inner.size();
        Json::Fields fields;
        fields.reserve(inner.size());
        for (Json& value : inner)
            fields.emplace_back(std::move(keys[first + fields.size()]), std::move(value));
        keys.resize(first);
        return put(std::move(fields));
    }
    bool parse_error(std::size_t, const std::string&, const Library::exception&) { return false; }
};

template <class Items, class Each>
void join(std::string& out, char open, char close, const Items& items, Each each) {
    out += open;
    for (bool first = true; const auto& item : items) {
        if (!std::exchange(first, false)) out += ',';
        each(item);
    }
    out += close;
}

void quote(std::string& out, const std::string& text) {
    out += Library(text).dump(-1, ' ', false, Library::error_handler_t::replace);
}

const Json nothing;
const Json::List noList;
const Json::Fields noFields;

} // namespace

std::optional<Json> Json::parse(std::string_view text, int depth) {
    Builder builder{depth};
    if (!Library::sax_parse(text.begin(), text.end(), &builder)) return {};
    return std::move(builder.values.front());
}

std::string Json::serialized() const {
    std::string out;
    std::visit(
        [&]<class T>(const T& inner) {
            if constexpr (std::same_as<T, std::monostate>)
                out = "null";
            else if constexpr (std::same_as<T, bool>)
                out = inner ? "true" : "false";
            else if constexpr (std::same_as<T, std::string>)
                quote(out, inner);
            else if constexpr (std::same_as<T, List>)
                join(out, '[', ']', inner, [&](const Json& one) { out += one.serialized(); });
            else if constexpr (std::same_as<T, Fields>)
                join(out, '{', '}', inner, [&](const auto& field) {
                    quote(out, field.first);
                    out += ':' + field.second.serialized();
                });
            else if constexpr (std::same_as<T, double>)
                out = std::isfinite(inner) ? Library(inner).dump() : "null";
            else
                out = std::to_string(inner);
        },
        value);
    return out;
}

std::optional<double> Json::number() const {
    if (auto whole = std::get_if<std::int64_t>(&value)) return double(*whole);
    if (auto real = std::get_if<double>(&value)) return *real;
    if (auto flag = std::get_if<bool>(&value)) return *flag;
    if (auto text = std::get_if<std::string>(&value)) {
        double number = 0;
        auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), number);
        if (error == std::errc() && end == text->data() + text->size() && std::isfinite(number))
            return number;
    }
    return {};
}

std::optional<std::int64_t> Json::integer() const {
    if (auto whole = std::get_if<std::int64_t>(&value)) return *whole;
    if (auto text = std::get_if<std::string>(&value)) {
        std::int64_t whole = 0;
        auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), whole);
        if (error == std::errc() && end == text->data() + text->size()) return whole;
    }
    auto real = number();
    if (!real || std::trunc(*real) != *real || std::abs(*real) > 9e18) return {};
    return std::int64_t(*real);
}

std::string Json::string() const {
    if (auto text = std::get_if<std::string>(&value)) return *text;
    if (std::holds_alternative<std::int64_t>(value) || std::holds_alternative<double>(value))
        return serialized();
    return {};
}

bool Json::flag() const { return number().value_or(0) != 0; }

const Json::List& Json::list() const {
    auto inner = std::get_if<List>(&value);
    return inner ? *inner : noList;
}

const Json::Fields& Json::fields() const {
    auto inner = std::get_if<Fields>(&value);
    return inner ? *inner : noFields;
}

const Json& Json::operator[](std::size_t place) const {
    return place < list().size() ? list()[place] : nothing;
}

const Json& Json::operator[](std::string_view name) const {
    for (const auto& [key, field] : fields())
        if (key == name) return field;
    return nothing;
}

Json::List& Json::edit() {
    if (!isList()) value = List();
    return std::get<List>(value);
}

} // namespace engine
