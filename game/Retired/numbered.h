// A text format for tables (lists and key-value pairs) that refer to each other by number. The roads of the
// war map used to be shipped in it. Shared tables and cycles are preserved.
#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace retired::numbered {

/// Refers to another table by its index in the graph.
struct Reference {
    std::size_t index = 0;
    bool operator==(const Reference&) const = default;
};
using Value = std::variant<double, std::string, Reference>;

struct Table {
    std::vector<Value> sequence = {};
    std::vector<std::pair<Value, Value>> keyed = {};
    bool operator==(const Table&) const = default;
};
/// The first table is the root. Only tables that can be reached from it are saved.
using Graph = std::vector<Table>;

/// Writes the tables to a file, numbered in the order in which they are referred to. Returns an error
/// message, or "" on success.
std::string save(const Graph& graph, const std::filesystem::path& file);
/// Returns nullopt if the file cannot be read or is not in this format.
std::optional<Graph> load(const std::filesystem::path& file);

} // namespace retired::numbered
