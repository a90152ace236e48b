/*
 * Draws nodes into small render textures and compares the pixels read back with letters. The cases
 * cover orientation, transforms, blending, clipping and gapless filling. Most go through drawn(),
 * which runs begin(), visit(), end() and newImage() in that order and does not clear, so a second
 * call on the same picture paints over the first.
 */
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/TextureCache.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::RenderTexture;
using engine::Sprite;

// All of this runs without a display: pixels that decide what a touch hits must be there in every run.

namespace {

std::string drawn(RenderTexture* picture, Node* node, bool flip = true) {
    picture->begin();
    node->visit();
    picture->end();
    return sketch(*picture->newImage(flip));
}

}  // namespace

TEST(RenderTexture, ReadsBackWhatWasDrawnUpright) {
    AppBox app;
    std::string path = app.dataFolder() + "mask.png";
    savePicture("RG\nB.\n", path);
    Sprite* mask = Sprite::create(path);
    mask->setPosition(1, 1);
    RenderTexture* picture = RenderTexture::create(3, 3);
    // The 2 by 2 mask is centred at (1, 1) and fills the lower left of the 3 by 3 picture, which
    // leaves the top row and the right column empty.
    EXPECT_EQ(drawn(picture, mask), "...\nRG.\nB..\n");
    EXPECT_EQ(sketch(*picture->newImage(false)), "B..\nRG.\n...\n");
    // Alpha of the top left pixel, then of the first pixel in the second row: an empty one and the
    // opaque R.
    EXPECT_EQ(picture->newImage()->getData()[3], 0);
    EXPECT_EQ(picture->newImage()->getData()[4 * 3 + 3], 255);

    // Nothing clears it but a clear.
    mask->setPosition(2, 2);
    // The mask now covers the upper right. Its B replaces the old G in the middle, while the old R
    // and the old B stay. Its own transparent corner leaves what lies under it alone.
    EXPECT_EQ(drawn(picture, mask), ".RG\nRB.\nB..\n");
    picture->beginWithClear(0, 0, 1, 1);
    picture->end();
    EXPECT_EQ(sketch(*picture->newImage()), "BBB\nBBB\nBBB\n");
    // A picture without area is refused with a null pointer.
    EXPECT_EQ(RenderTexture::create(0, 5), nullptr);
}

TEST(RenderTexture, DrawsANodeUnderItsOwnTransformOnly) {
    AppBox app;
    Node* parent = Node::create();
    parent->setPosition(100, 100);
    parent->setScale(7);
    Sprite* red = box(engine::Color3B::red, Rect(1, 0, 1, 1));
    red->setScale(2, 1);
    parent->addChild(red);
    red->addChild(box(engine::Color3B::green, Rect(0, 1, 1, 1)));
    // Starting the visit at `red` leaves out the parent's offset of 100 and its scale. The
    // position and scale of `red` count and pass on to its child, so both are two pixels wide from
    // column 1.
    EXPECT_EQ(drawn(RenderTexture::create(4, 3), red), "....\n.GG.\n.RR.\n");
}

