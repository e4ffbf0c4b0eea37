// Tables that refer to each other, as a text in which each has a number: the form in which roads were shipped
// before the game read them from their source. What is shared stays shared, and cycles stay cycles.
#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace retired::numbered {

/// Another table, by its place in the graph, from 0.
struct Reference {
    std::size_t place = 0;
    bool operator==(const Reference&) const = default;
};
using Value = std::variant<double, std::string, Reference>;

struct Table {
    std::vector<Value> sequence = {};
    std::vector<std::pair<Value, Value>> keyed = {};
    bool operator==(const Table&) const = default;
};
/// The first table is the root. The others count as far as the root leads to them.
using Graph = std::vector<Table>;

/// Numbers the tables in the order in which they are met. Answers what went wrong, or "".
std::string save(const Graph& graph, const std::filesystem::path& file);
/// Nothing when the file cannot be read, or holds something else.
std::optional<Graph> load(const std::filesystem::path& file);

} // namespace retired::numbered
