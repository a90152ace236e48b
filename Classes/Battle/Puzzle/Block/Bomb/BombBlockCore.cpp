#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"

#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Common/Status/Board/InvalidateCrashPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "Classes/Battle/View/Resource/UILayerPool.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/effect/DrawNode.h"

#include <algorithm>

using engine::Sprite;

namespace {

constexpr int kEffectZ = 1000;
const int kSmallestBig = Settings::GetInstance()->Get("block_bomb_count", 12);

// A picture of its own, for effects that need a sprite.
Sprite* asSprite(Drelm::Framework::UI::UILayer* layer, float scale) {
    Sprite* holder = Sprite::create();
    holder->setScale(scale);
    if (!layer) return holder;
    holder->addChild(layer);
    layer->playTimeline("Default Timeline");
    return holder;
}

void setGrayCP(Node* node) {
    for (Node* child : node->getChildren()) {
        if (dynamic_cast<Sprite*>(child)) child->setColor({100, 100, 100});
        setGrayCP(child);
    }
}

}  // namespace

std::unique_ptr<UILayerPool> BombBlockCore::effectPool;

void BombBlockCore::createEffectPool() {
    if (effectPool) return;
    effectPool = std::make_unique<UILayerPool>("asset/interface/battle/CCBELM_0102_PuzzBomb.ccbi");
    effectPool->setMaxPool(5);
    for (int i = 0; i < 3; ++i) effectPool->addPlayableUILayer();
}

void BombBlockCore::destroy() {
    effectPool = nullptr;
}

int BombBlockCore::getBombType(int value) {
    return value >= kSmallestBig;
}

float BombBlockCore::getBombScale(int value) {
    if (value <= 7) return 1;
    return std::min(1.1f + 0.125f * static_cast<float>(value - 8), 1.5f);
}

bool BombBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    findOwner();
    bombLayer =
        BlockResourceManager::getBombBlockLayer(block->data.getUnitIndex(), block->data.getAttribute());
    if (bombLayer) {
        addChild(bombLayer);
        bombLayer->playTimeline(isBig() ? "big_bombcreate" : "bombcreate");
    }
    block->setBlockScale(getBombScale(value()));
    return true;
}

void BombBlockCore::findOwner() {
    const Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    const int index = block->data.getUnitIndex();
    const Battle::UnitNode* owner = party && index != 0 ? party->getUnitAtIndex(index) : nullptr;
    if (!owner) owner = Battle::PartyNode::currentUnit();
    if (!owner) return;
    block->data.setUnitIndex(owner->getIndex());
    block->data.setAttribute(owner->getAttribute());
}

void BombBlockCore::crack() {
    if (changeState(BlockState::Idle, BlockState::Cracked)) hitEnemies();
}

void BombBlockCore::onCrackVirus(bool cure) {
    const bool isWhole = state == BlockState::Idle;
    BlockCoreBase::onCrackVirus(cure);
    if (isWhole && !cure) hitEnemies();
}

void BombBlockCore::hitEnemies() {
    PuzzleLayer* board = getPuzzleLayer();
    if (!board) return;
    if (UILayer* effect = effectPool ? effectPool->getPlayableUILayer() : nullptr) {
        effect->setPosition(block->getPosition());
        effect->setRemoveByComplete(true);
        board->addChild(effect, kEffectZ);
        effect->playTimeline("Attack");
    }
    auto* battle = Battle::BattleManager::getInstance();
    if (block->data.grayOut || !battle) return;
    auto* message = new Battle::Message(Battle::MessageType::BombCracked);
    message->SetValue("world_pos", board->convertToWorldSpace(block->getPosition()));
    message->SetValue("unit_index", block->data.getUnitIndex());
    using Battle::DamageCalculator;
    message->SetValue(
        "value", value() < 1 ? 0 : DamageCalculator::blockBreakRow(value())[DamageCalculator::kCrashRate]);
    battle->PostMessage(message);
}

