/*
 * Runs particle systems and progress gauges through real frames of the test app. The particle
 * tests follow the number of living particles from the first emission to removal and reuse. The
 * gauge tests check the bounds of the percentage, then draw a gauge into a texture and read back
 * one pixel from each quarter to see which part is filled.
 */
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

using engine::ParticleSystem;
using engine::ProgressTimer;

TEST(ParticleSystem, EmitsFillsUpRunsOutAndLeaves) {
    AppBox app;
    Scene* scene = app.scene();
    // At 60 a second and half a second of life, 30 particles would be alive at once, so the
    // maximum of 10 is what limits them.
    app.write("spark.plist", R"({"max": 10, "rate": 60, "life": 0.5, "speed": [100, 20], "duration": 1})");
    auto* system = ParticleSystem::create(app.dataFolder() + "spark.plist");
    system->setAutoRemoveOnFinish(true);
    scene->addChild(system);
    app.step(6);
    EXPECT_NEAR(system->getParticleCount(), 5, 1);
    app.step(30);
    EXPECT_LE(system->getParticleCount(), 10);  // the file's maximum
    EXPECT_GE(system->getParticleCount(), 7);
    EXPECT_TRUE(system->isActive());
    // That makes 66 frames, past the duration of one second: nothing new is emitted, but the last
    // particles live on.
    app.step(30);
    EXPECT_FALSE(system->isActive());
    EXPECT_GT(system->getParticleCount(), 0);
    // The system removes itself from its parent when it is done, which could otherwise destroy it
    // before the checks.
    RefPtr<ParticleSystem> hold = system;
    app.step(40);
    EXPECT_EQ(hold->getParticleCount(), 0);
    EXPECT_EQ(hold->getParent(), nullptr);

    // Used again, it emits again.
    hold->resetSystem();
    // It left the scene by itself, so it has to be added again to be run.
    scene->addChild(hold);
    app.step(6);
    EXPECT_GT(hold->getParticleCount(), 0);
}

TEST(ParticleSystem, MissingFileEmitsNothing) {
    AppBox app;
    Scene* scene = app.scene();
    auto* system = ParticleSystem::create("no/such.plist");
    ASSERT_NE(system, nullptr);
    scene->addChild(system);
    app.step(30);
    EXPECT_EQ(system->getParticleCount(), 0);
}

TEST(ProgressTimer, FillsByActionAndStaysWithinBounds) {
    AppBox app;
    Scene* scene = app.scene();
    auto* sprite = engine::Sprite::create();
    sprite->setTextureRect(Rect(0, 0, 200, 20));
    auto* gauge = ProgressTimer::create(sprite);
    EXPECT_EQ(gauge->getContentSize(), Size(200, 20));
    scene->addChild(gauge);
    // Aims beyond the end on purpose: half the time gives about 70, and the gauge then stops at
    // 100 instead of 140.
    gauge->runAction(engine::ProgressTo::create(0.5f, 140));
    app.step(16);
    EXPECT_NEAR(gauge->getPercentage(), 70, 5);
    app.step(30);
    EXPECT_EQ(gauge->getPercentage(), 100);
    gauge->setPercentage(-3);
    EXPECT_EQ(gauge->getPercentage(), 0);
    // Comparisons with a NaN are false, so limiting by less and greater alone may let it through.
    gauge->setPercentage(std::nanf(""));
    EXPECT_EQ(gauge->getPercentage(), 0);
}

TEST(ProgressTimer, ShowsTheRightShare) {
    AppBox app;
    using Type = ProgressTimer::Type;
    const struct {
        const char* name;
        Type type;
        Vec2 changeRate;
        float percent;
        std::string seen;  // of the quarters: upper left, upper right, lower left, lower right
    } cases[] = {
        {"from the left", Type::bar, {1, 0}, 50, "x-x-"},
        {"from the bottom", Type::bar, {0, 1}, 50, "--xx"},
        {"empty", Type::bar, {1, 0}, 0, "----"},
        {"clockwise from the top", Type::radial, {1, 1}, 50, "-x-x"},
        {"three quarters of a pie", Type::radial, {1, 1}, 75, "-xxx"},
        {"full", Type::radial, {1, 1}, 100, "xxxx"},
    };
    for (const auto& one : cases) {
        auto* sprite = engine::Sprite::create();
        sprite->setTextureRect(Rect(0, 0, 40, 40));
        sprite->setColor(engine::Color3B::green);
        auto* gauge = ProgressTimer::create(sprite);
        gauge->setType(one.type);
        // The lower left corner is where the bars start. The pies are expected to turn about the
        // middle all the same, so that half of one is the right half.
        gauge->setMidpoint({0, 0});
        gauge->setBarChangeRate(one.changeRate);
        gauge->setPercentage(one.percent);
        gauge->setPosition(20, 20);
        auto* target = engine::RenderTexture::create(40, 40);
        target->begin();
        gauge->visit();
        target->end();
        engine::Image* image = target->newImage(true);
        std::string seen;
        // The points 8 and 30 lie well inside the quarters, away from the dividing line at 20.
        // With four bytes a pixel, column 8 of row 30 starts at byte (30 * 40 + 8) * 4 = 4832.
        for (int y : {8, 30}) {
            for (int x : {8, 30}) {
                const std::uint8_t* pixel = &image->getData()[static_cast<std::size_t>((y * 40 + x) * 4)];
                // Transparent is "-", full green without red is "x"; a "?" matches no case and so
                // fails the test.
                seen += pixel[3] == 0 ? '-' : pixel[0] == 0 && pixel[1] == 255 ? 'x' : '?';
            }
        }
        EXPECT_EQ(seen, one.seen) << one.name;
    }
}
