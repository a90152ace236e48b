/*
 * Pins down the text store that keeps one tab-separated pair per line, the helpers that cut up
 * file names, and the unpacking of zip archives. Tests that touch the disk work in the data folder
 * of their own AppBox. The store is checked from both sides: written by its methods and read as
 * raw bytes, then the other way round.
 */
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/DrelmFileUtils.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/KeyValueText.h"
#include "tests/support/AppBox.h"
#include "tests/support/ZipFile.h"

using Quorvane::DrelmFileUtils;
using Quorvane::File;
using Quorvane::KeyValueText;

TEST(KeyValueText, KeepsOneSortedLineForEachKey) {
    AppBox app;
    std::string path = app.dataFolder() + "urls.txt";
    KeyValueText* text = KeyValueText::create("urls.txt");
    EXPECT_EQ(text->getValue("b"), "");
    text->setValue("b", "2");
    text->setValue("ab", "");
    text->setValue("b", "3");
    EXPECT_EQ(File::read(path), "ab\t\nb\t3\n");
    EXPECT_EQ(text->getValue("b"), "3");
    EXPECT_EQ(text->getValue("ab"), "");

    // The file changes behind the object's back, so the getters must answer from the disk. The
    // first "k" wins, text after a second tab is dropped, and lines without a tab are skipped.
    app.write("urls.txt", "k\tfirst\tmore\nno tab\n\nk\tsecond\nlast\tx");
    EXPECT_EQ(text->getValue("k"), "first");
    EXPECT_EQ(text->getValue("last"), "x");
    EXPECT_EQ(text->getAllData(), (std::map<std::string, std::string>{{"k", "first"}, {"last", "x"}}));
}

TEST(DrelmFileUtils, NamesAndExtensions) {
    EXPECT_EQ(DrelmFileUtils::getFileName("a/b/"), "b");
    EXPECT_EQ(DrelmFileUtils::getExtension("dir.d/file"), "file");
    EXPECT_EQ(DrelmFileUtils::getExtension("file."), "file");
    EXPECT_EQ(DrelmFileUtils::getExtension("x.tar.gz"), "gz");
    EXPECT_TRUE(DrelmFileUtils::isImageFile("photo.JPG"));
    EXPECT_FALSE(DrelmFileUtils::isZipFile("data.ZIP"));
    // The slash that "b/" brings along is not merged with the separator, while the empty part adds
    // nothing.
    EXPECT_EQ(DrelmFileUtils::combinePath({"a", "b/", "", "c/"}), "a/b//c/");
}

TEST(DrelmFileUtils, UnpacksBelowTheFolderOnly) {
    AppBox app;
    std::string zip = app.dataFolder() + "pack.zip", target = app.dataFolder() + "out/";
    writeZip(zip, {{"img/", ""}, {"img/a.txt", "abc"}, {"none/b.txt", "lost"}, {"c.txt", "de"}});
    EXPECT_TRUE(DrelmFileUtils::checkZipFile(zip));
    // "abc", "lost" and "de" make 3 + 4 + 2 = 9; the folder entry counts nothing.
    EXPECT_EQ(DrelmFileUtils::getZipUncompressSize(zip.c_str()), 9u);
    DrelmFileUtils::unzipFileToDir(zip.c_str(), target.c_str());
    EXPECT_EQ(File::read(target + "img/a.txt") + File::read(target + "c.txt"), "abcde");
    // "none/" has no entry of its own in the archive, so no folder is made and its file is left
    // out.
    EXPECT_FALSE(Quorvane::Directory::exists(target + "none"));
    EXPECT_FALSE(File::isExist(zip));

    std::string outside = app.dataFolder() + "outside.txt";
    // Climbing out directly, climbing out through a real folder, an absolute path, and a very long
    // name that would shrink to x.txt in the target.
    std::vector<std::string> names = {"../outside.txt", "img/../../outside.txt", outside,
                                      "./" + std::string(600, '/') + "x.txt"};
    for (const std::string& name : names) {
        writeZip(zip, {{name, "bad"}});
        DrelmFileUtils::unzipFileToDir(zip.c_str(), target.c_str());
        EXPECT_FALSE(File::isExist(outside)) << name;
        EXPECT_FALSE(File::isExist(target + "x.txt")) << name;
    }
}
