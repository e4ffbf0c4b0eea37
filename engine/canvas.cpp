// Batches what nodes draw into a few large calls to the renderer: quads are collected until the texture or
// the clipping changes.
#include "engine/canvas.h"

#include <array>

#include "engine/image.h"
#include "engine/renderer.h"

namespace engine {

namespace {

/// An array that grows by several items at a time and keeps its memory when it is cleared.
template <class T>
class Batch {
public:
    void add(auto... things) {
        if (used + sizeof...(things) > room.size()) room.resize(2 * room.size() + sizeof...(things));
        T* next = room.data() + used;
        used += sizeof...(things);
        ((*next++ = things), ...);
    }
    void clear() { used = 0; }
    std::size_t size() const { return used; }
    std::span<const T> all() const { return {room.data(), used}; }

private:
    std::vector<T> room;
    std::size_t used = 0;
};

} // namespace

struct Canvas::Inside {
    Renderer& renderer;

    struct State {
        Transform transform;
        float red = 1, green = 1, blue = 1, alpha = 1;
    };
    /// A scope that group() has created. If its content is faded, it is first drawn into a separate
    /// texture.
    struct Group {
        std::shared_ptr<Texture> texture; ///< null: the content is drawn directly
        Vec corner;                       ///< upper left corner of its area, in device pixels
        Size size;
        float alpha;
        std::vector<Rect> clips; ///< clipping areas from before the group, restored when the group ends
    };
    std::vector<State> states;
    std::vector<Rect> clips; ///< clipping areas, each inside the previous one; the first is the whole target
    std::vector<Group> groups;

    // The current batch, which flush() draws.
    const Texture* texture = nullptr;
    Vec pixel; ///< size of a pixel in texture coordinates
    Rect clip;
    Batch<Vertex> vertices;
    Batch<int> corners;
    std::optional<Rect> rendererClip; ///< clipping that the renderer currently uses

    /// From now on, draws into a texture or, if it is null, into the window.
    void drawInto(const std::shared_ptr<Texture>& target) {
        renderer.into(target);
        renderer.clip({});
        rendererClip = {};
    }

    void flush() {
        if (corners.size() > 0) {
            if (std::exchange(rendererClip, clip) != clip) renderer.clip(clip);
            renderer.draw(*texture, vertices.all(), corners.all());
        }
        vertices.clear();
        corners.clear();
        texture = nullptr;
    }

    void use(const Texture& wanted) {
        if (texture == &wanted && clip == clips.back()) return;
        flush();
        texture = &wanted;
        pixel = {1 / float(wanted.width), 1 / float(wanted.height)};
        clip = clips.back();
    }

    Colour shade(Colour colour) const {
        const State& now = states.back();
        float alpha = float(colour.alpha) / 255 * now.alpha;
        auto part = [&](std::uint8_t value, float factor) {
            return std::uint8_t(float(value) * factor * alpha + .5f);
        };
        return {part(colour.red, now.red), part(colour.green, now.green), part(colour.blue, now.blue),
                std::uint8_t(255 * alpha + .5f)};
    }

    /// Whether the bounding box of four corners is clipped away.
    bool outside(const std::array<Vec, 4>& at) const {
        const Rect& seen = clips.back();
        using std::min, std::max;
        float left = min(min(at[0].x, at[1].x), min(at[2].x, at[3].x)),
              right = max(max(at[0].x, at[1].x), max(at[2].x, at[3].x));
        float low = min(min(at[0].y, at[1].y), min(at[2].y, at[3].y)),
              high = max(max(at[0].y, at[1].y), max(at[2].y, at[3].y));
        return right <= seen.x || left >= seen.right() || high <= seen.y || low >= seen.top();
    }

