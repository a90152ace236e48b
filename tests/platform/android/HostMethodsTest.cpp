/*
 * Calls the host's helper methods through bridge() and looks at what they leave behind: calls into
 * the game, records, files and notices. Calls into the game are collected in nativeCalls(), a list
 * for the whole program that SetUp() empties. Answers to requests come in a later frame, so those
 * tests step the app before they look. Files are written below the data folder of the AppBox.
 */
#include "platform/android/AndroidHost.h"
#include "platform/android/CrashFile.h"
#include "platform/android/HostRecords.h"
#include "platform/android/SampleSignIn.h"
#include "platform/engine/base/Clock.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Notice.h"
#include "tests/platform/android/Bridge.h"
#include "tests/support/AppBox.h"

#include <filesystem>

using engine::AndroidHost;
using engine::Files;
using testing::ElementsAre;
using Texts = std::vector<std::string>;

namespace {

// JNI signatures: one string, or no argument at all, and no result.
constexpr const char *kText = "(Ljava/lang/String;)V", *kNothing = "()V";

class HostMethodsTest : public testing::Test {
protected:
    AppBox app;
    AndroidHost& host = AndroidHost::getInstance();

    void SetUp() override { nativeCalls().clear(); }
};

TEST_F(HostMethodsTest, WhatPromisesAnAnswerGivesOneInALaterFrame) {
    bridge<void>("WebViewHelper", "showWebView", kText, "https://example.com/");
    bridge<void>("GooglePlusHelper", "login", kNothing);
    bridge<void>("GooglePlusHelper", "logout", kText, "token");
    bridge<void>("LocationManager", "start", "(FI)V", 1.0f, 2);
    bridge<void>("PurchaseHelper", "purchaseProduct", kText, "bits");
    bridge<void>("PurchaseHelper", "requestIncompletePurchases", kNothing);
    // No answer may come from within the call itself. After the frames there is one for each of
    // the six requests, in the order they were made. What the host can't serve is answered with a
    // refusal rather than with silence.
    EXPECT_TRUE(nativeCalls().empty());
    app.step(3);
    EXPECT_THAT(nativeCalls(),
                ElementsAre("browser closed", "sign-in(sign-in is not available)", "signed out",
                            "position denied", "store(-1)", "incomplete purchases: 0"));
}

TEST_F(HostMethodsTest, ACrashLeavesItsFileBehind) {
    constexpr const char* kTexts = "(Ljava/lang/String;Ljava/lang/String;)V";
    const std::string running = app.dataFolder() + "running.txt", left = app.dataFolder() + "crash.txt";
    bridge<void>("CrashlyticsHelper", "initialize", kNothing);
    bridge<void>("CrashlyticsHelper", "setCustomKey", kTexts, "screen", "HomeView");
    bridge<void>("CrashlyticsHelper", "setCustomKey", kTexts, "answer", std::string(5000, 'x'));
    // Keys are written out at once, one line for each, and a value is cut to 200 characters.
    EXPECT_EQ(Files::readText(running), "screen: HomeView\nanswer: " + std::string(200, 'x') + "\n");
    // A message line has 11 to 15 characters, so all 20000 would take 288890. The size stays below
    // 200000 only if older messages are dropped, and the line for screen has to survive that.
    for (int i = 0; i < 20000; ++i)
        bridge<void>("CrashlyticsHelper", "setCustomKey", kTexts, "message", std::to_string(i));
    const std::string text = Files::readText(running);
    EXPECT_LT(text.size(), 200000u);
    EXPECT_NE(text.find("screen: HomeView"), std::string::npos) << "the state outlives many messages";
    // The newest message must be the last line: 9 characters up to the value, 5 digits and the
    // line end make 15.
    EXPECT_EQ(text.substr(text.size() - 15), "message: 19999\n");

    // A second CrashFile on the same folder plays the next start. It finds running.txt, which was
    // never closed, and keeps its text as crash.txt. Its own close() removes the running file, so
    // a run that ends in order leaves nothing to find.
    engine::CrashFile next;
    next.open(app.dataFolder());
    EXPECT_EQ(Files::readText(left), text);
    EXPECT_TRUE(AppBox::logged(left));
    next.close();
    EXPECT_FALSE(Files::exists(running)) << "that run has ended well";
}

TEST_F(HostMethodsTest, ACancelledPositionIsNotReported) {
    bridge<void>("LocationManager", "start", "(FI)V", 1.0f, 2);
    // The answer is still waiting at this point, so cancelling has to withdraw it before a frame
    // delivers it.
    bridge<void>("LocationManager", "cancel", kNothing);
    app.step(3);
    EXPECT_TRUE(nativeCalls().empty());
}

TEST_F(HostMethodsTest, LinksOfTheGameLeadBackIntoIt) {
    bridge<void>("WebViewHelper", "showDefaultBrowser", kText, "com.morrowick.tessarune://room/YWJj%3D/x");
    bridge<void>("WebViewHelper", "showDefaultBrowser", kText, "com.morrowick.tessarune://raid/12/a%2Fb");
    // No frame is stepped: links reach the game within the call. Percent codes are decoded, so %3D
    // becomes = and %2F a slash. A room takes the whole rest of the link, slash included, while a
    // raid gets the number and the text after it.
    EXPECT_THAT(nativeCalls(), ElementsAre("room YWJj=/x", "raid 12 a/b"));
    // A file address isn't opened, and the caller learns that from the false.
    EXPECT_FALSE(bridge<bool>("TaskHelper", "runTaskWithUrl", "(Ljava/lang/String;)Z", "file:///etc/passwd"));
}

TEST_F(HostMethodsTest, CollectedValuesGoWithTheNextEventOnly) {
    const char* addInt = "(Ljava/lang/String;I)V";
    bridge<void>("util/AppsFlyerHelper", "addTrackValueInt", addInt, "level", 3);
    bridge<void>("util/AppsFlyerHelper", "sendTrackingWithName", kText, "first");
    // The value waited for an event and left with the first. If it weren't dropped then, this one
    // would carry level 3 again.
    bridge<void>("util/AppsFlyerHelper", "sendTrackingWithName", kText, "second");
    auto events = host.records().events();
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0].values, (ValueMap{{"level", 3}}));
    EXPECT_TRUE(events[1].values.empty());
}

