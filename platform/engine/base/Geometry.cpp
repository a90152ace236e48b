/*
 * The arithmetic of 4 x 4 transforms: products, carrying points and rectangles, the inverse, and
 * the matrices that move, scale, turn and view. Numbers are stored column by column and points are
 * multiplied as columns, so the right-hand factor of a product acts first. The simple builders
 * start from the identity and set only what differs, while lookAt and perspective fill in all
 * sixteen numbers.
 */
#include "platform/engine/base/Geometry.h"

namespace engine {

Mat4 Mat4::operator*(const Mat4& o) const {
    Mat4 product;
    for (int column = 0; column < 4; ++column) {
        const float* from = &o.m[static_cast<std::size_t>(column) * 4];
        float* to = &product.m[static_cast<std::size_t>(column) * 4];
        for (std::size_t row = 0; row < 4; ++row) {
            // Each column of the product is this matrix applied to that column of the other. With
            // translation(10, 0) * scaling(2, 2), x = 3 is first doubled to 6 and then moved to
            // 16.
            to[row] = m[row] * from[0] + m[4 + row] * from[1] + m[8 + row] * from[2] + m[12 + row] * from[3];
        }
    }
    return product;
}

Vec3 Mat4::transform(const Vec3& p) const {
    float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
    Vec3 result(m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
                m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]);
    // w stays 1 for moves, scales and turns; a perspective matrix changes it, and the division
    // makes far things small. With w = 0 the result stays undivided instead of becoming infinite.
    return w == 1 || w == 0 ? result : result * (1 / w);
}

Vec2 Mat4::transform(Vec2 p) const {
    // The point lies at z = 0, so the third column drops out.
    float w = m[3] * p.x + m[7] * p.y + m[15];
    Vec2 result(m[0] * p.x + m[4] * p.y + m[12], m[1] * p.x + m[5] * p.y + m[13]);
    return w == 1 || w == 0 ? result : result / w;
}

Rect Mat4::transform(const Rect& rect) const {
    // All four corners are needed, as a turn can make any of them the outermost. A quarter turn
    // carries the rectangle (0, 0, 2, 1) to (-1, 0, 1, 2).
    Vec2 a = transform(Vec2(rect.getMinX(), rect.getMinY())),
         b = transform(Vec2(rect.getMaxX(), rect.getMinY()));
    Vec2 c = transform(Vec2(rect.getMinX(), rect.getMaxY())),
         d = transform(Vec2(rect.getMaxX(), rect.getMaxY()));
    float left = std::min({a.x, b.x, c.x, d.x}), bottom = std::min({a.y, b.y, c.y, d.y});
    return {left, bottom, std::max({a.x, b.x, c.x, d.x}) - left, std::max({a.y, b.y, c.y, d.y}) - bottom};
}

Mat4 Mat4::inverse() const {
    // Cofactors from the 2 x 2 determinants of the upper and the lower two rows, in double: points carried
    // into a node's space and back must return to their place.
    auto at = [this](std::size_t i) { return static_cast<double>(m[i]); };
    double a0 = at(0) * at(5) - at(1) * at(4), a1 = at(0) * at(6) - at(2) * at(4);
    double a2 = at(0) * at(7) - at(3) * at(4), a3 = at(1) * at(6) - at(2) * at(5);
    double a4 = at(1) * at(7) - at(3) * at(5), a5 = at(2) * at(7) - at(3) * at(6);
    double b0 = at(8) * at(13) - at(9) * at(12), b1 = at(8) * at(14) - at(10) * at(12);
    double b2 = at(8) * at(15) - at(11) * at(12), b3 = at(9) * at(14) - at(10) * at(13);
    double b4 = at(9) * at(15) - at(11) * at(13), b5 = at(10) * at(15) - at(11) * at(14);
    // For scaling(2, 4) only a0 = 8 and b5 = 1 remain, which gives 8; the first number of the
    // inverse is then 4 * 1 / 8 = 0.5.
    double determinant = a0 * b5 - a1 * b4 + a2 * b3 + a3 * b2 - a4 * b1 + a5 * b0;
    // A scale of 0 on one axis ends here. The caller can't tell this result from a true inverse
    // that is the identity.
    if (determinant == 0 || !std::isfinite(determinant)) return identity;
    double f = 1 / determinant;
    Mat4 r;
    r.m = {static_cast<float>((at(5) * b5 - at(6) * b4 + at(7) * b3) * f),
           static_cast<float>((-at(1) * b5 + at(2) * b4 - at(3) * b3) * f),
           static_cast<float>((at(13) * a5 - at(14) * a4 + at(15) * a3) * f),
           static_cast<float>((-at(9) * a5 + at(10) * a4 - at(11) * a3) * f),
           static_cast<float>((-at(4) * b5 + at(6) * b2 - at(7) * b1) * f),
           static_cast<float>((at(0) * b5 - at(2) * b2 + at(3) * b1) * f),
           static_cast<float>((-at(12) * a5 + at(14) * a2 - at(15) * a1) * f),
           static_cast<float>((at(8) * a5 - at(10) * a2 + at(11) * a1) * f),
           static_cast<float>((at(4) * b4 - at(5) * b2 + at(7) * b0) * f),
           static_cast<float>((-at(0) * b4 + at(1) * b2 - at(3) * b0) * f),
           static_cast<float>((at(12) * a4 - at(13) * a2 + at(15) * a0) * f),
           static_cast<float>((-at(8) * a4 + at(9) * a2 - at(11) * a0) * f),
           static_cast<float>((-at(4) * b3 + at(5) * b1 - at(6) * b0) * f),
           static_cast<float>((at(0) * b3 - at(1) * b1 + at(2) * b0) * f),
           static_cast<float>((-at(12) * a3 + at(13) * a1 - at(14) * a0) * f),
           static_cast<float>((at(8) * a3 - at(9) * a1 + at(10) * a0) * f)};
    return r;
}

