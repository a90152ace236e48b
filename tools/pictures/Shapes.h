// Distances to plain shapes: negative inside. All combine: std::min joins, std::max(a, -b) cuts b out of a.
#pragma once

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <string>
#include <vector>

namespace pictures {

constexpr float kPi = 3.14159265f;

struct Point {
    float x, y;
};

// Several times quicker than std::hypot, which guards against sizes that no picture has.
inline float length(float x, float y) {
    return std::sqrt(x * x + y * y);
}

inline float circle(float x, float y, float radius) {
    return length(x, y) - radius;
}

inline float box(float x, float y, float halfWidth, float halfHeight, float corner = 0) {
    const float dx = std::fabs(x) - halfWidth + corner, dy = std::fabs(y) - halfHeight + corner;
    return length(std::max(dx, 0.0f), std::max(dy, 0.0f)) + std::min(std::max(dx, dy), 0.0f) - corner;
}

// A line with round ends.
inline float line(float x, float y, Point a, Point b, float halfWidth) {
    const float dx = b.x - a.x, dy = b.y - a.y;
    const float t = std::min(1.0f, std::max(0.0f, ((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy)));
    return length(x - a.x - dx * t, y - a.y - dy * t) - halfWidth;
}

inline float ellipse(float x, float y, float rx, float ry) {  // near enough for drawing
    const float k = length(x / rx, y / ry);
    return k > 0 ? (k - 1) * length(x, y) / k : -std::min(rx, ry);
}

float polygon(float x, float y, std::initializer_list<Point> points);  // called for each pixel: no vector
float star(float x, float y, int rays, float outer, float inner);

// A symbol's distance in a square from -1 to 1. Names are in Shapes.cpp; null for an unknown one.
using Symbol = float (*)(float x, float y);
Symbol findSymbol(const std::string& name);
std::vector<std::string> symbolNames();

}  // namespace pictures
