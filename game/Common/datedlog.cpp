// Each day is one cell of the list, as high as its lines need.
#include "game/Common/datedlog.h"

#include <fmt/format.h>

#include <map>
#include <tuple>

#include "engine/layout.h"
#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/cells.h"

using namespace engine;

namespace {

constexpr float headingHeight = 50, margin = 10, lineHeight = 40;

void drawDay(View day, const std::vector<DatedLine>& lines) {
    float paper = margin + lineHeight * float(lines.size());
    Date date = GetDate(lines.front().time);
    day.node().size.height = paper + headingHeight;
    day.widget("Image_paper").size.height = paper;
    day.widget("Image_day").position.y = paper + headingHeight / 2;
    day.setText("Image_day", fmt::format("{}月{}日", date.month, date.day));

    float y = paper - margin / 2;
    for (const DatedLine& one : lines) {
        y -= lineHeight;
        auto loaded = one.markup.empty() ? nullptr : Layout::load("DatedLogLine");
        if (!loaded) continue;
        loaded->position.y = y;
        View line(day.node().add(std::move(loaded)));
        line.setText("Label_time", timeOfDay(GetDate(one.time)));
        line.setMarkup("Label_words", one.markup);
    }
}

} // namespace

std::vector<std::vector<DatedLine>> SortPartByTime(std::vector<DatedLine> lines, const Clock& calendar) {
    std::map<std::tuple<int, int, int>, std::vector<DatedLine>> byDate;
    for (DatedLine& line : lines) {
        Date date = calendar.date(line.time);
        byDate[{date.year, date.month, date.day}].push_back(std::move(line));
    }
    std::vector<std::vector<DatedLine>> days;
    for (auto& [date, day] : byDate) days.push_back(std::move(day));
    return days;
}

void showDatedLog(ListView& list, std::vector<DatedLine> lines) {
    auto days = SortPartByTime(std::move(lines), Services::current().calendar);
    // Draws all days at once: where the list ends depends on how high they are.
    CellList(list, "DatedLogDay", {}, int(days.size())).fill(days, drawDay);
    list.toEnd();
}
