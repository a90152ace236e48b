/*
 * Runs the resource manager against a local server that can delay, refuse or break its answers.
 * Lists are started in the foreground or background, a worker fetches the files, and the fixture
 * records the states and failures reported to it as a listener. Most tests prepare the answers,
 * start one or more lists, let frames pass with runsUntil, and then compare states, requests and
 * files on the device. The manager is a singleton and the waiting times are static, so SetUp and
 * TearDown have to put both back for each test.
 */
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/Download/BackgroundDownloadManager.h"
#include "libs/Quorvane/Resource/Download/IDownloader.h"
#include "libs/Quorvane/Resource/Download/SequentialDownloader.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/Crypto.h"
#include "platform/engine/base/Thread.h"
#include "server/StandInServer.h"
#include "tests/support/Database.h"

#include <filesystem>
#include <future>

using Quorvane::DownloadFileList;
using Quorvane::DownloadFileModel;
using Quorvane::DownloadModel;
using Quorvane::File;
using Quorvane::MyBase;
using Quorvane::ResourceManager;
using Quorvane::ResourceManagerState;
using Quorvane::Download::BackgroundDownloadManager;
using Quorvane::Download::DownloadError;
using Quorvane::Download::IDownloader;
using Quorvane::Download::SequentialDownloader;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Answer = StandInServer::Answer;
using Fault = Answer::Fault;

class ResourceManagerTest : public Database, public Quorvane::ResourceManagerStateChangedListener {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        db()->exec("CREATE TABLE resource_versions (key TEXT PRIMARY KEY, value INTEGER)");
    }
    void SetUp() override {
        db()->exec("DELETE FROM resource_versions");
        // One byte above the limit at which the storage warning appears. The warning test sets
        // exactly 200000000.
        setFreeBytes(200000001);
        // Stalls and rests are cut short so that failing transfers end quickly. TearDown restores
        // the longer times.
        IDownloader::stallSeconds = 1;
        IDownloader::restSeconds = 0.01;
        ResourceManager::setInstance(nullptr);
        manager = ResourceManager::getInstance();
        manager->run();
        manager->addListener(this);
    }
    void TearDown() override {
        // The run has to end before anything is taken apart, since it still uses the server and
        // reports to this listener. The two steps after it let calls already waiting for the main
        // thread arrive.
        EXPECT_TRUE(app->waitUntil([this] { return isIdle(); }));
        app->step(2);
        ResourceManager::setInstance(nullptr);
        // A test's hook may refer to its local variables, which are gone by now.
        Quorvane::GameHooks::shared() = {};
        std::filesystem::remove_all(folder());
        IDownloader::stallSeconds = 60;
        IDownloader::restSeconds = 1;
    }

    void onStateChanged(ResourceManagerState state) override {
        // The state is recorded before the hook runs, because a hook may start the next list and
        // cause further states.
        states.push_back(static_cast<int>(state));
        if (atState.count(static_cast<int>(state))) atState[static_cast<int>(state)]();
    }
    void onDownloadProgressed(DownloadModel*) override { ++progressCount; }
    void onDownloadFailed(DownloadModel* model) override {
        failures.push_back(static_cast<int>(model->downloadError.load()));
    }

    static void setFreeBytes(long long bytes) {
        engine::AndroidHost::getInstance().define(
            "jp/morrowick/Quorvane/DeviceHelper", "getDeviceAvailableStoregeSize", "()J",
            [bytes](const engine::Arguments&) { return Value(static_cast<double>(bytes)); });
    }
    // The size each file claims in its list. With 1, any answer that isn't empty is long enough,
    // and three files add up to 3.
    double listedSize = 1;
    static std::string folder() { return app->dataFolder() + "images/"; }
    RefPtr<DownloadFileModel> file(const std::string& name, const std::string& md5 = "",
                                   const DownloadFileModel::CompleteCheck& check = nullptr) {
        // A plain name goes into the images folder, and a name with a slash is taken from the data
        // folder.
        std::string path = name.find('/') == std::string::npos ? folder() + name : app->dataFolder() + name;
        return RefPtr<DownloadFileModel>::adopt(
            new DownloadFileModel(server.url("/" + name), path, md5, listedSize, check));
    }
    bool isIdle() { return !manager->getForegroundDownloadModel() && !manager->getBackgroundDownloadModel(); }
    // Waits until the state has been reported the given number of times and no list is left. It
    // counts all that was recorded so far, so a test that waits for the same state again clears
    // the list first or asks for a higher number.
    bool runsUntil(int state, std::size_t times = 1) {
        auto count = [&] { return std::count(states.begin(), states.end(), state); };
        return app->waitUntil([&] { return count() >= static_cast<int>(times) && isIdle(); });
    }
    int requestCount(const std::string& name) {
        int count = 0;
        for (const auto& request : server.requests()) count += request.path == "/" + name;
        return count;
    }
    std::vector<std::string> requested() {
        std::vector<std::string> names;
        for (const auto& request : server.requests()) names.push_back(request.path.substr(1));
        return names;
    }
    // The files on the device, parts of files included.
    static std::vector<std::string> onDevice() {
        std::vector<std::string> names;
        // Passing an error code makes a missing folder read as empty instead of throwing.
        std::error_code none;
        for (const auto& entry : std::filesystem::directory_iterator(folder(), none)) {
            names.push_back(entry.path().filename());
        }
        std::sort(names.begin(), names.end());
        return names;
    }

    // Declared before the manager and so destroyed after it.
    StandInServer server;
    RefPtr<ResourceManager> manager;
    // States seen here are 1 for a running foreground list, 2 for a background one, 3 and 4 for
    // their completion, and 5 for failure.
    std::vector<int> states, failures;
    std::map<int, std::function<void()>> atState;
    int progressCount = 0;
};

}  // namespace

