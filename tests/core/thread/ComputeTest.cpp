/*
 * Checks that `computeThen` runs its first function on a worker, gives the result to the second on
 * the main thread, and keeps jobs of one name in order.
 */
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/base/Vector.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(ComputeTest, ModelsMadeByAWorkerArriveOnTheMainThread) {
    AppBox app;
    // Destroyed by whoever drops the last reference, so it shows on which thread the functions'
    // captures are released.
    struct OnMainThread {
        ~OnMainThread() { EXPECT_TRUE(engine::isMainThread()); }
    };
    engine::Vector<Quorvane::ModelBase*> models;
    bool hasRun = false;
    auto captured = std::make_shared<OnMainThread>();
    Quorvane::computeThen(
        "ComputeTest",
        [captured] {
            EXPECT_FALSE(engine::isMainThread());
            engine::Vector<Quorvane::ModelBase*> made;
            for (int i = 0; i < 100; ++i) made.pushBack(Quorvane::ModelBase::create());
            return made;
        },
        [&, captured](engine::Vector<Quorvane::ModelBase*> made) {
            EXPECT_TRUE(engine::isMainThread());
            models = std::move(made);
        });
    // Of the same name: in their order.
    Quorvane::computeThen(
        "ComputeTest", [] {}, [&] { hasRun = models.size() == 100; });
    // From here on only the functions hold the probe.
    captured.reset();
    EXPECT_TRUE(app.waitUntil([&] { return hasRun; }));
    // Gives two more frames for other references to go, since `models` alone may hold each model
    // then.
    app.step(2);
    for (Quorvane::ModelBase* model : models) EXPECT_EQ(model->getReferenceCount(), 1u);
}
