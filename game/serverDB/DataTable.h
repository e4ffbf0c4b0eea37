// The game's design data: one table per file, with rows found by id and columns by name. A missing row or an
// empty cell reads as "" or 0. A missing column is a mistake, and is logged.
//
//     TableRow cost = table("consume").getDataById(consume);
//     cost.number("IncrementalLimit")           the cell as a whole number
//     cost.id<CoinId>({"Consume_Type_#", i})    numbered columns: each # stands for a number
//     for (TableRow goods : table("goods").getArrDataByField("ShopID", shop)) …
//     globalParameter("BiWu", 3)                the cell Para_3 of the row "BiWu" in `globedefine`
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

/// A row; empty if the table has no such row. Cheap to copy. Rows and their texts are valid as long as the
/// game runs.
class TableRow {
public:
    TableRow() = default;
    /// Whether the row exists.
    explicit operator bool() const { return cells != nullptr; }
    bool operator==(const TableRow& other) const { return cells == other.cells; }

    /// The row's id: as text, or converted to a number or an id (ids.h).
    std::string_view key() const { return cells ? cells->front() : std::string_view(); }
    template <class T = std::int64_t>
    T id() const {
        return T(idNumber());
    }

    std::string_view text(const TableColumn& column) const;
    /// The cell as a whole number; `missing` if the cell holds anything else.
    std::int64_t number(const TableColumn& column, std::int64_t missing = 0) const;
    /// The cell as a number with decimals, such as a chance or a ratio.
    double fraction(const TableColumn& column, double missing = 0) const;
    /// The cell's number, converted to an id (ids.h) or an enumerator.
    template <class T>
    T id(const TableColumn& column) const {
        return T(number(column));
    }

    /// A list in one cell, "3|4|7". An empty cell is an empty list.
    std::vector<std::string_view> texts(const TableColumn& column) const;
    std::vector<std::int64_t> numbers(const TableColumn& column) const;
    /// The cells of numbered columns: "Para_#" reads Para_1, Para_2 and so on, as far as the table has them.
    std::vector<std::int64_t> numbersAcross(const char* pattern) const;

private:
    friend DataTable;
    using Cells = std::vector<std::string_view>;
    TableRow(const DataTable& table, const Cells* cells) : table(&table), cells(cells) {}
    std::int64_t idNumber() const;

    const DataTable* table = nullptr;
    const Cells* cells = nullptr;
};

class DataTable {
public:
    DataTable(std::string name, std::string text);
    DataTable(const DataTable&) = delete;

    /// A row's id, or a value to search for in a column. Made from a number, an enumerator, an id (ids.h) or
    /// a text.
    struct Key {
        Key(std::string_view text) : text(text) {}
        Key(const char* text) : text(text) {}
        Key(std::string text) : text(std::move(text)) {}
        template <class Number>
            requires std::is_integral_v<Number> || std::is_enum_v<Number>
        Key(Number number) : text(std::to_string(std::int64_t(number))) {}
        template <class Kind>
        Key(Id<Kind> id) : Key(id.value) {}
        std::string text;
    };

    TableRow getDataById(const Key& id) const;
    /// All rows, or those that have a given value in one or two columns; always in the order of the file.
    const std::vector<TableRow>& rows() const { return order; }
    std::vector<TableRow> getArrDataByField(const TableColumn& column, const Key& value) const;
    std::vector<TableRow> getArrDataBy2Field(const TableColumn& column1, const Key& value1,
                                             const TableColumn& column2, const Key& value2) const;
    /// The first row with the given values, or an empty row.
    TableRow first(const TableColumn& column, const Key& value) const;
    TableRow first(const TableColumn& column1, const Key& value1, const TableColumn& column2,
                   const Key& value2) const;

    bool has(const TableColumn& column) const { return columns.contains(column.name); }

private:
    friend TableRow;
    /// A column's index. For a missing column this is npos, which is beyond the end of every row.
    std::size_t indexOf(const TableColumn& column) const;

    std::string name;
    std::string text; ///< the whole file; all cells are views of it
    std::unordered_map<std::string_view, std::size_t> columns;
    std::vector<TableRow::Cells> cells;
    std::vector<TableRow> order;
    std::unordered_map<std::string_view, TableRow> byId;
};

/// Returns a table by name, and loads it at the first call. A missing table is empty.
const DataTable& table(std::string_view name);
/// Loads all tables. If an update was installed since the last call, loads them all again.
void loadTables();
/// How many times loadTables() has replaced the tables. Data that was derived from them is outdated when this
/// changes.
std::size_t tableUpdates();

/// The cell in column Para_`value` of a row of `globedefine`.
Count globalParameter(std::string_view row, int value);

/// Converts a text to a whole number; returns `missing` if it is not one.
std::int64_t toNumber(std::string_view text, std::int64_t missing = 0);