TEST_F(HostMethodsTest, NotificationsReplaceThoseOfTheSameId) {
    // The clock stands at 1 s, so 90 s later is 91000000 in microseconds.
    engine::setSystemTimeForTest(1000000);
    auto send = [](const char* text, int seconds, int id) {
        bridge<void>("LocalNotificationHelper", "send", "(Ljava/lang/String;II)V", text, seconds, id);
    };
    send("energy", 60, 1);
    // A delay of 0 leaves no record behind, and cancelling the unknown id 5 changes nothing, so
    // one notification remains.
    send("quest", 0, 2);
    send("full energy", 90, 1);
    bridge<void>("LocalNotificationHelper", "cancel", "(I)V", 5);
    // Put back before the assertions, since a failing ASSERT leaves the test at once and later
    // tests would inherit the clock.
    engine::setSystemTimeForTest(0);
    ASSERT_EQ(host.records().notifications().size(), 1u);
    EXPECT_EQ(host.records().notifications()[0].text, "full energy");
    EXPECT_EQ(host.records().notifications()[0].dueTime, 91000000);
}

TEST_F(HostMethodsTest, RemindersAreDueOnce) {
    engine::HostRecords& records = host.records();
    records.addNotification({1, "soon", 10});
    records.addNotification({2, "late", 30});
    EXPECT_TRUE(records.takeDueNotifications(9).empty());
    // A reminder is due from its own time on, 10 at 10, and taking it removes it, which is why 20
    // finds nothing. The one for 30 stays in the records.
    ASSERT_EQ(records.takeDueNotifications(10).size(), 1u);
    EXPECT_TRUE(records.takeDueNotifications(20).empty());
    host.remind();  // without a window there is nobody to remind
    EXPECT_EQ(records.notifications().size(), 1u);
}

