// Views that show a part of something larger.
#include "engine/scroll.h"

namespace engine {

ScrollView::ScrollView(Size area, Size inner) {
    size = area;
    clips = touchable = true;
    content = &Node::add<Node>();
    content->size = inner;
}
void ScrollView::setInnerSize(Size size) { content->size = size; }
void ScrollView::scrollTo(Vec, double, bool) {}
Vec ScrollView::percent() const { return {}; }
void ScrollView::touched(const Touch& touch) { Node::touched(touch); }
bool ScrollView::follows(const Touch&) { return false; }
std::unique_ptr<Node> ScrollView::clone() const { return std::make_unique<ScrollView>(size, content->size); }
void ScrollView::frame(double) {}

ListView::ListView(Size size, bool sideways) : ScrollView(size), sideways(sideways) {}
Node& ListView::append(std::unique_ptr<Node> row) { return content->add(std::move(row)); }
Node& ListView::insert(std::unique_ptr<Node> row, int) { return append(std::move(row)); }
std::unique_ptr<Node> ListView::take(int place) { return row(place) ? row(place)->detach() : nullptr; }
void ListView::removeRow(int place) {
    if (row(place)) row(place)->remove();
}
void ListView::clear() { content->removeChildren(); }
int ListView::count() const { return int(content->children().size()); }
Node* ListView::row(int place) const {
    return place >= 0 && place < count() ? content->children()[std::size_t(place)].get() : nullptr;
}
int ListView::placeOf(const Node&) const { return -1; }
void ListView::arrange() {}
void ListView::toStart() {}
void ListView::toEnd() {}
std::unique_ptr<Node> ListView::clone() const { return std::make_unique<ListView>(size, sideways); }

PageView::PageView(Size size) : ScrollView(size) {}
Node& PageView::append(std::unique_ptr<Node> page) { return content->add(std::move(page)); }
void PageView::clear() { content->removeChildren(); }
int PageView::count() const { return int(content->children().size()); }
Node* PageView::page(int number) const {
    return number >= 0 && number < count() ? content->children()[std::size_t(number)].get() : nullptr;
}
int PageView::shown() const { return count() ? 0 : -1; }
void PageView::turnTo(int, double) {}
std::unique_ptr<Node> PageView::clone() const { return std::make_unique<PageView>(size); }

} // namespace engine
