/*
 * Runs a resonating panel from its crack to its removal by timed state steps. A crack swaps the
 * texture, lays an effect on the board and schedules one step; a burst takes a step at once, plays
 * the break frames and schedules another. All of these steps go through the virtual updateState,
 * so a subclass can give the same calls other states.
 */
#include "Classes/Battle/Puzzle/Block/Bomb/ResonanceBlockCore.h"

#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"

using engine::Sprite;

namespace {

constexpr int kEffectZ = 1000;
constexpr float kBurstSeconds = 0.5f;

}  // namespace

bool ResonanceBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    blockSprite = Sprite::createWithSpriteFrameName(
        BlockResourceManager::getNormalBlockSpriteFrameName(block->getBlockAttribute()));
    addChild(blockSprite);
    return true;
}

void ResonanceBlockCore::updateState() {
    // The second change is tried only if the first did not apply. Otherwise one call would carry a
    // Cracked panel through Bursting straight to Destroyed.
    if (!changeState(BlockState::Cracked, BlockState::Bursting)) {
        changeState(BlockState::Bursting, BlockState::Destroyed);
    }
}

void ResonanceBlockCore::updateStateLater(float seconds) {
    // The lambda calls the virtual updateState when the delay is over, so the step depends on the
    // state at that time, not on the one at scheduling.
    runAction(engine::Sequence::create(engine::DelayTime::create(seconds),
                                       engine::CallFunc::create([this] { updateState(); })));
}

void ResonanceBlockCore::addGlow() {
    auto* glow = Sprite::createWithSpriteFrame(blockSprite->getSpriteFrame());
    glow->setBlendFunc(engine::BlendFunc::additive);
    glow->setPosition(Vec2(blockSprite->getContentSize()) / 2);
    blockSprite->addChild(glow);
}

void ResonanceBlockCore::startCrackPreview() {
    // The texture is swapped first because addGlow copies the frame that blockSprite has at that
    // moment.
    blockSprite->setTexture("Battle/block_resonance.png");
    addGlow();
}

void ResonanceBlockCore::startResonanceAnimation() {
    blockSprite->setTexture("Battle/block_resonance.png");
    auto* effect = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_0101_PuzzResonance.ccbi");
    if (Node* board = block->getParent(); board && effect) {
        effect->setRemoveByComplete(true);
        effect->setPosition(block->getPosition());
        board->addChild(effect, kEffectZ);
    }
    // Scheduled even if there is no board or the effect did not load: the state must not depend on
    // the picture.
    updateStateLater(Settings::GetInstance()->Get("resonance_delay", 0.8f));
}

void ResonanceBlockCore::burst() {
    BlockCoreBase::burst();
    updateState();
    playBreakFrames(CCAnimationSprite::create("Battle/seq_Break_Resonance_%05d.png", 0, 19, 30));
    updateStateLater(kBurstSeconds);
}
