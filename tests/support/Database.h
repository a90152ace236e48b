#pragma once

#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "tests/support/AppBox.h"

#include <filesystem>
#include <memory>

// A test with the three open, empty databases. Opening them takes a quarter of a second, so the tests of a
// suite share them: each drops its own tables or begins by clearing them.
//
//     class FolderTest : public Database {};
//     TEST_F(FolderTest, ...) { db()->exec(...); }
class Database : public testing::Test {
protected:
    static void SetUpTestSuite() {
        app = std::make_unique<AppBox>();
        ASSERT_TRUE(db()->reopen());
    }
    static void TearDownTestSuite() {
        db()->close();
        app.reset();
    }
    // The build's master data in place of the empty file. For SetUpTestSuite.
    static void useSampleMasters(const std::string& language = "en") {
        std::string path = Quorvane::SQLiteManager::getMasterDataPath();
        db()->close();
        Quorvane::File::copy(buildFolder() + "masterdata/talvek_mst_" + language + ".db", path);
        ASSERT_TRUE(db()->reopen());
    }
    static std::string buildFolder() {
        return std::filesystem::path(AppBox::assetsFolder()).parent_path() / "";
    }

    static Quorvane::SQLiteManager* db() { return Quorvane::SQLiteManager::getInstance(); }

    static inline std::unique_ptr<AppBox> app;
};