TEST_F(ResourceManagerTest, AForegroundListEndsTruthfully) {
    server.answer("/a", Answer::late(0.2, "first"));  // so that some frames pass
    server.answer("/b", {Answer::error(503), Answer::error(503), Answer("second")});
    server.answer("/d", Answer("broken"));
    server.answer("/e", Answer("fifth"));
    manager->startForeground({file("a"), file("b"), file("c")});
    EXPECT_EQ(manager->getDownloadingSize(), 3);
    RefPtr<DownloadModel> list = manager->getForegroundDownloadModel();
    ASSERT_TRUE(runsUntil(3));
    // Packs three counts into one number: a was asked for once, b three times, c once. No answer
    // was set for c, which isn't tried again and doesn't fail the list, though no file arrives.
    EXPECT_EQ(requestCount("a") * 100 + requestCount("b") * 10 + requestCount("c"), 131);
    EXPECT_THAT(states, ElementsAre(1, 3));
    EXPECT_THAT(onDevice(), ElementsAre("a", "b"));
    EXPECT_EQ(File::read(folder() + "b"), "second");
    EXPECT_EQ(list->getDownloadedCount(), 3);
    EXPECT_GT(progressCount, 0);

    states.clear();
    auto d = file("d", engine::md5Hex("whole"));
    manager->startForeground({d});
    // Given while the first list is still running. It has to wait for that list to fail and then
    // run by itself, which gives the states 1, 5, 1, 3.
    manager->startForeground({file("e", engine::md5Hex("fifth"))});
    ASSERT_TRUE(runsUntil(3));
    // A wrong digest is tried three times before the list fails, and nothing of the file is left
    // behind.
    EXPECT_EQ(requestCount("d"), 3);
    EXPECT_THAT(states, ElementsAre(1, 5, 1, 3));
    EXPECT_THAT(failures, ElementsAre(1));
    EXPECT_THAT(onDevice(), ElementsAre("a", "b", "e"));
    EXPECT_FALSE(d->isCompleted());
}

