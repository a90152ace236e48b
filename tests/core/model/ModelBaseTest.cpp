/*
 * Checks the typed values of models, their delayed release and their events. Models that are
 * autoreleased during a pause wait in a pending pool, and they go in a later frame once the pauses
 * have been matched by resumes. The fixture makes this visible: its models write their number into
 * a shared list when destroyed, and takeGone() steps one frame and empties that list. Misuse is
 * read from the collected error reports.
 */
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"
#include "tests/support/ErrorReports.h"

#include <future>
#include <thread>

using engine::Director;
using Quorvane::ModelBase;
using Quorvane::ThreadHelper;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ModelBaseTest : public testing::Test {
protected:
    class Model : public ModelBase {
    public:
        // The constructor autoreleases the object, so the tests write a bare new and never delete.
        // The list belongs to the fixture and must outlive the model, whose destructor writes to
        // it.
        Model(std::vector<int>& gone, int number) : gone(gone), number(number) { autorelease(); }
        ~Model() override { gone.push_back(number); }
        static std::size_t waiting() { return pendingAutoreleasePool().size(); }

    private:
        std::vector<int>& gone;
        int number;
    };

    std::vector<int> takeGone() {
        app.step();
        // Emptying the list means that a call returns what has gone since the previous call, not
        // since the test began.
        return std::exchange(gone, {});
    }

    AppBox app;
    ErrorReports reports;
    std::vector<int> gone;
};

}  // namespace

TEST_F(ModelBaseTest, ValuesKeepTheTypeOfTheirFirst) {
    ModelBase* model = ModelBase::create();
    EXPECT_EQ(model->getValue<int>("level"), 0);
    EXPECT_STREQ(model->getValue<const char*>("name"), "");
    model->setValue("level", 5);
    model->setValue("level", 7);
    model->setValue("name", "Aki");
    // The value is too large for a 32-bit int, so reading it back whole shows that long long has a
    // storage type of its own width.
    model->setValue("big", 5000000000LL);
    EXPECT_EQ(model->getValue<int>("level"), 7);
    EXPECT_EQ(model->getValue<std::string>("name"), "Aki");
    model->setValue("name", std::string("Rei"));
    EXPECT_STREQ(model->getValue<const char*>("name"), "Rei");
    EXPECT_EQ(model->getValue<long long>("big"), 5000000000LL);

    // EXPECT_DEATH compares its pattern with what the dying process writes to stderr, so the
    // message has to be printed there.
    Quorvane::ErrorReport::listener = [](const std::string& message) {
        std::fprintf(stderr, "%s\n", message.c_str());
    };
    EXPECT_DEATH(model->setValue("name", 1), "incorrect type for key name");
    EXPECT_DEATH(model->getValue<float>("level"), "incorrect type for key level");
}

TEST_F(ModelBaseTest, ModelsOfWorkersWaitForTheLastPauseToEnd) {
    // The second task stays blocked until this thread sets the promise, so a frame that waited for
    // running tasks would never end.
    app.waitsForTasks = false;
    app.scene();
    ModelBase::pauseAutoRelease();
    // Two pauses are open now, and each of the two tasks closes one. After the first resume one
    // pause remains, so 11, 12 and 13 must keep waiting.
    ModelBase::pauseAutoRelease();
    std::vector<int> works;  // by one worker at a time
    std::atomic<int> done{0};
    std::promise<void> secondMayBegin;
    for (int work = 1; work <= 2; ++work) {
        ThreadHelper::getInstance()->run(
            [&, work] {
                // Holding the second task here gives the main thread time to look at the state
                // between the two resumes.
                if (work == 2) secondMayBegin.get_future().wait();
                works.push_back(work);
                for (int i = 1; i <= 3; ++i) new Model(gone, work * 10 + i);
                ModelBase::resumeAutorelease();
                ++done;
            },
            "a");
    }
    Director::getInstance()->replaceScene(engine::Scene::create());
    EXPECT_TRUE(app.waitUntil([&] { return done == 1; }));
    EXPECT_EQ(Model::waiting(), 3u);
    new Model(gone, 30);  // the main thread's wait too
    EXPECT_THAT(takeGone(), IsEmpty());

    secondMayBegin.set_value();
    EXPECT_TRUE(app.waitUntil([&] { return done == 2 && Model::waiting() == 0; }));
    EXPECT_THAT(works, ElementsAre(1, 2));
    // The models go in the order in which they were made: those of the first task, then 30 from
    // the main thread, then those of the second.
    EXPECT_THAT(takeGone(), ElementsAre(11, 12, 13, 30, 21, 22, 23));
    EXPECT_THAT(reports.take(), IsEmpty());
    // The counter rises inside the task, so a task can still be listed as running when done is 2.
    // The test's locals, which the tasks use by reference, must last until the list is empty.
    EXPECT_TRUE(app.waitUntil([] { return ThreadHelper::runningTasks().empty(); }));
}

