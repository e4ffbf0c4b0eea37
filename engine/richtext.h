// Text in several styles, with pictures, figures and other nodes in its lines, wrapped at a width.
//
//     auto& text = panel.add<RichText>(400);
//     text.append("获得 ", {.size = 20});
//     text.append(std::make_unique<Sprite>("icon/银币"));
//     text.size.height … is the height that the text needs
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node.h"
#include "engine/text.h"

namespace engine {

class RichText : public Node {
public:
    /// `width` 0: no wrapping. The anchor is the upper left corner, so the text grows downwards.
    explicit RichText(float width = 0);

    /// Appends a text with this tag and updates the size at once.
    void append(std::string_view text, const TextStyle& style, int tag = -1);
    /// Appends a node, which gets as much space in the line as its boundingBox().
    void append(std::unique_ptr<Node> node, int tag = -1);
    /// Like append(), but if the node has no room in the line, the character or Latin word before it moves to
    /// the next line too, as with closing punctuation. A space or another node stays.
    void attach(std::unique_ptr<Node> node);
    void breakLine(int count = 1);

    int lines() const { return int(rows.size()); }
    std::unique_ptr<Node> clone() const override;

private:
    /// A part of a line: a child node, its size, and how much of it is below the baseline.
    struct Piece {
        Handle<Node> node;
        float width, height, depth;
    };
    struct Row {
        std::vector<Piece> pieces;
        float width = 0, height = 0;
        float spacing = 0; ///< line spacing of the pieces in this line; the largest, if they differ
        float gap = 0;     ///< space between this line and the one above it
        void fit(float newHeight, float newSpacing);
    };
    void place(Piece piece, float spacing);
    void wrapLastCharacter();
    void arrange();

    float wrap;
    std::vector<Row> rows;
    float usualHeight = 0, usualSpacing = 0; ///< height and spacing of the last text, used for empty lines
};

} // namespace engine
