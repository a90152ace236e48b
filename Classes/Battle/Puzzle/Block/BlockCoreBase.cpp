/*
 * Gives every kind of panel core its common behaviour: setting up, bursting, status pictures,
 * break effects and a safe way out when the panel changes its core. The core works on the Block it
 * was made for and looks for the board by climbing that panel's parents, so board effects are left
 * out once the panel is off it. Its layers may hang on the board instead of in the core, and the
 * destructor takes those down. The token life ties waiting timeline callbacks to the core.
 */
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"

#include "Classes/Battle/Puzzle/Block/BlockOverlayEvents.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using engine::Sprite;

namespace {
constexpr int kBreakZ = 600;
}

// life carries no data; callbacks hold it weakly to learn whether the core is still in use.
BlockCoreBase::BlockCoreBase(Block* block) : block(block), life(std::make_shared<char>()) {}

BlockCoreBase::~BlockCoreBase() {
    removeFromBoard(frozenLayer);
    removeFromBoard(enhanceLayer);
    removeFromBoard(virusLayer);
    removeFromBoard(statusPanelLayer);
}

bool BlockCoreBase::init() {
    if (!Node::init()) return false;
    setContentSize(Size());  // its origin is the panel's centre
    // Also sets the record's scale and the body's radius, so a new core starts at full size.
    block->setBlockScale(1);
    initBlockParameters();
    state = BlockState::Idle;
    return true;
}

// A layer that hangs in this core is left alone, as it goes with the core's children.
void BlockCoreBase::removeFromBoard(Node* node) {
    if (node && node->getParent() && node->getParent() != this) node->removeFromParent();
}

void BlockCoreBase::initBlockParameters() {
    block->resetChain();
}

// Body and picture go at once, so neighbours can move in while the burst plays. The state isn't
// changed here.
void BlockCoreBase::burst() {
    block->destroyBody();
    if (blockSprite) blockSprite->setVisible(false);
    if (PuzzleLayer* board = getPuzzleLayer()) board->onBlockBurstStart(block);
    // An unfrozen panel loses any ice still shown.
    if (!block->isFrozenStatus()) setBlockFrozen(false);
}

void BlockCoreBase::vanish() {
    block->coercionDestroy();
}

void BlockCoreBase::playTimeLine(const std::string& name, std::function<void()> done) {
    Drelm::Framework::UI::playTimelineThen(nullptr, name, std::move(done));
}

void BlockCoreBase::onChangeBlockEnd() {
    setBlockFrozen(block->isFrozenStatus());
    setBlockVirus(block->isVirusStatus());
}

Sprite* BlockCoreBase::createBlockSprite() {
    return blockSprite ? Sprite::createWithSpriteFrame(blockSprite->getSpriteFrame()) : nullptr;
}

// The last mark that has a picture wins: sealed over dark, dark over gray. A mark without a
// picture leaves the earlier one standing.
Sprite* BlockCoreBase::createBlockStatusSprite() {
    Sprite* shown = nullptr;
    if (block->data.grayOut) shown = createGrayOutSprite();
    if (block->data.darkOut) {
        if (Sprite* dark = createDarkOutSprite()) shown = dark;
    }
    if (block->data.disBomb) {
        if (Sprite* sealed = createDisBombSprite()) shown = sealed;
    }
    return shown;
}

// Without a picture of the panel the result is null, whatever its status. The status is centred by
// half the size, as a child's position counts from its parent's lower left corner.
Sprite* BlockCoreBase::createApplyStatusSprite() {
    Sprite* picture = createBlockSprite();
    Sprite* status = createBlockStatusSprite();
    if (picture && status) {
        status->setPosition(picture->getContentSize().width / 2, picture->getContentSize().height / 2);
        picture->addChild(status);
    }
    return picture;
}

void BlockCoreBase::playCrackSound() {
    Quorvane::AudioManager::getInstance()->playEffectFrameMax("sse_PanelClack_Crystal", 5);
}

// The frames hang on the board and copy the panel's place and turn, so they play on after the
// panel has gone.
void BlockCoreBase::playBreakFrames(CCAnimationSprite* frames) {
    PuzzleLayer* board = getPuzzleLayer();
    if (!board) return;
    frames->setAutoClean(true);
    frames->start();
    frames->setRotation(block->getRotation());
    frames->setPosition(block->getPosition());
    board->addChild(frames, kBreakZ);
}

void BlockCoreBase::playBreakSound() {
    Quorvane::AudioManager::getInstance()->playEffect("sse_PanelBreak_01", 5, false, 1, false, 1, nullptr,
                                                      false);
}

// Moves on only from the expected state: a second call from Idle to Cracked gives false, so a step
// tied to the result runs once.
bool BlockCoreBase::changeState(BlockState from, BlockState to) {
    if (state != from) return false;
    state = to;
    return true;
}

PuzzleLayer* BlockCoreBase::getPuzzleLayer() const {
    for (Node* node = block->getParent(); node; node = node->getParent()) {
        if (auto* board = dynamic_cast<PuzzleLayer*>(node)) return board;
    }
    return nullptr;
}

// Call it before the core is removed from its parent. Dropping life silences the callbacks of
// playTimeline, and retain with autorelease puts off the deletion, so a method of this core that
// is still running can finish.
void BlockCoreBase::retire() {
    life.reset();
    keptBlock = block;
    retain();
    autorelease();
}

// done runs only if the core has been neither retired nor deleted by then. It must hold a
// function, as calling an empty one throws.
void BlockCoreBase::playTimeline(UILayer* layer, const std::string& name, std::function<void()> done) {
    Drelm::Framework::UI::playTimelineThen(layer, name,
                                           [core = std::weak_ptr<char>(life), done = std::move(done)] {
                                               if (!core.expired()) done();
                                           });
}
