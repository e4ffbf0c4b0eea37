// A list that shows records, a cell for each. A row is a layout: the cell itself, or several named cells.
//
//     CellList mails{widget<ListView>("ListView_Mail"), "MailRow"};
//     CellList goods{widget<ListView>("ListView_Items"), "GoodsRow", {"Image_Goods_1", "Image_Goods_2"}};
//     goods.fill(shop.goods, [this](View cell, const Goods& one) { drawGoods(cell, one); });
//
// When anything has changed, fill it again: it stays scrolled as it is, and every cell comes fresh from its
// layout, so drawing has nothing to undo. What is in sight is drawn at once, the rest in batches with the
// next frames. Spare cells of the last row are hidden.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scroll.h"
#include "game/Common/view.h"

/// The filling lives with the list, so this need not be kept unless cells are asked for later.
class CellList {
public:
    /// `batch`: so many cells are drawn in a frame. A row that is its own cell may change its size when
    /// drawn.
    CellList(engine::ListView& list, std::string rowLayout, std::vector<std::string> cells = {},
             int batch = 8);

    /// Places count from 0.
    void fill(int count, std::function<void(View cell, int place)> draw);
    /// The records are copied: a cache may change before the last batch is drawn.
    template <class Record, class Draw>
    void fill(std::vector<Record> records, Draw draw) {
        int count = int(records.size());
        fill(count, [records = std::move(records), draw = std::move(draw)](View cell, int place) {
            draw(cell, records[std::size_t(place)]);
        });
    }

    /// The cell of a place, drawn now if its turn has not come; nullptr when there is no such place.
    engine::Node* cell(int place);
    /// Brings a place to the middle, as far as the list's ends allow. scrollTo(0) goes back to the start.
    void scrollTo(int place, double seconds = 0);

private:
    struct Filling;
    std::shared_ptr<Filling> filling;
};
