// How records are sent: as JSON arrays, with the fields in a fixed order. A record declares that order once,
//
//     template <> inline constexpr auto wire<Goods> = fields<&Goods::Grid, &Goods::ItemID,
//     &Goods::nReserves>;
//
// and both client and server read and write it that way. codec.h does the conversion.
#pragma once

#include <cstddef>
#include <utility>
#include <vector>

/// A list of members. It compiles about a hundred times faster than a std::tuple of them.
template <auto... members>
struct Fields {
    static constexpr std::size_t size = sizeof...(members);
};
template <auto... members>
inline constexpr Fields<members...> fields;

template <auto... first, auto... second>
constexpr auto operator+(Fields<first...>, Fields<second...>) {
    return fields<first..., second...>;
}

/// The fields of a record in the order in which they are sent. `nullptr` skips a value that is not needed;
/// nested `fields` stand for a nested array.
template <class Record>
inline constexpr auto wire = nullptr;

/// A list argument that is sent with its length in front of it.
template <class T>
struct CountedList : std::vector<T> {
    using std::vector<T>::vector;
    CountedList(std::vector<T> list) : std::vector<T>(std::move(list)) {}
    static constexpr bool counted = true;
};
