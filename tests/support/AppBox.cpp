/*
 * Builds a fresh application for a test and drives it by hand. The constructor makes a temporary
 * data folder, prepares the engine on it, resets the shared services and only then gives the
 * director its view. Touches, drags and the back key go into the input queue and take effect
 * through step(), which the waiting functions use as well. The destructor takes the last picture
 * while the scene still runs, then resets what is shared and deletes the folder.
 */
#include "tests/support/AppBox.h"

#include "Classes/debug/Finger.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/View.h"
#include "platform/kits/analytics/Analytics.h"
#include "platform/kits/realtime/Service.h"
#include "platform/kits/support/SupportDesk.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

using engine::Director;

namespace {

constexpr const char* kShots = "TESSARUNE_SHOTS";

// A limit for what other threads, servers and disks take their time for: the busier the machine, the longer.
class Patience {
public:
    explicit Patience(double seconds) : seconds(seconds) {}
    // The plain limit is checked first, so the load is only read once that has passed. With 10
    // seconds and a load of half a core per core, the limit becomes 10 * (1 + 4 * 0.5) = 30
    // seconds.
    bool isOver() const {
        const std::chrono::duration<double> waited = std::chrono::steady_clock::now() - begun;
        return waited.count() > seconds && waited.count() > seconds * (1 + 4 * loadOfACore());
    }

private:
    static double loadOfACore() {
        // Stays 0 if the system can't tell its load, which leaves the plain limit.
        double load = 0;
        getloadavg(&load, 1);
        // hardware_concurrency() may return 0 when the number is unknown; the division needs at
        // least 1.
        return load / std::max(1u, std::thread::hardware_concurrency());
    }

    const double seconds;
    const std::chrono::steady_clock::time_point begun = std::chrono::steady_clock::now();
};

}  // namespace

AppBox::AppBox(Size designSize) {
    std::string pattern = (std::filesystem::temp_directory_path() / "tessarune-test-XXXXXX").string();
    // mkdtemp writes the folder's real name over the X letters, so it needs a string it may
    // change. The slash at the end lets file names simply be appended.
    folder = std::string(mkdtemp(pattern.data())) + "/";
    engine::RunOptions options;
    options.frameSize = designSize;
    options.assetsDirectory = assetsFolder();
    options.dataDirectory = folder;
    options.offscreen = std::getenv(kShots);
    engine::prepare(options);
    engine::SettingsStore::reload();
    engine::clearRecentLogLines();
    engine::AndroidHost::getInstance().start();
    engine::AndroidHost::getInstance().reset();
    engine::AndroidHost::getInstance().settings().answerDelay = 0.3;
    engine::AndroidHost::getInstance().settings().waitsForAnswers = true;
    Quorvane::AudioManager::resetForTest();
    Quorvane::NetworkManager::resetForTest();
    Quorvane::DateTime::resetForTest();
    Quorvane::MyBase::application()->init();
    My::forget();
    My::player()->init();
    engine::Analytics::reset();
    engine::SupportDesk::reset();
    engine::realtime::Service::shared().reset();
    Director* director = Director::getInstance();
    director->setView(engine::View::create("test"));
    director->getView()->setDesignSize(designSize.width, designSize.height);
}

