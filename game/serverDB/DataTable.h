// The game's design data: one table a file, rows known by their id, columns by their name. A row that is not
// there reads as nothing, and so does an empty cell. A column that is not there is a fault, and is logged.
//
//     TableRow cost = table("consume").getDataById(consume);
//     cost.number("Max")                        5
//     cost.id<CoinId>({"Consume_Type_#", i})    numbered columns: each # stands for a number
//     for (TableRow goods : table("goods").getArrDataByField("ShopID", shop)) …
//     setting("BiWu", 3)                        Para_3 of that row of `globedefine`
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

#include "game/Base/ids.h"

class DataTable;

/// The name of a column: "Price", {"Para_#", 3}, {"POS_#_#", wave, slot}.
struct TableColumn {
    TableColumn(const char* name) : name(name) {}
    TableColumn(std::string_view name) : name(name) {}
    TableColumn(std::string name) : name(std::move(name)) {}
    template <class... Numbers>
    TableColumn(const char* pattern, Numbers... numbers) : name(pattern) {
        (fill(std::int64_t(numbers)), ...);
    }
    std::string name;

private:
    void fill(std::int64_t number);
};

/// One row, or none. It is as cheap as a pointer, and it and its texts last as long as the game runs.
class TableRow {
public:
    TableRow() = default;
    /// Whether there is such a row.
    explicit operator bool() const { return cells != nullptr; }
    bool operator==(const TableRow& other) const { return cells == other.cells; }

    /// What the row is known by: as it is written, or as a number or one of the ids of ids.h.
    std::string_view key() const { return cells ? cells->front() : std::string_view(); }
    template <class T = std::int64_t>
    T id() const {
        return T(ownNumber());
    }

    std::string_view text(const TableColumn& column) const;
    /// A whole number; `missing` when the cell holds none.
    std::int64_t number(const TableColumn& column, std::int64_t missing = 0) const;
    /// A number with a fraction, such as odds and ratios.
    double fraction(const TableColumn& column, double missing = 0) const;
    /// A number as one of the ids of ids.h, or as an enumerator.
    template <class T>
    T id(const TableColumn& column) const {
        return T(number(column));
    }

    /// A list in one cell, "3|4|7". An empty cell is an empty list.
    std::vector<std::string_view> texts(const TableColumn& column) const;
    std::vector<std::int64_t> numbers(const TableColumn& column) const;
    /// The numbers of a run of columns, "Para_#": from 1 for as long as the table has such a column.
    std::vector<std::int64_t> numbered(const char* pattern) const;

private:
    friend DataTable;
    using Cells = std::vector<std::string_view>;
    TableRow(const DataTable& table, const Cells* cells) : table(&table), cells(cells) {}
    std::int64_t ownNumber() const;

    const DataTable* table = nullptr;
    const Cells* cells = nullptr;
};

class DataTable {
public:
    DataTable(std::string name, std::string text);
    DataTable(const DataTable&) = delete;

    /// What names a row or is looked for in a column: a number, an enumerator, one of the ids of ids.h, a
    /// text.
    struct Key {
        Key(std::string_view text) : text(text) {}
        Key(const char* text) : text(text) {}
        Key(std::string text) : text(std::move(text)) {}
        template <class Number>
        requires std::is_integral_v<Number> || std::is_enum_v<Number> Key(Number number)
            : text(std::to_string(std::int64_t(number))) {}
        template <class Kind>
        Key(Id<Kind> id) : Key(id.value) {}
        std::string text;
    };

    TableRow getDataById(const Key& id) const;
    /// All rows in the order of the file, and those that have a value in a column (or in two).
    const std::vector<TableRow>& rows() const { return order; }
    std::vector<TableRow> getArrDataByField(const TableColumn& column, const Key& value) const;
    std::vector<TableRow> getArrDataBy2Field(const TableColumn& column1, const Key& value1,
                                             const TableColumn& column2, const Key& value2) const;
    /// The first of those, or none.
    TableRow first(const TableColumn& column, const Key& value) const;
    TableRow first(const TableColumn& column1, const Key& value1, const TableColumn& column2,
                   const Key& value2) const;

    bool has(const TableColumn& column) const { return columns.contains(column.name); }

private:
    friend TableRow;
    /// A column's position; beyond every row's end for one that is not there.
    std::size_t placeOf(const TableColumn& column) const;

    std::string name;
    std::string text; ///< the whole file; all values look into it
    std::unordered_map<std::string_view, std::size_t> columns;
    std::vector<TableRow::Cells> cells;
    std::vector<TableRow> order;
    std::unordered_map<std::string_view, TableRow> byId;
};

/// A table by its name, loaded when first asked for. One that is not there is empty.
const DataTable& table(std::string_view name);
/// Loads all tables that there are, and those anew that were loaded before the last update.
void loadTables();

/// A value, from 1, of a row of `globedefine`.
Count setting(std::string_view row, int value);

/// A text as a whole number; `missing` when it is none.
std::int64_t toNumber(std::string_view text, std::int64_t missing = 0);
