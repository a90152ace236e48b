/*
 * Shows a locked panel with its remaining hits, and opens the lock when it bursts. The block value
 * is the shared count: labels, timelines and the ice handling all read it, and the hit callback
 * does not lower it. A burst chains two timelines, "countdown" and then "start"; after the second
 * a blast is put on the board and the state takes its last step.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/DurableBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

namespace {

constexpr unsigned int kUsualHits = 5;
constexpr float kPanelScale = 1.5f, kPictureScale = 0.7f;
constexpr int kBlastZ = 1000;

}  // namespace

bool DurableBlockCore::init() {
    if (!ObstacleBlockCore::init()) return false;
    // A value of 0 is taken as not set and becomes 5; a count that is already there is kept.
    if (block->data.getBlockValue() == 0) block->data.setBlockValue(kUsualHits);
    block->setBlockScale(kPanelScale);
    panelLayer =
        BlockResourceManager::getDurableBlockLayer(block->getBlockAttribute(), BlockResourceManager::Panel);
    if (!panelLayer) return true;
    whiteLabel = panelLayer->GetUIComponentAtAll<engine::Label>("label_white");
    redLabel = panelLayer->GetUIComponentAtAll<engine::Label>("label_red");
    writeCount();
    addLayer(panelLayer);
    panelLayer->playTimeline(block->data.getBlockValue() == 1 ? "last_turn" : "idle");
    return true;
}

void DurableBlockCore::writeCount() {
    const std::string count = std::to_string(block->data.getBlockValue());
    if (whiteLabel) whiteLabel->setString(count);
    if (redLabel) redLabel->setString(count);
}

void DurableBlockCore::showPanelCount() {
    // Under ice the number and the look stay as they are, even if the stored value has changed.
    if ((state != BlockState::Idle && state != BlockState::Bursting) || block->isFrozenStatus()) return;
    writeCount();
    updateTimeline(static_cast<int>(block->data.getBlockValue()));
}

void DurableBlockCore::updateTimeline(int count) {
    // This is the look of a hit: a count of 3 plays "countdown", a count of 1 goes over to
    // "last_turn".
    if (panelLayer) panelLayer->playTimeline(count == 1 ? "last_turn" : "countdown");
}

void DurableBlockCore::showStandingLook() {
    // The look at rest, with no hit played. Ice takes precedence over the last turn, so a frozen
    // panel with 1 left shows "idle".
    const bool isLastHit = block->data.getBlockValue() == 1 && !block->isFrozenStatus();
    if (panelLayer) panelLayer->playTimeline(isLastHit ? "last_turn" : "idle");
}

void DurableBlockCore::onCrackDurable() {
    if (state != BlockState::Idle) return;
    // Shows the value as it is stored now, so the hit has to be taken off before this call.
    showPanelCount();
    initBlockParameters();
    if (block->isFrozenStatus()) return;
    setBlockFrozen(false);
    showBreakablePreview();
}

void DurableBlockCore::setBlockFrozen(bool on) {
    ObstacleBlockCore::setBlockFrozen(on);
    // Only the last turn has a look of its own at rest, so other counts need no change when the
    // ice comes.
    if (on && block->data.getBlockValue() == 1 && panelLayer) panelLayer->playTimeline("idle");
}

void DurableBlockCore::onCrackFrozen() {
    ObstacleBlockCore::onCrackFrozen();
    // Asked after the base has handled the crack, since ice that is still there must keep the
    // "idle" look.
    if (!block->isFrozenStatus() && block->data.getBlockValue() == 1) showStandingLook();
}

void DurableBlockCore::onChangeBlockAnimationEnd() {
    showStandingLook();
}

void DurableBlockCore::onChangedNextBlock(BlockType) {
    // The scale set in init belongs to the block, which goes on with another core; without this
    // the next panel would be drawn at 1.5.
    block->setBlockScale(1);
}

engine::Sprite* DurableBlockCore::createBlockSprite() {
    auto* picture = engine::Sprite::createWithSpriteFrameName(
        BlockResourceManager::getDurableBlockTextureName(block->getBlockAttribute()) + "_01.png");
    picture->setScale(kPictureScale);
    return picture;
}

void DurableBlockCore::burst() {
    BlockCoreBase::burst();
    updateState();
    if (crackSprite) crackSprite->removeFromParent();
    crackSprite = nullptr;
    // Zeroed before writeCount, so that the labels show 0 while the lock opens.
    block->data.setBlockValue(0);
    writeCount();
    playStep("countdown");
}

void DurableBlockCore::playStep(const std::string& name) {
    // The name is captured as a copy, because the callback runs after this call and its reference
    // parameter are gone.
    playTimeline(panelLayer, name, [this, name] { endTimelineCallback(name); });
}

void DurableBlockCore::endTimelineCallback(const std::string& name) {
    if (name == "countdown") playStep("start");
    if (name != "start") return;
    UILayer* blast =
        BlockResourceManager::getDurableBlockLayer(block->getBlockAttribute(), BlockResourceManager::Blast);
    if (PuzzleLayer* board = getPuzzleLayer(); board && blast) {
        blast->setPosition(block->getPosition());
        blast->setScale(1);
        blast->setRemoveByComplete(true);
        // The blast hangs on the board, so it can play to its end without this panel and then
        // removes itself.
        board->addChild(blast, kBlastZ);
    }
    // Reached even when there is no board or blast, so the burst still comes to its end.
    updateState();
}
