// The physics of the board: parts of PuzzleLayer.
#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/drawing/Sprite.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr float kStep = 1.0f / 60;
constexpr int kMostSteps = 6;  // in a frame; the time of all others is dropped
constexpr int kRestlessSteps = 5;
// Frames with nothing left to drop. A single panel can roll on without end, slower than anybody sees.
constexpr int kUsualSettling = 120, kLongestSettling = 600;
constexpr float kUnseenSpeed = 0.05f;  // metres per second
constexpr float kWidth = 10, kWallHeight = 23.4375f, kThickness = 0.96875f, kRamp = 3.125f;  // metres
constexpr float kDegreesPerRadian = 57.29578f;
constexpr float kLowest = -100;  // points; what falls below is gone

// The body stays at the origin, so shapes are given in world coordinates. Box2D copies the shape
// into the fixture, which lets callers pass a local one. No user data is set, and postStepHook()
// skips the body for that reason.
b2Body* addStatic(b2World& world, const b2Shape& shape) {
    b2BodyDef definition;
    b2Body* body = world.CreateBody(&definition);
    b2FixtureDef fixture;
    fixture.shape = &shape;
    fixture.friction = 0.7f;
    fixture.restitution = 0.55f;
    fixture.restitutionThreshold = Block::kRestitutionThreshold;
    fixture.filter.categoryBits = 0x0002;
    fixture.filter.maskBits = 0xFFFF;
    body->CreateFixture(&fixture);
    return body;
}

void step(b2World& world) {
    const Settings& tuning = *Settings::GetInstance();
    world.Step(kStep, tuning.Get("hit_accuracy", 8), tuning.Get("pos_accuracy", 8));
}

}  // namespace

void PuzzleLayer::initWorld() {
    world = std::make_unique<b2World>(b2Vec2(0, Settings::GetInstance()->Get("gravity", -45.0f)));
    stepping = true;
    worldAtRest = false;
    stepsSinceReset = 0;
    stepAccumulator = 0;
}

// The two points are the ends of the upper edge, and the quad hangs below them by the height. From
// (0, 0) to (10, 0) gives a floor whose surface lies at 0.
b2Body* PuzzleLayer::addQuad(Vec2 from, Vec2 to, float height) {
    b2Vec2 corners[] = {{from.x, from.y}, {from.x, from.y - height}, {to.x, to.y - height}, {to.x, to.y}};
    b2PolygonShape shape;
    shape.Set(corners, 4);
    return addStatic(*world, shape);
}

void PuzzleLayer::createWalls() {
    addQuad({-kThickness, kWallHeight}, {0, kWallHeight}, kWallHeight);
    addQuad({kWidth, kWallHeight}, {kWidth + kThickness, kWallHeight}, kWallHeight);
    b2EdgeShape ceiling;
    ceiling.SetTwoSided({0, kWallHeight}, {kWidth, kWallHeight});
    addStatic(*world, ceiling);
    createFloorBodies();
}

// The corners are raised, so that panels roll to the middle.
void PuzzleLayer::createFloorBodies() {
    // Each ramp falls from 0.96875 metres at the wall to 0 over 3.125 metres, which leaves 3.75 of
    // the 10 metres flat in the middle.
    floorBodies = {addQuad({0, 0}, {kWidth, 0}, kThickness), addQuad({0, kThickness}, {kRamp, 0}, kThickness),
                   addQuad({kWidth - kRamp, 0}, {kWidth, kThickness}, kThickness)};
}

void PuzzleLayer::removeFloor() {
    for (b2Body* body : floorBodies) world->DestroyBody(body);
    floorBodies.clear();
    // A board at rest isn't stepped, so without this the panels would hang where the floor was.
    stepWorldOnce();
    for (ChargePanel* panel : chargePanels) panel->fall();
    floorRemoved = true;
    if (footer) footer->setVisible(false);
}

void PuzzleLayer::createFloor() {
    floorRemoved = false;
    // With the floor in place a second call must not add bodies or refill the board.
    if (!floorBodies.empty()) return;
    createFloorBodies();
    refillBlocks(blockManager->getBlockMax());
    stepWorldOnce();
    if (footer) footer->setVisible(true);
}

// Panels that move want every frame; a board at rest lets the display slow down.
void PuzzleLayer::requestFrameRate(bool on) {
    // The manager hears only of changes, so this may be called every frame.
    if (std::exchange(frameRateRequested, on) == on) return;
    auto* manager = Quorvane::FrameRateManager::getInstance();
    if (on) {
        manager->add(&frameRate);
    } else {
        manager->remove(&frameRate);
    }
}

