// Views that show a part of something larger: free scrolling, lists of rows, pages. They follow the finger
// after 10 units, swing on and bounce at their ends. What they hold is clipped, for the eye and for touches.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"

namespace engine {

enum class Scroll { ToTop, ToBottom, ToLeft, ToRight, Scrolling };

/// A window on a larger inner area. Put children on inner(), from its lower left corner; add() does so.
class ScrollView : public Node {
public:
    explicit ScrollView(Size size = {}, Size inner = {});

    /// The area that moves. Its position is what scrolls: 0 or negative.
    Node& inner() { return *content; }
    void setInnerSize(Size size);

    bool horizontal = true, vertical = true;
    bool bounces = true, swings = true;
    /// Scrolling is reported for each change, also while the view moves by itself.
    std::function<void(Scroll)> onScroll;

    /// Shows a place of the inner area, in percent of what can be scrolled: x from the left, y from the top.
    /// Takes `seconds`, slowing down if `eased`.
    void scrollTo(Vec percent, double seconds = 0, bool eased = true);
    Vec percent() const;

    template <std::derived_from<Node> T>
    T& add(std::unique_ptr<T> child, int z = 0, int tag = -1) {
        return content->add(std::move(child), z, tag);
    }

    void touched(const Touch& touch) override;
    bool follows(const Touch& touch) override;
    std::unique_ptr<Node> clone() const override;

protected:
    void frame(double seconds) override;

    Node* content;

private:
    Vec drift; ///< units a second, after the finger has left
    bool dragged = false;
};

/// Rows below each other, or side by side. A row's size is that of its box.
class ListView : public ScrollView {
public:
    explicit ListView(Size size = {}, bool sideways = false);

    float gap = 0; ///< between rows; may be negative
    Node& append(std::unique_ptr<Node> row);
    Node& insert(std::unique_ptr<Node> row, int place);
    std::unique_ptr<Node> take(int place); ///< out of the list, alive
    void removeRow(int place);
    void clear();

    int count() const;
    Node* row(int place) const;
    int placeOf(const Node& row) const; ///< -1: not here
    /// A tap on a row, wherever it was touched.
    std::function<void(int place)> onRow;

    /// Puts the rows in order at once. Otherwise this happens before the next frame is drawn.
    void arrange();
    void toStart();
    void toEnd();

    std::unique_ptr<Node> clone() const override;

private:
    bool sideways;
};

/// One page at a time; a swipe turns to the next.
class PageView : public ScrollView {
public:
    explicit PageView(Size size = {});

    Node& append(std::unique_ptr<Node> page);
    void clear();
    int count() const;
    Node* page(int number) const;
    int shown() const; ///< -1: there is none
    void turnTo(int number, double seconds = .3);
    /// Another page is shown, by a swipe or by turnTo().
    std::function<void(int number)> onTurn;

    std::unique_ptr<Node> clone() const override;
};

} // namespace engine