    /// Fills an area with a part of a texture. `from` and `until` are positions on the texture, in pixels:
    /// `from` is drawn at the area's lower left corner, `until` at its upper right corner.
    void quad(const Texture& texture, const Transform& place, Rect area, Vec from, Vec until, Colour colour) {
        Vec across{place.a * area.width, place.b * area.width},
            up{place.c * area.height, place.d * area.height};
        Vec start = place(area.lowerLeft());
        quad(texture, {start, start + across, start + across + up, start + up}, from, until, colour);
    }
    /// Draws a whole picture from a texture. On shared textures, each picture has a transparent border of one
    /// pixel, which smooths its edges when it is rotated. Only the inner half of that border is drawn: in the
    /// outer half, filtering would mix in the neighbours.
    void whole(const Texture& texture, const Transform& place, Rect area, Vec from, Vec until,
               Colour colour) {
        if ((place.b != 0 || place.c != 0) && texture.shared) {
            float x = area.width / (until.x - from.x), y = area.height / (from.y - until.y);
            area = {area.x - x / 2, area.y - y / 2, area.width + x, area.height + y};
            from += {-.5f, .5f};
            until += {.5f, -.5f};
        }
        quad(texture, place, area, from, until, colour);
    }
    void quad(const Texture& wanted, const std::array<Vec, 4>& at, Vec from, Vec until, Colour colour) {
        if (colour.alpha == 0 || outside(at)) return;
        use(wanted);
        from = from * pixel, until = until * pixel;
        int first = int(vertices.size());
        vertices.add(Vertex{at[0], colour, from}, Vertex{at[1], colour, {until.x, from.y}},
                     Vertex{at[2], colour, until}, Vertex{at[3], colour, {from.x, until.y}});
        corners.add(first, first + 1, first + 2, first, first + 2, first + 3);
    }

    /// Prepares for drawing plain colours, which are taken from a white pixel of a texture. Continues the
    /// current batch if its texture has such a pixel. Returns the index of the next vertex.
    int usePlain() {
        if (!texture || !texture->shared || !(clip == clips.back())) use(renderer.white());
        return int(vertices.size());
    }
    void point(Vec place, Colour colour) { vertices.add(Vertex{place, colour, Renderer::whiteSpot * pixel}); }
};

Canvas::Canvas(Renderer& renderer) : inside(new Inside{renderer}) {}
Canvas::~Canvas() = default;

void Canvas::begin(const Transform& toPixels) {
    trail.begin();
    Size size = inside->renderer.pixels();
    inside->states = {{toPixels}};
    inside->clips = {{0, 0, size.width, size.height}};
    inside->drawInto(nullptr);
    inside->renderer.clear(black);
}

void Canvas::finish() { inside->flush(); }

const Transform& Canvas::transform() const { return inside->states.back().transform; }

bool Canvas::fading() const { return inside->states.back().alpha < 1; }

float Canvas::density() const {
    const Transform& now = transform();
    return std::sqrt(std::abs(now.a * now.d - now.b * now.c));
}

bool Canvas::hidden(const Rect& area) const {
    return transform().boundingBoxOf(area).intersection(inside->clips.back()).empty();
}

void Canvas::picture(const Picture& picture, const Rect& area, Colour colour) {
    if (!picture || hidden(area)) return; // so the files of invisible pictures are not read
    auto& image = *picture.inner();
    trail.pass(image.texture, image.trim);
    if (image.size.width <= 0 || image.size.height <= 0 || !image.ready(inside->renderer)) return;
    // The texture holds the picture without its transparent margins, so it fills only a part of the area:
    // `seen`.
    float x = area.width / image.size.width, y = area.height / image.size.height;
    float width = image.part.width / image.scale * x, height = image.part.height / image.scale * y;
    Rect seen{area.x + image.trim.x * x, area.top() - image.trim.y * y - height, width, height};
    Vec corner = image.corner;
    inside->whole(*image.texture, transform(), seen, {corner.x, corner.y + image.part.height},
                  {corner.x + image.part.width, corner.y}, inside->shade(colour));
}

void Canvas::picture(const Picture& picture, const Rect& area, const Insets& slice, Colour colour) {
    if (slice == Insets{}) return this->picture(picture, area, colour);
    if (!picture || hidden(area)) return;
    auto& image = *picture.inner();
    trail.pass(image.texture, image.trim);
    if (!image.ready(inside->renderer)) return;
    // If the edges do not fit, all of them shrink by one factor, so that corners keep their proportions.
    float fit = std::min({1.f, area.width / std::max(1.f, slice.left + slice.right),
                          area.height / std::max(1.f, slice.top + slice.bottom)});
    Size size = image.size;
    Vec corner = image.corner;
    std::array<float, 4> x{area.x, area.x + slice.left * fit, area.right() - slice.right * fit, area.right()},
        y{area.y, area.y + slice.bottom * fit, area.top() - slice.top * fit, area.top()},
        u{0, slice.left, size.width - slice.right, size.width},
        v{size.height, size.height - slice.bottom, slice.top, 0};
    Colour shade = inside->shade(colour);
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column) {
            Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (part.empty()) continue;
            inside->quad(*image.texture, transform(), part, corner + Vec{u[column], v[row]} * image.scale,
                         corner + Vec{u[column + 1], v[row + 1]} * image.scale, shade);
        }
}

