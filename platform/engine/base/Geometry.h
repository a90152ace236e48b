// Points, sizes, rectangles and transforms. Units are design points, the origin lies at the bottom left.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

// Vec2 and Size convert into each other, so one of them has to be announced before it is defined.
struct Size;

// A point or an offset, passed by value.
struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}
    // Only declared here; the body follows below Size, whose members it reads.
    explicit constexpr Vec2(const Size& size);

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    Vec2& operator*=(float f) { return *this = *this * f; }
    // Compares exactly, so two results that differ by rounding are not equal.
    constexpr bool operator==(Vec2 o) const { return x == o.x && y == o.y; }
    constexpr bool operator!=(Vec2 o) const { return !(*this == o); }

    constexpr float dot(Vec2 o) const { return x * o.x + y * o.y; }
    // Positive when `o` lies counter-clockwise from this vector: (1, 0) with (0, 1) gives 1. It is
    // 0 when the two are parallel.
    constexpr float cross(Vec2 o) const { return x * o.y - y * o.x; }
    // Saves the square root where lengths are only compared.
    constexpr float lengthSquared() const { return dot(*this); }
    float length() const { return std::sqrt(lengthSquared()); }
    float distance(Vec2 o) const { return (*this - o).length(); }
    float angle() const { return std::atan2(y, x); }  // radians, counter-clockwise from the right
    Vec2 normalized() const {
        float l = length();
        // A zero vector has no direction and stays zero; dividing by its length would give NaN.
        return l > 0 ? *this / l : Vec2();
    }
    // t isn't clamped: beyond 1 the result lies past `o`.
    constexpr Vec2 lerp(Vec2 o, float t) const { return *this + (o - *this) * t; }

    static const Vec2 zero;
};
inline constexpr Vec2 Vec2::zero{};

constexpr Vec2 operator*(float f, Vec2 v) {
    return v * f;
}

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr Vec3 operator+(const Vec3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(const Vec3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr bool operator==(const Vec3& o) const { return x == o.x && y == o.y && z == o.z; }
};

// The conversions to and from Vec2 are explicit, so a position never passes for a size unnoticed.
struct Size {
    float width = 0, height = 0;

    constexpr Size() = default;
    constexpr Size(float width, float height) : width(width), height(height) {}
    explicit constexpr Size(Vec2 v) : width(v.x), height(v.y) {}
    constexpr Size operator*(float f) const { return {width * f, height * f}; }
    constexpr Size operator/(float f) const { return {width / f, height / f}; }
    constexpr Size operator+(const Size& o) const { return {width + o.width, height + o.height}; }
    constexpr Size operator-(const Size& o) const { return {width - o.width, height - o.height}; }
    constexpr bool operator==(const Size& o) const { return width == o.width && height == o.height; }
    constexpr bool operator!=(const Size& o) const { return !(*this == o); }

    static const Size zero;
};
inline constexpr Size Size::zero{};

constexpr Vec2::Vec2(const Size& size) : x(size.width), y(size.height) {}

// The lower left corner and the extent. Nothing enforces a positive extent; with a negative one
// the maximum lies below the minimum, and containsPoint is false for every point.
struct Rect {
    Vec2 origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(float x, float y, float width, float height) : origin(x, y), size(width, height) {}
    constexpr Rect(Vec2 origin, Size size) : origin(origin), size(size) {}

    constexpr float getMinX() const { return origin.x; }
    constexpr float getMidX() const { return origin.x + size.width / 2; }
    constexpr float getMaxX() const { return origin.x + size.width; }
    constexpr float getMinY() const { return origin.y; }
    constexpr float getMidY() const { return origin.y + size.height / 2; }
    constexpr float getMaxY() const { return origin.y + size.height; }

    // Edges count as inside.
    constexpr bool containsPoint(Vec2 p) const {
        // Two rectangles side by side, 0 to 10 and 10 to 20, both contain a point at x = 10.
        return p.x >= getMinX() && p.x <= getMaxX() && p.y >= getMinY() && p.y <= getMaxY();
    }
    constexpr bool intersectsRect(const Rect& o) const {
        // Touching is enough, so this can be true while the intersection has no area.
        return getMaxX() >= o.getMinX() && o.getMaxX() >= getMinX() && getMaxY() >= o.getMinY() &&
               o.getMaxY() >= getMinY();
    }
    // The common part; empty at the nearer corner when there is none.
    Rect intersection(const Rect& o) const {
        float x = std::max(getMinX(), o.getMinX()), y = std::max(getMinY(), o.getMinY());
        // For 0 to 10 and 6 to 20 it starts at 6 and is min(10, 20) - 6 = 4 wide. For 0 to 10 and
        // 15 to 20 the difference is -5, which max turns into 0.
        return {x, y, std::max(0.0f, std::min(getMaxX(), o.getMaxX()) - x),
                std::max(0.0f, std::min(getMaxY(), o.getMaxY()) - y)};
    }
    Rect unionWith(const Rect& o) const {
        // The smallest rectangle around both, any gap between them included. Empty rectangles
        // count too: Rect::zero with (5, 5, 2, 2) gives (0, 0, 7, 7).
        float x = std::min(getMinX(), o.getMinX()), y = std::min(getMinY(), o.getMinY());
        return {x, y, std::max(getMaxX(), o.getMaxX()) - x, std::max(getMaxY(), o.getMaxY()) - y};
    }
    constexpr bool operator==(const Rect& o) const { return origin == o.origin && size == o.size; }
    constexpr bool operator!=(const Rect& o) const { return !(*this == o); }

    static const Rect zero;
};
inline constexpr Rect Rect::zero{};

// A 4 x 4 transform, column by column: m[12], m[13], m[14] move.
struct Mat4 {
    // A new matrix is the identity, which the builders below rely on. Row r of column c lies at
    // m[c * 4 + r].
    std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // First the other transform, then this one.
    Mat4 operator*(const Mat4& o) const;
    Vec3 transform(const Vec3& point) const;
    // Takes the point at z = 0 and drops the z of the result.
    Vec2 transform(Vec2 point) const;
    Rect transform(const Rect& rect) const;  // the smallest upright rectangle around the transformed corners
    // The identity when there is no inverse.
    Mat4 inverse() const;

    // The default z here and in scaling leaves the depth unchanged, as flat nodes need.
    static Mat4 translation(float x, float y, float z = 0);
    static Mat4 scaling(float x, float y, float z = 1);
    static Mat4 rotationZ(float radians);  // counter-clockwise
    // Carries world coordinates into those of a camera at `eye`.
    static Mat4 lookAt(const Vec3& eye, const Vec3& centre, const Vec3& up);
    // The angle is the whole vertical one, in degrees, unlike the radians of rotationZ. Both
    // planes are given as positive distances in front of the eye.
    static Mat4 perspective(float fieldOfViewDegrees, float aspect, float nearPlane, float farPlane);

    static const Mat4 identity;
};
inline const Mat4 Mat4::identity{};

constexpr float kPi = 3.14159265358979323846f;
// 180 degrees are pi radians, so 90 gives about 1.571.
constexpr float degreesToRadians(float degrees) {
    return degrees * (kPi / 180.0f);
}
constexpr float radiansToDegrees(float radians) {
    return radians * (180.0f / kPi);
}

}  // namespace engine