// A network's login page, or a connection that was cut off. Who has a digest is told by that.
TEST_F(ResourceManagerTest, AFileShorterThanListedIsFetchedAgain) {
    listedSize = 6;
    server.answer("/a", {Answer("login"), Answer("second")});
    server.answer("/b", Answer("short"));
    server.answer("/c", Answer("small"));
    manager->startForeground({file("a"), file("b"), file("c", engine::md5Hex("small"))});
    ASSERT_TRUE(runsUntil(3));
    EXPECT_EQ(File::read(folder() + "a"), "second");
    EXPECT_EQ(File::read(folder() + "b"), "short") << "the list is wrong";
    // a is repeated once, as 5 bytes are fewer than the 6 listed. b stays short and is accepted at
    // the third try. c is short too, but its digest matches, so one request is enough.
    EXPECT_EQ(requestCount("a") * 100 + requestCount("b") * 10 + requestCount("c"), 231);
}

TEST_F(ResourceManagerTest, AListIsNotLostBehindARunThatHasFailed) {
    std::promise<void> mayAnswer;
    server.setHandler([&](const StandInServer::Request& request) {
        // The handler holds b back, so the run has failed on a but isn't over. get_future() may be
        // called only once, so b must not be requested a second time.
        if (request.path == "/b") mayAnswer.get_future().wait();
        return request.path == "/a" ? Answer::error(404) : Answer(request.path);
    });
    manager->startBackground({file("a"), file("b")});
    ASSERT_TRUE(app->waitUntil([&] { return manager->getStates() == ResourceManagerState::Failed; }));
    // Arrives between the failure and the end of the run, when it could be taken for part of the
    // failed list. The frames that follow give the manager the chance to lose it.
    manager->startBackground({file("c")});
    app->step(5);
    mayAnswer.set_value();
    ASSERT_TRUE(runsUntil(4));
    EXPECT_THAT(requested(), ElementsAre("a", "b", "c"));
    EXPECT_THAT(states, ElementsAre(2, 5, 2, 4));
    EXPECT_THAT(onDevice(), ElementsAre("b", "c"));
}

// Whatever goes wrong on the way, the file is whole in the end, or not there.
TEST_F(ResourceManagerTest, ABrokenTransferIsRepeated) {
    const std::string whole(100000, 'w');
    for (bool isForeground : {true, false}) {
        // Both rounds use the same names, so the background round has to replace the files left by
        // the foreground round.
        int number = 0;
        DownloadFileList list;
        // Each file meets one fault and then gets the whole text: half a body, a closed
        // connection, a stall, an error status, a page with status 300, and a body one byte short.
        for (const Answer& fault : {Answer::broken(Fault::half, whole), Answer::broken(Fault::close),
                                    Answer::broken(Fault::stall, "x"), Answer::error(500),
                                    Answer("an error page", 300), Answer(whole.substr(1))}) {
            std::string name = "file" + std::to_string(number++);
            server.answer("/" + name, {fault, Answer(whole)});
            list.push_back(file(name, engine::md5Hex(whole)));
        }
        isForeground ? manager->startForeground(list) : manager->startBackground(list);
        ASSERT_TRUE(runsUntil(isForeground ? 3 : 4));
        // A part file left behind would make this number larger than the list.
        EXPECT_EQ(onDevice().size(), list.size());
        for (const auto& each : list) {
            EXPECT_TRUE(each->isCompleted() && File::read(each->getPath()) == whole) << each->getPath();
        }
        // Exactly one repetition for each fault.
        EXPECT_EQ(server.requests().size(), 2 * list.size());
        server.clearRequests();
    }
    EXPECT_THAT(states, ElementsAre(1, 3, 2, 4));
}

