#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "tests/support/AppBox.h"

#include <filesystem>

namespace fs = std::filesystem;

// The picture tool writes sheets that this layer reads: all of them, each frame within its texture.
TEST(DrawnSheets, FramesLieWithinTheirTextures) {
    AppBox app;
    auto* cache = engine::SpriteFrameCache::getInstance();
    int sheets = 0;
    for (const auto& entry : fs::recursive_directory_iterator(AppBox::assetsFolder())) {
        if (entry.path().extension() != ".plist") continue;
        const ValueMap content = engine::Files::readValueMap(entry.path().string());
        const Value& frames = engine::lookup(content, "frames");
        if (frames.getType() != Value::Type::map) continue;
        ++sheets;
        cache->removeSpriteFrames();
        cache->addSpriteFramesWithFile(entry.path().string());
        for (const auto& frame : frames.asMap()) {
            engine::SpriteFrame* found = cache->getSpriteFrameByName(frame.first);
            ASSERT_NE(found, nullptr) << entry.path() << " " << frame.first;
            ASSERT_NE(found->getTexture(), nullptr) << entry.path();
            const Size size = found->getTexture()->getContentSize();
            EXPECT_LE(found->getRect().getMaxX(), size.width) << entry.path() << " " << frame.first;
            EXPECT_LE(found->getRect().getMaxY(), size.height) << entry.path() << " " << frame.first;
        }
    }
    cache->removeSpriteFrames();
    EXPECT_GT(sheets, 0);
}
