/*
 * Checks the path helpers, which work on the text of a path, and the directory and file functions,
 * which work on the disk. Disk tests build their files in an AppBox and compare full paths or
 * exact bytes. The edge cases matter most here: empty paths, trailing slashes, missing files, zero
 * bytes and copies that would land inside their own source.
 */
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "tests/support/AppBox.h"

using Quorvane::Directory;
using Quorvane::File;
using Quorvane::Path;

TEST(Path, PartsOfAPath) {
    // One slash is enough where "a/" meets "/b", but both slashes of "//b" survive. An empty part
    // in the middle is skipped, while an empty first part still gets a separator after it.
    EXPECT_EQ(Path::combine("a/", "/b"), "a/b");
    EXPECT_EQ(Path::combine("a", "//b", "", "c"), "a//b/c");
    EXPECT_EQ(Path::combine("", "b"), "/b");

    // The count says how many parents stay in front of the file name, and too large a count gives
    // the whole path. In "/x/y.png" the root counts as a parent, so it takes 2 to get the leading
    // slash back.
    struct {
        const char* path;
        int count;
        const char* expected;
    } withParents[] = {
        {"a/b/c/d.png", 1, "c/d.png"}, {"a/b/c/d.png", 5, "a/b/c/d.png"},
        {"/x/y.png", 1, "x/y.png"},    {"/x/y.png", 2, "/x/y.png"},
        {"d.png", 1, "d.png"},         {"a/b/", 0, ""},
    };
    for (const auto& row : withParents) {
        EXPECT_EQ(Path::getFilenameWithParentDirectory(row.path, row.count), row.expected) << row.path;
    }
    // A trailing slash does not count as a level: "a/b/" gives "a", not "a/b".
    struct {
        const char* path;
        const char* expected;
    } directories[] = {{"a/b/c.png", "a/b"}, {"a/b/", "a"}, {"/c.png", "/"}, {"c.png", ""}, {"", ""}};
    for (const auto& row : directories) EXPECT_EQ(Path::getDirectoryPath(row.path), row.expected) << row.path;

    // The last dot of the whole path decides, even one in a folder name, and the dot belongs to
    // the result.
    EXPECT_EQ(Path::getExtension("a.b/c"), ".b/c");
    EXPECT_EQ(Path::getExtension("README"), "");
    // Only the leading "/src" is cut off; the same name further down stays.
    EXPECT_EQ(Path::getRelativePath("/src", "/src/x/src/y"), "/x/src/y");
    EXPECT_EQ(Path::getRelativePath("/src", "/other"), "");
}

TEST(Directory, CopiesATreeButNeverIntoItself) {
    AppBox app;
    std::string folder = app.dataFolder();
    app.write("src/a.txt", "a");
    app.write("src/deep/er/b.txt", "b");

    // The source folder itself is put below the destination, hence dst/src and not dst/a.txt.
    Directory::copy(folder + "src", folder + "dst");
    EXPECT_EQ(File::read(folder + "dst/src/a.txt"), "a");
    EXPECT_EQ(File::read(folder + "dst/src/deep/er/b.txt"), "b");

    // A copy into its own source would keep meeting the files it has just made. The "./" in the
    // second target must not hide that it lies inside src.
    Directory::copy(folder + "src", folder + "src/deep");
    Directory::copyFiles(folder + "src", folder + "src/./new");
    EXPECT_FALSE(Directory::exists(folder + "src/deep/src"));
    EXPECT_FALSE(Directory::exists(folder + "src/new"));

    // Only direct children are listed, so b.txt two levels down is absent.
    EXPECT_EQ(Directory::getFiles(folder + "src"), std::vector<std::string>{folder + "src/a.txt"});
    EXPECT_EQ(Directory::getDirectories(folder + "src/"), std::vector<std::string>{folder + "src/deep"});
    EXPECT_EQ(Path::getDirectoryName(folder + "src/deep/"), "deep");
    EXPECT_EQ(Path::getDirectoryName(folder + "src/deep/er/b.txt"), "er");
    EXPECT_EQ(Path::getFilenameWithoutExtension(folder + "src/a.txt"), "a");
}

TEST(Directory, TheEmptyPathIsTheCurrentDirectoryAndHoldsNothing) {
    AppBox app;
    EXPECT_TRUE(Directory::exists(""));
    EXPECT_FALSE(Directory::setDoNotBackupAttr(""));
    EXPECT_FALSE(Directory::setDoNotBackupAttr(app.dataFolder() + "missing"));
    EXPECT_TRUE(Directory::setDoNotBackupAttr(app.dataFolder()));
    EXPECT_TRUE(Directory::getFilesIn("").empty());

    app.write("list/diff_1.zip", "");
    app.write("list/notes.txt", "");
    EXPECT_EQ(Directory::getFilesIn(app.dataFolder() + "list", ".zip"),
              std::vector<std::string>{app.dataFolder() + "list/diff_1.zip"});
}

TEST(File, ReadsWhatWasWritten) {
    AppBox app;
    std::string path = app.dataFolder() + "file";
    // The length is given because the text holds a zero byte, at which the constructor would
    // otherwise stop.
    std::string bytes("a\0b\r\n\n", 6);
    EXPECT_EQ(File::sizeOf(path), -1);
    EXPECT_TRUE(File::write(path, bytes));
    EXPECT_EQ(File::read(path), bytes);
    EXPECT_EQ(File::readFromCache("file"), bytes);
    // Lines end at "\n" alone, so "\r" stays in the text, and the final break opens no further
    // line.
    EXPECT_EQ(File::readAllLine(path), (std::vector<std::string>{std::string("a\0b\r", 4), ""}));
    EXPECT_TRUE(File::writeAllLine(path, {"a", "", "b"}));
    EXPECT_EQ(File::read(path), "a\n\nb");
    EXPECT_EQ(File::readAllLine(path), (std::vector<std::string>{"a", "", "b"}));
    EXPECT_FALSE(File::writeAllText(app.dataFolder() + "missing/file", "text"));

    EXPECT_TRUE(File::write(path, "hello"));
    // The MD5 of "hello", accepted in capitals too; the next line differs in the last digit only.
    EXPECT_TRUE(File::hashCheck(path, "5D41402ABC4B2A76B9719D911017C592"));
    EXPECT_FALSE(File::hashCheck(path, "5d41402abc4b2a76b9719d911017c593"));
    EXPECT_FALSE(File::hashCheck(path, ""));
    // This is the MD5 of no bytes at all: a missing file must not pass for an empty one.
    EXPECT_FALSE(File::hashCheck(path + "x", "d41d8cd98f00b204e9800998ecf8427e"));
    // Creating a file that exists empties it, here from 5 bytes to 0.
    File::create(path);
    EXPECT_EQ(File::sizeOf(path), 0);
}
