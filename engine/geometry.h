// Points, sizes, rectangles, colours and transforms. Coordinates are in design units, x to the right and y
// upwards; angles are in degrees clockwise.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

struct Vec {
    float x = 0, y = 0;

    constexpr Vec operator+(Vec other) const { return {x + other.x, y + other.y}; }
    constexpr Vec operator-(Vec other) const { return {x - other.x, y - other.y}; }
    constexpr Vec operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vec operator*(Vec other) const { return {x * other.x, y * other.y}; }
    constexpr Vec operator-() const { return {-x, -y}; }
    constexpr Vec& operator+=(Vec other) { return *this = *this + other; }
    constexpr Vec& operator-=(Vec other) { return *this = *this - other; }
    constexpr bool operator==(const Vec&) const = default;
    float length() const { return std::sqrt(x * x + y * y); }
};

struct Size {
    float width = 0, height = 0;

    constexpr Size operator*(float factor) const { return {width * factor, height * factor}; }
    constexpr bool operator==(const Size&) const = default;
};

/// The widths of a nine-slice's edges, which keep their size while the middle stretches.
struct Insets {
    float left = 0, top = 0, right = 0, bottom = 0;
    constexpr bool operator==(const Insets&) const = default;
};

/// A rectangle; (x, y) is its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr float right() const { return x + width; }
    constexpr float top() const { return y + height; }
    constexpr Vec lowerLeft() const { return {x, y}; }
    constexpr Vec middle() const { return {x + width / 2, y + height / 2}; }
    constexpr Size size() const { return {width, height}; }
    constexpr bool empty() const { return width <= 0 || height <= 0; }
    constexpr bool contains(Vec point) const {
        return point.x >= x && point.x < right() && point.y >= y && point.y < top();
    }
    /// The area that both rectangles cover; empty if there is none.
    constexpr Rect intersection(const Rect& other) const {
        float left = std::max(x, other.x), low = std::max(y, other.y);
        return {left, low, std::max(0.f, std::min(right(), other.right()) - left),
                std::max(0.f, std::min(top(), other.top()) - low)};
    }
    /// The bounding box of both rectangles. If one of them is empty, returns the other.
    constexpr Rect joined(const Rect& other) const {
        if (empty()) return other;
        if (other.empty()) return *this;
        float left = std::min(x, other.x), low = std::min(y, other.y);
        return {left, low, std::max(right(), other.right()) - left, std::max(top(), other.top()) - low};
    }
    /// This rectangle, made larger by `by` on each side.
    constexpr Rect grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    constexpr bool operator==(const Rect&) const = default;
};

/// The direction from one point to another, in degrees clockwise from the right: above -180, at most 180.
inline float GetPointAngle(Vec from, Vec to) {
    float degrees = -std::atan2(to.y - from.y, to.x - from.x) * 180 / 3.14159265f;
    return degrees <= -180 ? 180 : degrees;
}

struct Colour {
    std::uint8_t red = 255, green = 255, blue = 255, alpha = 255;

    /// Multiplies each channel: white changes nothing, black gives black.
    constexpr Colour operator*(Colour other) const {
        auto times = [](int a, int b) { return std::uint8_t((a * b + 127) / 255); };
        return {times(red, other.red), times(green, other.green), times(blue, other.blue),
                times(alpha, other.alpha)};
    }
    constexpr bool operator==(const Colour&) const = default;
};

inline constexpr Colour white{255, 255, 255}, black{0, 0, 0};

/// Converts points from one coordinate system to another: moves, rotates, scales, mirrors.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1; ///< the vector (1, 0) becomes (a, b), and (0, 1) becomes (c, d)
    float x = 0, y = 0;               ///< the point (0, 0) becomes (x, y)

    static Transform move(Vec by) { return {1, 0, 0, 1, by.x, by.y}; }
    static Transform stretch(Vec by) { return {by.x, 0, 0, by.y, 0, 0}; }
    static Transform turn(float degrees) {
        float angle = degrees * 3.14159265f / 180, sine = std::sin(angle), cosine = std::cos(angle);
        return {cosine, -sine, sine, cosine, 0, 0};
    }

    constexpr Vec operator()(Vec point) const {
        return {a * point.x + c * point.y + x, b * point.x + d * point.y + y};
    }
    /// Applies `first`, then this transform.
    constexpr Transform operator*(const Transform& first) const {
        return {a * first.a + c * first.b, b * first.a + d * first.b,     a * first.c + c * first.d,
                b * first.c + d * first.d, a * first.x + c * first.y + x, b * first.x + d * first.y + y};
    }
    /// A transform that scales to 0 has no inverse. In this case, returns a transform that maps every point
    /// far away.
    constexpr Transform inverse() const {
        float area = a * d - b * c;
        if (area == 0) return {0, 0, 0, 0, 1e9f, 1e9f};
        Transform back{d / area, -b / area, -c / area, a / area, 0, 0};
        Vec start = back({x, y});
        back.x = -start.x;
        back.y = -start.y;
        return back;
    }
    /// The bounding box of a transformed area.
    Rect boundingBoxOf(const Rect& area) const {
        Vec start = (*this)(area.lowerLeft()), across = Vec{a, b} * area.width, up = Vec{c, d} * area.height;
        return {start.x + std::min(across.x, 0.f) + std::min(up.x, 0.f),
                start.y + std::min(across.y, 0.f) + std::min(up.y, 0.f), std::abs(across.x) + std::abs(up.x),
                std::abs(across.y) + std::abs(up.y)};
    }
    constexpr bool operator==(const Transform&) const = default;
};

} // namespace engine