// A server that is away for a moment, and a file that never comes right, end in their time.
TEST_F(ResourceManagerTest, TriesRestBetweenAndComeToAnEnd) {
    IDownloader::restSeconds = 0.2;
    server.answer("/a", {Answer::error(503), Answer::error(503), Answer("first")});
    server.answer("/b", Answer("second"));
    auto start = std::chrono::steady_clock::now();
    manager->startForeground({file("a"), file("b")});
    ASSERT_TRUE(runsUntil(3));
    // Two rests of 0.2 seconds would make only 400 ms, so the rests have to be longer than the
    // plain setting.
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(800));
    // b is fetched before a is tried again, so one failing file doesn't hold up the others.
    EXPECT_THAT(requested(), ElementsAre("a", "b", "a", "a"));

    IDownloader::restSeconds = 0.01;
    server.clearRequests();
    server.answer("/wrong", Answer("another text"));
    server.answer("/busy", Answer::error(429));
    // Far longer than the one byte listed. Such a body is refused like a wrong digest and given up
    // after three tries.
    server.answer("/endless", Answer(std::string(1500000, 'x')));
    manager->startBackground({file("wrong", engine::md5Hex("text")), file("busy"), file("endless")});
    // The failures before it must not keep this list from running to its end.
    manager->startBackground({file("a")});
    ASSERT_TRUE(runsUntil(4));
    EXPECT_EQ(requestCount("wrong") * 100 + requestCount("busy") * 10 + requestCount("endless"), 333);
    EXPECT_THAT(onDevice(), ElementsAre("a", "b"));
}

TEST_F(ResourceManagerTest, AFileTheGameNeedsMustPassItsOwnCheck) {
    server.answer("/master", Answer("not a database"));
    int checks = 0;
    bool isFine = false;
    // The check runs on the main thread while the new bytes are still in the part file, before
    // they take the final name. isFine is captured by reference, so the test can change the
    // verdict later.
    auto check = [&](DownloadFileModel* file) {
        EXPECT_TRUE(engine::isMainThread());
        ++checks;
        return isFine && File::isExist(file->getPartPath());
    };
    // Without an answer from the server, "missing" still goes through the check three times and
    // fails. A file without a check, like c in the first test, would let its list complete.
    for (const char* name : {"master", "missing"}) {
        states.clear();
        failures.clear();
        checks = 0;
        manager->startForeground({file(name, "", check)});
        ASSERT_TRUE(runsUntil(5)) << name;
        EXPECT_THAT(failures, ElementsAre(static_cast<int>(DownloadError::FileError))) << name;
        EXPECT_EQ(checks, 3) << name;
        EXPECT_THAT(onDevice(), IsEmpty()) << name;
    }
    isFine = true;
    manager->startBackground({file("master", "", check)});
    ASSERT_TRUE(runsUntil(4));
    EXPECT_THAT(onDevice(), ElementsAre("master"));

    // The old one serves until another is accepted.
    isFine = false;
    states.clear();
    // The first try is turned down by the check and the later ones by the server. Neither may
    // touch the accepted file.
    server.answer("/master", {Answer("a newer one"), Answer::error(500)});
    manager->startForeground({file("master", "", check)});
    ASSERT_TRUE(runsUntil(5));
    EXPECT_THAT(onDevice(), ElementsAre("master"));
    EXPECT_EQ(File::read(folder() + "master"), "not a database");
}

TEST_F(ResourceManagerTest, AServerOutOfReachIsANetworkError) {
    // Starting a server and deleting it gives an address where nobody listens any more.
    StandInServer* gone = new StandInServer;
    std::string url = gone->url("/a");
    delete gone;
    auto lost = file("a");
    lost->setUrl(url);
    manager->startForeground({lost});
    ASSERT_TRUE(runsUntil(5));
    EXPECT_THAT(failures, ElementsAre(static_cast<int>(DownloadError::NetworkError)));
}

TEST_F(ResourceManagerTest, APausedRunWaitsBetweenTwoFilesAndCanBeStopped) {
    std::promise<void> mayAnswer;
    server.setHandler([&](const StandInServer::Request& request) {
        if (request.path == "/a") mayAnswer.get_future().wait();
        return Answer(request.path);
    });
    manager->startBackground({file("a"), file("b"), file("c")});
    ASSERT_TRUE(app->waitUntil([&] { return server.requests().size() == 1; }));
    // Pausing while a is still on its way lets that file finish, but b must not be requested.
    BackgroundDownloadManager::getInstance()->pause();
    mayAnswer.set_value();
    ASSERT_TRUE(app->waitUntil([] { return onDevice() == std::vector<std::string>{"a"}; }));
    // Stopping has to work on a paused run and is reported as a failure. The pause doesn't carry
    // over to the list started next.
    manager->stopBackground();
    manager->startBackground({file("d")});
    ASSERT_TRUE(runsUntil(4));
    EXPECT_THAT(states, ElementsAre(2, 5, 2, 4));
    EXPECT_THAT(requested(), ElementsAre("a", "d"));
}

