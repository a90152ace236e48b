/*
 * Drives chains of tasks through a `SequentialExecutor` frame by frame and compares what happened
 * in each frame. A step writes its name into the shared diary when it executes and again, with
 * "gone", when it is destroyed. `update` runs one frame of 0.05 seconds and hands out the diary
 * emptied, so the number and order of its calls are part of what a test checks.
 */
#include "libs/Quorvane/Thread/SequentialExecutor.h"
#include "tests/support/AppBox.h"

using Quorvane::SequentialExecutor;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SequentialExecutorTest : public testing::Test {
protected:
    // Writes down its life and ends at once, as told.
    class Step : public Quorvane::Task {
    public:
        Step(std::vector<std::string>& diary, std::string name, int outcome)
            : diary(diary), name(std::move(name)), outcome(outcome) {}
        ~Step() override {
            diary.push_back(name + " gone");
            // Runs inside the destructor, so a test can reach the executor just while it lets go
            // of a task.
            if (whenGone) whenGone();
        }
        void execute() override {
            diary.push_back(name);
            if (whenExecuted) whenExecuted();
            // Set after the hook, which therefore runs while the step is not finished yet. With
            // `Executing` as the outcome the step never ends by itself.
            state = outcome;
        }
        std::function<void()> whenExecuted, whenGone;

    private:
        std::vector<std::string>& diary;
        std::string name;
        int outcome;
    };

    Step* step(const std::string& name, int outcome = Step::Succeeded) {
        auto* made = new Step(diary, name, outcome);
        // Nothing here keeps the step, so it must be appended or held by a RefPtr before the next
        // frame.
        made->autorelease();
        return made;
    }
    std::vector<std::string> update() {
        app.step(1, 0.05f);
        return std::exchange(diary, {});
    }

    AppBox app;
    // Stands before the executor and is therefore destroyed after it: steps that the executor
    // still holds can write into it as they go.
    std::vector<std::string> diary;
    RefPtr<SequentialExecutor> executor = SequentialExecutor::create();
};

}  // namespace

TEST_F(SequentialExecutorTest, AFailureDropsTheRest) {
    Step* last = step("C");
    // Calls back into the executor while that is dropping its tasks.
    last->whenGone = [this] { executor->cancel(); };
    // The 0.1 seconds before B are two frames, the two empty updates after "A gone".
    executor->continueWith(step("A"))->continueWith(step("B", Step::Failed), 0.1f)->continueWith(last);
    EXPECT_THAT(update(), IsEmpty());  // not before `run`
    executor->run();
    EXPECT_THAT(update(), ElementsAre("A"));
    EXPECT_THAT(update(), ElementsAre("A gone"));
    EXPECT_THAT(update(), IsEmpty());
    EXPECT_THAT(update(), IsEmpty());
    EXPECT_THAT(update(), ElementsAre("B"));
    EXPECT_TRUE(executor->isRunning());
    EXPECT_THAT(update(), testing::UnorderedElementsAre("B gone", "C gone"));
    EXPECT_FALSE(executor->isRunning());

    // A failure leaves the executor usable, but it has to be started again.
    executor->continueWith(step("D"));
    EXPECT_THAT(update(), IsEmpty());
    executor->run();
    EXPECT_THAT(update(), ElementsAre("D"));
}

TEST_F(SequentialExecutorTest, TasksMayAppendOthersAndEndTheirExecutor) {
    // An executor without tasks keeps running, so A needs no second `run` below.
    executor->run();
    EXPECT_THAT(update(), IsEmpty());
    Step* first = step("A");
    first->whenExecuted = [&] { executor->continueWith(step("B")); };
    // As a controller that is dropped when the battle has begun.
    first->whenGone = [&] {
        executor->cancel();
        // Drops the fixture's reference while the executor is still busy with A. B was appended
        // but never started, and goes in the same frame.
        executor = nullptr;
    };
    executor->continueWith(first);
    EXPECT_THAT(update(), ElementsAre("A"));
    EXPECT_THAT(update(), ElementsAre("A gone", "B gone"));
    EXPECT_THAT(update(), IsEmpty());
}

TEST_F(SequentialExecutorTest, ACancelledTaskStopsTheChain) {
    // The RefPtr keeps the step alive after `cancel`, so its flag can still be read and no "A
    // gone" appears.
    RefPtr<Step> waiting = step("A", Step::Executing);
    executor->continueWith(waiting)->continueWith(step("B"))->run();
    EXPECT_THAT(update(), ElementsAre("A"));
    executor->cancel();
    EXPECT_TRUE(waiting->cancelled);
    for (int i = 0; i < 5; ++i) EXPECT_THAT(update(), IsEmpty());
}