void Canvas::part(const Picture& picture, const Rect& part, const Transform& place, Colour colour) {
    if (!picture) return;
    auto& image = *picture.inner();
    if (!image.ready(inside->renderer)) return;
    Vec corner = image.corner + (part.lowerLeft() - image.trim) * image.scale;
    inside->quad(*image.texture, transform() * place, {0, 0, part.width, part.height},
                 {corner.x, corner.y + part.height * image.scale},
                 {corner.x + part.width * image.scale, corner.y}, inside->shade(colour));
}

void Canvas::pixels(const TextureRegion& region, Size pixels, float density, Vec corner, Colour colour) {
    const Transform& now = transform();
    Vec from{float(region.x), float(region.y) + pixels.height},
        until{float(region.x) + pixels.width, float(region.y)};
    bool upright = now.b == 0 && now.c == 0 && std::abs(now.a - density) < .01f * density &&
                   std::abs(now.d + density) < .01f * density;
    if (upright) {
        Vec at = now(corner);
        at = {std::round(at.x), std::round(at.y)};
        Vec end{at.x + pixels.width, at.y - pixels.height};
        inside->quad(*region.texture, {at, Vec{end.x, at.y}, end, Vec{at.x, end.y}}, from, until,
                     inside->shade(colour));
    } else {
        inside->whole(
            *region.texture, now, {corner.x, corner.y, pixels.width / density, pixels.height / density}, from,
            until, inside->shade(colour));
    }
}

void Canvas::fill(const Rect& area, Colour colour) {
    const Transform& now = transform();
    if (now.b != 0 || now.c != 0) {
        polygon(std::array{area.lowerLeft(), Vec{area.right(), area.y}, Vec{area.right(), area.top()},
                           Vec{area.x, area.top()}},
                colour);
        return;
    }
    Colour shade = inside->shade(colour);
    Vec at = now(area.lowerLeft()), end = now({area.right(), area.top()});
    if (shade.alpha == 0 || inside->outside({at, end, at, end})) return;
    int first = inside->usePlain();
    for (Vec place : {at, Vec{end.x, at.y}, end, Vec{at.x, end.y}}) inside->point(place, shade);
    for (int corner : {0, 1, 2, 0, 2, 3}) inside->corners.add(first + corner);
}