AppBox::~AppBox() {
    // There is no current test when a box shared by a suite is torn down after its last test; then
    // no picture is taken.
    if (const auto* test = testing::UnitTest::GetInstance()->current_test_info())
        shoot(std::string(test->test_suite_name()) + "." + test->name());
    Quorvane::ThreadHelper::resetForTest();
    engine::AndroidHost::getInstance().end();
    Director::getInstance()->resetForTest();
    // With an error code, a folder that can't be removed doesn't throw out of the destructor.
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

std::string AppBox::assetsFolder() {
    if (const char* named = std::getenv("TESSARUNE_ASSETS")) return named;
    // Found beside the program itself, so the working directory of the test run doesn't matter.
    return (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets").string();
}

Scene* AppBox::scene() {
    Director* director = Director::getInstance();
    if (!director->getRunningScene()) {
        director->runWithScene(engine::Scene::create());
        // What the test has made before must live on to be added.
        engine::ReleasePool::Hold hold;
        step();
    }
    return director->getRunningScene();
}

void AppBox::shoot(const std::string& name) {
    const char* shots = std::getenv(kShots);
    if (!shots || !Director::getInstance()->getRunningScene()) return;
    Director::getInstance()->drawFrame();
    std::string file = name + ".png";
    // Names of parameterised tests contain slashes, which would be taken for folders:
    // "All/ShopTest.opens/0" becomes "All-ShopTest.opens-0.png".
    std::replace(file.begin(), file.end(), '/', '-');
    engine::saveShot(std::string(shots) + "/" + file);
}

void AppBox::step(int frames, float seconds) {
    for (int i = 0; i < frames; ++i) {
        // Waits before each frame, not once before the loop, because a frame may start tasks whose
        // results the next one needs.
        if (waitsForTasks) Quorvane::ThreadHelper::waitForTest();
        Director::getInstance()->stepFrame(seconds);
    }
}

bool AppBox::stepUntil(const std::function<bool()>& condition, int mostFrames) {
    // A condition that already holds costs no frame. It is asked again for the result, so it must
    // give the same answer twice; one that acts belongs in waitUntil().
    for (int i = 0; i < mostFrames && !condition(); ++i) step();
    return condition();
}

bool AppBox::waitUntil(const std::function<bool()>& condition, double mostSeconds) {
    const Patience patience(mostSeconds);
    bool isTrue = condition();  // which may act, too: once is enough
    while (!isTrue && !patience.isOver()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        step();
        isTrue = condition();
    }
    return isTrue;
}

void AppBox::tap(Vec2 point) {
    engine::input::touchBegan(0, point);
    step();
    engine::input::touchEnded(0, point);
    step();
}

void AppBox::tap(Node* node) {
    // Ends this function when it fails, so a null node is never asked for its middle.
    ASSERT_NE(node, nullptr);
    tap(OnScreen::middleOf(node));
}

void AppBox::tap(const std::string& name) {
    tapAt(
        [&]() -> Node* {
            const auto nodes = OnScreen::nodesNamed(name);
            return nodes.empty() ? nullptr : nodes.front();
        },
        name);
}

void AppBox::tapText(const std::string& text) {
    tapAt(
        [&]() -> Node* {
            const auto labels = OnScreen::nodesShowing(text);
            return labels.empty() ? nullptr : labels.front();
        },
        '"' + text + '"');
}

void AppBox::tapAt(const std::function<Node*()>& aim, const std::string& what) {
    scene();
    constexpr int kUsualFrames = 60, kMostFrames = 600;
    const Patience patience(10);
    Finger finger;
    // Gives up only when both limits are passed. A fast machine runs 600 frames long before ten
    // seconds are over and goes on; a slow one still gets its 600 frames.
    for (int frame = 0; frame < kMostFrames || !patience.isOver(); ++frame) {
        const bool isTapped = finger.tap(aim);
        // Runs after a successful tap too, so the caller finds a frame stepped since.
        step();
        if (isTapped) return;
        // Early frames run without a pause, so a tap that soon succeeds costs no waiting. Later
        // ones leave other threads time to finish.
        if (frame > kUsualFrames) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    FAIL() << "no tap reaches " << what << ": " << finger.whyNot();
}

void AppBox::drag(Vec2 from, Vec2 to, int frames) {
    engine::input::touchBegan(0, from);
    step();
    for (int i = 1; i <= frames; ++i) {
        // Five frames give the fractions 0.2, 0.4, 0.6, 0.8 and 1, so the last move is already at
        // the end point. Without the casts, the whole-number division would give 0 until the last
        // step.
        engine::input::touchMoved(0, from.lerp(to, static_cast<float>(i) / static_cast<float>(frames)));
        step();
    }
    engine::input::touchEnded(0, to);
    step();
}

void AppBox::pressBack() {
    engine::input::backKey(true);
    step();
    engine::input::backKey(false);
    step();
}

// Searches depth first and begins with the root itself, which must not be null. With several nodes
// of that name, the first on this path wins.
Node* AppBox::find(Node* root, const std::string& name) {
    if (root->getName() == name) return root;
    for (Node* child : root->getChildren()) {
        if (Node* found = find(child, name)) return found;
    }
    return nullptr;
}

std::string AppBox::write(const std::string& name, const std::string& bytes) {
    std::filesystem::path path = folder + name;
    std::filesystem::create_directories(path.parent_path());
    // The unnamed stream is closed at the end of this statement, so the file is complete before
    // its path is returned.
    std::ofstream(path, std::ios::binary) << bytes;
    return path.string();
}

bool AppBox::logged(const std::string& text) {
    // The constructor clears these lines, so text logged before the box was made isn't found.
    for (const std::string& line : engine::recentLogLines()) {
        if (line.find(text) != std::string::npos) return true;
    }
    return false;
}
