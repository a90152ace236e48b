/*
 * Checks Files against real files in a temporary folder: how a name is looked up through the
 * search paths and the assets, what a Glance remembers, and how bytes, property lists and zip
 * entries are read. Failures show in the return value, as false or an empty result, and for
 * property lists also in the log, which errorLine reads. The paths are set by static calls, which
 * only the lookup test makes; the other tests name their files in full, apart from one that is
 * meant to be missing.
 */
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "tests/support/TempFolder.h"

#include <zip.h>

using engine::Files;
using engine::Value;
using engine::ValueMap;
using namespace std::string_literals;

namespace {

struct FilesTest : testing::Test {
    TempFolder folder;

    // Clears the log after copying it, so that each check sees only lines logged since the last
    // call. An empty text means that nothing was logged.
    std::string errorLine() {
        auto lines = engine::recentLogLines();
        engine::clearRecentLogLines();
        return lines.empty() ? "" : lines.back();
    }
};

}  // namespace

TEST_F(FilesTest, SearchesTheRootsInOrderAndTheAssetsAtLast) {
    std::string asset = folder.write("assets/a/picture.png", "packaged");
    // A relative assets path goes in first, yet fullPath must still return an absolute one. The
    // result may be spelled differently, hence the comparison through canonical.
    Files::setAssetsPath(std::filesystem::proximate(folder.path() + "assets").string());
    EXPECT_EQ(std::filesystem::canonical(Files::fullPath("a/picture.png")), asset);
    EXPECT_TRUE(Files::isAbsolute(Files::fullPath("a/picture.png")));
    Files::setAssetsPath(folder.path() + "assets");
    EXPECT_EQ(Files::fullPath("a/picture.png"), asset);

    // The list is set without a closing slash and without the assets; getSearchPaths returns it
    // with both added, the assets last.
    Files::setSearchPaths({folder.path() + "mine"});
    EXPECT_EQ(Files::getSearchPaths(),
              (std::vector<std::string>{folder.path() + "mine/", folder.path() + "assets/"}));
    EXPECT_EQ(Files::readText("a/picture.png"), "packaged");
    // Found at once: nothing is remembered.
    std::string own = folder.write("mine/a/picture.png", "mine");
    EXPECT_EQ(Files::fullPath("a/picture.png"), own);
    EXPECT_EQ(Files::readText("a/picture.png"), "mine");
    // With the nearer file gone, the lookup has to fall through to the assets again.
    std::filesystem::remove_all(folder.path() + "mine");
    EXPECT_EQ(Files::fullPath("a/picture.png"), asset);

    // A name that is found nowhere comes back unchanged.
    EXPECT_EQ(Files::fullPath("missing.png"), "missing.png");
    EXPECT_EQ(Files::fullPath("/no/such.png"), "/no/such.png");
    EXPECT_EQ(Files::fullPath(""), "");
    EXPECT_TRUE(Files::exists(asset));
    // "a" is a folder within the assets, so a folder does not count as a file. "A/picture.png"
    // differs only in case and must fail even where the file system ignores case.
    for (const char* name : {"", "a", "/", "missing.png", "/no/such.png", "A/picture.png"}) {
        EXPECT_FALSE(Files::exists(name)) << name;
        EXPECT_EQ(Files::readBytes(name), "") << name;
    }
}

TEST_F(FilesTest, LooksOnceWithinAGlance) {
    const std::string name = folder.path() + "picture.png";
    {
        // Until the outermost Glance ends, the first answer about a name stands. The file written
        // behind the back of Files therefore stays unseen, also after an inner Glance has ended.
        Files::Glance glance;
        EXPECT_FALSE(Files::exists(name));
        folder.write("picture.png", "downloaded by another thread");
        { Files::Glance inner; }
        EXPECT_FALSE(Files::exists(name));
        // A write through Files itself corrects the remembered answer, so the new text can be read
        // at once.
        Files::writeBytes(name, "written here");
        EXPECT_EQ(Files::readText(name), "written here");
        std::filesystem::remove(name);
    }
    EXPECT_FALSE(Files::exists(name));
    folder.write("picture.png", "new");
    EXPECT_EQ(Files::readText(name), "new");
}

