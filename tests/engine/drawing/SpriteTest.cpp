/*
 * Checks what sprites and nine-slices take from a path, a texture or a frame, and what is left of
 * them when the picture is missing. The fixture empties the shared texture cache and writes a
 * picture of 4 by 2 pixels, against which the sizes are compared. A subclass that counts calls
 * shows that the ways to initialise a sprite meet in one virtual method.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::NineSlice;
using engine::Sprite;
using engine::SpriteFrame;

namespace {

class SpriteTest : public testing::Test {
protected:
    SpriteTest() {
        engine::TextureCache::getInstance()->removeAllTextures();
        savePicture("RRRR\nGGGG\n", path);
    }

    AppBox app;
    // Its initialiser asks app for the folder, so it must stay declared after app.
    std::string path = app.dataFolder() + "picture.png";
};

}  // namespace

TEST_F(SpriteTest, IsEmptyRatherThanNullWithoutItsPicture) {
    Sprite* sprites[] = {Sprite::create("gone.png"), Sprite::create(""),
                         Sprite::createWithSpriteFrameName("gone"), Sprite::createWithSpriteFrame(nullptr),
                         Sprite::createWithTexture(nullptr)};
    for (Sprite* sprite : sprites) {
        ASSERT_NE(sprite, nullptr);
        EXPECT_EQ(sprite->getTexture(), nullptr);
        EXPECT_EQ(sprite->getContentSize(), Size());
    }
    EXPECT_TRUE(AppBox::logged("gone.png"));
    ASSERT_NE(NineSlice::create("gone.png"), nullptr);
    ASSERT_NE(NineSlice::createWithSpriteFrameName("gone"), nullptr);

    // Where create answers a missing picture with an empty sprite, the init methods report it by
    // returning false.
    RefPtr<Sprite> fresh = RefPtr<Sprite>::adopt(new Sprite);
    EXPECT_FALSE(fresh->initWithFile("gone.png"));
    EXPECT_FALSE(fresh->initWithSpriteFrameName("gone"));
}

TEST_F(SpriteTest, TakesTheSizeOfAPathButNotOfATexture) {
    Sprite* sprite = Sprite::create(path);
    EXPECT_EQ(sprite->getContentSize(), Size(4, 2));
    EXPECT_EQ(sprite->getAnchorPoint(), Vec2(0.5f, 0.5f));
    // This texture is 1 by 1, yet rectangle and size stay as they were. Setting a path, further
    // down, goes back to the whole picture but keeps the blending.
    sprite->setTexture(textureOf("B\n"));
    EXPECT_EQ(sprite->getContentSize(), Size(4, 2));
    sprite->setBlendFunc(engine::BlendFunc::additive);
    sprite->setTextureRect(Rect(1, 0, 2, 1));
    EXPECT_EQ(sprite->getContentSize(), Size(2, 1));
    sprite->setTexture(path);
    EXPECT_EQ(sprite->getContentSize(), Size(4, 2));
    EXPECT_EQ(sprite->getBlendFunc(), engine::BlendFunc::additive);
    sprite->setTexture("gone.png");
    EXPECT_EQ(sprite->getTextureRect(), Rect());
}

TEST_F(SpriteTest, CopiesItsLookThroughFrames) {
    engine::Texture* texture = textureOf("RGB\nRGB\n");
    RefPtr<SpriteFrame> frame =
        SpriteFrame::createWithTexture(texture, Rect(1, 0, 2, 1), true, Vec2(1, 2), Size(6, 8));
    Sprite* original = Sprite::createWithSpriteFrame(frame);
    // The original size counts here, not the 2 by 1 rectangle.
    EXPECT_EQ(original->getContentSize(), Size(6, 8));
    Sprite* copy = Sprite::create();
    copy->setSpriteFrame(original->getSpriteFrame());
    // Neither a null frame nor an unknown name may wipe the look taken just before.
    copy->setSpriteFrame(nullptr);
    copy->setSpriteFrame("unknown");
    RefPtr<SpriteFrame> seen = copy->getSpriteFrame();
    EXPECT_EQ(seen->getTexture(), texture);
    EXPECT_EQ(seen->getRect(), frame->getRect());
    EXPECT_TRUE(seen->isRotated());
    EXPECT_EQ(seen->getOffset(), Vec2(1, 2));
    EXPECT_EQ(seen->getOriginalSize(), Size(6, 8));
}

namespace {

// Counts the calls that reach the initialiser with three arguments. The using line keeps the other
// overloads visible, which the override would otherwise hide.
class TwistedSprite : public Sprite {
public:
    using Sprite::initWithTexture;
    bool initWithTexture(engine::Texture* picture, const Rect& rect, bool rotated) override {
        ++inits;
        return Sprite::initWithTexture(picture, rect, rotated);
    }
    int inits = 0;
};

}  // namespace

TEST_F(SpriteTest, LeadsEveryInitialisationThroughTheSameOperation) {
    RefPtr<SpriteFrame> frame = SpriteFrame::create(path, Rect(0, 0, 1, 1));
    // Takes a new sprite for each way, so that 1 means the override was neither bypassed nor
    // reached twice.
    auto inits = [](auto init) {
        auto sprite = RefPtr<TwistedSprite>::adopt(new TwistedSprite);
        EXPECT_TRUE(init(*sprite));
        return sprite->inits;
    };
    EXPECT_EQ(inits([&](Sprite& s) { return s.init(); }), 1);
    EXPECT_EQ(inits([&](Sprite& s) { return s.initWithFile(path); }), 1);
    EXPECT_EQ(inits([&](Sprite& s) { return s.initWithTexture(frame->getTexture()); }), 1);
    EXPECT_EQ(inits([&](Sprite& s) { return s.initWithSpriteFrame(frame); }), 1);
}

TEST_F(SpriteTest, NineSliceInsetsFollowTheFrameNotTheSize) {
    RefPtr<NineSlice> node = NineSlice::createWithSpriteFrame(
        SpriteFrame::createWithTexture(engine::Texture::create(90, 60), Rect(0, 0, 90, 60)));
    // Insets that nobody set are thirds of the frame: 90 / 3 = 30 and 60 / 3 = 20.
    EXPECT_EQ(node->getCapInsets(), Rect(30, 20, 30, 20));
    // Leaves 90 - 10 - 60 = 20 on the right and 5 at the bottom, 60 - 5 - 50. The preferred size
    // set next must not change them.
    node->setCapInsets(Rect(10, 5, 60, 50));
    node->setPreferredSize(Size(300, 10));
    EXPECT_EQ(node->getInsetLeft(), 10);
    EXPECT_EQ(node->getInsetTop(), 5);
    EXPECT_EQ(node->getInsetRight(), 20);
    EXPECT_EQ(node->getInsetBottom(), 5);
    // A new frame brings its own size and thirds again, so the right inset goes from 20 to 10.
    node->setSpriteFrame(SpriteFrame::createWithTexture(engine::Texture::create(30, 30), Rect(0, 0, 30, 30)));
    EXPECT_EQ(node->getContentSize(), Size(30, 30));
    EXPECT_EQ(node->getInsetLeft(), 10);
    EXPECT_EQ(node->getInsetRight(), 10);
}
