// Views that show a part of something larger: free scrolling, lists of rows, pages. They follow the finger
// after 10 units, swing on and bounce at their ends. What they hold is clipped, for the eye and for touches.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/node.h"
#include "engine/picture.h"

namespace engine {

/// The first four: an end was reached, or pulled at again.
enum class Scroll { ToTop, ToBottom, ToLeft, ToRight, Scrolling };

/// A window on a larger inner area. Put children on inner(), from its lower left corner; add() does so.
class ScrollView : public Node {
public:
    explicit ScrollView(Size size = {}, Size inner = {});

    /// The area that moves. Its position is what scrolls: 0 or negative.
    Node& inner() { return *content; }
    const Node& inner() const { return *content; }
    /// Never smaller than the view. What is shown at the top stays there.
    void setInnerSize(Size size);

    bool horizontal = true, vertical = true; ///< where the finger may move it
    bool bounces = true, swings = true;
    Picture thumb; ///< shows at the right or lower edge where the view stands

    /// Scrolling is reported for each change, also while the view moves by itself or the code moves it.
    std::function<void(Scroll)> onScroll;

    /// Shows a place of the inner area, in percent of what can be scrolled: x from the left, y from the top.
    /// Takes `seconds`, slowing down if `eased`.
    void scrollTo(Vec percent, double seconds = 0, bool eased = true);
    Vec percent() const;

    template <std::derived_from<Node> T>
    T& add(std::unique_ptr<T> child, int z = 0, int tag = -1) {
        return content->add(std::move(child), z, tag);
    }
    template <std::derived_from<Node> T, class... Args>
    requires std::constructible_from<T, Args...> T& add(Args&&... args) {
        return content->add<T>(std::forward<Args>(args)...);
    }

    void touched(const Touch& touch) override;
    bool follows(const Touch& touch) override;
    bool rolled(Vec notches) override;
    void drawOver(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<ScrollView>(*this); }

    ScrollView(const ScrollView& other);

protected:
    void frame(double seconds) override;
    /// The finger has left, the view moving at so many units a second.
    virtual void released(Vec speed);
    /// Moves the inner area there, at once or by itself.
    void glideTo(Vec place, double seconds, bool eased);
    /// The nearest place at which no edge of the inner area is inside the view.
    Vec inside(Vec place) const;

    Node* content;
    bool following = false; ///< the finger

private:
    struct Glide {
        Vec from, to;
        double seconds = 0, past = 0;
        bool eased = true;
    };
    Vec least() const;
    bool sideways() const;
    bool upwards() const;
    void follow(Vec point, double seconds);
    void swingOn(double seconds);
    void report(Vec pull);

    std::optional<Glide> glide;
    Vec swing; ///< units a second
    int finger = 0;
    Vec grip, gripped; ///< where the finger took hold, and where the inner area was then
    Vec seen;          ///< the last place reported
    bool told[4] = {}; ///< ends that it stands at and has reported
};

/// Rows below each other, or side by side. A row's size is that of its box.
class ListView : public ScrollView {
public:
    explicit ListView(Size size = {}, bool sideways = false);

    float gap = 0; ///< between rows; may be negative
    Node& append(std::unique_ptr<Node> row);
    Node& insert(std::unique_ptr<Node> row, int place);
    void removeRow(int place);
    void clear();

    int count() const;
    Node* row(int place) const;
    int placeOf(const Node& row) const; ///< -1: not here
    /// A tap on a row, unless something on the row takes touches itself.
    std::function<void(int place)> onRow;

    /// Puts the rows in order at once. Otherwise this happens with the next frame.
    void arrange();
    void toStart();
    void toEnd();

    void touched(const Touch& touch) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<ListView>(*this); }

protected:
    void frame(double seconds) override;

private:
    bool lying;
    std::vector<std::pair<const Node*, Size>> arranged; ///< rows as they were when they were put in order
    float usedGap = 0;
    Size usedSize;
};

/// One page at a time; a swipe turns to the next.
class PageView : public ScrollView {
public:
    explicit PageView(Size size = {});

    Node& append(std::unique_ptr<Node> page);
    int count() const;
    Node* page(int number) const;
    int shown() const; ///< -1: there is none
    /// Always reported, also when the page is the one that is shown.
    void turnTo(int number, double seconds = .3);
    /// A page was turned to, by a swipe or by turnTo().
    std::function<void(int number)> onTurn;

    bool rolled(Vec notches) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<PageView>(*this); }

protected:
    void released(Vec speed) override;

private:
    int current = 0;
};

} // namespace engine