Mat4 Mat4::translation(float x, float y, float z) {
    Mat4 result;
    result.m[12] = x;
    result.m[13] = y;
    result.m[14] = z;
    return result;
}

Mat4 Mat4::scaling(float x, float y, float z) {
    Mat4 result;
    result.m[0] = x;
    result.m[5] = y;
    result.m[10] = z;
    return result;
}

Mat4 Mat4::rotationZ(float radians) {
    float c = std::cos(radians), s = std::sin(radians);
    Mat4 result;
    // Cosine and sine fill the x and y columns: a quarter turn carries (1, 0) to (0, 1).
    result.m[0] = c;
    result.m[1] = s;
    result.m[4] = -s;
    result.m[5] = c;
    return result;
}

namespace {
Vec3 cross(const Vec3& a, const Vec3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
float dot(const Vec3& a, const Vec3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
Vec3 normalized(const Vec3& v) {
    float length = std::sqrt(dot(v, v));
    // A vector without length comes back as it is, which avoids a division by zero.
    return length > 0 ? v * (1 / length) : v;
}
}  // namespace

Mat4 Mat4::lookAt(const Vec3& eye, const Vec3& centre, const Vec3& up) {
    // The camera looks along its negative z axis, so `back` points from the centre to the eye.
    // `top` needs no normalizing, being the cross product of two perpendicular unit vectors. The
    // eye must differ from the centre, and `up` must not be parallel to the view, or axes become
    // zero.
    Vec3 back = normalized(eye - centre), right = normalized(cross(up, back)), top = cross(back, right);
    Mat4 result;
    // The axes stand in the rows, which undoes the camera's turn, and the last column brings the
    // eye to the origin. With the eye at (0, 0, 5) looking at the origin, the origin lands at z =
    // -5.
    result.m = {right.x, top.x, back.x, 0, right.y,          top.y,          back.y,          0,
                right.z, top.z, back.z, 0, -dot(right, eye), -dot(top, eye), -dot(back, eye), 1};
    return result;
}

Mat4 Mat4::perspective(float fieldOfViewDegrees, float aspect, float nearPlane, float farPlane) {
    // f is 1 at 90 degrees and grows as the angle narrows. The aspect must not be 0, and the two
    // planes must differ.
    float f = 1 / std::tan(degreesToRadians(fieldOfViewDegrees) / 2), depth = nearPlane - farPlane;
    Mat4 result;
    // The -1 makes w equal to -z, the distance in front of the eye. After the division the near
    // plane lies at -1 and the far one at 1: with planes 1 and 3, z = -3 gives (6 - 3) / 3 = 1.
    result.m = {f / aspect,
                0,
                0,
                0,
                0,
                f,
                0,
                0,
                0,
                0,
                (farPlane + nearPlane) / depth,
                -1,
                0,
                0,
                2 * farPlane * nearPlane / depth,
                0};
    return result;
}

}  // namespace engine