namespace {

float cross(Vec a, Vec b) { return a.x * b.y - a.y * b.x; }

/// Returns for each point how far it moves if the edges that meet there move outwards by 1. The distance is
/// limited to 2, because sharp corners would otherwise move much too far.
std::vector<Vec> outwardOffsets(const std::vector<Vec>& points, bool closed) {
    std::vector<Vec> result(points.size());
    std::size_t count = points.size();
    auto normal = [&](std::size_t from, std::size_t to) {
        Vec way = points[to] - points[from];
        float length = std::max(way.length(), 1e-6f);
        return Vec{way.y / length, -way.x / length};
    };
    for (std::size_t i = 0; i < count; ++i) {
        bool first = i == 0 && !closed, last = i + 1 == count && !closed;
        Vec before = first ? normal(0, 1) : normal((i + count - 1) % count, i);
        Vec after = last ? before : normal(i, (i + 1) % count);
        if (first) before = after;
        Vec sum = before + after;
        float square = sum.x * sum.x + sum.y * sum.y;
        result[i] = sum * (2 / std::max(square, 1.f));
    }
    return result;
}

/// Cuts a polygon into triangles. Returns the indices of their corners, three for each triangle.
std::vector<int> triangles(const std::vector<Vec>& points) {
    std::vector<int> left, result;
    for (int i = 0; i < int(points.size()); ++i) left.push_back(i);
    auto at = [&](std::size_t i) { return points[std::size_t(left[i % left.size()])]; };
    while (left.size() > 3) {
        std::size_t ear = 0;
        for (std::size_t i = 0; i < left.size(); ++i) {
            Vec a = at(i + left.size() - 1), b = at(i), c = at(i + 1);
            if (cross(b - a, c - b) <= 0) continue;
            bool free = true;
            for (std::size_t j = 0; j < left.size() && free; ++j) {
                Vec p = at(j);
                if (p == a || p == b || p == c) continue;
                free = cross(b - a, p - a) < 0 || cross(c - b, p - b) < 0 || cross(a - c, p - c) < 0;
            }
            if (!free) continue;
            ear = i;
            break;
        }
        std::size_t count = left.size();
        for (std::size_t i : {ear + count - 1, ear, ear + 1}) result.push_back(left[i % count]);
        left.erase(left.begin() + std::ptrdiff_t(ear));
    }
    result.insert(result.end(), left.begin(), left.end());
    return result;
}

} // namespace

void Canvas::polygon(std::span<const Vec> corners, Colour colour) {
    Colour shade = inside->shade(colour);
    if (corners.size() < 3 || shade.alpha == 0) return;
    std::vector<Vec> points;
    float area = 0;
    for (Vec corner : corners) points.push_back(transform()(corner));
    for (std::size_t i = 0; i < points.size(); ++i) area += cross(points[i], points[(i + 1) % points.size()]);
    if (area < 0) std::reverse(points.begin(), points.end());
    // Smooth edges: solid half a pixel inside, transparent half a pixel outside.
    auto out = outwardOffsets(points, true);
    int first = inside->usePlain(), count = int(points.size());
    for (std::size_t i = 0; i < points.size(); ++i) inside->point(points[i] - out[i] * .5f, shade);
    for (std::size_t i = 0; i < points.size(); ++i) inside->point(points[i] + out[i] * .5f, {0, 0, 0, 0});
    for (int corner : triangles(points)) inside->corners.add(first + corner);
    for (int i = 0; i < count; ++i) {
        int next = (i + 1) % count;
        for (int corner : {i, next, next + count, i, next + count, i + count})
            inside->corners.add(first + corner);
    }
}

