// The game's design data: one table a file, rows known by their id, columns by their name. Every value is a
// text; what is not there reads as nothing, whatever is asked.
//
//     table("coin").getFieldByIdAndIndex(9, "Name")    "比武声望"
//     table("consume").number(50, "Consume_Type_1")    2
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "game/Base/ids.h"

class DataTable {
public:
    /// The values of one row by column position. Position 0 is the id's: it holds no value, but for the
    /// tables that tell a battle how to look. There it holds the id.
    using Row = std::vector<std::string_view>;

    explicit DataTable(std::string text, bool idInRow = false);
    DataTable(const DataTable&) = delete;

    /// Any kind of id names a row: a number, one of the ids of ids.h, a text.
    struct Key {
        Key(std::string_view text) : text(text) {}
        Key(const char* text) : text(text) {}
        Key(std::string text) : text(std::move(text)) {}
        Key(std::int64_t number) : text(std::to_string(number)) {}
        Key(int number) : Key(std::int64_t(number)) {}
        template <class Kind>
        Key(Id<Kind> id) : Key(id.value) {}
        std::string text;
    };

    /// The stored row, or nullptr.
    const Row* getDataById(const Key& id) const;
    /// One value, "" when there is no such row, column or value.
    std::string_view getFieldByIdAndIndex(const Key& id, std::string_view column) const;
    /// The same as a whole number; `missing` when it is none.
    std::int64_t number(const Key& id, std::string_view column, std::int64_t missing = 0) const;
    /// A column's position; 0 for the id column and for a name that is no column.
    std::size_t getIndexByField(std::string_view column) const;

    /// The ids of all rows in file order, and of those that have a value in a column (or in two).
    const std::vector<std::string_view>& ids() const { return order; }
    std::vector<std::string_view> getArrDataByField(std::string_view column, const Key& value) const;
    std::vector<std::string_view> getArrDataBy2Field(std::string_view column1, const Key& value1,
                                                     std::string_view column2, const Key& value2) const;

    /// All column names, the id's first.
    const Row& keys() const { return columns; }

private:
    std::string text; ///< the whole file; all values look into it
    Row columns;
    std::vector<Row> rows;
    std::vector<std::string_view> order;
    std::unordered_map<std::string_view, std::size_t> places;
};

/// A table by its name, loaded when first asked for. One that is not there is empty.
const DataTable& table(std::string_view name);
/// Loads all tables that there are, and those anew that were loaded before the last update.
void loadTables();

/// A value of a row as a number; `missing` when it is none.
std::int64_t toNumber(std::string_view text, std::int64_t missing = 0);