TEST_F(ResourceManagerTest, ARunThatRestsAfterFailuresCanBeStopped) {
    // With a minute's rest after the failure, the run can end in time only if stopping wakes it.
    IDownloader::restSeconds = 60;
    server.answer("/a", Answer::error(503));
    manager->startBackground({file("a")});
    ASSERT_TRUE(app->waitUntil([&] { return server.requests().size() == 1; }));
    manager->stopBackground();
    ASSERT_TRUE(runsUntil(5));
}

TEST_F(ResourceManagerTest, TheNextListWaitsForTheAnswerToTheStorageWarning) {
    server.setHandler([](const StandInServer::Request& request) { return Answer(request.path); });
    std::vector<std::string> texts;
    std::function<void()> ok;
    Quorvane::GameHooks::shared().showNotice = [&](const std::string& text,
                                                   const std::function<void()>& onOK) {
        texts.push_back(text);
        ok = onOK;
    };
    // Exactly the limit is already too little. The foreground list waits for the answer, and the
    // background list waits behind it.
    setFreeBytes(200000000);
    manager->startForeground({file("a")});
    manager->startBackground({file("b")});
    app->step(5);
    EXPECT_THAT(states, IsEmpty());
    EXPECT_THAT(texts,
                ElementsAre("This device is nearly full. The download needs about 200 MB of free space."));
    // Taking the callback out before calling it leaves no copy behind, as when a notice closes on
    // OK. The callback must be there by the time startForeground returns, since calling an empty
    // std::function throws.
    std::exchange(ok, nullptr)();
    ASSERT_TRUE(runsUntil(4));
    EXPECT_THAT(states, ElementsAre(1, 3, 2, 4));

    // The notice may go away with its screen, unanswered.
    states.clear();
    manager->startForeground({file("c")});
    manager->startBackground({file("d")});
    // Destroying the callback uncalled is the only sign that nobody will answer. The list for c is
    // dropped, and d may go on.
    ok = nullptr;
    ASSERT_TRUE(runsUntil(4));
    EXPECT_THAT(states, ElementsAre(2, 4));

    // Who has agreed while other files still come isn't asked again.
    texts.clear();
    states.clear();
    setFreeBytes(300000000);
    manager->startForeground({file("e")});
    setFreeBytes(200000000);
    // e was started with enough space and may still be running. The agreement given for f has to
    // last until f's turn, so a single notice is shown.
    manager->startForeground({file("f")});
    std::exchange(ok, nullptr)();
    ASSERT_TRUE(runsUntil(3, 2));
    EXPECT_EQ(texts.size(), 1u);
    EXPECT_THAT(states, ElementsAre(1, 3, 1, 3));
}

TEST_F(ResourceManagerTest, AVersionIsSavedWhenItsFilesHaveArrived) {
    server.answer("/plists/a.plist", Answer("{}"));
    server.answer("/fonts/a.ttf", Answer::error(500));
    auto saved = [] {
        std::string text;
        for (const auto& row :
             db()->getValuesForKeys("SELECT key, value FROM resource_versions ORDER BY key")) {
            text += row[0] + " " + row[1] + ";";
        }
        return text;
    };
    auto* application = MyBase::application();
    application->setPlistDLFileVersion(5);
    application->setFontDLFileVersion(6);
    // An empty list completes at once, without a frame passing. It brings no files, so the
    // versions set above aren't saved.
    manager->startForeground({});  // the master data are up to date
    EXPECT_THAT(states, ElementsAre(1, 3));
    EXPECT_EQ(saved(), "");
    // One failed file holds back the versions of the whole list, even that of the plist, which has
    // an answer.
    manager->startForeground({file("fonts/a.ttf"), file("plists/a.plist")});
    ASSERT_TRUE(runsUntil(5));
    EXPECT_EQ(saved(), "");
    EXPECT_EQ(application->getPlistDLFileVersion(), 0);  // so that it is offered again

    application->setPlistDLFileVersion(5);
    application->setFontDLFileVersion(6);
    manager->startBackground({file("plists/a.plist")});
    ASSERT_TRUE(runsUntil(4));
    // Both versions were set, but only plist files were in the list, so only their version is
    // saved.
    EXPECT_EQ(saved(), "plist_dl_file_version 5;");
}

