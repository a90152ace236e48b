/*
 * Checks how texts are found by section and key, how the language is settled and changed, and how
 * downloaded files take the place of packaged ones. The fixture writes a small tree of assets into
 * the data folder of its AppBox and points the engine's assets path there. `Localized` keeps its
 * state between calls, so within a test each step builds on the texts and the language that the
 * steps before it left. The two tests at the end do without the fixture and compare the English
 * and Korean plists themselves.
 */
#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <regex>
#include <thread>

using engine::SettingsStore;
using Quorvane::Localized;

namespace {

// An application whose packaged files are the test's own.
class LocalizedTest : public testing::Test {
protected:
    // The texts and the language outlive a test, so they are reset here and again in the
    // destructor; otherwise a language set by one test would reach the next. `app` is a member and
    // already exists when this body runs.
    LocalizedTest() {
        engine::Files::setAssetsPath(app.dataFolder() + "assets/");
        Localized::resetForTest();
        // An empty text, a key of digits and a number as a value: each has its own row in the
        // lookup test. Korean gets a Menu with TITLE alone, so the other keys show what happens to
        // them after a change of language.
        app.write("assets/localized/en/Menu.plist",
                  R"({"TITLE": "Menu", "EMPTY": "", "7": "seven", "ROWS": 3})");
        // Korean has no Shop, and OLD is missing from the downloads below; both gaps are needed by
        // later tests.
        app.write("assets/localized/en/Shop.plist", R"({"TITLE": "Shop", "OLD": "old"})");
        // `textOf` with nothing but a number looks here, with the number's decimal text as the
        // key, sign included.
        app.write("assets/localized/en/messages.plist", R"({"404": "Not found", "-9000": "Changed"})");
        app.write("assets/localized/ko/Menu.plist", R"({"TITLE": "메뉴"})");
        app.write("assets/localized/languages.plist", R"({"en": "English", "ko": "한국어"})");
        app.write("assets/SettingFonts.plist", R"({"en": "arial"})");
        app.write("assets/SettingLanguages.plist", R"({"English": "en"})");
    }
    ~LocalizedTest() override { Localized::resetForTest(); }

    AppBox app;
};

}  // namespace

TEST_F(LocalizedTest, AnswersTheKeyWhereATextIsMissing) {
    // A missing key, a missing section and an empty text all give back the key: ("Menu", "EMPTY")
    // is "EMPTY" and 5 is "5". A value that is a number comes as text, so ROWS is "3". The last
    // row shows that a plist outside the language folder is a section too.
    const struct {
        std::string result, expected;
    } cases[] = {{Localized::textOf("Menu", "TITLE"), "Menu"},
                 {Localized::textOf("Menu", "EMPTY"), "EMPTY"},
                 {Localized::textOf("Menu", "NONE"), "NONE"},
                 {Localized::textOf("None", "TITLE"), "TITLE"},
                 {Localized::textOf("Menu", "ROWS"), "3"},
                 {Localized::textOf("Menu", 7), "seven"},
                 {Localized::textOf(404), "Not found"},
                 {Localized::textOf(-9000), "Changed"},
                 {Localized::textOf(5), "5"},
                 {Localized::textOf("SettingFonts", "en"), "arial"}};
    for (const auto& row : cases) EXPECT_EQ(row.result, row.expected);
}

TEST_F(LocalizedTest, SettlesTheLanguage) {
    EXPECT_EQ(Localized::currentLanguage(), "en");
    // Asking for the language has also stored it.
    EXPECT_EQ(SettingsStore::getString("language"), "en");
    // The setting "language" goes before "CurrentLanguage" when it is a plain code: "ko" with "en"
    // stays "ko". An empty one, or one that could lead out of the folder such as "../ko", is
    // passed over. When neither can be used, as with "" and "a/b", the answer is "en".
    const struct {
        const char *language, *chosen, *expected;
    } cases[] = {{"", "ko", "ko"}, {"ko", "en", "ko"}, {"../ko", "ko", "ko"}, {"", "a/b", "en"}};
    for (const auto& row : cases) {
        SettingsStore::setString("language", row.language);
        SettingsStore::setString("CurrentLanguage", row.chosen);
        // Comes after both settings are written, so that the next question settles the language
        // from them and not from the round before.
        Localized::resetForTest();
        EXPECT_EQ(Localized::currentLanguage(), row.expected) << row.language << " " << row.chosen;
    }
    EXPECT_EQ(Localized::languageText("ko"), "한국어");
    EXPECT_EQ(Localized::languageCodes().size(), 2u);
}

