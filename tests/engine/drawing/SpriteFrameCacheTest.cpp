/*
 * Writes small pictures and frame lists into the test app's data folder and checks which frame
 * names the cache then answers, with which rectangle and texture. The frame cache, the texture
 * cache and the search paths outlive a single test, so the fixture empties both caches and points
 * the paths at its own folder first, and clears the paths afterwards. The tests add the lists
 * themselves, some of them more than once.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::SpriteFrameCache;

namespace {

class SpriteFrameCacheTest : public testing::Test {
protected:
    SpriteFrameCacheTest() {
        cache->removeSpriteFrames();
        engine::TextureCache::getInstance()->removeAllTextures();
        engine::Files::setSearchPaths({app.dataFolder()});
        savePicture("RGBW\nRGBW\n", app.write("fx/sheet.png", ""));
        // The run starts at 9 and has 5 pictures of 1 by 1 pixel, 3 to a row. "bad.png" has one
        // number where a rectangle needs four.
        app.write(
            "fx/sheet.plist",
            R"({"frames": {"red.png": [0, 0, 1, 2], "bad.png": [1]}, "runs": [["n_%03d.png", 9, 5, 3, 1, 1]]})");
    }
    ~SpriteFrameCacheTest() override { engine::Files::setSearchPaths({}); }

    Rect rectOf(const std::string& name) {
        engine::SpriteFrame* frame = cache->getSpriteFrameByName(name);
        return frame ? frame->getRect() : Rect();
    }

    AppBox app;
    SpriteFrameCache* cache = SpriteFrameCache::getInstance();
};

}  // namespace

TEST_F(SpriteFrameCacheTest, ReadsSingleFramesAndRuns) {
    cache->addSpriteFramesWithFile("fx/sheet.plist");
    EXPECT_EQ(rectOf("red.png"), Rect(0, 0, 1, 2));
    EXPECT_EQ(rectOf("n_009.png"), Rect(0, 0, 1, 1));
    // Counted from 9 this is picture 4, so it stands in column 4 % 3 = 1 and row 4 / 3 = 1.
    EXPECT_EQ(rectOf("n_013.png"), Rect(1, 1, 1, 1));
    EXPECT_EQ(cache->getSpriteFrameByName("n_014.png"), nullptr);
    EXPECT_EQ(cache->getSpriteFrameByName("bad.png"), nullptr);
    EXPECT_TRUE(AppBox::logged("bad.png"));
    EXPECT_EQ(cache->getSpriteFrameByName("red.png")->getTexture()->getPath(),
              app.dataFolder() + "fx/sheet.png");
}

TEST_F(SpriteFrameCacheTest, FindsTheNamedPictureBesideTheListOrOnTheSearchPaths) {
    savePicture("Y\n", app.write("fx/other.pvr.ccz", ""));
    app.write("fx/named.plist", R"({"texture": "other.pvr.ccz", "frames": {"y.png": [0, 0, 1, 1]}})");
    app.write("new/fx/named.plist", R"({"texture": "other.pvr.ccz", "frames": {"z.png": [0, 0, 1, 1]}})");
    cache->addSpriteFramesWithFile("fx/named.plist");
    // The same name now leads to a different list, which must be read although the first one was.
    // The new folder has no picture, so it is found through the second path and must be the same
    // texture.
    engine::Files::setSearchPaths({app.dataFolder() + "new/", app.dataFolder()});
    cache->addSpriteFramesWithFile("fx/named.plist");
    ASSERT_NE(cache->getSpriteFrameByName("y.png"), nullptr);
    ASSERT_NE(cache->getSpriteFrameByName("z.png"), nullptr);
    EXPECT_EQ(cache->getSpriteFrameByName("y.png")->getTexture(),
              cache->getSpriteFrameByName("z.png")->getTexture());
}

TEST_F(SpriteFrameCacheTest, KeepsNamesUntilAnyCopyOfTheirListRemovesThem) {
    cache->addSpriteFramesWithFile("fx/sheet.plist");
    RefPtr<engine::SpriteFrame> first = cache->getSpriteFrameByName("red.png");
    app.write("copy.plist", R"({"texture": "fx/sheet.png", "frames": {"red.png": [3, 0, 1, 1]}})");
    cache->addSpriteFramesWithFile("copy.plist");
    EXPECT_EQ(cache->getSpriteFrameByName("red.png"), first);

    // The names in the list decide, not where a frame came from: "red.png" goes although the sheet
    // brought it, and "n_009.png" stays because the copy does not list it.
    cache->removeSpriteFramesFromFile("copy.plist");
    EXPECT_EQ(cache->getSpriteFrameByName("red.png"), nullptr);
    EXPECT_NE(cache->getSpriteFrameByName("n_009.png"), nullptr);
    // Part of this list is still known; adding it again has to fill the gap.
    cache->addSpriteFramesWithFile("fx/sheet.plist");
    EXPECT_EQ(rectOf("red.png"), Rect(0, 0, 1, 2));
}

TEST_F(SpriteFrameCacheTest, LogsWhatIsMissingAndTriesAgainLater) {
    cache->addSpriteFramesWithFile("later.plist");
    EXPECT_TRUE(AppBox::logged("later.plist"));
    app.write("later.plist", R"({"frames": {"late.png": [0, 0, 1, 1]}})");
    cache->addSpriteFramesWithFile("later.plist");  // its picture is still on its way
    EXPECT_EQ(cache->getSpriteFrameByName("late.png"), nullptr);
    // A list without a "texture" entry takes the picture of its own name, here later.png.
    savePicture("R\n", app.dataFolder() + "later.png");
    cache->addSpriteFramesWithFile("later.plist");
    EXPECT_NE(cache->getSpriteFrameByName("late.png"), nullptr);
    cache->addSpriteFrame(nullptr, "null.png");
    EXPECT_EQ(cache->getSpriteFrameByName("null.png"), nullptr);
}
