/*
 * Checks SettingsStore through its file, settings.json in a temporary folder. Setters change the
 * values in memory, flush or flushIfChanged writes them, and reload makes the following getters
 * read from disk. The store is static and shared by the tests, so the fixture reloads it before
 * and after each one.
 */
#include "platform/engine/base/SettingsStore.h"
#include "tests/support/TempFolder.h"

#include <thread>

using engine::Files;
using engine::SettingsStore;

namespace {

struct SettingsStoreTest : testing::Test {
    TempFolder folder;
    std::string file = folder.path() + "settings.json";

    SettingsStoreTest() { SettingsStore::reload(); }
    // The body runs before the folder member is destroyed, so the store reloads while the folder
    // still exists.
    ~SettingsStoreTest() override { SettingsStore::reload(); }
};

}  // namespace

TEST_F(SettingsStoreTest, KeepsEveryTypeOnDisk) {
    SettingsStore::setBool("off", false);
    SettingsStore::setInt("limit", 2147483647);
    SettingsStore::setFloat("volume", 0.7f);
    SettingsStore::setString("name", "\"\u3042\"\n");
    SettingsStore::setString("empty", "");
    SettingsStore::setInt("gone", 1);
    SettingsStore::remove("gone");
    SettingsStore::flush();
    // Without this the getters would answer from memory and prove nothing about the file.
    SettingsStore::reload();
    EXPECT_FALSE(SettingsStore::getBool("off", true));
    EXPECT_EQ(SettingsStore::getInt("limit"), 2147483647);
    EXPECT_EQ(SettingsStore::getFloat("volume"), 0.7f);
    EXPECT_EQ(SettingsStore::getString("name"), "\"\u3042\"\n");
    // A default is for absent keys only; other types convert.
    EXPECT_EQ(SettingsStore::getString("empty", "default"), "");
    // The key exists, so its empty text converts to 0 and the default 5 is not used.
    EXPECT_EQ(SettingsStore::getInt("empty", 5), 0);
    EXPECT_EQ(SettingsStore::getInt("gone", 5), 5);
    EXPECT_EQ(SettingsStore::getString("limit"), "2147483647");
    EXPECT_TRUE(SettingsStore::getBool("volume"));
}

TEST_F(SettingsStoreTest, WritesOnlyChanges) {
    SettingsStore::flushIfChanged();
    EXPECT_FALSE(Files::exists(file));
    SettingsStore::setInt("a", 1);
    SettingsStore::flushIfChanged();
    EXPECT_TRUE(Files::exists(file));
    // Deleting the file shows whether a later call writes: setting the same value again is no
    // change, so the file stays away, while removing the key brings it back.
    std::filesystem::remove(file);
    SettingsStore::setInt("a", 1);
    SettingsStore::flushIfChanged();
    EXPECT_FALSE(Files::exists(file));
    SettingsStore::remove("a");
    SettingsStore::flushIfChanged();
    EXPECT_TRUE(Files::exists(file));
}

TEST_F(SettingsStoreTest, KeepsAnUnreadableFileAside) {
    // The first content is cut JSON, the second is valid but no dictionary. Both count as
    // unreadable, so defaults apply, and the next write must not destroy the old content. The
    // second copy gets a new name instead of replacing the first.
    for (const char* content : {"{\"volume\": ", "[]"}) {
        folder.write("settings.json", content);
        SettingsStore::reload();
        EXPECT_EQ(SettingsStore::getFloat("volume", 0.5f), 0.5f);
        SettingsStore::setFloat("volume", 1);
        SettingsStore::flush();
    }
    EXPECT_EQ(Files::readText(file + ".broken"), "{\"volume\": ");
    EXPECT_EQ(Files::readText(file + ".broken2"), "[]");
    SettingsStore::reload();
    EXPECT_EQ(SettingsStore::getFloat("volume"), 1);
}

TEST_F(SettingsStoreTest, SeveralThreadsLoseNoChange) {
    std::vector<std::thread> workers;
    for (int worker = 0; worker < 4; ++worker) {
        // Each thread has its own key but all write the same file. If an older state were written
        // over a newer one, a key could end below 19.
        workers.emplace_back([worker] {
            for (int i = 0; i < 20; ++i) {
                SettingsStore::setInt("key" + std::to_string(worker), i);
                SettingsStore::flush();
            }
        });
    }
    for (std::thread& worker : workers) worker.join();
    SettingsStore::reload();
    for (int worker = 0; worker < 4; ++worker)
        EXPECT_EQ(SettingsStore::getInt("key" + std::to_string(worker)), 19);
}
