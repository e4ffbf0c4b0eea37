// Values of the design tables that are read in more than one place.
#pragma once

#include <cstdlib>

#include "game/serverDB/DataTable.h"

/// A value as a number with a fraction, such as odds and ratios; 0 when it is none.
inline double real(std::string_view name, const DataTable::Key& row, std::string_view column) {
    return std::strtod(std::string(table(name).getFieldByIdAndIndex(row, column)).c_str(), nullptr);
}
