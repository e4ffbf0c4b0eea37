// The lord's formation: positions 1 to 5 for generals, 6 for the guardian, six equipment slots each.
#pragma once

#include <array>
#include <vector>

#include "game/Network/wire.h"
#include "game/serverDB/cache.h"

struct MatrixSlot {
    Position Grid;
    struct Placed {
        /// Above 0 who or what is placed, 0 empty, -1 locked.
        ::Grid generalgrid;
        std::array<::Grid, 6> equipgrid;
        bool operator==(const Placed&) const = default;
    } Info01;
    bool operator==(const MatrixSlot&) const = default;
};
template <>
inline constexpr auto wire<MatrixSlot::Placed> = std::tuple{&MatrixSlot::Placed::generalgrid, &MatrixSlot::Placed::equipgrid};
template <>
inline constexpr auto wire<MatrixSlot> = std::tuple{&MatrixSlot::Grid, &MatrixSlot::Info01};

using Matrix = std::vector<MatrixSlot>;

extern ServerCache<Matrix> server_matrixDB;
