#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <filesystem>

// Layouts and texts lie in their area's folder, but are known without it.
TEST(AssetFoldersTest, LayoutsAndTextsLeaveTheirAreasFolder) {
    EXPECT_TRUE(std::filesystem::exists(AppBox::assetsFolder() + "/View/Common_UI_Dialog.ccbi"));
    EXPECT_TRUE(std::filesystem::exists(AppBox::assetsFolder() + "/localized/en/DialogLayer.plist"));
    EXPECT_FALSE(std::filesystem::exists(AppBox::assetsFolder() + "/View/Dialog"));
}
