// Scrolling views. Each frame, a view compares the inner area's position with the last one and reports the
// change, whether the finger, the view itself or the code caused it.
#include "engine/scroll.h"

#include "engine/canvas.h"
#include "engine/stage.h"

namespace engine {

namespace {

constexpr float slack = 10;      ///< units that the finger must move before the view follows
constexpr float friction = 3.2f; ///< per second: the speed after a flick falls by exp(-friction * seconds)
constexpr float slowest = 20;    ///< units per second; a slower view stops
constexpr float fastFlick = 250; ///< units per second; a faster flick turns the page
constexpr float notch = 90;      ///< units scrolled per notch of the mouse wheel
constexpr float thumbWidth = 6;  ///< width of the scroll bar
constexpr double springBack = .25, turning = .25, rolling = .12; ///< duration of these movements in seconds

Vec bigger(Vec a, Vec b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }
Vec smaller(Vec a, Vec b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }

} // namespace

ScrollView::ScrollView(Size area, Size inner) {
    size = area;
    clips = touchable = true;
    content = &Node::add<Node>();
    content->size = area;
    setInnerSize(inner);
    wantFrames();
}

ScrollView::ScrollView(const ScrollView& other)
    : Node(other),
      horizontal(other.horizontal),
      vertical(other.vertical),
      bounces(other.bounces),
      keepsMoving(other.keepsMoving),
      thumb(other.thumb),
      onScroll(other.onScroll),
      seen(other.seen) {
    auto& old = other.children();
    auto place = std::find_if(old.begin(), old.end(), [&](auto& one) { return one.get() == other.content; });
    content = children()[std::size_t(place - old.begin())].get();
    wantFrames();
}

void ScrollView::setInnerSize(Size wanted) {
    Vec before = content->position;
    float old = content->size.height;
    content->size = {std::max(size.width, wanted.width), std::max(size.height, wanted.height)};
    content->position.y += old - content->size.height;
    if (!following) content->position = clamped(content->position);
    // Resizing may move the inner area. This must not be reported as scrolling, so the remembered positions
    // move along with it.
    Vec way = content->position - before;
    seen += way;
    dragPosition += way;
    if (glide) glide->from += way, glide->to += way;
}

Vec ScrollView::minPosition() const {
    return {size.width - content->size.width, size.height - content->size.height};
}
Vec ScrollView::clamped(Vec place) const { return smaller(bigger(place, minPosition()), {0, 0}); }

void ScrollView::scrollTo(Vec percent, double seconds, bool eased) {
    Vec room = minPosition();
    glideTo({room.x * std::clamp(percent.x, 0.f, 100.f) / 100,
             room.y * (1 - std::clamp(percent.y, 0.f, 100.f) / 100)},
            seconds, eased);
}

Vec ScrollView::percent() const {
    Vec room = minPosition(), place = content->position;
    return {room.x < 0 ? place.x / room.x * 100 : 0, room.y < 0 ? (1 - place.y / room.y) * 100 : 0};
}

void ScrollView::glideTo(Vec place, double seconds, bool eased) {
    swing = {};
    glide.reset();
    if (seconds <= 0)
        content->position = place;
    else
        glide = Glide{content->position, place, seconds, 0, eased};
}

bool ScrollView::scrollsHorizontally() const {
    return horizontal && (minPosition().x < 0 || (bounces && !vertical));
}
bool ScrollView::scrollsVertically() const {
    return vertical && (minPosition().y < 0 || (bounces && !horizontal));
}

/// Takes over a drag that begins in a direction in which the view can scroll.
bool ScrollView::takesOver(const Touch& touch) {
    Vec way = touch.point - touch.start;
    if (!touchable || following || way.length() < slack) return false;
    if (std::abs(way.x) > std::abs(way.y) ? !scrollsHorizontally() : !scrollsVertically()) return false;
    following = true;
    finger = touch.finger;
    dragPoint = fromStage(touch.point);
    dragPosition = content->position;
    swing = {};
    glide.reset();
    std::fill(std::begin(reported), std::end(reported), false);
    return true;
}

bool ScrollView::wheelTurned(Vec notches) {
    bool high = vertical && minPosition().y < 0, wide = horizontal && minPosition().x < 0;
    if (!touchable || (!high && !wide)) return false;
    // Most mice have only a vertical wheel, so it scrolls horizontal views too: turning it up scrolls to the
    // left.
    Vec way = high ? notches * -1 : Vec{notches.y - notches.x, 0};
    glideTo(clamped((glide ? glide->to : content->position) + way * notch), rolling, true);
    return true;
}

void ScrollView::touched(const Touch& touch) {
    if (touch.phase == TouchPhase::Began) { // a touch stops the movement
        glide.reset();
        swing = {};
    } else if (touch.phase != TouchPhase::Moved) {
        following = false;
        released(swing);
    }
    Node::touched(touch);
}

void ScrollView::released(Vec speed) {
    Vec near = clamped(content->position);
    if (near != content->position)
        glideTo(near, springBack, true);
    else
        swing = keepsMoving ? speed : Vec{};
}

void ScrollView::follow(Vec point, double seconds) {
    Vec way = fromStage(point) - dragPoint, before = content->position;
    Vec wanted = dragPosition + Vec{scrollsHorizontally() ? way.x : 0, scrollsVertically() ? way.y : 0},
        near = clamped(wanted);
    content->position = bounces ? near + (wanted - near) * .5f : near;
    // Averages the speed over several frames. If the finger rests before it is lifted, the speed falls to 0,
    // and the view does not keep moving.
    if (seconds > 0) swing = swing * .6f + (content->position - before) * float(.4 / seconds);
    notifyScrolling(wanted - near);
}

void ScrollView::swingOn(double seconds) {
    Vec& place = content->position;
    place += swing * float(seconds);
    bool over = place != clamped(place);
    if (over && !bounces) place = clamped(place);
    swing = swing * std::exp(-(over ? 40 : friction) * float(seconds));
    if (swing.length() > slowest && (bounces || !over)) return;
    swing = {};
    if (over) glideTo(clamped(place), springBack, true);
}

void ScrollView::frame(double seconds) {
    if (auto point = following ? Stage::current().touches.point(finger) : std::nullopt)
        return follow(*point, seconds);
    if (glide) {
        glide->past = std::min(glide->past + seconds, glide->seconds);
        float t = float(glide->past / glide->seconds);
        content->position = glide->from + (glide->to - glide->from) * (glide->eased ? easeOut(t) : t);
        if (glide->past >= glide->seconds) glide.reset();
    } else if (swing != Vec{}) {
        swingOn(seconds);
    }
    notifyScrolling({});
}

/// `pull`: how far the finger drags the inner area beyond its end.
void ScrollView::notifyScrolling(Vec pull) {
    Vec now = content->position, before = std::exchange(seen, now), room = minPosition();
    if (now == before && pull == Vec{}) return;
    struct End {
        Scroll what;
        bool pulled, there, wasThere;
    };
    const End ends[] = {{Scroll::ToTop, pull.y < 0, now.y <= room.y, before.y <= room.y},
                        {Scroll::ToBottom, pull.y > 0, now.y >= 0, before.y >= 0},
                        {Scroll::ToLeft, pull.x > 0, now.x >= 0, before.x >= 0},
                        {Scroll::ToRight, pull.x < 0, now.x <= room.x, before.x <= room.x}};
    Handle<ScrollView> self = this; // a callback may remove this view
    auto notify = [&](Scroll what) {
        if (self) callBack(onScroll, what);
    };
    if (now != before) notify(Scroll::Scrolling);
    for (int i = 0; i < 4 && self; ++i) {
        bool reached = ends[i].pulled || (ends[i].there && !ends[i].wasThere);
        if (reached && !std::exchange(reported[i], true)) notify(ends[i].what);
        if (self && !ends[i].there) reported[i] = false;
    }
}

void ScrollView::drawOver(Canvas& canvas) {
    Vec room = minPosition();
    if (!thumb || (room.x >= 0 && room.y >= 0)) return;
    Vec part = percent() * .01f;
    auto bar = [&](float length, float whole) { return std::max(40.f, length * length / whole); };
    if (room.y < 0) {
        float long_ = bar(size.height, content->size.height);
        float y = (size.height - long_) * (1 - std::clamp(part.y, 0.f, 1.f));
        canvas.picture(thumb, {size.width - thumbWidth, y, thumbWidth, long_}, thumb.slice());
    } else {
        float long_ = bar(size.width, content->size.width);
        float x = (size.width - long_) * std::clamp(part.x, 0.f, 1.f);
        canvas.picture(thumb, {x, 0, long_, thumbWidth}, thumb.slice());
    }
}

// Lists.

ListView::ListView(Size size, bool sideways) : ScrollView(size), sideBySide(sideways) {
    horizontal = sideBySide;
    vertical = !sideBySide;
}

Node& ListView::append(std::unique_ptr<Node> row) { return insert(std::move(row), count()); }

Node& ListView::insert(std::unique_ptr<Node> one, int place) {
    // Rows are ordered by their z, and are sorted again whenever they are accessed. Making room from the end
    // keeps them in order all the time.
    place = std::clamp(place, 0, count());
    one->z = place ? row(place - 1)->z + 1 : 0;
    for (int i = count() - 1; i >= place; --i) ++row(i)->z;
    // Forces a new layout: arrange() compares the rows' addresses, and a new row may have the same address as
    // a removed one.
    arranged.clear();
    return content->add(std::move(one));
}

void ListView::removeRow(int place) {
    if (row(place)) row(place)->remove();
}
void ListView::clear() { content->removeChildren(); }

int ListView::count() const { return int(content->children().size()); }
Node* ListView::row(int place) const {
    return place >= 0 && place < count() ? content->children()[std::size_t(place)].get() : nullptr;
}
int ListView::placeOf(const Node& row) const {
    for (int i = 0; i < count(); ++i)
        if (this->row(i) == &row) return i;
    return -1;
}

void ListView::arrange() {
    // Lays out the rows only if something has changed. A new layout in each frame would undo actions that
    // move rows.
    auto measured = [](auto& row) {
        return std::pair<const Node*, Size>(row.get(), row->boundingBox().size());
    };
    if (gap == usedGap && size == usedSize && std::ranges::equal(content->children(), arranged, {}, measured))
        return;
    arranged.clear();
    float whole = 0;
    for (auto& row : content->children()) {
        Size room = arranged.emplace_back(measured(row)).second;
        whole += (sideBySide ? room.width : room.height) + (arranged.size() > 1 ? gap : 0);
    }
    usedGap = gap;
    usedSize = size;
    setInnerSize(sideBySide ? Size{whole, 0} : Size{0, whole});
    float from = sideBySide ? 0 : content->size.height;
    for (auto& row : content->children()) {
        Rect box = row->boundingBox();
        if (!sideBySide) from -= box.height;
        // Rows are centred, but keep clear of the scroll bar if the list is wide enough.
        float spare = sideBySide ? size.height - box.height : size.width - box.width;
        float atBar = thumb ? std::max(spare / 2, std::min(spare, thumbWidth + 2)) : spare / 2;
        Vec corner = sideBySide ? Vec{from, atBar} : Vec{spare - atBar, from};
        row->position += corner - box.lowerLeft();
        from += sideBySide ? box.width + gap : -gap;
    }
}

void ListView::toStart() {
    arrange();
    scrollTo({0, 0});
}
void ListView::toEnd() {
    arrange();
    scrollTo({100, 100});
}

void ListView::touched(const Touch& touch) {
    bool tap = touch.phase == TouchPhase::Ended && !following;
    Handle<ListView> self = this;
    ScrollView::touched(touch);
    if (!tap || !self || !onRow) return;
    for (int i = 0; i < count(); ++i)
        if (row(i)->boundingBox().contains(content->fromStage(touch.point))) return callBack(onRow, i);
}

void ListView::frame(double seconds) {
    arrange();
    ScrollView::frame(seconds);
}

// Pages.

PageView::PageView(Size size) : ScrollView(size) { vertical = false; }

Node& PageView::append(std::unique_ptr<Node> page) {
    int number = count();
    page->z = number;
    Node& one = content->add(std::move(page));
    one.position += Vec{number * size.width, 0} - one.boundingBox().lowerLeft();
    setInnerSize({(number + 1) * size.width, 0});
    return one;
}

int PageView::count() const { return int(content->children().size()); }
Node* PageView::page(int number) const {
    return number >= 0 && number < count() ? content->children()[std::size_t(number)].get() : nullptr;
}
int PageView::shown() const { return count() ? current : -1; }

void PageView::turnTo(int number, double seconds) {
    if (!page(number)) return;
    current = number;
    glideTo({-number * size.width, 0}, seconds, true);
    callBack(onTurn, number);
}

bool PageView::wheelTurned(Vec notches) {
    if (!touchable || count() < 2) return false;
    int next = current + (notches.x - notches.y > 0 ? 1 : -1);
    if (page(next)) turnTo(next, turning);
    return true;
}

void PageView::released(Vec speed) {
    if (!count()) return;
    float place = -inner().position.x / size.width;
    int next = speed.x < -fastFlick  ? int(std::floor(place)) + 1
               : speed.x > fastFlick ? int(std::ceil(place)) - 1
                                     : int(std::lround(place));
    next = std::clamp(next, std::max(0, current - 1), std::min(count() - 1, current + 1));
    if (next != current) return turnTo(next, turning);
    glideTo({-current * size.width, 0}, turning, true);
}

} // namespace engine
