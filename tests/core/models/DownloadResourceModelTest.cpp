/*
 * Checks the stored list of downloadable files: how a listed URL is moved to the current server,
 * which of two resolutions a file is read in, when the list has to be fetched again, and which
 * pictures are removed from disk. The tests fill the tables through insert and
 * insertForHighResolution and read a unit's record back with create(unit). The default resolution
 * is shared static state, so it is set back after each test together with the emptying of the
 * tables.
 */
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/Tables.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "tests/support/Database.h"

#include <filesystem>

namespace {

class DownloadResourceModelTest : public Database {
protected:
    void SetUp() override { ASSERT_TRUE(Tables::createUserTables()); }
    void TearDown() override {
        for (const char* table : {"download_resources", "download_resources_high_resolution",
                                  "download_resource_statuses", "high_resolution_settings"}) {
            db()->deleteForKey(std::string("DELETE FROM ") + table);
        }
        DownloadResourceModel::setUseHighResolutionByDefault(false);
    }

    static DownloadResourceModel* file(const std::string& path, int size) {
        auto* model = DownloadResourceModel::create();
        model->setPath(path);
        model->setUrl("http://files/" + path + "?" + std::to_string(size));
        model->setSize(size);
        return model;
    }
    static void list(int unit, int normalSize, int highSize) {
        // The zeros are fixed, so only units 1 to 9 get a four-digit name.
        std::string path = "Units/Unit000" + std::to_string(unit) + ".png";
        ASSERT_TRUE(DownloadResourceModel::insert({file(path, normalSize)}));
        // A highSize of 0 stands for a unit that is listed in normal resolution only.
        if (!highSize) return;
        ASSERT_TRUE(DownloadResourceModel::insertForHighResolution({file(path, highSize)}));
    }
    static int sizeOf(int unit) { return DownloadResourceModel::create(unit)->getSize(); }
};

// A content server that has moved still has them.
TEST_F(DownloadResourceModelTest, FilesAreFetchedFromTodaysServer) {
    const std::string today = "http://today:2/";
    Quorvane::NetworkManager::setServerAddress(today);
    // The server is replaced, and the path is kept from its known folder on. In the second row
    // that folder is plist/, so images/v2/ is dropped. The last two rows have another images/ or
    // plist/ deeper down, which must not be taken for the start.
    const struct {
        std::string listed, fetched;
    } cases[] = {
        {"http://yesterday:1/images/foreground/a.png", "images/foreground/a.png"},
        {"http://yesterday:1/images/v2/plist/effects/a.plist", "plist/effects/a.plist"},
        {"http://yesterday:1/images/background/images/a.png", "images/background/images/a.png"},
        {today + "images/background/plist/a.png", "images/background/plist/a.png"},
    };
    for (const auto& row : cases) {
        auto* record = file("Units/Unit0001.png", 100);
        record->setUrl(row.listed);
        ASSERT_TRUE(DownloadResourceModel::insert({record}));
        EXPECT_EQ(DownloadResourceModel::create(1)->getUrl(), today + row.fetched) << row.listed;
    }
    Quorvane::NetworkManager::resetForTest();
}

TEST_F(DownloadResourceModelTest, EachFileComesInTheResolutionChosen) {
    list(1, 100, 600);
    list(2, 30, 0);
    EXPECT_EQ(sizeOf(1), 100);
    // Both totals leave out unit 2, which has no high-resolution record: the normal one is 100,
    // not 130.
    EXPECT_EQ(DownloadResourceModel::getHighResolutionDownloadSize(), 600);
    EXPECT_EQ(DownloadResourceModel::getNormalResolutionDownloadSize(), 100);

    DownloadResourceModel::setUseHighResolutionByDefault(true);
    EXPECT_EQ(sizeOf(1), 600);
    EXPECT_EQ(sizeOf(2), 30);

    auto* record = DownloadResourceModel::create(1);
    // A saved choice for one file outweighs the default, so unit 1 is back at 100 while the
    // default is still high.
    record->setUseHighResolution(false);
    record->setDownloaded(true);
    EXPECT_TRUE(record->save());
    EXPECT_EQ(sizeOf(1), 100);
    EXPECT_TRUE(DownloadResourceModel::create(1)->isDownloaded());
    EXPECT_TRUE(DownloadResourceModel::makeUndownloaded({DownloadResourceModel::create(1)->getPath()}));
    EXPECT_FALSE(DownloadResourceModel::create(1)->isDownloaded());

    // The default is already true, so it goes off and on again to make a change. Had the saved
    // choice survived, the size would still be 100.
    DownloadResourceModel::setUseHighResolutionByDefault(false);
    DownloadResourceModel::setUseHighResolutionByDefault(true);
    EXPECT_EQ(sizeOf(1), 600) << "the choice of a single file ends with the default";
}

TEST_F(DownloadResourceModelTest, AListWithoutSizesIsToBeFetchedAgain) {
    EXPECT_FALSE(DownloadResourceModel::needRecover()) << "no list at all";
    list(1, 0, 0);
    EXPECT_TRUE(DownloadResourceModel::needRecover());
    // One file with a size is enough for the list to count as usable.
    list(2, 5, 0);
    EXPECT_FALSE(DownloadResourceModel::needRecover());
    EXPECT_TRUE(DownloadResourceModel::deleteDownloadResourcesData());
    EXPECT_TRUE(DownloadResourceModel::getResources().empty());
}

TEST_F(DownloadResourceModelTest, PicturesOfTheOtherResolutionGo) {
    ASSERT_TRUE(Tables::createCharacters(db()));
    ASSERT_TRUE(db()->exec("INSERT INTO mst.characters (character_id, rare) VALUES (1, 1), (2, 1), (3, 5)"));
    DownloadResourceModel::setUseHighResolutionByDefault(true);
    // Width and height as a picture's file begins with them.
    auto writePicture = [](int unit, int width, int height) {
        std::string head = "\x89PNG\r\n\x1a\n";
        // The length is given because the text starts with zero bytes, which would otherwise end
        // it at once.
        head += std::string("\0\0\0\rIHDR", 8);
        for (int number : {width, height}) {
            // PNG stores numbers with the highest byte first: 352 becomes 00 00 01 60.
            for (int shift : {24, 16, 8, 0}) head += static_cast<char>(number >> shift);
        }
        std::string path = DownloadResourceModel::create(unit)->getPath();
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        ASSERT_TRUE(Quorvane::File::write(path, head));
    };
    // The records have to exist first, since writePicture asks them for the path.
    for (int unit : {1, 2, 3}) list(unit, 1, 2);
    writePicture(1, 120, 180);  // normal
    writePicture(2, 300, 450);  // high
    writePicture(3, 352, 400);  // normal, of a rarer unit
    DownloadResourceModel::removeWrongResolutions();
    auto isThere = [](int unit) {
        return std::filesystem::exists(DownloadResourceModel::create(unit)->getPath());
    };
    // High resolution is the default here, so the normal pictures go. Width alone wouldn't tell:
    // unit 3 with 352 is wider than unit 2 with 300, yet it is removed.
    EXPECT_FALSE(isThere(1));
    EXPECT_TRUE(isThere(2));
    EXPECT_FALSE(isThere(3));
}

}  // namespace