TEST_F(LocalizedTest, ChangesTheLanguageOnceAndOnlyToACode) {
    // Texts and language are in use before the listener is added, so the counter sees only the
    // changes made below.
    EXPECT_EQ(Localized::textOf("Menu", "TITLE"), "Menu");
    int changes = 0;
    auto* listener = engine::CustomEventListener::create("NOTIFY_LANGUAGE_CHANGED",
                                                         [&](engine::CustomEvent*) { ++changes; });
    engine::Director::getInstance()->getEventDispatcher()->addListener(listener, 1);
    // The first is the current language already and the others are no codes: empty, a path, a text
    // with a space. None may send the event or alter the language.
    for (const char* code : {"en", "", "../en", "e n"}) Localized::setCurrentLanguage(code);
    EXPECT_EQ(changes, 0);
    EXPECT_EQ(Localized::currentLanguage(), "en");

    Localized::setCurrentLanguage("ko");
    // No frame runs in between, so the event has to be sent before `setCurrentLanguage` returns.
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(SettingsStore::getString("language"), "ko");
    EXPECT_EQ(Localized::textOf("Menu", "TITLE"), "메뉴");
    EXPECT_EQ(Localized::textOf("Menu", 7), "7");           // a section is replaced whole
    EXPECT_EQ(Localized::textOf("Shop", "TITLE"), "Shop");  // one that the new language lacks stays
}

TEST_F(LocalizedTest, DownloadedFilesReplacePackagedSections) {
    EXPECT_EQ(Localized::textOf("Shop", "TITLE"), "Shop");
    app.write("plists/Shop.plist", R"({"TITLE": "New shop", "SOLD": "Sold out"})");
    // This file carries several sections at once, and an entry counts only if it is a dictionary.
    // The string under "Shop" is passed over, so TITLE still comes from the file in plists.
    app.write("talvek_mst_localize.plist", R"({"Menu": {"TITLE": "Master menu"}, "Shop": "no section"})");
    Localized::initTexts();
    EXPECT_EQ(Localized::textOf("Shop", "TITLE"), "New shop");
    EXPECT_EQ(Localized::textOf("Shop", "SOLD"), "Sold out");
    EXPECT_EQ(Localized::textOf("Shop", "OLD"), "old");  // no bare key where the package has a text
    EXPECT_EQ(Localized::textOf("Menu", "TITLE"), "Master menu");
    app.write("plists/Shop.plist", R"({"TITLE": "Newer shop"})");
    Localized::initTexts();
    EXPECT_EQ(Localized::textOf("Shop", "SOLD"), "SOLD");     // replaced whole
    // Neither file can be read as a dictionary now. Menu has to return to the packaged text and
    // must not keep "Master menu" from the load before.
    app.write("plists/Menu.plist", "<plist><dict><key>TIT");  // half a download
    app.write("talvek_mst_localize.plist", "no dictionary");
    Localized::initTexts();
    EXPECT_EQ(Localized::textOf("Menu", "TITLE"), "Menu");

    // A file in the data folder is answered with its full path as long as the package has none.
    // Once the language's folder holds the same name, that one wins, with a path relative to the
    // assets. A name found in neither place gives an empty path.
    app.write("map.json", "downloaded");
    EXPECT_EQ(Localized::pathFor("map.json"), app.dataFolder() + "map.json");
    app.write("assets/localized/en/map.json", "packaged");
    EXPECT_EQ(Localized::pathFor("map.json"), "localized/en/map.json");
    EXPECT_EQ(Localized::pathFor("none.json"), "");
}

