// Scrolling views: free scrolling, lists of rows, pages. They follow the finger once it has moved 10 units,
// keep moving after a flick, and bounce at their ends. Children are drawn and touched only inside the view.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/node.h"
#include "engine/picture.h"

namespace engine {

/// ToTop to ToRight: the view has reached this end, or the player tries to drag it further. Scrolling: its
/// position has changed.
enum class Scroll { ToTop, ToBottom, ToLeft, ToRight, Scrolling };

/// Shows a part of a larger inner area. add() puts children on inner(), whose coordinates start at its lower
/// left corner.
class ScrollView : public Node {
public:
    explicit ScrollView(Size size = {}, Size inner = {});

    /// The area that moves. Scrolling changes its position, whose x and y are 0 or negative, except while the
    /// view bounces.
    Node& inner() { return *content; }
    const Node& inner() const { return *content; }
    /// Resizes the inner area, which is always at least as large as the view. The content at the top of the
    /// view stays in place.
    void setInnerSize(Size size);

    bool horizontal = true, vertical = true; ///< directions in which the player can scroll
    bool bounces = true, keepsMoving = true; ///< bounces at its ends, keeps moving after a flick
    Picture thumb; ///< picture of the scroll bar, which is at the right or lower edge; empty: no scroll bar

    /// Called with Scrolling whenever the view scrolls, even if scrollTo() or a flick causes this.
    std::function<void(Scroll)> onScroll;

    /// Scrolls to a position in percent of the scrollable distance: x from the left, y from the top. This
    /// takes `seconds`; if `eased`, the view slows down towards the end.
    void scrollTo(Vec percent, double seconds = 0, bool eased = true);
    Vec percent() const;

    template <std::derived_from<Node> T>
    T& add(std::unique_ptr<T> child, int z = 0, int tag = -1) {
        return content->add(std::move(child), z, tag);
    }
    template <std::derived_from<Node> T, class... Args>
        requires std::constructible_from<T, Args...>
    T& add(Args&&... args) {
        return content->add<T>(std::forward<Args>(args)...);
    }

    void touched(const Touch& touch) override;
    bool takesOver(const Touch& touch) override;
    bool wheelTurned(Vec notches) override;
    void drawOver(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<ScrollView>(*this); }

    ScrollView(const ScrollView& other);

protected:
    void frame(double seconds) override;
    /// Called when a touch on the view ends, with the view's speed in units per second.
    virtual void released(Vec speed);
    /// Moves the inner area to a position within `seconds`; 0: at once.
    void glideTo(Vec place, double seconds, bool eased);
    /// The position nearest to `place` at which the inner area covers the whole view.
    Vec clamped(Vec place) const;

    Node* content;
    bool following = false; ///< whether the finger is scrolling the view

private:
    struct Glide {
        Vec from, to;
        double seconds = 0, past = 0;
        bool eased = true;
    };
    Vec minPosition() const;
    bool scrollsHorizontally() const;
    bool scrollsVertically() const;
    void follow(Vec point, double seconds);
    void swingOn(double seconds);
    void notifyScrolling(Vec pull);

    std::optional<Glide> glide;
    Vec swing; ///< speed in units per second
    int finger = 0;
    Vec dragPoint, dragPosition; ///< positions of the finger and of the inner area when the drag began
    Vec seen;                    ///< position of the inner area that was last reported
    /// For each end of the view, whether reaching it was reported. Reset when the view leaves the end or a
    /// new drag begins.
    bool reported[4] = {};
};

/// A list of rows, one below the other or side by side. Each row takes up as much space as its boundingBox().
class ListView : public ScrollView {
public:
    explicit ListView(Size size = {}, bool sideways = false);

    float gap = 0; ///< space between two rows in units; may be negative
    Node& append(std::unique_ptr<Node> row);
    Node& insert(std::unique_ptr<Node> row, int place);
    void removeRow(int place);
    void clear();

    int count() const;
    Node* row(int place) const;
    int placeOf(const Node& row) const; ///< index of the row; -1 if it is not in this list
    /// Called when a row is tapped, unless a touchable node on the row took the tap.
    std::function<void(int place)> onRow;

    /// Lays out the rows now, instead of in the next frame.
    void arrange();
    void toStart();
    void toEnd();

    void touched(const Touch& touch) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<ListView>(*this); }

protected:
    void frame(double seconds) override;

private:
    bool sideBySide;
    std::vector<std::pair<const Node*, Size>> arranged; ///< the rows and their sizes at the last layout
    float usedGap = 0;
    Size usedSize;
};

/// Shows one page at a time. A swipe turns the page.
class PageView : public ScrollView {
public:
    explicit PageView(Size size = {});

    Node& append(std::unique_ptr<Node> page);
    int count() const;
    Node* page(int number) const;
    int shown() const; ///< index of the page on the screen; -1 if there are no pages
    /// Scrolls to a page within `seconds`. Calls onTurn even if the page is already shown.
    void turnTo(int number, double seconds = .3);
    /// Called with the page's index when the player or turnTo() switches to a page.
    std::function<void(int number)> onTurn;

    bool wheelTurned(Vec notches) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<PageView>(*this); }

protected:
    void released(Vec speed) override;

private:
    int current = 0;
};

} // namespace engine
