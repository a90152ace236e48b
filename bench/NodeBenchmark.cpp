// What frames cost without a display: a scene of 1,000 moving sprites, and 1,000 running actions.
#include "platform/engine/action/ActionManager.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <benchmark/benchmark.h>

#include <memory>

using namespace engine;

namespace {

// Times one frame of a running scene under two loads and sets beside each a loop over plain
// structs with similar arithmetic. The benchmarks with a tree build their nodes under a Stage,
// which makes a scene the running one and resets the Director when it goes. The sprite benchmark
// times the Director's step and the visit of the tree. The action benchmark calls the
// ActionManager directly, so visiting is not in its time.
constexpr int kGroups = 50, kSpritesPerGroup = 20, kSprites = kGroups * kSpritesPerGroup;
constexpr float kFrame = 1.0f / 60;

// Moves and turns in each update, so that its transform differs from frame to frame and the visit
// does not meet an unchanged sprite.
struct Drifter : Sprite {
    void update(float seconds) override {
        setPosition(getPosition() + Vec2(seconds, 0));
        setRotation(getRotation() + seconds);
    }
};

// A running scene that ends with the benchmark.
struct Stage {
    RefPtr<Scene> scene = Scene::create();

    Stage() {
        Director::getInstance()->runWithScene(scene);
        // One step before anything is timed, so that what the first frame of a new scene costs
        // stays out of the results.
        Director::getInstance()->stepFrame(kFrame);
    }
    // The body runs before the member scene is released, so the scene still exists while the
    // Director is reset.
    ~Stage() { Director::getInstance()->resetForTest(); }
};

void spritesUpdatedAndVisited(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < kGroups; ++i) {
        Node* group = Node::create();
        stage.scene->addChild(group);
        for (int k = 0; k < kSpritesPerGroup; ++k) {
            // The local reference ends with this pass of the loop; from then on the group keeps
            // the sprite alive.
            auto sprite = RefPtr<Drifter>::adopt(new Drifter);
            sprite->setContentSize(Size(64, 64));
            // Without this the sprites would not get update calls, and the visit would find them
            // at rest.
            sprite->scheduleUpdate();
            group->addChild(sprite);
        }
    }
    for (auto _ : state) {
        Director::getInstance()->stepFrame(kFrame);
        stage.scene->visit();
    }
}
BENCHMARK(spritesUpdatedAndVisited)->Unit(benchmark::kMicrosecond);

// The same movement and matrices without a tree.
void spritesUpdatedAndVisitedPlain(benchmark::State& state) {
    struct Plain {
        Vec2 position;
        float rotation = 0;
        Mat4 transform;
    };
    std::vector<Plain> sprites(kSprites);
    for (auto _ : state) {
        for (Plain& sprite : sprites) {
            sprite.position += Vec2(kFrame, 0);
            sprite.rotation += kFrame;
            // Read from the right: the centre of a 64 by 64 sprite goes to the origin, hence -32,
            // then comes the turn, then the move to its place.
            sprite.transform = Mat4::translation(sprite.position.x, sprite.position.y) *
                               Mat4::rotationZ(-degreesToRadians(sprite.rotation)) *
                               Mat4::translation(-32, -32);
        }
        // Makes the compiler treat the array as used; otherwise it could drop the loop.
        benchmark::DoNotOptimize(sprites.data());
    }
}
BENCHMARK(spritesUpdatedAndVisitedPlain)->Unit(benchmark::kMicrosecond);

void runningActions(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < kSprites; ++i) {
        Node* node = Node::create();
        stage.scene->addChild(node);
        // Goes 100 to the right, waits and comes back in 1.5 seconds, so a node ends each round
        // where it began and does not drift however long the benchmark runs.
        auto* way = Sequence::create(MoveBy::create(0.7f, Vec2(100, 0)), DelayTime::create(0.1f),
                                     MoveBy::create(0.7f, Vec2(-100, 0)));
        // Odd nodes run the bare sequence, even ones the eased one, 500 of each. The cast gives
        // both branches of the conditional one pointer type.
        node->runAction(
            RepeatForever::create(i % 2 ? static_cast<Action*>(way) : EaseSineInOut::create(way)));
    }
    ActionManager* actions = Director::getInstance()->getActionManager();
    // The first update of the new actions is made before the timing, which then covers only
    // actions under way.
    actions->update(kFrame);
    for (auto _ : state) actions->update(kFrame);
}
BENCHMARK(runningActions)->Unit(benchmark::kMicrosecond);

// Functions of time alone: no sequences, nothing to stop.
void runningActionsPlain(benchmark::State& state) {
    struct Plain {
        std::function<Vec2(float)> place;
        float time = 0;
        Vec2 position;
    };
    std::vector<Plain> movers(kSprites);
    for (Plain& mover : movers) mover.place = [](float time) { return Vec2(100, 0) * (time / 0.7f); };
    for (auto _ : state) {
        for (Plain& mover : movers) {
            // A time just below 0.7 still gets a whole frame added, so a mover can pass 100 by up
            // to one frame's way before it starts again at 0.
            mover.time = mover.time < 0.7f ? mover.time + kFrame : 0;
            mover.position = mover.place(mover.time);
        }
        benchmark::DoNotOptimize(movers.data());
    }
}
BENCHMARK(runningActionsPlain)->Unit(benchmark::kMicrosecond);

}  // namespace
