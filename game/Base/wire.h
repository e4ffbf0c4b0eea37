// How records are sent: as JSON arrays, with the fields in a fixed order. A record declares that order once,
//
//     template <> inline constexpr auto wire<Goods> = std::tuple{&Goods::Grid, &Goods::ItemID,
//     &Goods::nReserves};
//
// and both client and server read and write it that way. codec.h does the conversion.
#pragma once

#include <tuple>
#include <utility>
#include <vector>

/// The fields of a record in the order in which they are sent. `nullptr` skips a value that is not needed; a
/// nested tuple stands for a nested array.
template <class Record>
inline constexpr auto wire = nullptr;

/// A list argument that is sent with its length in front of it.
template <class T>
struct CountedList : std::vector<T> {
    using std::vector<T>::vector;
    CountedList(std::vector<T> list) : std::vector<T>(std::move(list)) {}
    static constexpr bool counted = true;
};
