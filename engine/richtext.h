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

    /// Appends; the size is right again at once.
    void append(std::string_view text, const TextStyle& style, int tag = -1);
    void append(std::unique_ptr<Node> node, int tag = -1); ///< takes the size of its box
    void breakLine(int count = 1);
    void clear();

    int lines() const { return rows; }
    std::unique_ptr<Node> clone() const override { return std::make_unique<RichText>(*this); }

private:
    struct Item {
        std::string text;
        TextStyle style;
        int child = -1, breaks = 0;
        int tag = -1;
    };
    void lay();

    float width, lineSpace;
    int rows = 0;
    std::vector<Item> items;
};

} // namespace engine
