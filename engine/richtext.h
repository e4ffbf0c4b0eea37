// A text of several styles with pictures, figures and other nodes in its lines, wrapped at a width.
//
//     auto& text = panel.add<RichText>(400);
//     text.append("获得 ", {.size = 20});
//     text.append(std::make_unique<Sprite>("icon/银币"));
//     text.size.height … is what it takes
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
    /// `width` 0: lines end only at breaks. Its anchor is its upper left corner, from which it grows
    /// downwards.
    explicit RichText(float width = 0, float lineSpace = 0);

    /// Appends; the size is right again at once. What is appended gets the tag.
    void append(std::string_view text, const TextStyle& style, int tag = -1);
    void append(std::unique_ptr<Node> node, int tag = -1); ///< takes the size of its box
    void breakLine(int count = 1);

    int lines() const { return int(rows.size()); }
    std::unique_ptr<Node> clone() const override;

private:
    /// Something that stands in a line: a child, the place that it takes, and how much of it lies below the
    /// line.
    struct Piece {
        Handle<Node> node;
        float width, height, depth;
    };
    struct Row {
        std::vector<Piece> pieces;
        float width = 0, height = 0; ///< an empty one is as high as the text before it
    };
    void place(Piece piece);
    void arrange();

    float wrap, lineSpace;
    std::vector<Row> rows;
    float usual = 0; ///< height of the last text
};

} // namespace engine
