/*
 * Turns a node's position, anchor, scale, rotation, tilt and skew into a matrix and carries points
 * between node and world. The setters store their values and end in transformChanged(); the matrix
 * is worked out when getNodeToParentTransform() is next asked and kept until it is marked dirty
 * again. World conversions chain these matrices along the parents, so a node needs to store only
 * its own part.
 */
#include "platform/engine/node/Node.h"

namespace engine {

namespace {

// Exact at right angles, so that turned pictures keep straight edges and their full touch area.
void sineAndCosine(float degrees, float& sine, float& cosine) {
    float quarters = degrees / 90;
    // Whole quarter turns are looked up. For -90 degrees quarters is -1, and -1 & 3 gives 3: sine
    // -1, cosine sines[0] = 0. The bound keeps the cast to int in range; infinity and NaN go to
    // the other branch.
    if (quarters == std::floor(quarters) && std::abs(quarters) < 1e6f) {
        static constexpr float sines[] = {0, 1, 0, -1};
        int turn = static_cast<int>(quarters) & 3;
        sine = sines[turn];
        cosine = sines[(turn + 1) & 3];
    } else {
        sine = std::sin(degreesToRadians(degrees));
        cosine = std::cos(degreesToRadians(degrees));
    }
}

}  // namespace

void Node::setPosition(Vec2 value) {
    position = value;
    transformChanged();
}

void Node::setAnchorPoint(Vec2 value) {
    anchor = value;
    transformChanged();
}

// With the anchor ignored, position places the lower left corner of an unscaled, unturned node;
// scale and rotation still work around the anchor.
void Node::ignoreAnchorPointForPosition(bool ignore) {
    anchorIgnored = ignore;
    transformChanged();
}

void Node::setContentSize(const Size& size) {
    contentSize = size;
    transformChanged();
}

void Node::setScale(float scale) {
    setScale(scale, scale);
}

void Node::setScale(float x, float y) {
    scaleX = x;
    scaleY = y;
    transformChanged();
}

void Node::setScaleX(float x) {
    setScale(x, scaleY);
}
void Node::setScaleY(float y) {
    setScale(scaleX, y);
}

void Node::setRotation(float degrees) {
    rotationX = rotationY = degrees;
    transformChanged();
}

void Node::setRotationSkewX(float degrees) {
    rotationX = degrees;
    transformChanged();
}

void Node::setRotationSkewY(float degrees) {
    rotationY = degrees;
    transformChanged();
}

void Node::setRotation3D(float x, float y, float z) {
    tiltX = x;
    tiltY = y;
    // The third angle replaces both rotation values, so an earlier difference between them is
    // lost.
    rotationX = rotationY = z;
    transformChanged();
}

void Node::setSkewX(float degrees) {
    skewX = degrees;
    transformChanged();
}

void Node::setSkewY(float degrees) {
    skewY = degrees;
    transformChanged();
}

const Mat4& Node::getNodeToParentTransform() const {
    if (!transformDirty) return transform;
    transformDirty = false;
    // The stored size: a marquee label's getContentSize() answers for its window.
    Vec2 pivot = getAnchorPointInPoints();
    Vec2 place = anchorIgnored ? position + pivot : position;

    // Where a point one to the right of the pivot, and one above it, comes to lie.
    Vec2 right(scaleX, 0), up(0, scaleY);
    // Positive angles turn clockwise: at 90 degrees and scale 1, right becomes (0, -1) and up
    // becomes (1, 0). Different values for the two rotations slant the axes against each other.
    if (rotationX != 0 || rotationY != 0) {
        float sine, cosine;
        sineAndCosine(rotationY, sine, cosine);
        right = Vec2(cosine, -sine) * scaleX;
        if (rotationX != rotationY) sineAndCosine(rotationX, sine, cosine);
        up = Vec2(sine, cosine) * scaleY;
    }
    transform = Mat4::identity;
    if (tiltX != 0 || tiltY != 0) {
        float sineX, cosineX, sineY, cosineY;
        sineAndCosine(tiltX, sineX, cosineX);
        sineAndCosine(tiltY, sineY, cosineY);
        Mat4 turn, tilt;
        turn.m = {right.x, right.y, 0, 0, up.x, up.y, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
        tilt.m = {cosineY,
                  0,
                  -sineY,
                  0,
                  sineX * sineY,
                  cosineX,
                  sineX * cosineY,
                  0,
                  cosineX * sineY,
                  -sineX,
                  cosineX * cosineY,
                  0,
                  0,
                  0,
                  0,
                  1};
        // The right factor works on a point first: tilt around x, then around y, then scale and
        // turn in the plane.
        transform = turn * tilt;
    } else {
        transform.m[0] = right.x;
        transform.m[1] = right.y;
        transform.m[4] = up.x;
        transform.m[5] = up.y;
    }
    // Skew comes before tilt, scale and turn. With skewX at 45 degrees, a point one above the
    // origin moves one to the right.
    if (skewX != 0 || skewY != 0) {
        Mat4 skew;
        skew.m[4] = std::tan(degreesToRadians(skewX));
        skew.m[1] = std::tan(degreesToRadians(skewY));
        transform = transform * skew;
    }
    // Worked out last, from the finished axes, so that the pivot lands exactly on place. With
    // place (100, 50), pivot (10, 20) and scale 2 the offset is (80, 10), and the pivot goes to
    // (20 + 80, 40 + 10).
    transform.m[12] = place.x - transform.m[0] * pivot.x - transform.m[4] * pivot.y;
    transform.m[13] = place.y - transform.m[1] * pivot.x - transform.m[5] * pivot.y;
    // Keeps the pivot at depth 0 when the node is tilted.
    transform.m[14] = -transform.m[2] * pivot.x - transform.m[6] * pivot.y;
    return transform;
}

Mat4 Node::getNodeToWorldTransform() const {
    Mat4 result = getNodeToParentTransform();
    // Each ancestor is multiplied from the left, since its transform applies after those below it.
    for (const Node* node = parent; node; node = node->parent)
        result = node->getNodeToParentTransform() * result;
    return result;
}

Vec2 Node::convertToNodeSpace(Vec2 world) const {
    Mat4 toWorld = getNodeToWorldTransform();
    // Squashed to a line or a point, the node has no inside: no touch may land in it.
    if (toWorld.m[0] * toWorld.m[5] == toWorld.m[1] * toWorld.m[4]) return Vec2(-1e6f, -1e6f);
    return toWorld.inverse().transform(world);
}

Vec2 Node::convertToWorldSpace(Vec2 local) const {
    // Depth is carried through all parents and dropped only at the end, because a tilted ancestor
    // turns depth into x and y.
    Vec3 point(local.x, local.y, 0);
    for (const Node* node = this; node; node = node->parent)
        point = node->getNodeToParentTransform().transform(point);
    return {point.x, point.y};
}

Rect Node::getBoundingBox() const {
    return getNodeToParentTransform().transform(Rect(Vec2(), contentSize));
}

}  // namespace engine