void Canvas::line(std::span<const Vec> places, float width, Colour colour, bool closed) {
    std::vector<Vec> points;
    for (Vec place : places)
        if (Vec point = transform()(place); points.empty() || !(point == points.back()))
            points.push_back(point);
    if (closed && points.size() > 1 && points.front() == points.back()) points.pop_back();
    if (points.size() < 2) return;
    // Lines thinner than a pixel are drawn one pixel wide, but fainter.
    float half = width * density() / 2, strength = std::min(1.f, half * 2);
    half = std::max(half, .5f);
    Colour shade = inside->shade(colour), clear{0, 0, 0, 0};
    auto part = [&](std::uint8_t value) { return std::uint8_t(float(value) * strength + .5f); };
    shade = {part(shade.red), part(shade.green), part(shade.blue), part(shade.alpha)};
    if (shade.alpha == 0) return;
    auto out = outwardOffsets(points, closed);
    int first = inside->usePlain();
    for (std::size_t i = 0; i < points.size(); ++i) {
        inside->point(points[i] - out[i] * (half + .5f), clear);
        inside->point(points[i] - out[i] * (half - .5f), shade);
        inside->point(points[i] + out[i] * (half - .5f), shade);
        inside->point(points[i] + out[i] * (half + .5f), clear);
    }
    int count = int(points.size());
    for (int i = 0; i + (closed ? 0 : 1) < count; ++i)
        for (int strip = 0; strip < 3; ++strip) {
            int here = first + i * 4 + strip, next = first + (i + 1) % count * 4 + strip;
            for (int corner : {here, next, next + 1, here, next + 1, here + 1}) inside->corners.add(corner);
        }
}

Canvas::Scope Canvas::place(const Transform& transform, Colour tint, float opacity) {
    auto& now = inside->states.back();
    Inside::State next = now;
    next.transform = now.transform * transform;
    if (tint != white || opacity < 255) {
        next.red *= float(tint.red) / 255;
        next.green *= float(tint.green) / 255;
        next.blue *= float(tint.blue) / 255;
        next.alpha *= float(tint.alpha) / 255 * std::clamp(opacity / 255, 0.f, 1.f);
    }
    inside->states.push_back(next);
    return {this, Scope::Place};
}

Canvas::Scope Canvas::clip(const Rect& area) {
    inside->clips.push_back(transform().boundingBoxOf(area).intersection(inside->clips.back()));
    return {this, Scope::Clip};
}

Canvas::Scope Canvas::group(const Rect& area) {
    auto state = inside->states.back();
    Inside::Group group{nullptr, {}, {}, state.alpha, {}};
    Rect seen = state.transform.boundingBoxOf(area).grown(1).intersection(inside->clips.back());
    if (state.alpha < 1 && state.alpha > 0 && !seen.empty()) {
        group.corner = {std::floor(seen.x), std::floor(seen.y)};
        group.size = {std::ceil(seen.right()) - group.corner.x, std::ceil(seen.top()) - group.corner.y};
        group.texture = inside->renderer.target(group.size);
    }
    if (group.texture) {
        inside->flush();
        inside->drawInto(group.texture);
        inside->renderer.clear({0, 0, 0, 0});
        group.clips = std::exchange(inside->clips, {{0, 0, group.size.width, group.size.height}});
        state.transform = Transform::move(-group.corner) * state.transform;
        state.alpha = 1;
    }
    inside->states.push_back(state);
    inside->groups.push_back(std::move(group));
    return {this, Scope::Group};
}

void Canvas::end(Scope::Kind kind) {
    if (kind == Scope::Clip) {
        inside->clips.pop_back();
        return;
    }
    inside->states.pop_back();
    if (kind == Scope::Place) return;
    auto group = std::move(inside->groups.back());
    inside->groups.pop_back();
    if (!group.texture) return;
    inside->flush();
    inside->clips = std::move(group.clips);
    auto around = std::find_if(
        inside->groups.rbegin(), inside->groups.rend(), [](auto& one) { return one.texture != nullptr; });
    inside->drawInto(around == inside->groups.rend() ? nullptr : around->texture);
    Vec at = group.corner, end = at + Vec{group.size.width, group.size.height};
    auto faded = std::uint8_t(group.alpha * 255 + .5f);
    inside->quad(*group.texture, {at, Vec{end.x, at.y}, end, Vec{at.x, end.y}}, {0, 0},
                 {group.size.width, group.size.height}, {faded, faded, faded, faded});
    inside->flush(); // draws the group now, because the next group may reuse its texture
}

} // namespace engine
