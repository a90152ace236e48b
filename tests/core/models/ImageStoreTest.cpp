/*
 * Checks how ImageStore turns ids and file names into paths. Downloads lie below images/ in the
 * caches folder, while placeholders and egg icons have short packaged paths. The first test
 * compares names without writing a file; the second writes one, to show that the lookup depends on
 * what is on disk.
 */
#include "Classes/models/Resource/ImageStore.h"
#include "platform/engine/base/Files.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(ImageStoreTest, NamesWhereEverythingLies) {
    AppBox app;
    const std::string images = engine::Files::cachesPath() + "images/";
    // Unit, background and music ids are padded to four digits, so 7 becomes 0007 and 12345 stays
    // whole, but skin ids are not padded. An empty picture name gives a placeholder, while an
    // empty sound or LWF path stays empty. Egg colours 21 and -1 both end at the white egg.
    const struct {
        std::string path, expected;
    } cases[] = {
        {ImageStore::getUnitImagePath(12345)[0], images + "Units/Unit12345.png"},
        {ImageStore::getUnitThumbImagePath(7), images + "Units/UnitThumb0007.png"},
        {ImageStore::getUnitCutinImagePath(7), images + "Units/UnitCutin0007.png"},
        {ImageStore::getSkinImagePath(7), images + "Units/UnitSkin7.png"},
        {ImageStore::getSkinThumbImagePath(7), images + "Units/UnitSkinThumb7.png"},
        {ImageStore::getSkinCutinImagePath(7), images + "Units/UnitSkinCutin7.png"},
        {ImageStore::getBackgroundImagePath(3), images + "Background/Background0003.png"},
        {ImageStore::getBackgroundImagePath("sky.png"), images + "Background/sky.png"},
        {ImageStore::getBackgroundImagePath(""), "00_common/noimage_bg.png"},
        {ImageStore::getImagePath("banner.png"), images + "Others/banner.png"},
        {ImageStore::getImagePath(""), "00_common/noimage.png"},
        {ImageStore::getNormalBattleBgmPath(2), images + "BGM/BattleNormal0002.cks"},
        {ImageStore::getBossBattleBgmPath(2), images + "BGM/BattleBoss0002.cks"},
        {ImageStore::getBossLastBattleBgmPath(2), images + "BGM/BattleBossLast0002.cks"},
        {ImageStore::getSoundEffectPath("cloud.ckb"), images + "BGM/cloud.ckb"},
        {ImageStore::getSoundEffectPath(""), ""},
        {ImageStore::getLwfPath("a/a.lwf"), images + "a/a.lwf"},
        {ImageStore::getLwfPath(""), ""},
        {ImageStore::getLwfImagePath(""), "00_common/noimage.png"},
        {ImageStore::getLwfImageFolderPath(), images},
        {ImageStore::getEggImage(EggColor(8)), "00_common/ico_egg_rainbow.png"},
        {ImageStore::getEggImage(EggColor(20)), "00_common/ico_itemdrop_rainbow.png"},
        {ImageStore::getEggImage(EggColor(21)), "00_common/ico_Egg_white.png"},
        {ImageStore::getEggImage(EggColor(-1)), "00_common/ico_Egg_white.png"},
    };
    for (const auto& row : cases) EXPECT_EQ(row.path, row.expected);

    // 1566 and 1567 lie on either side of a limit: the first has one picture, the second 16
    // frames, the last of which carries its index 15 as a suffix.
    EXPECT_EQ(ImageStore::getUnitImagePath(1566).size(), 1u);
    std::vector<std::string> animated = ImageStore::getUnitImagePath(1567);
    ASSERT_EQ(animated.size(), 16u);
    EXPECT_EQ(animated[15], images + "Units/Unit1567_15.png");
}

TEST(ImageStoreTest, TheDownloadedCopyComesFirst) {
    AppBox app;
    app.write("images/Units/Unit0001.png", "x");
    // The leading a/b/ doesn't matter: the downloaded file is found by the rest of the path.
    EXPECT_EQ(ImageStore::getFilePathWithCheckDownloaded("a/b/Units/Unit0001.png"),
              engine::Files::cachesPath() + "images/Units/Unit0001.png");
    EXPECT_EQ(ImageStore::getFilePathWithCheckDownloaded("SettingFonts.plist"), "SettingFonts.plist")
        << "packaged";
    EXPECT_EQ(ImageStore::getFilePathWithCheckDownloaded("nowhere.png"), "00_common/noimage.png");
    // This variant returns an empty path instead of the placeholder, so a caller can tell that the
    // file wasn't found.
    EXPECT_EQ(ImageStore::getParticularFilePathWithCheckDownloaded("nowhere.png"), "");
}
