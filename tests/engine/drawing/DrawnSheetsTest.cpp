/*
 * Walks through the sheets among the assets and checks their frames against the textures they are
 * cut from. Each sheet is read twice: directly as a value map, which gives the frame names and the
 * "rims" flag, and through the sprite frame cache, which gives the frames under test. Where the
 * flag is set, hasRim() also compares the pixels around each frame.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "tests/support/AppBox.h"

#include <algorithm>
#include <cstring>
#include <filesystem>

namespace fs = std::filesystem;

namespace {

// Whether each pixel of the edge comes once more beyond it, at the corners too.
bool hasRim(engine::Image& image, const Rect& part) {
    // Both ends are inclusive, hence the - 1.
    const int left = static_cast<int>(part.getMinX()), right = static_cast<int>(part.getMaxX()) - 1;
    const int top = static_cast<int>(part.getMinY()), bottom = static_cast<int>(part.getMaxY()) - 1;
    auto pixel = [&image](int x, int y) {
        std::uint32_t value;
        std::memcpy(&value,
                    &image.getData()[(std::size_t(y) * std::size_t(image.getWidth()) + std::size_t(x)) * 4],
                    4);
        return value;
    };
    // Rows and columns beyond the image are left out, so a frame at its border needs no rim on
    // that side.
    for (int y = std::max(0, top - 1); y <= std::min(image.getHeight() - 1, bottom + 1); ++y) {
        for (int x = std::max(0, left - 1); x <= std::min(image.getWidth() - 1, right + 1); ++x) {
            // Clamping finds the nearest pixel of the part. For columns 2 to 3, column 1 must
            // equal column 2 and column 4 must equal column 3; inside the part a pixel is compared
            // with itself.
            if (pixel(x, y) != pixel(std::clamp(x, left, right), std::clamp(y, top, bottom))) return false;
        }
    }
    return true;
}

}  // namespace

// The picture tool writes sheets that this layer reads: all of them, each frame within its texture.
TEST(DrawnSheets, FramesLieWithinTheirTextures) {
    AppBox app;
    auto* cache = engine::SpriteFrameCache::getInstance();
    int sheets = 0;
    for (const auto& entry : fs::recursive_directory_iterator(AppBox::assetsFolder())) {
        if (entry.path().extension() != ".plist") continue;
        const ValueMap content = engine::Files::readValueMap(entry.path().string());
        const Value& frames = engine::lookup(content, "frames");
        // Other property lists lie in the same folders; one without a map of frames is no sheet.
        if (frames.getType() != Value::Type::map) continue;
        ++sheets;
        const bool hasRims = engine::lookup(content, "rims").asBool();
        engine::RefPtr<engine::Image> picture;
        // Empties the cache first, so that a frame of the same name from an earlier sheet cannot
        // stand in for a missing one.
        cache->removeSpriteFrames();
        cache->addSpriteFramesWithFile(entry.path().string());
        for (const auto& frame : frames.asMap()) {
            engine::SpriteFrame* found = cache->getSpriteFrameByName(frame.first);
            ASSERT_NE(found, nullptr) << entry.path() << " " << frame.first;
            ASSERT_NE(found->getTexture(), nullptr) << entry.path();
            const Size size = found->getTexture()->getContentSize();
            EXPECT_LE(found->getRect().getMaxX(), size.width) << entry.path() << " " << frame.first;
            EXPECT_LE(found->getRect().getMaxY(), size.height) << entry.path() << " " << frame.first;
            if (!hasRims) continue;
            // Fetched once per sheet, and just for sheets with rims.
            if (!picture) picture = found->getTexture()->getImage();
            ASSERT_TRUE(picture) << entry.path();
            EXPECT_TRUE(hasRim(*picture, found->getRect())) << entry.path() << " " << frame.first;
        }
    }
    cache->removeSpriteFrames();
    // Without this the test would pass on a folder where no sheet was found.
    EXPECT_GT(sheets, 0);
}
