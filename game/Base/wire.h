// How records travel: as JSON arrays, each field at its place. A record says its order once,
//
//     template <> inline constexpr auto wire<Goods> = std::tuple{&Goods::Grid, &Goods::ItemID,
//     &Goods::nReserves};
//
// and client and server both read and write with it. The conversion itself is in codec.h.
#pragma once

#include <tuple>
#include <utility>
#include <vector>

/// The fields of a record in wire order. `nullptr` stands for a value that nobody keeps, a tuple within the
/// tuple for values that travel in a list of their own.
template <class Record>
inline constexpr auto wire = nullptr;

/// An argument whose length travels in front of it.
template <class T>
struct CountedList : std::vector<T> {
    using std::vector<T>::vector;
    CountedList(std::vector<T> list) : std::vector<T>(std::move(list)) {}
    static constexpr bool counted = true;
};