TEST_F(HostMethodsTest, ANoticeStandsOverEachSceneForAWhile) {
    app.scene();
    bridge<void>("DeviceHelper", "showSystemMessage", kText, "Not now");
    app.stepSeconds(2);
    engine::Director::getInstance()->replaceScene(engine::Scene::create());
    // 2 + 1.9 = 3.9 s after the call the notice still stands, and after 4.1 s it is gone. The new
    // scene in between must neither take it away nor start its time again.
    app.stepSeconds(1.9f);
    EXPECT_EQ(engine::notice::shown(), "Not now");
    app.stepSeconds(0.2f);
    EXPECT_EQ(engine::notice::shown(), "");
}

TEST_F(HostMethodsTest, WhatIsSharedStaysAmongThePlayersPictures) {
    const char* twoTexts = "(Ljava/lang/String;Ljava/lang/String;)V";
    const std::string picture = app.write("profile.png", "a picture"), folder = app.dataFolder() + "Pictures";
    bridge<void>("WebViewHelper", "postWithImage", twoTexts, "Look!", picture);
    EXPECT_TRUE(engine::notice::shown().empty()) << "nobody's pictures without a window";
    host.settings().picturesFolder = folder;
    // The same call now has a folder to copy into, and the notice names that folder.
    bridge<void>("WebViewHelper", "postWithImage", twoTexts, "Look!", picture);
    EXPECT_EQ(Files::readBytes(folder + "/profile.png"), "a picture");
    EXPECT_THAT(engine::notice::shown(), testing::HasSubstr(folder));
}

// A name alone is nobody's: the token comes from a key that only the account's owner can read.
TEST_F(HostMethodsTest, ASignInNeedsItsOwnersKey) {
    const auto signIn = [this](const char* account, const std::string& keyFile) {
        nativeCalls().clear();
        // The object is gone at the end of this line, before login, so what open() sets up in the
        // host mustn't refer to it.
        engine::SampleSignIn{account, app.dataFolder() + keyFile}.open(host);
        bridge<void>("GooglePlusHelper", "login", kNothing);
        EXPECT_TRUE(bridge<bool>("GooglePlusHelper", "isLoggedin", "()Z"));
        app.step(2);
        // The common type of both branches is std::string, so the caller holds a copy that
        // survives the next clear().
        return nativeCalls().empty() ? "" : nativeCalls()[0];
    };
    const std::string wren = signIn("wren", "home/key");
    EXPECT_EQ(wren.size(), std::string("wren ").size() + 64);
    // The token depends on account and key: the same pair gives the same 64 characters, while
    // another key or another account gives different ones.
    EXPECT_EQ(signIn("wren", "home/key"), wren);
    EXPECT_NE(signIn("wren", "stranger/key"), wren);
    // Cuts off the names with their spaces, 4 and 5 characters, so that the tokens are compared
    // and not the names.
    EXPECT_NE(signIn("tam", "home/key").substr(4), wren.substr(5));
    // The test never writes this key itself. Signing in creates it, readable and writable for its
    // owner alone.
    const auto rights = std::filesystem::status(app.dataFolder() + "home/key").permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    bridge<void>("GooglePlusHelper", "logout", kText, "token");
    EXPECT_FALSE(bridge<bool>("GooglePlusHelper", "isLoggedin", "()Z"));
}

