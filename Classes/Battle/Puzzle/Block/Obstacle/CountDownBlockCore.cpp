/*
 * Counts a panel down and plays the look that fits the turns left. The board's COUNT_DOWN action
 * lowers the stored count and sets playingGimmick, which stays on until the turn look reports the
 * end of a lap. Update switches between the running and the stopped look when the panel is halted
 * or released. A burst plays "Clearing", whose end takes the last state step.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/CountDownBlockCore.h"

#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

namespace {
constexpr unsigned int kUsualTurns = 3;
}

bool CountDownBlockCore::init() {
    if (!ObstacleBlockCore::init()) return false;
    // A count of 0 is taken as not set yet and becomes 3. Any other count is kept, together with
    // its started mark.
    if (turnsLeft() == 0) {
        block->data.setCountDown(kUsualTurns);
        block->data.setStartedCountDown(0);
    }
    panelLayer = readPanelLayer();
    // Without a layer the panel still counts; it just shows nothing.
    if (!panelLayer) return true;
    countLabel = panelLayer->GetUIComponentAtAll<engine::Label>("label");
    writeCount();
    addLayer(panelLayer);
    panelLayer->setTimelineEndCallback([this](const std::string& name) { endTimelineCallback(name); });
    panelLayer->playTimeline(firstTimeline());
    return true;
}

void CountDownBlockCore::writeCount() {
    if (countLabel) countLabel->setString(std::to_string(turnsLeft()));
}

bool CountDownBlockCore::isHalted() const {
    // Leaving the visible board halts only a count that has not started. Ice halts it at any time,
    // but only for kinds that override isStoppedByIce.
    return (isStoppedByIce() && block->isFrozenStatus()) ||
           (!block->data.getStartedCountDown() && !block->isVisibleOnPuzzleBoard());
}

void CountDownBlockCore::update(float) {
    // Acts only when the halt changes, so the timeline is not restarted every frame. countStopped
    // begins as true, so the turn look first comes with the first update that is not halted.
    if (state != BlockState::Idle || isHalted() == countStopped) return;
    countStopped = !countStopped;
    if (!countStopped) {
        updateTimeline();
        return;
    }
    if (panelLayer) panelLayer->playTimeline(stoppedTimeline());
    // The look that would have reported the lap has been replaced, so an open step is closed here.
    counting = playingGimmick = false;
}

void CountDownBlockCore::updateTimeline() {
    static constexpr const char* kTimelines[] = {"1turn", "2turn", "3turn"};
    // More than 3 turns share the last look: 5 becomes 3 and picks index 2, "3turn"; 1 picks index
    // 0, "1turn".
    const int turns = std::min(turnsLeft(), 3);
    // At 0 the last look goes on, and its next lap ends the step.
    if (turns > 0) {
        const char* name = kTimelines[turns - 1];
        counting = panelLayer && panelLayer->hasTimeline(name);
        if (counting) panelLayer->playTimeline(name);
    }
    // With no look running, no lap would ever be reported and the step would stay open.
    if (!counting) playingGimmick = false;
}

bool CountDownBlockCore::canGimmickAction(int kind) {
    // The two kinds exclude each other: counting needs turns left, exploding needs exactly 0.
    if (kind == BlockManager::COUNT_DOWN) return turnsLeft() != 0;
    return kind == BlockManager::EXPLODE && turnsLeft() == 0;
}

void CountDownBlockCore::startGimmickAction(int kind) {
    if (playingGimmick || kind != BlockManager::COUNT_DOWN || state != BlockState::Idle) return;
    if (isHalted() || turnsLeft() == 0) return;
    block->data.setStartedCountDown(1);
    block->data.setCountDown(block->data.getCountDown() - 1);
    writeCount();
    // Set before updateTimeline, which may clear it again. From a count of 3 the label now says 2,
    // "2turn" plays, and the end of its lap closes the step.
    playingGimmick = true;
    updateTimeline();
}

void CountDownBlockCore::endTimelineCallback(const std::string& name) {
    if (name == "Clearing") updateState();
    if (name == "1turn" || name == "2turn" || name == "3turn") playingGimmick = false;
}

engine::Sprite* CountDownBlockCore::createBlockSprite() {
    engine::Sprite* picture = createPicture();
    const std::string count = std::to_string(turnsLeft());
    auto* label = engine::Label::createWithBMFont(countLabel ? countLabel->getBMFontFilePath() : "", count);
    label->setAnchorPoint({0.5f, 0.5f});
    label->setPosition(picture->getContentSize().width / 2, picture->getContentSize().height / 2);
    picture->addChild(label);
    return picture;
}

void CountDownBlockCore::burst() {
    BlockCoreBase::burst();
    updateState();
    if (crackSprite) crackSprite->removeFromParent();
    crackSprite = nullptr;
    counting = playingGimmick = false;
    // The bursting step ends with this timeline, not when burst returns.
    playTimeline(panelLayer, "Clearing", [this] { endTimelineCallback("Clearing"); });
    showClearing();
    block->data.setCountDown(0);
}
