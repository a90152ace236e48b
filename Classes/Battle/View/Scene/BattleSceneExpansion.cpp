// A board that holds more panels than usual shows more of its upper part, when the player or a skill wants
// it.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/Sprite.h"

namespace Battle {
namespace {

using Expansion = PuzzleLayerExpansionState;

constexpr float kBoardWidth = 640, kBoardHeight = 483, kFooterHeight = 70;
constexpr int kUsualPanels = 46, kManyPanels = 70;
constexpr float kSteps = 10, kButtonHeight = 70;

// In these two states updatePuzzleLayerExpansion has nothing to move and returns at once; the
// other four are worked off there until one of these is reached.
bool isIdle(Expansion state) {
    return state == Expansion::Collapsed || state == Expansion::Expanded;
}

// Collapsed gives "open" and everything else gives "close", so callers check isIdle first: a board
// in motion would get "close" too.
const char* timelineOf(Expansion idle) {
    return idle == Expansion::Collapsed ? "open" : "close";
}

}  // namespace

// Records a request if it fits the present state and drops it silently otherwise. Nothing moves
// here: updatePuzzleLayerExpansion does that when it next runs.
void BattleSceneBase::setPuzzleLayerExpansionState(PuzzleLayerExpansionState request) {
    Expansion now = expansionState;
    bool isAccepted = false;
    switch (request) {
        case Expansion::Collapsed:
        case Expansion::Expanded:
            break;  // only the animation gets there
        case Expansion::Expanding:
            isAccepted = now == Expansion::Collapsed;
            break;
        case Expansion::Collapsing:
            // Also accepted from Expanding: a half-open board turns round at its present height,
            // because the update steps from the clip's own height.
            isAccepted = now != Expansion::Collapsed && now != Expansion::CollapseAtOnce;
            break;
        case Expansion::ExpandAtOnce:
            isAccepted = now != Expansion::Collapsing;
            break;
        case Expansion::CollapseAtOnce:
            isAccepted = now != Expansion::Collapsed;
            break;
    }
    if (isAccepted) expansionState = request;
}

void BattleSceneBase::onTapExpansionButton(Ref*) {
    static constexpr int kStates[] = {StateId::PlayerInput,  10,
                                      StateId::InvokeSkill,  StateId::Skill,
                                      StateId::SelectTarget, StateId::Puzzle};
    // A slow movement can't be interrupted by a tap. A pending ExpandAtOnce can: it isn't
    // Collapsed, so the tap turns it into CollapseAtOnce.
    if (expansionState == Expansion::Expanding || expansionState == Expansion::Collapsing) return;
    if (!battleManager->getCurrentState().isAnyState(kStates, std::size(kStates))) return;
    setPuzzleLayerExpansionState(expansionState == Expansion::Collapsed ? Expansion::ExpandAtOnce
                                                                        : Expansion::CollapseAtOnce);
}

// Moves the clip's upper edge by one step per call, counting calls and not time. With a range of
// 250 the slow way takes 25 a call and ten calls, the quick way a single one.
void BattleSceneBase::updatePuzzleLayerExpansion() {
    if (!boardClip || isIdle(expansionState)) return;
    // During the fever puzzleLayer is the fever's board, so the waiting normal one is measured and
    // resized instead.
    PuzzleLayer* board = savedPuzzleLayer ? savedPuzzleLayer : puzzleLayer;
    int panels = board->getBlockManager()->getBlockMax();
    float range = panels > kManyPanels ? 450 : 250;
    // The height of the closed clip: with a bottom margin of 20 it is 483 + 70 + 20 = 573.
    float base = kBoardHeight + kFooterHeight + Quorvane::Internal::DeviceWrapper::getMarginBottom();
    bool isExpanding = expansionState == Expansion::Expanding || expansionState == Expansion::ExpandAtOnce;
    bool isSlow = expansionState == Expansion::Expanding || expansionState == Expansion::Collapsing;
    float step = isSlow ? range / kSteps : range;

    Rect shown = boardClip->getClippingRegion();
    // A reference into the local rectangle: the clip itself changes only when the rectangle is set
    // back below.
    float& height = shown.size.height;
    if (isExpanding) {
        height += step;
        if (height >= base + range) {
            height = base + range;
            expansionState = Expansion::Expanded;
            board->setContentSize(Size(kBoardWidth, kBoardHeight + range));
        }
        boardClip->setLocalZOrder(450);
        expansionTop->setVisible(true);
    } else {
        height -= step;
        if (height <= base) {
            height = base;
            expansionState = Expansion::Collapsed;
            // The clip keeps the higher order while it closes and drops back only once it is fully
            // closed.
            boardClip->setLocalZOrder(100);
            board->setContentSize(Size(kBoardWidth, kBoardHeight));
            expansionTop->setVisible(false);
        }
    }
    boardClip->setClippingRegion(shown);
    expansionTop->setPositionY(shown.origin.y + height - 20);
    // Only the call that ends a movement gets past this, so the timeline plays once per movement.
    if (!isIdle(expansionState)) return;
    if (expansionLayer) expansionLayer->playTimeline(timelineOf(expansionState));
    setPuzzleLayerExpansionVisible(panels > kUsualPanels);
}

void BattleSceneBase::setPuzzleLayerExpansionVisible(bool visible) {
    using Drelm::Framework::UI::Component::UISpriteButton;
    auto* button = expansionLayer
                       ? expansionLayer->GetUIComponent<UISpriteButton>("PuzzleLayerExpansionButton")
                       : nullptr;
    if (!button) return;
    // The cooperation button is shifted only when the visibility really changes; a second call
    // with the same value would otherwise push it another 70 away.
    if (visible != expansionLayer->isVisible()) {
        if (visible && isIdle(expansionState)) expansionLayer->playTimeline(timelineOf(expansionState));
        // What stands below the button makes room.
        moveCooperationButton(visible ? -kButtonHeight : kButtonHeight);
    }
    button->SetEnabled(visible);
    expansionLayer->setVisible(visible);
}

}  // namespace Battle