TEST_F(FilesTest, ReadsAndWritesEveryByte) {
    std::string bytes = "a\0\r\n\xff"s;
    // Twelve doublings turn 5 bytes into 5 * 4096 = 20480, with a zero byte, line ends and a byte
    // that is invalid in UTF-8 throughout.
    for (int i = 0; i < 12; ++i) bytes += bytes;
    std::string path = folder.path() + "file";
    EXPECT_TRUE(Files::writeBytes(path, bytes));
    EXPECT_EQ(Files::readBytes(path), bytes);
    EXPECT_TRUE(Files::writeBytes(path, "", true));
    EXPECT_EQ(Files::readBytes(path), "");
    // The reader has to go on to the real end instead of relying on the reported size.
    EXPECT_FALSE(Files::readBytes("/proc/self/status").empty());  // a file that claims to be empty

    EXPECT_FALSE(Files::writeBytes(folder.path() + "no/folder/file", "x"));
    std::filesystem::create_directory(folder.path() + "taken");
    EXPECT_FALSE(Files::writeBytes(folder.path() + "taken", "x"));
    auto entries = std::filesystem::directory_iterator(folder.path());
    // The two entries are "file" and "taken": neither failed write may leave anything else in the
    // folder.
    EXPECT_EQ(std::distance(begin(entries), end(entries)), 2) << "an unfinished file was left behind";
}

TEST_F(FilesTest, ReadsPropertyListsAsXmlAndAsJson) {
    const ValueMap expected{{"a", Value(1)}, {"b", Value("c")}};
    // Both files are called .plist, so the content decides how they are read. White space before
    // the XML and a byte order mark before the JSON must not disturb that.
    EXPECT_EQ(Files::readValueMap(folder.write("x.plist",
                                               "\n<dict><key>a</key><integer>1</integer>"
                                               "<key>b</key><string>c</string></dict>")),
              expected);
    EXPECT_EQ(Files::readValueMap(folder.write("j.plist", "\xEF\xBB\xBF {\"a\": 1, \"b\": \"c\"}")),
              expected);

    // The column is one past the last character where a text ends too early: the second line of
    // cut.plist has 12 characters, which gives column 13.
    const struct {
        std::string name, content, error;
    } broken[] = {{"cut.plist", "<dict>\n<key>a</key>", "the text ends too early at line 2, column 13"},
                  {"cut.json", "{\"a\":", "the text ends too early at line 1, column 6"},
                  {"list.json", "[1]", "no dictionary at the top"},
                  {"empty", "", "the text ends too early at line 1, column 1"}};
    for (const auto& row : broken) {
        std::string path = folder.write(row.name, row.content);
        EXPECT_TRUE(Files::readValueMap(path).empty());
        EXPECT_EQ(errorLine(), "files: " + path + ": " + row.error);
    }
    EXPECT_TRUE(Files::readValueMap("missing.plist").empty());
    EXPECT_EQ(errorLine(), "files: missing.plist: there is no such file");
}

TEST_F(FilesTest, ReadsZipEntries) {
    std::string path = folder.path() + "diff.zip";
    std::string content(200000, 'x');
    // The zero byte shows that entries are not cut like C strings. The first entry has 200004
    // bytes; its name is then appended, so "diff_1" has 200009.
    content += "\0end"s;
    zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    for (const char* name : {"first", "diff_1"}) {
        zipOpenNewFileInZip(zip, name, nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, Z_BEST_SPEED);
        zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
        zipCloseFileInZip(zip);
        content += name;
    }
    zipClose(zip, nullptr);
    EXPECT_EQ(Files::readZipEntry(path, "diff_1").size(), 200009u);
    EXPECT_EQ(Files::readZipEntry(path, "Diff_1"), "");
    EXPECT_EQ(Files::readZipEntry(folder.path() + "missing.zip", "diff_1"), "");

    std::string bytes = Files::readBytes(path);
    // Flipped bits must make the whole entry fail instead of giving altered text.
    bytes[60] ^= 0x55;  // inside the first entry's data
    EXPECT_EQ(Files::readZipEntry(folder.write("damaged.zip", bytes), "first"), "");
    // The directory of a zip file stands at its end, so the first 100 bytes alone cannot be opened
    // as an archive.
    EXPECT_EQ(Files::readZipEntry(folder.write("cut.zip", bytes.substr(0, 100)), "first"), "");

    // Some kilobytes that would fill the memory.
    path = folder.path() + "bomb.zip";
    zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
    zipOpenNewFileInZip(zip, "sound", nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, Z_BEST_SPEED);
    // 66 writes of 1 MiB unpack to 69206016 bytes. readZipEntry refuses that much, while
    // unzipEntry returns it in full.
    content.assign(1 << 20, 'x');
    for (int megabytes = 0; megabytes < 66; ++megabytes)
        zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
    zipCloseFileInZip(zip);
    zipClose(zip, nullptr);
    EXPECT_EQ(Files::readZipEntry(path, "sound"), "");
    EXPECT_EQ(Files::unzipEntry(Files::readBytes(path), "sound")->size(), 66u << 20) << "for texts it does";
}
