/*
 * Checks how nodes map to rectangles on the screen, which points hit them, and that opacity
 * cascading is switched on for a parent and its child.
 */
#include "libs/Quorvane/View/CCNodeUtil.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/widget/ScrollView.h"
#include "tests/support/AppBox.h"

using Quorvane::CCNodeUtil;

TEST(CCNodeUtilTest, RectanglesOnTheScreen) {
    AppBox app;
    Node* parent = Node::create();
    parent->setScale(2);
    parent->setPosition(Vec2(100, 0));
    Node* node = Node::create();
    node->setContentSize(Size(25, 10));
    node->setScaleX(-1);
    parent->addChild(node);
    // Mirrored, the node runs from -25 to 0 in its parent; doubled and moved by 100 that is 50 to
    // 100, so the rectangle keeps a positive width.
    EXPECT_EQ(CCNodeUtil::getNodeRect(node), Rect(50, 0, 50, 20));
    // A corner counts as a hit.
    EXPECT_TRUE(CCNodeUtil::hitTest(node, Vec2(50, 20)));
    EXPECT_FALSE(CCNodeUtil::hitTest(node, Vec2(101, 10)));

    // Only where it is seen, however long its content.
    Node* content = Node::create();
    auto* scroll = engine::ScrollView::create(Size(30, 40), content);
    scroll->setContentSize(Size(30, 4000));
    EXPECT_EQ(CCNodeUtil::getViewRect(scroll), Rect(0, 0, 30, 40));
    EXPECT_TRUE(CCNodeUtil::hitTest(scroll, Vec2(30, 40)));
    // Inside the content, but above the 40 that are seen.
    EXPECT_FALSE(CCNodeUtil::hitTest(scroll, Vec2(10, 41)));

    CCNodeUtil::setCascadeOpacityEnabledRecursive(parent, true);
    EXPECT_TRUE(parent->isCascadeOpacityEnabled());
    EXPECT_TRUE(node->isCascadeOpacityEnabled());
}
