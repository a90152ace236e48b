/*
 * Loads small picture files through the texture cache, at once or asynchronously, and checks which
 * texture object comes back, when the callbacks run and what is forgotten. The cache, the search
 * paths and the default pixel format are shared state: the fixture empties the first and sets the
 * second for each test. Asynchronous requests are answered during app.step(), so the tests change
 * files, formats or requests between asking and stepping.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/drawing/TextureCache.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::Texture;
using engine::TextureCache;

namespace {

class TextureCacheTest : public testing::Test {
protected:
    TextureCacheTest() {
        cache->removeAllTextures();
        engine::Files::setSearchPaths({app.dataFolder()});
        savePicture("RG\n", app.dataFolder() + "one.png");
        savePicture("BBB\n", app.dataFolder() + "two.jpg");  // the name says nothing
        // Begins with the PNG signature, so a look at the first bytes is not enough to refuse it.
        app.write("broken.png", "\x89PNG\r\n\x1a\n and then nonsense");
    }
    ~TextureCacheTest() override { engine::Files::setSearchPaths({}); }

    AppBox app;
    TextureCache* cache = TextureCache::getInstance();
};

}  // namespace

TEST_F(TextureCacheTest, KnowsAFileByItsFullPath) {
    Texture* texture = cache->addImage("one.png");
    ASSERT_NE(texture, nullptr);
    EXPECT_EQ(texture->getContentSize(), Size(2, 1));
    // Both spellings lead to the same file and must share one texture.
    EXPECT_EQ(cache->addImage(app.dataFolder() + "one.png"), texture);
    EXPECT_EQ(cache->getTextureForKey("one.png"), texture);
    EXPECT_NE(cache->addImage("two.jpg"), nullptr);
    EXPECT_EQ(cache->addImage("broken.png"), nullptr);
    EXPECT_EQ(cache->addImage("missing.png"), nullptr);
    EXPECT_EQ(cache->addImage(""), nullptr);
    EXPECT_TRUE(AppBox::logged("missing.png"));
}

TEST_F(TextureCacheTest, ReadsAReplacedFileAnewWhileNodesKeepTheOldOne) {
    // Keeps the old texture alive once the cache has let go of it, as a node would.
    RefPtr<Texture> old = cache->addImage("one.png");
    savePicture("RGBW\n", app.dataFolder() + "one.png");
    // The cache does not notice the new file by itself; the key has to be removed before the four
    // pixels are read.
    EXPECT_EQ(cache->addImage("one.png"), old);
    cache->removeTextureForKey("one.png");
    EXPECT_EQ(cache->addImage("one.png")->getPixelsWide(), 4);
    EXPECT_EQ(old->getPixelsWide(), 2);
}

TEST_F(TextureCacheTest, DropsOnlyWhatNobodyShows) {
    RefPtr<engine::Sprite> sprite = engine::Sprite::create("one.png");
    cache->addImage("two.jpg");
    app.step();
    // The sprite still holds the first texture, while the second has no holder but the cache.
    cache->removeUnusedTextures();
    EXPECT_EQ(cache->getTextureForKey("one.png"), sprite->getTexture());
    EXPECT_EQ(cache->getTextureForKey("two.jpg"), nullptr);
}

TEST_F(TextureCacheTest, AnswersEachAsynchronousRequestInOrder) {
    std::vector<std::string> answers;
    // Notes the name with the width in pixels, or 0 where no texture came.
    auto note = [&](const std::string& name) {
        return [&answers, name](Texture* texture) {
            answers.push_back(name + std::to_string(texture ? texture->getPixelsWide() : 0));
        };
    };
    cache->addImageAsync("one.png", note("a"));
    cache->addImageAsync("broken.png", note("b"));
    cache->addImageAsync("two.jpg", [&](Texture*) {
        answers.push_back("c");
        // The first request has loaded this picture by now, so the answer comes inside the call,
        // ahead of "d".
        cache->addImageAsync("one.png", note("cached "));
    });
    cache->addImageAsync("one.png", note("d"));
    EXPECT_TRUE(answers.empty());
    // Overtakes the waiting request for the same file, whose result must not replace this texture
    // in the cache.
    Texture* early = cache->addImage("two.jpg");
    app.step();
    EXPECT_EQ(answers, (std::vector<std::string>{"a2", "b0", "c", "cached 2", "d2"}));
    EXPECT_EQ(cache->getTextureForKey("two.jpg"), early);
}

TEST_F(TextureCacheTest, ForgetsRequestsThatWereTakenBack) {
    int calls = 0;
    auto count = [&](Texture*) { ++calls; };
    cache->addImageAsync("one.png", count);
    cache->addImageAsync("one.png", count);
    cache->addImageAsync("two.jpg", count);
    // Takes back both requests for this file; the one for the other file still gives the single
    // call.
    cache->unbindImageAsync("one.png");
    app.step(3);
    EXPECT_EQ(calls, 1);
    cache->addImageAsync("one.png", count);
    cache->unbindAllImageAsync();
    app.step(3);
    EXPECT_EQ(calls, 1);
}

TEST_F(TextureCacheTest, NeverDeliversWhatADownloadHasReplaced) {
    int width = 0;
    cache->addImageAsync("one.png", [&](Texture* texture) { width = texture->getPixelsWide(); });
    savePicture("RGBW\n", app.dataFolder() + "one.png");
    // The request may have read the old file of 2 pixels already. Removing the key must make it
    // deliver the new one, 4 wide.
    cache->removeTextureForKey("one.png");
    app.step();
    EXPECT_EQ(width, 4);
}

TEST_F(TextureCacheTest, ReportsTheFormatOfTheTimeOfTheRequest) {
    RefPtr<Texture> loaded;
    TextureCache::setDefaultPixelFormat(engine::PixelFormat::RGBA4444);
    cache->addImageAsync("one.png", [&](Texture* texture) { loaded = texture; });
    // Changed before the answer arrives: the waiting request keeps the format it was made with,
    // and later loads take this one.
    TextureCache::setDefaultPixelFormat(engine::PixelFormat::RGBA8888);
    app.step();
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->getPixelFormat(), engine::PixelFormat::RGBA4444);
    EXPECT_EQ(cache->addImage("two.jpg")->getPixelFormat(), engine::PixelFormat::RGBA8888);
}