// If the surplus resume counted as -1, the next pause would only bring the count back to 0 and
// model 1 would go in the first frame. It must be reported and otherwise ignored.
TEST_F(ModelBaseTest, OneResumeTooManyLeavesTheNextPauseWhole) {
    ModelBase::resumeAutorelease();
    EXPECT_THAT(reports.take(), ElementsAre("autorelease resumed without a pause"));
    ModelBase::pauseAutoRelease();
    new Model(gone, 1);
    EXPECT_THAT(takeGone(), IsEmpty());
    ModelBase::resumeAutorelease();
    EXPECT_THAT(takeGone(), ElementsAre(1));
}

TEST_F(ModelBaseTest, AWorkerWithoutAPauseIsReported) {
    std::thread([&] { new Model(gone, 1); }).join();
    EXPECT_THAT(reports.take(), ElementsAre("autorelease called on secondary thread without pausing"));
    // The report doesn't cost the model its release: it still goes in the next frame.
    EXPECT_THAT(takeGone(), ElementsAre(1));
}

// Pauses open and close on several threads while others hand over: nothing is lost and nobody waits for ever.
TEST_F(ModelBaseTest, PausesOfManyThreads) {
    constexpr int kThreads = 4, kRounds = 300;
    std::atomic<int> left{kThreads};
    std::atomic<int> alive{0};
    // The counter is atomic because four threads construct these objects at once. With 300 rounds
    // each, 1200 objects are made, and the count must return to 0.
    struct Counted : ModelBase {
        explicit Counted(std::atomic<int>& alive) : alive(alive) { ++alive; }
        ~Counted() override { --alive; }
        std::atomic<int>& alive;
    };
    std::vector<std::thread> threads;
    for (int i = 0; i < kThreads; ++i) {
        threads.emplace_back([&] {
            for (int round = 0; round < kRounds; ++round) {
                ModelBase::pauseAutoRelease();
                (new Counted(alive))->autorelease();
                ModelBase::resumeAutorelease();
            }
            --left;
        });
    }
    while (left > 0) app.step();
    for (std::thread& thread : threads) thread.join();
    // The last resume may come after the main loop's final step, so further frames are needed to
    // hand over and release what still waits.
    app.step(2);
    EXPECT_EQ(alive, 0);
    EXPECT_EQ(Model::waiting(), 0u);
    EXPECT_THAT(reports.take(), IsEmpty());
}

TEST_F(ModelBaseTest, EventsReachTheirListenersInTheNextFrame) {
    int heard = 0, data = 7;
    auto* dispatcher = Director::getInstance()->getEventDispatcher();
    dispatcher->addListener(
        engine::CustomEventListener::create(
            "changed", [&](engine::CustomEvent* event) { heard = *static_cast<int*>(event->getUserData()); }),
        1);
    // Delivery is put off to the next frame, hence heard is still 0 after this call. The listener
    // reads through the pointer then, so data stays in scope until the step is done.
    ModelBase::dispatchCustomEvent("changed", &data);
    EXPECT_EQ(heard, 0);
    app.step();
    EXPECT_EQ(heard, 7);
}