void BombBlockCore::burst() {
    if (!changeState(BlockState::Cracked, BlockState::Bursting)) return;
    if (bombLayer) bombLayer->removeFromParent();
    bombLayer = nullptr;
    playBreakFrames(BlockResourceManager::getBombBlockBurstSpriteAnimation(block->getBlockAttribute()));
    if (isBig() && PuzzleLayer::canArm(block)) {
        bigBombBurst();
    } else {
        smallBombBurst();
    }
}

void BombBlockCore::smallBombBurst() {
    BlockCoreBase::burst();
    state = BlockState::BurstEnd;
}

void BombBlockCore::bigBombBurst() {
    block->data.setType(BlockType::RemainBurst);
    block->updateAppearance();
}

void BombBlockCore::showDeterminationArea() {
    if (!isBig()) return;
    if (!determinationArea) {
        determinationArea = engine::DrawNode::create();
        addChild(determinationArea, -1);
    }
    determinationArea->clear();
    determinationArea->drawDot({}, Block::BombExplosiveRange, {1, 0, 0, 0.3f});
}

void BombBlockCore::hideDeterminationArea() {
    if (determinationArea) determinationArea->clear();
}

bool BombBlockCore::isSealed(int unitIndex, float value) {
    const Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    const Battle::UnitNode* owner = party ? party->getUnitAtIndex(unitIndex) : nullptr;
    return Battle::hasActiveStatus<Battle::InvalidateCrashPanelStatusNode>(
        owner, [value](const auto& status) {
            return status.getCount() < 0 || static_cast<float>(status.getCount()) >= value;  // below 0: all
        });
}

void BombBlockCore::onUpdateBlockStatus() {
    BlockCoreBase::onUpdateBlockStatus();
    block->setGrayOut(isSealed(block->data.getUnitIndex(), static_cast<float>(value())));
    if (block->data.enhanced) block->setEnhanced(false);
    const BlockType type = block->getBlockType();
    const BlockAttribute attribute = block->getBlockAttribute();
    block->setStatusEnhanced(Battle::hasActiveStatus<Battle::StatusPanelStatusNode>(
                                 Battle::PartyNode::currentUnit(),
                                 [=](auto& status) { return status.isTargetBlock(type, attribute); }),
                             nullptr);
}

void BombBlockCore::setDarkOut(bool on) {
    BlockCoreBase::setDarkOut(on);
    if (bombLayer) bombLayer->setVisible(!on);
}

void BombBlockCore::setBlockFrozen(bool on) {
    BlockCoreBase::setBlockFrozen(on);
    if (on && isBig() && bombLayer) bombLayer->playTimeline("Default Timeline");
}

void BombBlockCore::onCrackFrozen() {
    BlockCoreBase::onCrackFrozen();
    if (!block->isFrozenStatus() && isBig() && bombLayer) bombLayer->playTimeline("panelshine");
}

Sprite* BombBlockCore::createBlockSprite() {
    if (!bombLayer) return nullptr;
    return asSprite(
        BlockResourceManager::getBombBlockLayer(block->data.getUnitIndex(), block->getBlockAttribute()),
        getBombScale(value()));
}

Sprite* BombBlockCore::createBlockSprite(int unitId, BlockAttribute attribute, int skinId) {
    return asSprite(BlockResourceManager::getBombBlockLayerByUnitId(unitId, attribute, skinId),
                    getBombScale(value()));
}

Sprite* BombBlockCore::createApplyStatusSprite(int unitId, BlockAttribute attribute, int skinId) {
    Sprite* picture = createBlockSprite(unitId, attribute, skinId);
    if (Sprite* status = createBlockStatusSprite()) picture->addChild(status);
    return picture;
}

Sprite* BombBlockCore::createBlockStatusSprite() {
    return block->data.darkOut ? createDarkOutSprite() : nullptr;
}

Sprite* BombBlockCore::createGrayOutSprite() {
    if (!bombLayer) return nullptr;
    Sprite* picture = asSprite(
        BlockResourceManager::getBombBlockLayer(block->data.getUnitIndex(), block->getBlockAttribute()), 1);
    setGrayCP(picture);
    return picture;
}
