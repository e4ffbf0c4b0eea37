// Lays out lines: each piece of text becomes a label, placed beside the other nodes of its line.
#include "engine/richtext.h"

#include "engine/label.h"
#include "engine/stage.h"

namespace engine {

RichText::RichText(float width) : wrap(width), rows(1) {
    anchor = {0, 1};
    size.width = width;
}

void RichText::append(std::string_view text, const TextStyle& style, int tag) {
    auto& fonts = Stage::current().fonts;
    usualHeight = fonts.line(style);
    usualSpacing = Text("\n", style).size().height - usualHeight;
    auto pieces = engine::lines(text, style, wrap, rows.back().width);
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        if (i > 0) rows.emplace_back();
        if (pieces[i].empty()) {
            rows.back().fit(usualHeight, usualSpacing);
            continue;
        }
        auto label = std::make_unique<Label>(pieces[i], style);
        label->tag = tag;
        label->anchor = {};
        Size taken = label->size;
        place({add(std::move(label)), taken.width, taken.height, fonts.depth(style)}, usualSpacing);
    }
    arrange();
}

void RichText::append(std::unique_ptr<Node> node, int tag) {
    node->tag = tag;
    Rect box = node->boundingBox();
    if (wrap > 0 && rows.back().width > 0 && rows.back().width + box.width > wrap) rows.emplace_back();
    place({add(std::move(node)), box.width, box.height, 0}, box.height);
    arrange();
}

void RichText::attach(std::unique_ptr<Node> node) {
    if (wrap > 0 && rows.back().width + node->boundingBox().width > wrap) wrapLastCharacter();
    append(std::move(node));
}

/// Moves the last character to a new line, with everything that must not be separated from it.
void RichText::wrapLastCharacter() {
    Row& row = rows.back();
    auto* label = row.pieces.empty() ? nullptr : dynamic_cast<Label*>(row.pieces.back().node.get());
    if (!label) return;
    // In a slightly narrower line, the last character has no room.
    auto parts = engine::lines(label->text(), label->style(), row.width - 1, row.width - label->size.width);
    if (parts.size() < 2) return;
    std::string kept(parts[0]), moved(parts[1]);
    TextStyle style = label->style();
    int tag = label->tag;
    row.width -= label->size.width;
    if (kept.empty()) {
        label->remove();
        row.pieces.pop_back();
    } else {
        label->setText(kept);
        row.width += row.pieces.back().width = label->size.width;
    }
    rows.emplace_back();
    append(moved, style, tag);
}

void RichText::breakLine(int count) {
    for (int i = 0; i < count; ++i) {
        rows.back().fit(usualHeight, usualSpacing);
        rows.emplace_back();
    }
    arrange();
}

void RichText::Row::fit(float newHeight, float newSpacing) {
    height = std::max(height, newHeight);
    spacing = std::max(spacing, newSpacing);
}

void RichText::place(Piece piece, float spacing) {
    Row& row = rows.back();
    row.width += piece.width;
    row.fit(piece.height, spacing);
    row.pieces.push_back(std::move(piece));
}

/// Places all pieces. Each is vertically centred in its line, but the texts of a line share one baseline.
void RichText::arrange() {
    size = {wrap, 0};
    const Row* above = nullptr;
    for (Row& row : rows) {
        row.gap = above ? (above->spacing - above->height + row.spacing - row.height) / 2 : 0;
        above = &row;
        size.height += row.gap + row.height;
        size.width = std::max(size.width, row.width);
    }
    float top = size.height;
    for (Row& row : rows) {
        top -= row.gap;
        float x = 0, depth = 0, text = 0;
        for (Piece& piece : row.pieces)
            if (piece.depth > 0 && piece.height > text) text = piece.height, depth = piece.depth;
        float low = top - row.height + (row.height - text) / 2;
        for (Piece& piece : row.pieces) {
            float y = piece.depth > 0 ? low + depth - piece.depth : top - (row.height + piece.height) / 2;
            if (piece.node) {
                Rect box = piece.node->boundingBox();
                piece.node->position += Vec{x, y} - box.lowerLeft();
            }
            x += piece.width;
        }
        top -= row.height;
    }
}

std::unique_ptr<Node> RichText::clone() const {
    auto copy = std::make_unique<RichText>(*this);
    // The copied lines still refer to the children of this text. Replaces them by the copy's own children,
    // which are in the same order.
    std::unordered_map<const Node*, Node*> copies;
    for (std::size_t i = 0; i < children().size(); ++i)
        copies[children()[i].get()] = copy->children()[i].get();
    for (Row& row : copy->rows)
        for (Piece& piece : row.pieces) piece.node = copies[piece.node.get()];
    return copy;
}

} // namespace engine
