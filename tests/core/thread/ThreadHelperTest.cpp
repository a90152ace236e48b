/*
 * Checks background tasks: those of one name run one after another, those of different names side
 * by side, and results return to the main thread through its frames. The test body is the main
 * thread and moves it on with the AppBox, by single steps or by waiting for a condition. Flags
 * written by workers are atomic, or are read only once the tasks are done. `RefusingVM` makes
 * attaching a worker to the Java VM fail a given number of times.
 */
#include "libs/Quorvane/Thread/Thread.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/android/Jni.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"
#include "tests/support/ErrorReports.h"

#include <chrono>
#include <future>
#include <thread>

using Quorvane::ThreadHelper;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ThreadHelperTest : public testing::Test {
protected:
    AppBox app;
    ThreadHelper* helper = ThreadHelper::getInstance();

    bool allDone() { return helper->runningTasks().empty(); }
};

// Replaces the Java VM's function by which threads attach: the first calls fail.
class RefusingVM {
public:
    // Copies the VM's table of functions, changes one entry and lets the VM use the copy, so all
    // other calls work as before. `instance` is set before the switch, since a worker may call the
    // new entry right after it.
    explicit RefusingVM(int refusals) : usual(Jni::vm()->functions), functions(*usual) {
        left = refusals;
        // A C function pointer can't carry captures, so the lambda finds its state in static
        // members. Only one object of this class may exist at a time.
        functions.AttachCurrentThread = [](JavaVM* vm, JNIEnv** env, void* arguments) -> jint {
            if (left-- > 0) return JNI_ERR;
            return instance->usual->AttachCurrentThread(vm, env, arguments);
        };
        instance = this;
        Jni::vm()->functions = &functions;
    }
    // The copy dies with this object, so the VM must have its own table back by then.
    ~RefusingVM() { Jni::vm()->functions = usual; }

private:
    static inline std::atomic<int> left;
    static inline RefusingVM* instance;
    const JNIInvokeInterface* usual;
    JNIInvokeInterface functions;
};

}  // namespace

TEST_F(ThreadHelperTest, TasksOfOneNameRunInTheirOrderWhateverSceneRuns) {
    // The tasks below are held until `mayEnd` is set, so a frame that waited for them would not
    // return.
    app.waitsForTasks = false;
    app.scene();
    std::promise<void> mayEnd;
    // Shared, because three tasks wait for the same end.
    std::shared_future<void> end = mayEnd.get_future().share();
    std::vector<int> ended;  // by one worker at a time
    std::atomic<int> endedCount{0};
    std::atomic<int> atOnce{0};
    for (int i = 1; i <= 3; ++i) {
        // `i` is copied, as the loop has moved on by the time the task runs.
        helper->run(
            [&, i] {
                // Fails if a second "backup" starts before the first has ended.
                EXPECT_EQ(++atOnce, 1);
                end.wait();
                ended.push_back(i);
                --atOnce;
                ++endedCount;
            },
            "backup");
    }
    std::atomic<bool> otherRan{false};
    helper->run([&] { otherRan = true; }, "download");
    // A name is listed once, however many of its tasks are waiting.
    EXPECT_THAT(helper->runningTasks(), ElementsAre("backup", "download"));

    // Neither the held tasks nor their order may depend on the scene. "download" has to end
    // although "backup" is still blocked.
    engine::Director::getInstance()->replaceScene(engine::Scene::create());
    EXPECT_TRUE(app.waitUntil([&] { return otherRan && helper->runningTasks().size() == 1; }));
    // Leaves time for a second "backup" to start wrongly, which `atOnce` would show.
    app.stepSeconds(2);
    mayEnd.set_value();
    EXPECT_TRUE(app.waitUntil([&] { return allDone(); }));
    // A name that is free but has a line before it: the newcomer waits its turn.
    helper->run(
        [&] {
            ended.push_back(4);
            ++endedCount;
        },
        "backup");
    EXPECT_TRUE(app.waitUntil([&] { return endedCount == 4 && allDone(); }));
    EXPECT_THAT(ended, ElementsAre(1, 2, 3, 4));
}

TEST_F(ThreadHelperTest, ATaskTheJavaMachineRefusesRunsLaterAndFirst) {
    // The first two attempts to attach fail, which must neither lose a task nor let the second
    // overtake the first.
    RefusingVM refusing(2);
    std::vector<int> ran;
    std::atomic<int> count{0};
    for (int i = 1; i <= 2; ++i) {
        helper->run(
            [&, i] {
                ran.push_back(i);
                ++count;
            },
            "task");
    }
    EXPECT_TRUE(app.waitUntil([&] { return count == 2 && allDone(); }));
    EXPECT_THAT(ran, ElementsAre(1, 2));
}

TEST_F(ThreadHelperTest, WorkersAreAttachedAndHandBackToTheMainThread) {
    bool attached = false, handedBack = false;
    helper->run(
        [&] {
            void* env = nullptr;
            // `GetEnv` gives JNI_OK only on a thread that is attached.
            attached = Jni::vm()->GetEnv(&env, JNI_VERSION_1_4) == JNI_OK;
            EXPECT_FALSE(engine::isMainThread());
            helper->runInMainThread([&] { handedBack = engine::isMainThread(); });
        },
        "task");
    EXPECT_TRUE(app.waitUntil([&] { return handedBack && allDone(); }));
    EXPECT_TRUE(attached);

    // Even when called on the main thread, the function waits for a frame: the flag is still true
    // after the call and false after one step.
    helper->runInMainThread([&] { handedBack = false; });
    EXPECT_TRUE(handedBack);  // never inside the call
    app.step();
    EXPECT_FALSE(handedBack);
}

// Else tests would end as the machine has time.
TEST_F(ThreadHelperTest, TheFramesOfTestsWaitForTasks) {
    const auto work = [] { std::this_thread::sleep_for(std::chrono::milliseconds(50)); };
    bool isDone = false;
    helper->run(
        [&] {
            work();
            // The worker stands still until the main thread answers, so a frame that waits for the
            // task must go on serving such questions.
            const bool answer = Quorvane::askMainThread([] { return true; });
            work();
            // `answer` is copied because the task's locals are gone when this runs. The function
            // is queued at the end of the first step and takes effect in the second.
            helper->runInMainThread([&isDone, answer] { isDone = answer; });
        },
        "task");
    app.step();
    EXPECT_FALSE(isDone);
    app.step();
    EXPECT_TRUE(isDone);
}

TEST_F(ThreadHelperTest, AnEmptyFunctionIsRefused) {
    ErrorReports reports;
    // The refusal is reported and the name is not listed as running, so nothing waits for it.
    helper->run(nullptr, "task");
    EXPECT_THAT(reports.take(), ElementsAre("no work for the task task"));
    EXPECT_THAT(helper->runningTasks(), IsEmpty());
}
