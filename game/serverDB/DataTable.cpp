// A table's file is read once, and its text is split and decoded in place. Decoding never makes the text
// longer, because an escape sequence such as "\n" is longer than its character.
#include "game/serverDB/DataTable.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <memory>

#include <fmt/format.h>

#include "engine/files.h"
#include "engine/log.h"

namespace {

template <class Number>
Number parsed(std::string_view text, Number missing) {
    Number number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : missing;
}

} // namespace

std::int64_t toNumber(std::string_view text, std::int64_t missing) { return parsed(text, missing); }

void TableColumn::fill(std::int64_t number) {
    auto hole = std::min(name.find('#'), name.size());
    name.replace(hole, 1, std::to_string(number));
}

std::int64_t TableRow::idNumber() const { return toNumber(key()); }

std::string_view TableRow::text(const TableColumn& column) const {
    if (!table) return {};
    std::size_t index = table->indexOf(column);
    return cells && index < cells->size() ? (*cells)[index] : std::string_view();
}

std::int64_t TableRow::number(const TableColumn& column, std::int64_t missing) const {
    return parsed(text(column), missing);
}

double TableRow::fraction(const TableColumn& column, double missing) const {
    return parsed(text(column), missing);
}

std::vector<std::string_view> TableRow::texts(const TableColumn& column) const {
    std::vector<std::string_view> parts;
    for (std::string_view rest = text(column); !rest.empty();) {
        parts.push_back(rest.substr(0, rest.find('|')));
        rest.remove_prefix(std::min(parts.back().size() + 1, rest.size()));
    }
    return parts;
}

std::vector<std::int64_t> TableRow::numbers(const TableColumn& column) const {
    std::vector<std::int64_t> all;
    for (std::string_view part : texts(column)) all.push_back(toNumber(part));
    return all;
}

std::vector<std::int64_t> TableRow::numbersAcross(const char* pattern) const {
    std::vector<std::int64_t> all;
    // Reading a missing column logs an error. Column 1 is always read, so that a mistake in the pattern is
    // logged.
    for (int i = 1; table && (i == 1 || table->has({pattern, i})); ++i) all.push_back(number({pattern, i}));
    return cells ? all : std::vector<std::int64_t>();
}

DataTable::DataTable(std::string called, std::string file) : name(std::move(called)), text(std::move(file)) {
    char* out = text.data();
    char* cell = out;
    TableRow::Cells row;
    auto endCell = [&] {
        row.emplace_back(cell, out - cell);
        cell = out;
    };
    auto endRow = [&] {
        endCell();
        if (columns.empty())
            for (std::size_t i = 0; i < row.size(); ++i) columns.emplace(row[i], i);
        else if (!row[0].empty())
            cells.push_back(std::move(row));
        row.clear();
    };
    for (const char* in = text.data(), *end = in + text.size(); in != end; ++in) {
        if (*in == '\t')
            endCell();
        else if (*in == '\n')
            endRow();
        else if (*in == '\\' && in + 1 != end)
            *out++ = *++in == 'n' ? '\n' : *in == 't' ? '\t' : *in;
        else if (*in != '\r')
            *out++ = *in;
    }
    if (out != cell || !row.empty()) endRow();
    for (const TableRow::Cells& one : cells) {
        order.push_back({*this, &one});
        byId.emplace(one[0], order.back());
    }
}

std::size_t DataTable::indexOf(const TableColumn& column) const {
    if (auto found = columns.find(column.name); found != columns.end()) return found->second;
    engine::log("the table {} has no column {}", name, column.name);
    return std::string::npos;
}

TableRow DataTable::getDataById(const Key& id) const {
    auto found = byId.find(id.text);
    return found == byId.end() ? TableRow(*this, nullptr) : found->second;
}

std::vector<TableRow> DataTable::getArrDataByField(const TableColumn& column, const Key& value) const {
    std::vector<TableRow> found;
    std::size_t index = indexOf(column);
    if (value.text.empty()) return found;
    for (TableRow row : order)
        if (index < row.cells->size() && (*row.cells)[index] == value.text) found.push_back(row);
    return found;
}

std::vector<TableRow> DataTable::getArrDataBy2Field(const TableColumn& column1, const Key& value1,
                                                    const TableColumn& column2, const Key& value2) const {
    auto found = getArrDataByField(column1, value1);
    std::erase_if(found, [&](TableRow row) { return row.text(column2) != value2.text; });
    return found;
}

TableRow DataTable::first(const TableColumn& column, const Key& value) const {
    auto found = getArrDataByField(column, value);
    return found.empty() ? TableRow(*this, nullptr) : found.front();
}

TableRow DataTable::first(const TableColumn& column1, const Key& value1, const TableColumn& column2,
                          const Key& value2) const {
    auto found = getArrDataBy2Field(column1, value1, column2, value2);
    return found.empty() ? TableRow(*this, nullptr) : found.front();
}

Count globalParameter(std::string_view row, int value) {
    TableRow found = table("globedefine").getDataById(row);
    if (!found) engine::log("the table globedefine has no row {}", row);
    return found.number({"Para_#", value});
}

using Tables = std::map<std::string, std::unique_ptr<DataTable>, std::less<>>;
static Tables& loaded() {
    static Tables tables;
    return tables;
}

/// Replaced tables stay in memory, because screens may still use their texts.
static std::vector<Tables> outdated;

const DataTable& table(std::string_view name) {
    if (auto found = loaded().find(name); found != loaded().end()) return *found->second;
    auto text = engine::readContent(fmt::format("tables/{}.tsv", name));
    if (!text) engine::log("there is no table {}", name);
    auto made = std::make_unique<DataTable>(std::string(name), std::move(text).value_or(""));
    return *loaded().emplace(name, std::move(made)).first->second;
}

void loadTables() {
    static std::size_t known = 0;
    const auto& folders = engine::contentFolders();
    if (std::exchange(known, folders.size()) != folders.size())
        outdated.push_back(std::exchange(loaded(), {}));
    std::error_code none; // ignored, because an update may have no tables
    for (const auto& folder : folders)
        for (const auto& entry : std::filesystem::directory_iterator(folder / "tables", none))
            if (entry.path().extension() == ".tsv") table(entry.path().stem().string());
}

std::size_t tableUpdates() { return outdated.size(); }
