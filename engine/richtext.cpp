// Lays out lines: each piece of text becomes a label, placed beside the other nodes of its line.
#include "engine/richtext.h"

#include "engine/label.h"
#include "engine/stage.h"

namespace engine {

RichText::RichText(float width, float lineSpace) : wrap(width), lineSpace(lineSpace), rows(1) {
    anchor = {0, 1};
    size.width = width;
}

void RichText::append(std::string_view text, const TextStyle& style, int tag) {
    auto& fonts = Stage::current().fonts;
    usual = fonts.line(style);
    auto pieces = engine::lines(text, style, wrap, rows.back().width);
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        if (i > 0) rows.emplace_back();
        if (pieces[i].empty()) {
            rows.back().height = std::max(rows.back().height, usual);
            continue;
        }
        auto label = std::make_unique<Label>(pieces[i], style);
        label->tag = tag;
        label->anchor = {};
        Size taken = label->size;
        place({add(std::move(label)), taken.width, taken.height, fonts.depth(style)});
    }
    arrange();
}

void RichText::append(std::unique_ptr<Node> node, int tag) {
    node->tag = tag;
    Rect box = node->box();
    if (wrap > 0 && rows.back().width > 0 && rows.back().width + box.width > wrap) rows.emplace_back();
    place({add(std::move(node)), box.width, box.height, 0});
    arrange();
}

void RichText::breakLine(int count) {
    for (int i = 0; i < count; ++i) {
        rows.back().height = std::max(rows.back().height, usual);
        rows.emplace_back();
    }
    arrange();
}

void RichText::place(Piece piece) {
    Row& row = rows.back();
    row.width += piece.width;
    row.height = std::max(row.height, piece.height);
    row.pieces.push_back(std::move(piece));
}

/// Centres everything vertically in its line. All texts of a line share one baseline.
void RichText::arrange() {
    size.height = 0;
    size.width = wrap;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        size.height += rows[i].height + (i > 0 ? lineSpace : 0);
        size.width = std::max(size.width, rows[i].width);
    }
    float top = size.height;
    for (Row& row : rows) {
        float x = 0, depth = 0, text = 0;
        for (Piece& piece : row.pieces)
            if (piece.depth > 0 && piece.height > text) text = piece.height, depth = piece.depth;
        float low = top - row.height + (row.height - text) / 2;
        for (Piece& piece : row.pieces) {
            float y = piece.depth > 0 ? low + depth - piece.depth : top - (row.height + piece.height) / 2;
            if (piece.node) {
                Rect box = piece.node->box();
                piece.node->position += Vec{x, y} - box.corner();
            }
            x += piece.width;
        }
        top -= row.height + lineSpace;
    }
}

std::unique_ptr<Node> RichText::clone() const {
    auto copy = std::make_unique<RichText>(*this);
    // The copied lines must refer to the copied children.
    std::unordered_map<const Node*, Node*> copies;
    for (std::size_t i = 0; i < children().size(); ++i)
        copies[children()[i].get()] = copy->children()[i].get();
    for (Row& row : copy->rows)
        for (Piece& piece : row.pieces) piece.node = copies[piece.node.get()];
    return copy;
}

} // namespace engine