TEST(RenderTexture, SoftwareCanvasCases) {
    AppBox app;
    Sprite* flipped = Sprite::createWithTexture(textureOf("RG\nBW\n"));
    flipped->setAnchorPoint({});
    flipped->setFlippedX(true);

    Sprite* turned = Sprite::createWithTexture(textureOf("RG\nBW\n"));
    turned->setPosition(1, 1);
    turned->setRotation(90);

    // Stored clockwise: what is shown as RG above BW lies as BR above WG.
    Sprite* stored = Sprite::createWithTexture(textureOf("...\n.BR\n.WG\n"), Rect(1, 1, 2, 2), true);
    stored->setAnchorPoint({});

    Sprite* half = box(engine::Color3B::red, Rect(0, 0, 2, 2));
    half->setOpacity(128);

    Node* glow = box(engine::Color3B::red, Rect(0, 0, 2, 2));
    // Covers just the left column, so the right one shows the red unchanged beside the yellow sum.
    Sprite* added = box(engine::Color3B::green, Rect(0, 0, 1, 2));
    added->setBlendFunc(engine::BlendFunc::additive);
    glow->addChild(added);

    // Reaches far beyond the picture of 2 by 2; within it, one pixel at the lower right stays
    // open.
    engine::ClippingRectangleNode* clip = engine::ClippingRectangleNode::create(Rect(1, 0, 5, 1));
    clip->addChild(box(engine::Color3B::blue, Rect(0, 0, 2, 2)));

    Sprite* mirrored = Sprite::createWithTexture(textureOf("RG\nBW\n"));
    mirrored->setAnchorPoint({});
    // A scale of -1 makes the sprite hang down from its anchor, so it has to sit at the top edge
    // to fill the picture.
    mirrored->setPosition(0, 2);
    mirrored->setScale(1, -1);

    struct Case {
        const char* name;
        Node* node;
        const char* expected;
    };
    const Case cases[] = {
        {"flipped", flipped, "GR\nWB\n"},         {"turned clockwise", turned, "BR\nWG\n"},
        {"stored clockwise", stored, "RG\nBW\n"}, {"half transparent", half, "rr\nrr\n"},
        {"additive", glow, "YR\nYR\n"},           {"clipped", clip, "..\n.B\n"},
        {"scaled by -1", mirrored, "BW\nRG\n"},
    };
    for (const Case& c : cases) EXPECT_EQ(drawn(RenderTexture::create(2, 2), c.node), c.expected) << c.name;
}

// Two triangles meet on the diagonal: no pixel may be missed or painted twice, or a mask gets holes.
TEST(RenderTexture, SoftwareCanvasHasNoSeams) {
    AppBox app;
    for (int size = 1; size <= 60; ++size) {
        Sprite* square =
            box(engine::Color3B::red, Rect(0, 0, static_cast<float>(size), static_cast<float>(size)));
        // Half transparent so that mistakes show: a pixel painted twice would reach about 128 +
        // 128 * 127 / 255 = 192 and read '?', a missed one '.'. An opaque square would hide the
        // double painting.
        square->setOpacity(128);
        square->setAnchorPoint({0.5f, 0.5f});
        // The anchor is in the middle, so half the size puts the corners on whole pixels. For size
        // 1 the centre is 0.5 and the square runs from 0 to 1.
        square->setPosition(Vec2(square->getContentSize()) / 2);
        std::string row = std::string(std::size_t(size), 'r') + "\n", expected;
        for (int i = 0; i < size; ++i) expected += row;
        ASSERT_EQ(drawn(RenderTexture::create(size, size), square), expected) << size;
    }
}

TEST(RenderTexture, IsUpsideDownForOthersAndUprightAsANode) {
    AppBox app;
    Sprite* source = Sprite::createWithTexture(textureOf("RG\nBW\n"));
    source->setPosition(1, 1);
    RenderTexture* first = RenderTexture::create(2, 2);
    drawn(first, source);

    Sprite* plain = Sprite::createWithTexture(first->getSprite()->getTexture());
    plain->setPosition(1, 1);
    EXPECT_EQ(drawn(RenderTexture::create(2, 2), plain), "BW\nRG\n");
    // Whoever uses the texture in a sprite of their own has to turn it upright like this.
    plain->setFlippedY(true);
    EXPECT_EQ(drawn(RenderTexture::create(2, 2), plain), "RG\nBW\n");

    first->setPosition(1, 1);
    RenderTexture* second = RenderTexture::create(2, 2);
    EXPECT_EQ(drawn(second, first), "RG\nBW\n");
    // A copy of what it was then, whatever happens to it afterwards.
    first->beginWithClear(0, 0, 0, 0);
    first->end();
    EXPECT_EQ(sketch(*second->newImage()), "RG\nBW\n");
}
