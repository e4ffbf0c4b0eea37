// Fills a list with one cell per record. Each row is a layout: a single cell, or several named ones.
//
//     CellList mails{widget<ListView>("ListView_Mail"), "MailRow"};
//     CellList goods{widget<ListView>("ListView_Items"), "GoodsRow", {"Image_Goods_1", "Image_Goods_2"}};
//     goods.fill(shop.goods, [this](View cell, const Goods& one) { drawGoods(cell, one); });
//
// When the data changes, call fill() again: the list keeps its scroll position, and each cell is loaded
// afresh, so there is nothing to reset. Visible cells are drawn at once, the others in batches in the next
// frames. Unused cells of the last row are hidden.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scroll.h"
#include "game/Common/view.h"

/// A CellList may be a temporary: the ListView goes on filling after the CellList is destroyed. Keep it to
/// call cell() or scrollTo() later.
class CellList {
public:
    /// `batch`: how many cells are drawn per frame. If each row is a single cell, `draw` may change the size
    /// of the row.
    CellList(engine::ListView& list, std::string rowLayout, std::vector<std::string> cells = {},
             int batch = 8);

    /// `index` counts the cells from 0.
    void fill(int count, std::function<void(View cell, int index)> draw);
    /// The records are copied: a cache may change before the last batch is drawn.
    template <class Record, class Draw>
    void fill(std::vector<Record> records, Draw draw) {
        int count = int(records.size());
        fill(count, [records = std::move(records), draw = std::move(draw)](View cell, int index) {
            draw(cell, records[std::size_t(index)]);
        });
    }

    /// The cell at `index`, drawn now if it was not yet; nullptr if there is no such cell.
    engine::Node* cell(int index);
    /// Scrolls a cell to the middle, or as close to it as the list's ends allow. scrollTo(0) goes back to the
    /// start.
    void scrollTo(int index, double seconds = 0);

private:
    struct Filling;
    std::shared_ptr<Filling> filling;
};