TEST_F(LocalizedTest, WorkersReadTextsWhileTheyLoad) {
    // Four threads add to it, so it has to be atomic.
    std::atomic<int> wrong{0};
    std::vector<std::thread> workers;
    for (int i = 0; i < 4; ++i) {
        workers.emplace_back([&wrong] {
            for (int k = 0; k < 2000; ++k) {
                // A reader that met a half-loaded section would get the key "TITLE" here.
                wrong += Localized::textOf("Menu", "TITLE") != "Menu";
                // Asks for the sections "0" to "1999", none of which exists, so the way through a
                // missing section is also taken while the texts are loaded anew.
                wrong += Localized::textOf(Quorvane::Number::toString(k), "KEY") != "KEY";
            }
        });
    }
    for (int i = 0; i < 20; ++i) Localized::initTexts();
    // The workers hold a reference to `wrong`, so all must have ended before it is read and goes
    // out of scope.
    for (std::thread& worker : workers) worker.join();
    EXPECT_EQ(wrong, 0);
}

TEST(PackagedTexts, AreThereInKoreanWithTheSameValues) {
    AppBox app;
    // Finds "%d", "%02d", "%lld" and "%.1f", for example. The lists are compared in order, so a
    // translation that turns "%s: %d" into "%d: %s" fails although it has the same values.
    const std::regex value("%[.0-9]*l*[dfs]");
    auto valuesOf = [&](const std::string& text) {
        return std::vector<std::string>(std::sregex_token_iterator(text.begin(), text.end(), value), {});
    };
    const auto sections = Quorvane::Directory::getFilesIn("localized/en", "plist");
    EXPECT_FALSE(sections.empty());
    // A section that only one language has stays on the screen after a change to the other.
    EXPECT_EQ(Quorvane::Directory::getFilesIn("localized/ko", "plist").size(), sections.size());
    for (const std::string& path : sections) {
        const std::string name = Quorvane::Path::getFilename(path);
        const engine::ValueMap korean = engine::Files::readValueMap("localized/ko/" + name);
        for (const auto& [key, english] : engine::Files::readValueMap(path)) {
            const std::string text = engine::lookup(korean, key).asString();
            // Two texts without values give equal empty lists, so the comparison below can't be
            // relied on to notice a missing key.
            EXPECT_EQ(korean.count(key), 1u) << name << ": " << key;
            EXPECT_EQ(valuesOf(text), valuesOf(english.asString())) << name << ": " << key;
        }
    }
}

// Controllers refuse some wishes without asking the server; screens show the code's words.
TEST(PackagedTexts, TellWhyTheGameItselfRefuses) {
    AppBox app;
    // The codes are written out by hand: a new refusal is covered only once it is added here.
    // `about` serves the failure message alone.
    const struct {
        const char* about;
        std::vector<int> codes;
    } refusals[] = {{"teams", {1000, 2004}},
                    {"awakening", {1001, 1002, 1003}},
                    {"strengthening", {1005, 1006}},
                    {"quests", {2000, 2001, 2002, 2003, 2903, 2908, 2925, 2971}},
                    {"draws", {3000}},
                    {"friends", {4000, 4001, 4002, 4003, 4901}},
                    {"shops", {5001, 5002, 5003, 9905}},
                    {"data", {-3, -4000, -9000, -9998, -9999}}};
    for (const char* language : {"en", "ko"}) {
        const engine::ValueMap messages =
            engine::Files::readValueMap(std::string("localized/") + language + "/messages.plist");
        for (const auto& row : refusals) {
            for (const int code : row.codes) {
                EXPECT_NE(engine::lookup(messages, Quorvane::Number::toString(code)).asString(), "")
                    << language << ", " << row.about << ": " << code;
            }
        }
    }
}
