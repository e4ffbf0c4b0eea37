// A table is its file, read once and cut in place: the escapes of a cell are shorter than what they stand
// for, so that they can be undone where they are.
#include "game/serverDB/DataTable.h"

#include <charconv>
#include <map>
#include <memory>

#include "engine/files.h"
#include "engine/log.h"

DataTable::DataTable(std::string file, bool idInRow) : text(std::move(file)) {
    char* out = text.data();
    char* cell = out;
    Row row;
    auto endCell = [&] {
        row.emplace_back(cell, out - cell);
        cell = out;
    };
    auto endRow = [&] {
        endCell();
        if (columns.empty()) {
            columns = std::move(row);
        } else if (!row[0].empty()) {
            places.emplace(row[0], rows.size());
            order.push_back(row[0]);
            if (!idInRow) row[0] = {};
            rows.push_back(std::move(row));
        }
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
}

const DataTable::Row* DataTable::getDataById(const Key& id) const {
    auto found = places.find(id.text);
    return found == places.end() ? nullptr : &rows[found->second];
}

std::size_t DataTable::getIndexByField(std::string_view column) const {
    for (std::size_t i = 1; i < columns.size(); ++i)
        if (columns[i] == column) return i;
    return 0;
}

std::string_view DataTable::getFieldByIdAndIndex(const Key& id, std::string_view column) const {
    const Row* row = getDataById(id);
    std::size_t place = row ? getIndexByField(column) : 0;
    return row && place < row->size() ? (*row)[place] : std::string_view();
}

std::int64_t DataTable::number(const Key& id, std::string_view column, std::int64_t missing) const {
    return toNumber(getFieldByIdAndIndex(id, column), missing);
}

std::vector<std::string_view> DataTable::getArrDataByField(std::string_view column, const Key& value) const {
    std::vector<std::string_view> found;
    std::size_t place = getIndexByField(column);
    for (std::size_t i = 0; i < rows.size(); ++i)
        if (place < rows[i].size() && !rows[i][place].empty() && rows[i][place] == value.text)
            found.push_back(order[i]);
    return found;
}

std::vector<std::string_view> DataTable::getArrDataBy2Field(std::string_view column1, const Key& value1,
                                                            std::string_view column2,
                                                            const Key& value2) const {
    auto found = getArrDataByField(column1, value1);
    std::erase_if(found,
                  [&](std::string_view id) { return getFieldByIdAndIndex(id, column2) != value2.text; });
    return found;
}

std::int64_t toNumber(std::string_view text, std::int64_t missing) {
    std::int64_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && !text.empty() ? number : missing;
}

using Tables = std::map<std::string, std::unique_ptr<DataTable>, std::less<>>;
static Tables& loaded() {
    static Tables tables;
    return tables;
}

const DataTable& table(std::string_view name) {
    if (auto found = loaded().find(name); found != loaded().end()) return *found->second;
    auto text = engine::readFile(fmt::format("tables/{}.tsv", name));
    if (!text) engine::log("there is no table {}", name);
    bool ofBattle = name.ends_with("Data"); // AnimationData, EffectData, SceneData, ScriptData, SkillData
    auto made = std::make_unique<DataTable>(std::move(text).value_or(""), ofBattle);
    return *loaded().emplace(name, std::move(made)).first->second;
}

void loadTables() {
    // What an update has replaced stays in memory: screens may still hold texts of it.
    static std::vector<Tables> outdated;
    static std::size_t known = 0;
    const auto& folders = engine::contentFolders();
    if (std::exchange(known, folders.size()) != folders.size())
        outdated.push_back(std::exchange(loaded(), {}));
    std::error_code none; // an update need not bring tables
    for (const auto& folder : folders)
        for (const auto& entry : std::filesystem::directory_iterator(folder / "tables", none))
            if (entry.path().extension() == ".tsv") table(entry.path().stem().string());
}
