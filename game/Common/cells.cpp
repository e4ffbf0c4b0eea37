// All rows are added at once, as empty nodes of the right size. This is cheap, and it gives the list its full
// length from the start, so that its scroll position can be kept. The rows' layouts are loaded later.
#include "game/Common/cells.h"

#include <algorithm>

#include "engine/layout.h"
#include "engine/stage.h"

using namespace engine;

struct CellList::Filling {
    ListView& list;
    std::string layout;
    std::vector<std::string> cells;
    int batch;
    int count = 0;
    std::function<void(View, int)> draw = {};

    int columns() const { return std::max(1, int(cells.size())); }

    /// Returns false if the row was drawn before.
    bool drawRow(int row) {
        Node& place = *list.row(row);
        if (!place.children().empty()) return false;
        auto loaded = Layout::load(layout);
        if (!loaded) return false;
        loaded->name = layout;
        // Rows shrink around their middle when they are pressed.
        loaded->anchor = {.5f, .5f};
        Node& made = place.add(std::move(loaded));
        for (int column = 0; column < columns(); ++column) {
            int number = row * columns() + column;
            View cell = cellOf(made, column);
            cell.node().visible = number < count;
            if (number < count) draw(cell, number);
        }
        place.size = made.size;
        made.position = {made.size.width / 2, made.size.height / 2};
        return true;
    }

    View cellOf(Node& row, int column) const {
        return cells.empty() ? View(row) : View(row).subview(cells[std::size_t(column)]);
    }

    bool isVisible(int row) const {
        Rect box = list.row(row)->boundingBox();
        Vec corner = box.lowerLeft() + list.inner().position;
        return corner.x < list.size.width && corner.x + box.width > 0 && corner.y < list.size.height &&
               corner.y + box.height > 0;
    }

    /// Draws the visible rows, then others until the batch is full. Returns false when all rows are drawn.
    bool drawBatch() {
        int drawn = 0, row = 0;
        for (int seen = 0; seen < list.count(); ++seen)
            if (isVisible(seen) && drawRow(seen)) drawn += columns();
        for (; row < list.count() && drawn < batch; ++row)
            if (drawRow(row)) drawn += columns();
        list.arrange();
        return row < list.count();
    }
};

CellList::CellList(ListView& list, std::string rowLayout, std::vector<std::string> cells, int batch)
    : filling(new Filling{list, std::move(rowLayout), std::move(cells), batch}) {}

void CellList::fill(int count, std::function<void(View, int)> draw) {
    constexpr int batches = 1; ///< tag of the action that draws the batches
    ListView& list = filling->list;
    filling->count = count;
    filling->draw = std::move(draw);

    list.stop(batches);
    list.clear();
    Stage::current().touches.requirePause(list); // another record may be under the finger now
    auto sample = Layout::load(filling->layout);
    for (int index = 0; sample && index < count; index += filling->columns())
        list.append(std::make_unique<Node>()).size = sample->size;
    list.arrange();

    auto drawNext = [filling = filling] {
        if (!filling->drawBatch()) filling->list.stop(batches);
    };
    if (filling->drawBatch()) list.run(every(0, drawNext), batches);
}

Node* CellList::cell(int index) {
    int row = index / filling->columns();
    if (index < 0 || index >= filling->count || row >= filling->list.count()) return nullptr;
    filling->drawRow(row);
    return &filling->cellOf(*filling->list.row(row)->children().front(), index % filling->columns()).node();
}

void CellList::scrollTo(int index, double seconds) {
    if (!cell(index)) return;
    ListView& list = filling->list;
    list.arrange();
    Vec middle = list.row(index / filling->columns())->boundingBox().middle();
    Size view = list.size, whole = list.inner().size;
    auto percent = [](float at, float seen, float all) {
        return all > seen ? 100 * (at - seen / 2) / (all - seen) : 0;
    };
    list.scrollTo({percent(middle.x, view.width, whole.width),
                   percent(whole.height - middle.y, view.height, whole.height)},
                  seconds);
}
