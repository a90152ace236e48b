#include "Classes/Battle/Puzzle/Block/Bomb/BlastBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <algorithm>

namespace {

constexpr int kAreaZ = 105, kRangeChangeZ = 500, kFlareZ = 1000;
constexpr float kRangeChangeY = -8;
constexpr int kSmallest = 12, kLargest = 24;  // strengths
constexpr float kSmallestScale = 0.95f, kLargestScale = 1.4f;

}  // namespace

BlastBlockCore::~BlastBlockCore() {
    removeFromBoard(explosionArea);
}

void BlastBlockCore::addBombLayer() {
    bombLayer = BlockResourceManager::getRemainBurstBlockLayer(block->getBlockAttribute());
    if (bombLayer) addChild(bombLayer);
}

void BlastBlockCore::update(float) {
    if (rangeChangeLayer) rangeChangeLayer->setRotation(-block->getRotation());
}

void BlastBlockCore::burst() {
    BlockCoreBase::burst();
    if (PuzzleLayer* board = getPuzzleLayer()) {
        const float rate = PuzzleCondition::getInstance().getBombBurstRangeRate(value());
        Node* flare = BlockResourceManager::createRemainBurstFlareEffect(rate);
        flare->setPosition(block->getPosition());
        board->addChild(flare, kFlareZ);
    }
    deleteExplosionArea();
    showRangeChange(1);
    if (bombLayer) bombLayer->removeFromParent();
    bombLayer = nullptr;
}

float BlastBlockCore::getBombScale(int strength) const {
    const PuzzleCondition& condition = PuzzleCondition::getInstance();
    if (condition.getChangeBombBurstRangeRate() != 1) {
        strength = static_cast<int>(
            condition.getBombSizeFromBurstRangeRate(condition.getBombBurstRangeRate(value())));
    }
    const float share =
        static_cast<float>(std::clamp(strength, kSmallest, kLargest) - kSmallest) / (kLargest - kSmallest);
    return kSmallestScale + share * (kLargestScale - kSmallestScale);
}

bool BlastBlockCore::isShowBombRange() {
    return engine::SettingsStore::getBool("SHOW_BOMB_RANGE", true);
}

void BlastBlockCore::showExplosionArea() {
    if (!explosionArea) {
        PuzzleLayer* board = getPuzzleLayer();
        if (!board) return;
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
            "asset/images/battle/BomBlast/bomblast.plist");
        explosionArea = engine::Sprite::createWithSpriteFrameName(
            BlockResourceManager::getExplosionAreaTextureName(block->getBlockAttribute()));
        const float radius =
            PuzzleCondition::getInstance().getBombBurstRangeRate(value()) * Block::BombExplosiveRange;
        const float width = explosionArea->getContentSize().width;
        if (width > 0) explosionArea->setScale(2 * radius / width);
        board->addChild(explosionArea, kAreaZ);
    }
    explosionArea->setPosition(block->getPosition());
}

void BlastBlockCore::deleteExplosionArea() {
    if (explosionArea) explosionArea->removeFromParent();
    explosionArea = nullptr;
}

void BlastBlockCore::showRangeChange(float rate) {
    if (rangeChangeLayer) rangeChangeLayer->removeFromParent();
    rangeChangeLayer = nullptr;
    if (rate == 1) return;
    rangeChangeLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        rate < 1 ? "asset/interface/effect/skl_BombBlastDown.ccbi"
                 : "asset/interface/effect/skl_BombBlastUp.ccbi");
    if (!rangeChangeLayer) return;
    rangeChangeLayer->setPosition(0, kRangeChangeY);
    addChild(rangeChangeLayer, kRangeChangeZ);
    rangeChangeLayer->playTimeline("Wait");
}
