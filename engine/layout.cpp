// Builds the nodes that a layout file describes, and plays its timelines.
#include "engine/layout.h"

#include "engine/blueprint.h"
#include "engine/canvas.h"
#include "engine/label.h"
#include "engine/log.h"
#include "engine/richtext.h"
#include "engine/scroll.h"
#include "engine/stage.h"
#include "engine/widget.h"

namespace engine {

namespace {

using Kind = Blueprint::Kind;
using Word = Blueprint::Word;

constexpr Colour outlineColour{41, 22, 10};
constexpr float outlineWidth = .065f; ///< as a multiple of the font size

float resolve(const Blueprint::Length& length, float from, float whole) {
    return length.part < 0 ? length.units : from + whole * length.part + length.units;
}

std::string_view textOf(const Blueprint& plan, Word word) {
    auto found = plan.find(word);
    return found ? std::string_view(found->text) : std::string_view();
}

/// Applies the layout words for texts, such as `size=24`, to a style.
TextStyle styleOf(const Blueprint& plan, TextStyle style) {
    style.outline = outlineColour;
    for (auto& one : plan.settings) {
        if (one.word == Word::Size) style.size = one.pair.x;
        if (one.word == Word::Font) style.font = one.text;
        if (one.word == Word::Colour) style.colour = one.colour;
        if (one.word == Word::Line) style.line = one.pair.x;
        if (one.word == Word::Outline) style.outlineWidth = 1;
        if (one.word == Word::Plain) style.outlineWidth = 0;
    }
    style.outlineWidth *= style.size * outlineWidth;
    return style;
}

/// The size given by w= and h=; 0 for a side that is not given.
Size sizeOf(const Blueprint& plan, const Rect& parent) {
    auto side = [&](Word word, float whole) {
        auto found = plan.find(word);
        return found ? std::max(0.f, resolve(found->length, 0, whole)) : 0;
    };
    return {side(Word::Width, parent.width), side(Word::Height, parent.height)};
}

void resize(Sprite& sprite, Size wanted) {
    if (wanted == Size{}) return;
    // If only the width or only the height is given, a picture is scaled in proportion. A nine-slice keeps
    // its own size in the other direction.
    Size own = sprite.size;
    bool stretches = sprite.slice != Insets{} || own.width <= 0 || own.height <= 0;
    if (wanted.width <= 0) wanted.width = stretches ? own.width : own.width * wanted.height / own.height;
    if (wanted.height <= 0) wanted.height = stretches ? own.height : own.height * wanted.width / own.width;
    sprite.size = wanted;
    sprite.fixed = true;
}

template <class T>
std::unique_ptr<T> makeSprite(const Blueprint& plan, const Rect& parent, auto dress) {
    auto made = std::make_unique<T>();
    dress(*made);
    resize(*made, sizeOf(plan, parent));
    return made;
}

/// The picture of a list, given by the layout word `picture=`. It is shown in the free space below the rows,
/// if there is enough.
class BelowRows : public Node {
public:
    explicit BelowRows(std::string_view picture) : picture(Stage::current().pictures.find(picture)) {}