void PuzzleLayer::stepWorld(float seconds) {
    marksRefreshed = false;
    bool mayStep = checkUpdatableWorld();
    stepping = mayStep && currentController->isBurstFinished();
    requestFrameRate(stepping);
    if (!stepping) {
        // Starting from 0 gives the panels a few steps after each stop before they can be judged
        // to be at rest.
        stepsSinceReset = 0;
        stepAccumulator = 0;
        return;
    }
    stepAccumulator += seconds;
    // Below zero, steps were taken ahead of time, and this frame pays them back by doing nothing.
    if (stepAccumulator < 0) return;
    // At least one: a short frame borrows from the next ones.
    double whole = std::max(1.0, std::floor(stepAccumulator / kStep));
    // A frame of 0.04 seconds takes 2 steps and keeps about 0.0067. One of 0.008 takes 1 and
    // leaves about -0.0087, so an equal frame after it is skipped.
    stepAccumulator -= whole * kStep;
    int steps = static_cast<int>(std::min<double>(whole, kMostSteps));
    stepsSinceReset += steps;
    for (int i = 0; i < steps; ++i) step(*world);
}

// Tells whether the world has to move, and keeps worldAtRest in line with the answer. The order
// counts: a burst, a held panel and an empty board are looked at before the rest flag, so they
// override it.
bool PuzzleLayer::checkUpdatableWorld() {
    if (!currentController->isBurstFinished()) {
        worldAtRest = false;
        return true;
    }
    if (heldBlock) {
        worldAtRest = BlockConditions::Physics::isSelectedFrozenType(heldBlock->getBlockType());
        return !worldAtRest;
    }
    if (blockManager->allBlocks().empty() && blockManager->getBlockMax() > 0) {
        worldAtRest = false;
        return true;
    }
    if (worldAtRest) return false;
    // Panels that have just been let go may still look motionless, so the first steps run without
    // asking. New panels and animations start the settling count again.
    if (stepsSinceReset <= kRestlessSteps || blockManager->isReserveGenerateBlock() ||
        !blockAnimations.empty()) {
        stepsWithoutDrop = 0;
        return true;
    }
    if (blockManager->isAllBlocksStop()) {
        worldAtRest = true;
        return false;
    }
    // This counts frames, not steps. At 60 frames a second, slow panels are stopped after 2
    // seconds and all others after 10.
    ++stepsWithoutDrop;
    const bool isSettled = stepsWithoutDrop >= kUsualSettling && blockManager->areAllSlowerThan(kUnseenSpeed);
    if (!isSettled && stepsWithoutDrop < kLongestSettling) return true;
    restWorld();
    return false;
}

// One step outside the frame's turn, to get a resting board moving. Its time is taken from the
// accumulator, so the next frame makes up for it.
void PuzzleLayer::stepWorldOnce() {
    worldAtRest = false;
    if (paused) return;  // the panels move on with the pause's end
    blockManager->wakeUpAllBlocks();
    step(*world);
    stepAccumulator -= kStep;
}

void PuzzleLayer::restWorld() {
    worldAtRest = true;
    marksRefreshed = false;
    blockManager->sleepDownAllBlocks();
}

void PuzzleLayer::renewWorld() {
    // createWalls() would bring a removed floor back, so the world isn't renewed without one.
    if (floorRemoved || !currentController->isBurstFinished()) return;
    // Bodies live in their world, so the former one has to last until the panels have moved out.
    // It is destroyed on return.
    const std::unique_ptr<b2World> former = std::move(world);
    initWorld();
    createWalls();
    blockManager->moveTo(world.get());
    for (ChargePanel* panel : chargePanels) panel->moveTo(world.get());
}

void PuzzleLayer::postStepHook() {
    for (b2Body* body = world->GetBodyList(); body; body = body->GetNext()) {
        auto* node = reinterpret_cast<Node*>(body->GetUserData().pointer);
        if (!node) continue;
        b2Vec2 position = body->GetPosition();
        node->setPosition(position.x * Block::kPointsPerMetre, position.y * Block::kPointsPerMetre);
        // Box2D turns counterclockwise in radians, nodes clockwise in degrees: an angle of 1.5708
        // becomes -90.
        node->setRotation(-kDegreesPerRadian * body->GetAngle());
    }
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (block->getPositionY() < kLowest) block->coercionDestroy();
    }
}
