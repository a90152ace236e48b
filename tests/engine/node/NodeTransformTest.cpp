/*
 * Checks where points of a node end up in its parent and in the world, and that the way back leads
 * to the same point. A table of settings covers anchor, scale, turn and skew one by one or in
 * pairs, a chain of three nodes covers ancestors, and the last test looks at the matrix inverse
 * alone. Results are compared within a thousandth through expectNear, as sines and products don't
 * come out exact.
 */
#include "platform/engine/node/Node.h"
#include "tests/support/AppBox.h"

using engine::Mat4;
using engine::Node;

namespace {

void expectNear(Vec2 actual, Vec2 expected, const std::string& what) {
    EXPECT_NEAR(actual.x, expected.x, 1e-3f) << what;
    EXPECT_NEAR(actual.y, expected.y, 1e-3f) << what;
}

TEST(NodeTransformTest, PlacesCornersInTheParent) {
    struct Case {
        const char* name;
        // A plain function pointer is enough, as the lambdas in the table capture nothing.
        void (*set)(Node& node);
        // Turning by 30 degrees moves the upper left corner from (0, 50) to (50 * 0.5, 50 * 0.866)
        // = (25, 43.3), hence (225, 343.3). With scale 2, 1 and a quarter turn, the upper right
        // corner (100, 50) first becomes (200, 50), then (50, -200), hence (250, 100); turning
        // first would give another result.
        Vec2 lowerLeft, upperLeft, upperRight;  // of a node of 100 x 50 at (200, 300)
    };
    // clang-format off
    const Case cases[] = {
        {"the anchor stands at the position", [](Node& n) { n.setAnchorPoint({0.5f, 1}); },
         {150, 250}, {150, 300}, {250, 300}},
        {"scaled about the anchor", [](Node& n) { n.setAnchorPoint({0.5f, 0.5f}), n.setScale(2, -1); },
         {100, 325}, {100, 275}, {300, 275}},
        {"ignored for the position, the anchor stays the pivot",
         [](Node& n) { n.setAnchorPoint({0.5f, 0.5f}), n.ignoreAnchorPointForPosition(true), n.setScale(0.5f); },
         {225, 312.5f}, {225, 337.5f}, {275, 337.5f}},
        {"turned clockwise", [](Node& n) { n.setRotation(90); }, {200, 300}, {250, 300}, {250, 200}},
        {"turned by 30 degrees", [](Node& n) { n.setRotation(30); },
         {200, 300}, {225, 343.3013f}, {311.6025f, 293.3013f}},
        {"turned after scaling", [](Node& n) { n.setRotation(90), n.setScale(2, 1); },
         {200, 300}, {250, 300}, {250, 100}},
        {"skewed", [](Node& n) { n.setSkewX(45); }, {200, 300}, {250, 350}, {350, 350}},
        {"upright axis turned alone", [](Node& n) { n.setRotationSkewX(90); }, {200, 300}, {250, 300}, {350, 300}},
        {"turned about the upright axis", [](Node& n) { n.setRotation3D(0, 60, 0); },
         {200, 300}, {200, 350}, {250, 350}},
    };
    // clang-format on
    for (const Case& each : cases) {
        // A new node for each case, so no setting leaks into the next.
        RefPtr<Node> node = RefPtr<Node>::adopt(new Node);
        node->setPosition(200, 300);
        node->setContentSize(Size(100, 50));
        each.set(*node);
        const Mat4& transform = node->getNodeToParentTransform();
        expectNear(transform.transform(Vec2(0, 0)), each.lowerLeft, each.name);
        expectNear(transform.transform(Vec2(0, 50)), each.upperLeft, each.name);
        expectNear(transform.transform(Vec2(100, 50)), each.upperRight, each.name);
        Rect box = node->getBoundingBox();
        // The lower right corner isn't in the table and follows from the other three, since the
        // shape stays a parallelogram. Turned by 30 degrees it lies at 300 + 293.3 - 343.3 = 250,
        // the lowest of all. For x it can be left out, because in these cases it is nowhere
        // further left than the others.
        expectNear(box.origin,
                   {std::min({each.lowerLeft.x, each.upperLeft.x, each.upperRight.x}),
                    std::min({each.lowerLeft.y, each.upperLeft.y, each.upperRight.y,
                              each.lowerLeft.y + each.upperRight.y - each.upperLeft.y})},
                   each.name);
    }
}

TEST(NodeTransformTest, ConvertsThroughAllAncestorsAtOnce) {
    RefPtr<Node> root = RefPtr<Node>::adopt(new Node);
    Node *middle = Node::create(), *leaf = Node::create();
    root->addChild(middle);
    middle->addChild(leaf);
    root->setPosition(10, 20);
    middle->setContentSize(Size(100, 100));
    middle->setAnchorPoint(Vec2(0.5f, 0.5f));
    leaf->setContentSize(Size(20, 10));
    leaf->setAnchorPoint(Vec2(1, 1));
    // Each setter takes effect directly, with nothing drawn in between.
    for (int step = 0; step < 4; ++step) {
        // The ancestor changes in each round, so a leaf that holds on to an outdated world
        // transform would fail.
        middle->setRotation(static_cast<float>(step) * 25);
        middle->setScale(1 + static_cast<float>(step));
        middle->setPosition(static_cast<float>(step) * 7, 3);
        leaf->setPosition(3, static_cast<float>(step));
        Vec2 world = leaf->convertToWorldSpace(Vec2(4, 5));
        expectNear(world, leaf->getNodeToWorldTransform().transform(Vec2(4, 5)), "to the world");
        expectNear(leaf->convertToNodeSpace(world), Vec2(4, 5), "and back");
        // The anchor (1, 1) of a node of 20 by 10 is the point (20, 10), and (-1, 2) from there is
        // (19, 12).
        expectNear(leaf->convertToWorldSpaceAR(Vec2(-1, 2)), leaf->convertToWorldSpace(Vec2(19, 12)),
                   "from the anchor");
    }
    middle->setRotation(0);
    middle->setScale(2);
    middle->setPosition(0, 0);
    leaf->setPosition(50, 50);
    // The point (20, 10) is the leaf's anchor, standing at (50, 50) in the middle node. That is
    // the middle node's own anchor, so its scale of 2 doesn't move it, and only the root's (10,
    // 20) remains.
    expectNear(leaf->convertToWorldSpace(Vec2(20, 10)), Vec2(10, 20),
               "the middle's centre is the root's origin");

    // Scale 0 leaves no inverse. Falling back to an unchanged point would keep (5, 5), which lies
    // inside the leaf's box of 20 by 10, so the conversion has to answer with something outside.
    middle->setScale(0);
    Vec2 inside = leaf->convertToNodeSpace(Vec2(5, 5));
    EXPECT_FALSE(Rect(0, 0, 20, 10).containsPoint(inside)) << "no touch lands in a node scaled to nothing";
}

// Its own answer is for the game; the transform goes by what was set.
TEST(NodeTransformTest, UsesTheStoredSize) {
    struct Marquee : Node {
        // If the override were asked, half of 1000 would put the box at -500 instead of -5 and
        // -10.
        Size getContentSize() const override { return {1000, 1000}; }
    };
    RefPtr<Node> node = RefPtr<Node>::adopt(new Marquee);
    node->setContentSize(Size(10, 20));
    node->setAnchorPoint(Vec2(0.5f, 0.5f));
    EXPECT_EQ(node->getBoundingBox(), Rect(-5, -10, 10, 20));
}

TEST(GeometryTest, InverseUndoesAnyTransform) {
    // Perspective and a tilted up vector fill places of the matrix that moving, turning and
    // scaling leave at 0 or 1, so the inverse can't take a short cut for plain node transforms.
    Mat4 camera =
        Mat4::perspective(60, 0.56f, 10, 4000) * Mat4::lookAt({320, 568, 900}, {320, 568, 0}, {0.1f, 1, 0});
    const Mat4 transforms[] = {
        camera, Mat4::translation(3, -4, 5) * Mat4::rotationZ(0.7f) * Mat4::scaling(2, 0.1f, 3)};
    for (const Mat4& transform : transforms) {
        Mat4 product = transform * transform.inverse();
        // In a flat array of 4 by 4 the diagonal lies at 0, 5, 10 and 15, whether it is stored by
        // rows or by columns.
        for (std::size_t i = 0; i < 16; ++i) EXPECT_NEAR(product.m[i], i % 5 == 0 ? 1 : 0, 1e-3f) << i;
    }
    // Height 0 makes the determinant 0; the answer is then the identity rather than a division by
    // zero.
    EXPECT_EQ(Mat4::scaling(1, 0).inverse().m, Mat4::identity.m);
    // Looking at the middle of the plane from the front changes nothing but the distance.
    expectNear(Mat4::lookAt({0, 0, 1}, {0, 0, 0}, {0, 1, 0}).transform(Vec2(3, 4)), Vec2(3, 4),
               "from the front");
}

}  // namespace