    void draw(Canvas& canvas) override {
        auto& list = static_cast<const ListView&>(*parent());
        const Node* last = list.row(list.count() - 1);
        float room = last ? last->boundingBox().y : list.size.height;
        if (room < list.size.height * minFreePart) return;
        Size whole = picture.size();
        whole = whole * std::min(list.size.width / whole.width, room / whole.height);
        canvas.picture(picture, {(list.size.width - whole.width) / 2, 0, whole.width, whole.height});
    }
    std::unique_ptr<Node> clone() const override { return std::make_unique<BelowRows>(*this); }

private:
    /// The picture is shown only if at least this part of the list's height is free.
    static constexpr float minFreePart = .35f;
    Picture picture;
};

template <class T>
std::unique_ptr<Node> makeView(const Blueprint& plan, const Rect& parent) {
    std::unique_ptr<T> made;
    Size size = sizeOf(plan, parent);
    if constexpr (std::same_as<T, ListView>)
        made = std::make_unique<T>(size, plan.find(Word::Sideways) != nullptr);
    else
        made = std::make_unique<T>(size);
    for (auto& one : plan.settings) {
        if (one.word == Word::Inner) made->setInnerSize({one.pair.x, one.pair.y});
        if (one.word == Word::Still) made->keepsMoving = false;
        if (one.word == Word::Stiff) made->bounces = false;
        if (one.word == Word::Locked) made->touchable = false;
        if (one.word == Word::Thumb) made->thumb = Stage::current().pictures.find(one.text);
        if constexpr (std::same_as<T, ListView>) {
            if (one.word == Word::Gap) made->gap = one.pair.x;
            if (one.word == Word::Picture) made->Node::add(std::make_unique<BelowRows>(one.text), -1, -1);
        }
    }
    return made;
}

std::unique_ptr<Node> make(const Blueprint& plan, const Rect& parent) {
    auto text = [&](Word word) { return textOf(plan, word); };
    auto picture = [&](Sprite& sprite) {
        if (auto name = text(Word::Picture); !name.empty()) sprite.setPicture(name);
    };
    switch (plan.kind) {
        case Kind::Node: {
            auto made = std::make_unique<Node>();
            made->size = sizeOf(plan, parent);
            return made;
        }
        case Kind::Sprite: return makeSprite<Sprite>(plan, parent, picture);
        case Kind::Button: {
            auto made = makeSprite<Button>(plan, parent, [&](Button& button) {
                button.setPictures(text(Word::Picture), text(Word::Pressed), text(Word::Disabled));
            });
            if (plan.find(Word::Off)) made->setEnabled(false);
            return made;
        }
        case Kind::CheckBox: {
            auto made = makeSprite<CheckBox>(plan, parent, [&](CheckBox& box) {
                box.setPictures(text(Word::Picture), text(Word::Chosen));
            });
            if (plan.find(Word::On)) made->setSelected(true);
            return made;
        }
        case Kind::LoadingBar: {
            auto made = makeSprite<LoadingBar>(plan, parent, picture);
            if (auto percent = plan.find(Word::Percent)) made->percent = percent->pair.x;
            made->fromRight = text(Word::From) == "right";
            return made;
        }
        case Kind::Slider: {
            auto made = makeSprite<Slider>(plan, parent, [&](Slider& slider) {
                picture(slider);
                slider.setPictures(text(Word::Bar), text(Word::Thumb));
            });
            if (auto percent = plan.find(Word::Percent)) made->setPercent(percent->pair.x);
            return made;
        }
        case Kind::Backdrop: {
            auto made = std::make_unique<Backdrop>(text(Word::Picture));
            made->size = sizeOf(plan, parent);
            if (auto fill = plan.find(Word::Fill)) made->fill = fill->colour;
            if (auto beyond = plan.find(Word::Beyond)) made->beyond = beyond->pair.x;
            return made;
        }
        case Kind::Label: {
            auto made = std::make_unique<Label>(text(Word::Text), styleOf(plan, {}));
            if (auto wrap = plan.find(Word::Wrap)) {
                Align align = Align::Middle;
                for (auto& one : plan.settings)
                    if (one.word == Word::Left || one.word == Word::Right)
                        align = one.word == Word::Left ? Align::Left : Align::Right;
                made->setWrap(wrap->pair.x, align);
            }
            return made;
        }
        case Kind::RichText: {
            auto wrap = plan.find(Word::Wrap);
            auto made = std::make_unique<RichText>(wrap ? wrap->pair.x : 0);
            if (auto words = text(Word::Text); !words.empty()) made->append(words, styleOf(plan, {}));
            return made;
        }
        case Kind::TextField: {
            auto made = makeSprite<TextField>(plan, parent, picture);
            made->style = styleOf(plan, made->style);
            made->placeholderStyle.size = made->style.size;
            made->placeholder = text(Word::Placeholder);
            if (auto limit = plan.find(Word::Limit)) made->limit = int(limit->pair.x);
            made->password = plan.find(Word::Password);
            made->capitals = plan.find(Word::Capitals);
            made->setText(text(Word::Text));
            return made;
        }
        case Kind::ScrollView: return makeView<ScrollView>(plan, parent);
        case Kind::ListView: return makeView<ListView>(plan, parent);
        case Kind::PageView: return makeView<PageView>(plan, parent);
        case Kind::Figure: {
            auto made = std::make_unique<Figure>(text(Word::Figure));
            if (auto pace = plan.find(Word::Pace)) made->pace = pace->pair.x;
            if (auto play = text(Word::Play); play.empty() || !made->play(play)) made->play(0);
            return made;
        }
        case Kind::Layout: {
            // Limits the nesting, because a layout that contains itself would be built endlessly.
            static int inside = 0;
            if (inside >= 8) {
                log("layouts: {} contains itself", text(Word::Picture));
                return std::make_unique<Node>();
            }
            ++inside;
            std::unique_ptr<Node> made = Layout::load(text(Word::Picture));
            --inside;
            return made ? std::move(made) : std::make_unique<Node>();
        }
    }
    return std::make_unique<Node>();
}

/// Applies the words that all kinds of nodes have in common.
void applyCommonWords(Node& node, const Blueprint& plan) {
    if (!plan.name.empty()) node.name = plan.name;
    if (plan.tag >= 0) node.tag = plan.tag;
    auto sprite = dynamic_cast<Sprite*>(&node);
    for (auto& one : plan.settings) {
        switch (one.word) {
            case Word::Left: node.anchor.x = 0; break;
            case Word::Right: node.anchor.x = 1; break;
            case Word::Bottom: node.anchor.y = 0; break;
            case Word::Top: node.anchor.y = 1; break;
            case Word::Anchor: node.anchor = one.pair; break;
            case Word::Stand:
                if (sprite && sprite->picture().size() != Size{}) {
                    Size size = sprite->picture().size();
                    node.anchor = sprite->picture().pivot() * Vec{1 / size.width, 1 / size.height};
                }
                break;
            case Word::Scale: node.scale = one.pair; break;
            case Word::Turn: node.rotation = one.pair.x; break;
            case Word::Opacity: node.opacity = one.pair.x; break;
            case Word::Tint: node.tint = one.colour; break;
            case Word::Grey:
                if (sprite)
                    sprite->setGrey(true);
                else if (auto figure = dynamic_cast<Figure*>(&node))
                    figure->setLook(Look::Grey);
                break;
            case Word::Z: node.z = int(one.pair.x); break;
            case Word::Tag: node.tag = int(one.pair.x); break;
            case Word::Hidden: node.visible = false; break;
            case Word::Touch:
                node.touchable = true;
                node.touchArea = {one.pair.x, one.pair.y};
                break;
            case Word::Quick: node.quick = true; break;
            case Word::Priority: node.priority = int(one.pair.x); break;
            case Word::Clip: node.clips = true; break;
            case Word::Fixed:
                if (sprite) sprite->fixed = true;
                break;
            default: break; // words that only some kinds of nodes have; make() applies them
        }
    }
}

void build(const Blueprint& plan, Node& parent) {
    auto scroll = dynamic_cast<ScrollView*>(&parent);
    Node& under = scroll ? scroll->inner() : parent;
    Rect room = under.area();
    auto made = make(plan, room);
    Node& node = *made;
    applyCommonWords(node, plan);
    if (plan.placed)
        node.position = {resolve(plan.x, room.x, room.width), resolve(plan.y, room.y, room.height)};
    for (auto& child : plan.children) build(child, node);
    if (auto list = dynamic_cast<ListView*>(scroll))
        list->append(std::move(made));
    else if (auto pages = dynamic_cast<PageView*>(scroll))
        pages->append(std::move(made));
    else
        under.add(std::move(made));
}

Node* findTarget(Node& root, const Blueprint& who) {
    if (!who.name.empty()) return root.find(who.name);
    for (auto& child : root.children()) {
        if (child->tag == who.tag) return child.get();
        if (Node* found = findTarget(*child, who)) return found;
    }
    return nullptr;
}

/// The action that changes a node to its new state within `seconds`.
Action changeTo(const Blueprint& goal, const Node& node, double seconds) {
    std::string_view name = textOf(goal, Word::Ease);
    Ease ease = name == "in"     ? easeIn
                : name == "out"  ? easeOut
                : name == "both" ? easeInOut
                : name == "back" ? easeBack
                                 : linear;
    std::vector<Action> all;
    if (goal.placed) {
        Rect room = node.parent() ? node.parent()->area() : Rect{};
        all.push_back(moveTo(
            seconds, {resolve(goal.x, room.x, room.width), resolve(goal.y, room.y, room.height)}, ease));
    }
    for (auto& one : goal.settings) {
        if (one.word == Word::Scale) all.push_back(scaleTo(seconds, one.pair, ease));
        if (one.word == Word::Turn) all.push_back(rotateTo(seconds, one.pair.x, ease));
        if (one.word == Word::Opacity) all.push_back(fadeTo(seconds, one.pair.x, ease));
        if (one.word == Word::Tint) all.push_back(tintTo(seconds, one.colour, ease));
        if (one.word == Word::Hidden || one.word == Word::Shown) all.push_back(show(one.word == Word::Shown));
    }
    return together(std::move(all));
}

/// The tag of all actions that belong to a timeline.
int tagOf(const LayoutFile& file, std::string_view timeline) {
    return -2000 - int(std::distance(file.timelines.begin(), file.timelines.find(timeline)));
}

} // namespace

std::unique_ptr<Layout> Layout::load(std::string_view name) {
    auto file = Stage::current().layouts.read(name);
    return file ? build(std::move(file)) : nullptr;
}

std::unique_ptr<Layout> Layout::build(std::shared_ptr<const LayoutFile> file) {
    auto made = std::make_unique<Layout>();
    Size size = sizeOf(file->root, {0, 0, Stage::design.width, Stage::design.height});
    made->size = {size.width > 0 ? size.width : Stage::design.width,
                  size.height > 0 ? size.height : Stage::design.height};
    applyCommonWords(*made, file->root);
    for (auto& child : file->root.children) engine::build(child, *made);
    made->file = std::move(file);
    made->begin();
    return made;
}

void Layout::begin() {
    for (auto& [name, timeline] : file->timelines)
        if (timeline.starts) play(name);
}

bool Layout::play(std::string_view name, std::function<void()> done) {
    if (!file || !file->timelines.contains(name)) {
        log("layouts: there is no timeline {}", name);
        return false;
    }
    stop(name);
    const Timeline& timeline = file->timelines.find(name)->second;
    int tag = tagOf(*file, name);
    std::vector<std::pair<Node*, std::vector<Action>>> all;
    for (auto& step : timeline.steps) {
        Node* node = findTarget(*this, step.goal);
        if (!node) continue;
        auto one = std::find_if(all.begin(), all.end(), [&](auto& known) { return known.first == node; });
        if (one == all.end()) one = all.insert(one, {node, {wait(timeline.length)}});
        Action change = changeTo(step.goal, *node, step.to - step.from);
        // A change at second 0 must be visible in the current frame, but its action begins only in the next
        // one. So the change is also applied at once.
        if (step.to <= 0) change.begin(*node)->go({node}, 0);
        one->second.push_back(sequence(wait(step.from), std::move(change)));
    }
    for (auto& [node, actions] : all) {
        Action round = together(std::move(actions));
        node->run(timeline.loops ? forever(round) : round, tag);
    }
    if (done) run(sequence(wait(timeline.length), call(std::move(done))), tag);
    return true;
}

void Layout::stop(std::string_view name) {
    if (!file || !file->timelines.contains(name)) return;
    int tag = tagOf(*file, name);
    Node::stop(tag);
    for (auto& step : file->timelines.find(name)->second.steps)
        if (Node* node = findTarget(*this, step.goal)) node->stop(tag);
}

std::unique_ptr<Node> Layout::clone() const {
    auto copy = std::make_unique<Layout>(*this);
    if (copy->file) copy->begin();
    return copy;
}

} // namespace engine