TEST_F(ResourceManagerTest, AListenerMayStartTheNextList) {
    server.answer("/a", Answer::late(0.05, "a"));
    server.answer("/b", Answer::late(0.05, "b"));
    std::vector<std::string> atEnd;
    // Starts a list from inside the report that the last one is complete, when the manager is
    // still in the middle of its own call.
    atState[3] = [&] { manager->startBackground({file("b")}); };
    // Looks at the folder at the moment of the report: the files must have their final names
    // before completion is announced.
    atState[4] = [&] { atEnd = onDevice(); };
    manager->startForeground({file("a")});
    ASSERT_TRUE(runsUntil(4));
    EXPECT_THAT(states, ElementsAre(1, 3, 2, 4));
    EXPECT_THAT(atEnd, ElementsAre("a", "b"));
}

TEST_F(ResourceManagerTest, ASingleFileIsFetchedUntilItIsValid) {
    const std::string picture = File::read(AppBox::assetsFolder() + "/00_common/noimage.png");
    const std::string movie = File::read(AppBox::assetsFolder() + "/debug/touch.lwf");
    server.answer("/good.png", {Answer("an error page"), Answer(picture)});
    server.answer("/good.lwf", {Answer("an error page"), Answer(movie)});
    server.answer("/bad.png", Answer("an error page"));
    struct {
        const char* name;
        bool isValid;
        // Requests add up over the cases. The second good.png finds a valid file on the device and
        // asks for nothing, so the count stays 2. bad.png is given up after four tries.
        int requests;
    } cases[] = {{"good.png", true, 2}, {"good.png", true, 2}, {"good.lwf", true, 2}, {"bad.png", false, 4}};
    for (const auto& each : cases) {
        std::string url = server.url("/" + std::string(each.name)), path = folder() + each.name;
        // The call blocks until the file is there, so it runs on another thread while the main
        // thread goes on with its frames.
        auto fetched = std::async(std::launch::async, [&] {
            return url.back() == 'g' ? manager->downloadImage(url, path) : manager->downloadLwf(url, path);
        });
        app->waitUntil(
            [&] { return fetched.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        EXPECT_EQ(fetched.get(), each.isValid) << each.name;
        EXPECT_EQ(requestCount(each.name), each.requests) << each.name;
    }
}

TEST_F(ResourceManagerTest, TheServerIsAskedForFilesInGroups) {
    std::vector<std::string> urls, there;
    for (int i = 0; i < 205; ++i) {
        std::string path = "/" + std::to_string(i);
        urls.push_back(server.url(path));
        // Only 3, 103 and 203 exist, one in each hundred, the last in a group that isn't full. The
        // result has to keep the order of the question.
        if (i % 100 != 3) continue;
        server.answer(path, Answer("x"));
        there.push_back(urls.back());
    }
    // A redirect counts as not there, even though its target exists. If it were followed, /3 would
    // be requested once more and the number of requests would no longer match.
    Answer moved("", 302);
    moved.headers["Location"] = "/3";
    server.answer("/7", moved);
    EXPECT_EQ(manager->checkExists(urls), there);
    EXPECT_EQ(server.requests().size(), urls.size());
    EXPECT_TRUE(manager->isExist(urls[3]));
    EXPECT_FALSE(manager->isExist(urls[7]));
    EXPECT_THAT(manager->checkExists({}), IsEmpty());
}
