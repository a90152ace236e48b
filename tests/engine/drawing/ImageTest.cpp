/*
 * Saves small pictures as PNG files, reads them back and compares the letters, then feeds in bytes
 * that are damaged or wrapped and expects a refusal or an unwrapped picture. The helper load()
 * turns a refusal into a null pointer.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Image.h"
#include "tests/engine/drawing/Sketch.h"
#include "tests/support/AppBox.h"

using engine::Image;

namespace {

RefPtr<Image> load(const std::string& bytes) {
    auto image = RefPtr<Image>::adopt(new Image);
    return image->initWithImageData(bytes) ? image : nullptr;
}

}  // namespace

TEST(Image, SurvivesSavingAndReading) {
    AppBox app;
    std::string path = app.dataFolder() + "half.png";
    savePicture("RGBW\n.rgb\n", path);
    auto image = RefPtr<Image>::adopt(new Image);
    ASSERT_TRUE(image->initWithImageFile(path));
    EXPECT_EQ(sketch(*image), "RGBW\n.rgb\n");
    // The sketch does not compare alpha, so it is read directly. The image is four wide, which
    // makes pixel 5 the 'r' in the second row.
    EXPECT_EQ(image->getData()[4 * 5 + 3], 128);  // the alpha too

    ASSERT_TRUE(image->saveToFile(path, false));
    ASSERT_TRUE(image->initWithImageFile(path));
    EXPECT_EQ(sketch(*image), "RGBW\n.rgb\n");
    // Saved without alpha, the pixel keeps its colour but becomes opaque.
    EXPECT_EQ(image->getData()[4 * 5 + 3], 255);

    EXPECT_FALSE(image->saveToFile(app.dataFolder() + "no/such/folder/picture.png"));
}

TEST(Image, RefusesWhatIsNoWholePicture) {
    AppBox app;
    std::string path = app.dataFolder() + "picture.png";
    savePicture("RGBW\nWWWW\n", path);
    std::string good = engine::Files::readBytes(path);
    // Shows that the undamaged bytes load, so the refusals below come from the damage.
    ASSERT_TRUE(load(good));
    std::string flipped = good;
    // Inverts the eight bits of one byte in the middle; the length and the start of the file stay
    // as they were.
    flipped[good.size() / 2] = static_cast<char>(~flipped[good.size() / 2]);
    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""},
        {"text", "not a picture"},
        {"signature only", good.substr(0, 8)},
        {"cut off", good.substr(0, good.size() / 2)},
        {"damaged", flipped},
    };
    for (const auto& [name, bytes] : cases) EXPECT_FALSE(load(bytes)) << name;
}

TEST(Image, TakesPicturesOutOfAnApplicationsOwnWrapper) {
    AppBox app;
    std::string path = app.dataFolder() + "picture.png";
    savePicture("RG\n", path);
    std::string wrapped = "WRAP" + engine::Files::readBytes(path);
    EXPECT_FALSE(load(wrapped));
    Image::setUnwrapper(
        [](const std::string& bytes) { return bytes.compare(0, 4, "WRAP") == 0 ? bytes.substr(4) : ""; });
    RefPtr<Image> image = load(wrapped);
    // This text carries the prefix too, so it is unwrapped, and what remains is still no picture.
    bool textLoads = load("WRAPPER without a picture") != nullptr;
    // Taken out before the assertions, because a failed ASSERT leaves the function and the
    // unwrapper would stay set for later tests.
    Image::setUnwrapper(nullptr);
    ASSERT_TRUE(image);
    EXPECT_EQ(sketch(*image), "RG\n");
    EXPECT_FALSE(textLoads);
}
