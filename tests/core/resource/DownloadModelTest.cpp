/*
 * Checks the bookkeeping of downloads without a network: files and their list, measured speed, and
 * the callbacks that put received bytes on the disk. A list keeps totals that follow its files,
 * even when a size changes after the file was added. Received blocks go to a part file, and a
 * block that can't be stored ends the transfer through the returned count.
 */
#include "libs/Quorvane/Resource/Download/IDownloader.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Storage/File.h"
#include "tests/support/AppBox.h"
#include "tests/support/ErrorReports.h"

using Quorvane::DownloadFileModel;
using Quorvane::DownloadModel;
using Quorvane::File;
using Quorvane::Download::IDownloader;
using testing::ElementsAre;

namespace {

RefPtr<DownloadFileModel> file(const std::string& path, double size = 0) {
    return RefPtr<DownloadFileModel>::adopt(
        new DownloadFileModel("http://localhost/" + path, path, "", size));
}

// Calls the callback as a transfer would, with one-byte items. The result is the number of bytes
// taken, and a smaller number than offered means failure.
std::size_t write(DownloadFileModel* file, std::string bytes) {
    return IDownloader::write(bytes.data(), 1, bytes.size(), file);
}

}  // namespace

TEST(DownloadModelTest, AddressesAreEncodedOnce) {
    // The space, the tab and the bytes outside ASCII are escaped. The %20 that is already there
    // stays, and so do the signs that divide the address.
    DownloadFileModel model("http://a/b c%20d/\xE3\x81\x82\t?x=1&y#z", "", "", 0);
    EXPECT_EQ(model.getSanitizedUrl(), "http://a/b%20c%20d/%e3%81%82%09?x=1&y#z");
}

TEST(DownloadModelTest, TheTotalsFollowTheFiles) {
    auto list = RefPtr<DownloadModel>::adopt(new DownloadModel);
    // The last two have the same address and path, so the later one takes the place of the
    // earlier, whose size no longer counts.
    auto a = file("a", 1000), replaced = file("B", 7), b = file("B", 500);
    for (DownloadFileModel* each : {a.get(), replaced.get(), b.get()}) list->addDownloadFileList(each);
    EXPECT_EQ(list->getDownloadTargetCount(), 2u);
    EXPECT_THAT(list->getDownloadFileList(), ElementsAre(b, a));

    a->setFileSize(1500.7);  // before anybody has asked for the sum
    a->setFileSize(0.5);     // no size at all
    replaced->setFileSize(9);
    // 1500.7 and 500 make 2000 whole bytes. The 0.5 was ignored, and the 9 belongs to a file that
    // is no longer in the list.
    EXPECT_EQ(list->getAllDownloadSize(), 2000u);
    b->setCurrentDownloadSize(300);
    b->reset();
    a->setCurrentDownloadSize(100);
    EXPECT_EQ(list->getAllCurrentDownloadSize(), 100u);

    list.reset();
    a->setFileSize(3000);  // whoever still holds a file may go on using it
}

TEST(DownloadModelTest, TheSpeedIsThatOfTheLastThreeSeconds) {
    DownloadModel list;
    EXPECT_EQ(list.getDownloadAverageBytesFromHistory(), -1);
    EXPECT_EQ(list.getDisplayDownloadAverageBytesFromHistory(), "");
    // Adds 1.125 seconds, just enough to close one sample for each call.
    auto pass = [&](int bytes) {
        list.updateCurrentDownloadSize(bytes);
        list.addElapsedTime(0.5);
        list.addElapsedTime(0.625);
    };
    list.addElapsedTime(1);
    EXPECT_EQ(list.getDownloadAverageBytesFromHistory(), -1);  // a sample takes more than a second
    for (int bytes : {100, 4000, 2000, 0}) pass(bytes);
    // Only the last three samples count: (4000 + 2000 + 0) / 3 = 2000. The 100 has dropped out.
    EXPECT_EQ(list.getDownloadAverageBytesFromHistory(), 2000);
    EXPECT_EQ(list.getDisplayDownloadAverageBytesFromHistory(), "2.00 KB/sec");

    // With the 0 passed above these make 59 empty samples. The 60th ends the countdown, and a
    // finished file starts it again.
    for (int i = 0; i < 58; ++i) pass(0);
    EXPECT_FALSE(list.isZeroDownloadCountDownOver());
    pass(0);
    EXPECT_TRUE(list.isZeroDownloadCountDownOver());
    list.addDownloadedFile();
    EXPECT_FALSE(list.isZeroDownloadCountDownOver());
}

TEST(DownloadModelTest, SpeedsAreShownInTheUnitThatFits) {
    // Units go in steps of 1000 and end at TB. Leaving out the unit doesn't stop the scaling, so
    // 1536 becomes 1.54. A speed of -1 means not measured and gives no text.
    struct {
        double speed;
        bool withUnit;
        const char* text;
    } cases[] = {{-1, true, ""},
                 {0, true, "0.00 B/sec"},
                 {999, true, "999.00 B/sec"},
                 {1000, true, "1.00 KB/sec"},
                 {1536, false, "1.54/sec"},
                 {2500000, true, "2.50 MB/sec"},
                 {3e15, true, "3000.00 TB/sec"}};
    for (const auto& each : cases) {
        EXPECT_EQ(DownloadModel::getAverageSpeedToString(each.speed, "/sec", each.withUnit), each.text);
    }
}

TEST(DownloadWriteTest, BlocksBecomeAFileBesideTheFinalOne) {
    AppBox app;
    auto part = file(app.dataFolder() + "images/Units/new.png", 5);
    EXPECT_EQ(write(part, "abc"), 3u);
    EXPECT_EQ(write(part, "defg"), 4u);
    EXPECT_EQ(write(part, ""), 0u);
    EXPECT_EQ(File::read(part->getPartPath()), "abcdefg");
    EXPECT_FALSE(File::isExist(part->getPath()));
    // Seven bytes came where five were listed, so the size grows with what was received.
    EXPECT_EQ(part->getFileSize(), 7);

    // The server begins again.
    IDownloader::progress(part, 0, 0, 0, 0);
    IDownloader::progress(part, 0, 5, 0, 0);  // no length is known yet
    EXPECT_EQ(part->getCurrentDownloadSize(), 5);
    IDownloader::progress(part, 1000, 7, 0, 0);
    // The count falls from 7 back to 0, which means a new start. The old part has to go, or the
    // new bytes would be added behind it.
    IDownloader::progress(part, 1000, 0, 0, 0);
    EXPECT_FALSE(File::isExist(part->getPartPath()));
    EXPECT_EQ(part->getFileSize(), 1000);
}

TEST(DownloadWriteTest, WhatCannotBeWrittenFailsTheTransfer) {
    AppBox app;
    ErrorReports reports;
    // On Linux /dev/full can be opened, but every write to it fails for lack of space. An empty
    // suffix makes the part path the path itself.
    auto full = file("/dev/full");
    full->prepare("");
    EXPECT_EQ(write(full, "abc"), 0u);
    EXPECT_THAT(reports.take(), ElementsAre("fwrite [No space left on device]"));
    // A folder can't be opened as a file, so this fails before any byte is written.
    auto folder = file(app.dataFolder());
    folder->prepare("");
    EXPECT_EQ(write(folder, "abc"), 0u);
    EXPECT_THAT(reports.take(), ElementsAre(testing::HasSubstr("file write error.")));
}