TEST_F(HostMethodsTest, FolderListsAreSortedAndFiltered) {
    for (const char* name : {"list/b.png", "list/a.png", "list/c.txt", "list/deeper/d.png"})
        app.write(name, "x");
    const std::string folder = app.dataFolder() + "list";
    const char* oneText = "(Ljava/lang/String;)[Ljava/lang/String;";
    const char* twoTexts = "(Ljava/lang/String;Ljava/lang/String;)[Ljava/lang/String;";
    // The list holds the files directly in the folder, so deeper/d.png is missing. The slash at
    // the end of the argument isn't doubled in the results.
    EXPECT_THAT(bridge<Texts>("IOHelper", "getFilesIn", oneText, folder + "/"),
                ElementsAre(folder + "/a.png", folder + "/b.png", folder + "/c.txt"));
    for (const char* extension : {"png", ".png"}) {
        EXPECT_EQ(bridge<Texts>("IOHelper", "getFilesIn", twoTexts, folder, extension).size(), 2u)
            << extension;
    }
    EXPECT_TRUE(bridge<Texts>("IOHelper", "getFilesIn", oneText, folder + "/none").empty());

    Files::setAssetsPath(app.dataFolder());
    // Unlike getFilesIn(), this lists the folder deeper beside the three files. Its paths have to
    // work with Files as they are.
    Texts packaged = bridge<Texts>("IOHelper", "getFilesInAssets", oneText, "list");
    ASSERT_EQ(packaged.size(), 4u) << "with the folder";
    EXPECT_TRUE(Files::exists(packaged[0])) << packaged[0];
}

TEST_F(HostMethodsTest, PathsAreTakenApart) {
    struct Case {
        const char *path, *folder, *name, *stem;
    };
    // A slash at the end is ignored, so /a/b/ is b in /a, and just the last extension is cut, so
    // c.tar.gz leaves c.tar. A name without a folder has an empty one, not a dot.
    for (const Case& c : std::initializer_list<Case>{{"/a/b/c.tar.gz", "/a/b", "c.tar.gz", "c.tar"},
                                                     {"/a/b/", "/a", "b", "b"},
                                                     {"/a", "/", "a", "a"},
                                                     {"name.png", "", "name.png", "name"},
                                                     {"", "", "", ""}}) {
        auto ask = [&](const char* method) {
            return bridge<std::string>("IOHelper", method, "(Ljava/lang/String;)Ljava/lang/String;", c.path);
        };
        EXPECT_EQ(ask("getDirectory"), c.folder) << c.path;
        EXPECT_EQ(ask("getFilename"), c.name) << c.path;
        EXPECT_EQ(ask("getFilenameWithoutExtension"), c.stem) << c.path;
    }
}

TEST_F(HostMethodsTest, RemovingAFolderLeavesWhatItsLinksLeadTo) {
    app.write("kept/file", "x");
    app.write("gone/file", "x");
    std::filesystem::create_directory_symlink(app.dataFolder() + "kept", app.dataFolder() + "gone/link");
    std::filesystem::create_directory_symlink(app.dataFolder() + "kept", app.dataFolder() + "link");
    // With the slash at the end, link/ means the folder behind the link to the system, so
    // following it would empty kept. Inside gone, a removal has to delete the link and not walk
    // through it.
    for (const char* name : {"gone", "link/"})
        bridge<void>("IOHelper", "removeDirectory", kText, app.dataFolder() + name);
    EXPECT_FALSE(Files::exists(app.dataFolder() + "gone/file"));
    EXPECT_TRUE(Files::exists(app.dataFolder() + "kept/file"));
}

TEST_F(HostMethodsTest, CopiesReplaceTheirTargetWhole) {
    const char* twoTexts = "(Ljava/lang/String;Ljava/lang/String;)V";
    // The old text is longer, so writing over it without cutting it off would leave its tail
    // behind.
    std::string source = app.write("source", "new"), target = app.write("target", "a longer old text");
    bridge<void>("IOHelper", "copyFile", twoTexts, source, target);
    EXPECT_EQ(Files::readBytes(target), "new");
    // A missing source must be noticed before the target is emptied for writing, or the former
    // copy would be lost.
    bridge<void>("IOHelper", "copyFile", twoTexts, app.dataFolder() + "missing", target);
    EXPECT_EQ(Files::readBytes(target), "new");
}

}  // namespace
