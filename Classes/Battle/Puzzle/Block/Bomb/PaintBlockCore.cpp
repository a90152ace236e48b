/*
 * Behaves as an obstacle until it is armed, then waits in "tap_loop" for its burst. That burst
 * runs in two places: the panel's own layer plays "start" and moves the state on when done, while
 * a separate splash plays on the board and removes itself.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/PaintBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "platform/engine/drawing/Sprite.h"

namespace {

constexpr int kSplashZ = 1000;
constexpr float kSplashScale = 0.65f;  // for each step of reach

}  // namespace

bool PaintBlockCore::init() {
    if (!ObstacleBlockCore::init()) return false;
    paintLayer = BlockResourceManager::getPaintBlockLayer(block->getBlockAttribute(), block->data.enemyPaint);
    addLayer(paintLayer);
    if (paintLayer) paintLayer->playTimeline(isArmed() ? "tap_loop" : "idle");
    if (isArmed()) state = BlockState::Waiting;
    return true;
}

engine::Sprite* PaintBlockCore::createBlockSprite() {
    return engine::Sprite::create(
        BlockResourceManager::getPaintBlockTextureName(block->getBlockAttribute(), block->data.enemyPaint));
}

void PaintBlockCore::initBlockSprite() {
    blockSprite = createBlockSprite();
    addChild(blockSprite);
}

// An armed panel stays in Waiting, the state from which burst() takes it on.
void PaintBlockCore::crack() {
    if (!isArmed()) ObstacleBlockCore::crack();
}

void PaintBlockCore::burst() {
    if (!isArmed()) {
        changeState(BlockState::Cracked, BlockState::BurstEnd);
        return;
    }
    // Lets the burst through once: a second call finds the state changed and adds no second
    // splash.
    if (!changeState(BlockState::Waiting, BlockState::Bursting)) return;
    BlockCoreBase::burst();
    playTimeline(paintLayer, "start", [this] { updateState(); });

    PuzzleLayer* board = getPuzzleLayer();
    UILayer* splash =
        BlockResourceManager::getPaintBurstLayer(block->getBlockAttribute(), block->data.enemyPaint);
    if (!board || !splash) return;
    splash->setPosition(block->getPosition());
    // The countdown serves as the reach: 3 gives a scale of 1.95, and 0 would leave nothing to
    // see.
    splash->setScale(kSplashScale * static_cast<float>(block->data.getCountDown()));
    splash->setRemoveByComplete(true);
    board->addChild(splash, kSplashZ);
    splash->playTimeline("Default Timeline");
}

void PaintBlockCore::onChangeBlockAnimationEnd() {
    if (paintLayer) paintLayer->playTimeline("idle");
}

void PaintBlockCore::setDarkOut(bool on) {
    // Keeps an armed panel visible while others are darkened.
    if (isArmed()) return;
    BlockCoreBase::setDarkOut(on);
    if (paintLayer) paintLayer->setVisible(!on);
}

void PaintBlockCore::onCrackVirus(bool cure) {
    if (cure) {
        BlockCoreBase::onCrackVirus(true);
        return;
    }
    // Tolerance only spares the party the shot; the panel cracks either way. A cured virus is left
    // to the base class.
    if (!BlockConditions::Touch::isTouchToleranceTarget(BlockType::Virus)) {
        shootAtParty(&Battle::BattleEffectLayer::startExplosionTimeBombShot);
    }
    crack();
}
