// The player's turn: when the board takes taps, what they break, and the buttons around it.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Chat/BattleChat.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Message/StoryLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/SkillDialogLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Guide/CardLayer.h"
#include "Classes/View/Shop/BattlePurchaseView.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LoadingLayerBase.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

using engine::CallFunc;
using engine::DelayTime;
using engine::FadeTo;
using engine::Sequence;

namespace Battle {
namespace {

// The scene's child of this name carries the delayed attempt, and its tag counts the attempts, so
// the count outlives a single call of dischargeChargePanel.
constexpr const char* kRetryNode = "BattleSceneBase::beginPlayerInputState::RetryNode";
// The tag is compared before it is raised: 0 to 5 pass, which makes six waits of half a second,
// about 3 seconds at normal speed, before the discharge goes ahead regardless.
constexpr int kMostRetries = 5;
constexpr float kRetrySeconds = 0.5f;

struct Button {
    const char* name;
    BattleTouchEventId event;
};
// OnTouchEnded looks up the touched node's name here, so the names must match those of the nodes
// exactly.
constexpr Button kButtons[] = {
    {"PuzzleLayerExpansionButton", BattleTouchEventId::Expansion},
    {"SettingButton", BattleTouchEventId::Setting},
    {"CooperationButton", BattleTouchEventId::Cooperation},
    {"btn_BattleSpeed", BattleTouchEventId::BattleSpeed},
    {"LogButton", BattleTouchEventId::MessageLog},
};

Node* lastWindow(Node* parent) {
    if (!parent) return nullptr;
    const auto& children = parent->getChildren();
    // Goes from the last child to the first, so of several windows the one latest in the list is
    // found. The signed index lets the loop end below 0, and a parent without children starts at
    // -1 and skips it.
    for (int i = parent->getChildrenCount() - 1; i >= 0; --i) {
        if (children[static_cast<std::size_t>(i)]->getTag() == BattleSceneBase::kWindowTag) {
            return children[static_cast<std::size_t>(i)];
        }
    }
    return nullptr;
}

// Windows with a close() of their own come first, then those that handle the back key themselves,
// and whatever is left is just taken off its parent.
void closeWindow(Node* window, engine::KeyCode code, Event* event) {
    if (auto* card = dynamic_cast<CardLayer*>(window)) return card->close();
    if (auto* dialog = dynamic_cast<SkillDialogLayer*>(window)) return dialog->close();
    if (auto* store = dynamic_cast<BattlePurchaseView*>(window)) return store->close();
    bool knowsTheKey = dynamic_cast<DialogLayer*>(window) || dynamic_cast<SettingLayer*>(window) ||
                       dynamic_cast<StoryLayer*>(window);
    if (!knowsTheKey) return window->removeFromParent();
    // The cast is unchecked: it relies on the three types tested above being layers, and so must a
    // type added to that test.
    static_cast<engine::Layer*>(window)->onKeyReleased(code, event);
}

}  // namespace

// ---- States 9 and 15 ----

bool BattleSceneBase::dischargeChargePanel(void (BattleSceneBase::*beginState)()) {
    PuzzleNode* board = BattleNode::getInstance()->getPuzzleNode();
    auto statuses =
        board ? board->GetChildren<ChargePanelStatusNode>() : std::vector<ChargePanelStatusNode*>();
    // The first status charged to 1 or more is enough, and it is the one discharged below. Without
    // a puzzle node the list is empty and the answer is false.
    auto full = std::find_if(statuses.begin(), statuses.end(),
                             [](auto* status) { return status->getChargedRate() >= 1; });
    if (full == statuses.end()) return false;

    // It waits until the board is full, but not for ever.
    Node* retry = getChildByName(kRetryNode);
    BlockManager* blocks = puzzleLayer->getBlockManager();
    if (static_cast<int>(blocks->allBlocks().size()) < blocks->getBlockMax()) {
        if (!retry) {
            retry = Node::create();
            retry->setTag(0);
            addChild(retry, 0, kRetryNode);
            // Set again after the node is added, so the count starts at 0 whatever adding it by
            // name does to the tag.
            retry->setTag(0);
        }
        if (retry->getTag() <= kMostRetries) {
            retry->setTag(retry->getTag() + 1);
            // Drops an attempt still pending, so there is never more than one on this node.
            retry->stopAllActions();
            // The state is remembered by its id now and compared when the delay is over; if the
            // battle has moved on, the attempt does nothing.
            int state = battleManager->getCurrentState().getStateId();
            auto tryAgain = [this, state, beginState] {
                // The player may have gone on meanwhile.
                bool isWaiting =
                    battleManager->getCurrentState().isState(state) && !battleManager->isNextStateRequested();
                if (isWaiting) (this->*beginState)();
            };
            retry->runAction(Sequence::create(DelayTime::create(kRetrySeconds), CallFunc::create(tryAgain)));
            return true;
        }
    }
    // Reached with a full board or with the attempts used up. Removing the node makes the next
    // discharge count from 0 again.
    if (retry) retry->removeFromParent();
    for (ChargePanel* panel : puzzleLayer->getChargePanels()) {
        if (panel->getAmountCharged() >= 1) panel->fullCharged(panel->getAmountCharged(), true);
    }
    (*full)->discharge();
    return true;
}

// Carries out a pending tap hack on the current unit and moves the battle on; true tells the
// caller that its state is over. With 5 taps and a hack count of 2 the unit is left with 3, and
// the message reports a value of 2.
bool BattleSceneBase::hackTaps() {
    UnitNode* unit = PartyNode::currentUnit();
    if (!unit || unit->tapHackCount < 1) return false;
    unit->setTapCount(unit->getCurrentTapCount() - unit->tapHackCount);
    DamageInfo hacking;
    hacking.invoker = hacking.target = unit;
    hacking.value = unit->tapHackCount;
    hacking.animationId = "tap_hacking";
    auto* message = new Message(MessageType::TapHacking);
    message->SetValue("effect", std::string("tap_hacking"));
    message->SetValue("status", std::string("action"));
    message->SetValue("damage_info", std::vector<DamageInfo>{hacking});
    message->SetValue("invoke_id", 0);
    message->SetValue("animation", std::string("tap_hacking"));
    battleManager->PostMessage(message);
    // Reset only after the count has gone into the tap count and the message. Left as it was, it
    // would take the same taps again when the next state begins.
    unit->resetTapHackCount();
    battleManager->goToNextState();
    return true;
}

void BattleSceneBase::beginPlayerInputState() {
    // The charge panels come first: while they wait or discharge, the right side isn't evaluated
    // and the tap hack stays pending.
    if (dischargeChargePanel(&BattleSceneBase::beginPlayerInputState) || hackTaps()) return;
    puzzleLayer->endCrackPreview();
    if (partyLayer) partyLayer->setSkipButtonEnable(true);
    // A skipped turn leaves before taps are switched on, so the board never opens for it.
    if (BattleNode::getInstance()->isSkipedPlayerInput()) {
        skipPlayerInput();
        return;
    }
    puzzleLayer->setTouchMode(engine::TouchMode::oneByOne);
    puzzleLayer->setTouchEnabled(true);
    // With the unit's status window open, the cover stays as it is.
    if (!unitStatusLayer) uncoverBoard();
}

// Passes the same two checks as the player's input, so charges and hacks that came up during the
// puzzle are settled before its end is announced.
void BattleSceneBase::beginPuzzleEndState() {
    if (dischargeChargePanel(&BattleSceneBase::beginPuzzleEndState) || hackTaps()) return;
    puzzleLayer->setTouchEnabled(false);
    puzzleLayer->notifyPuzzleEnd();
    battleManager->goToNextState();
}

void BattleSceneBase::requestSkip() {
    if (TotalWarBattleLogic::isTotalWarOnlyAutoPlay()) return;
    // Only raises the event; the skipping is up to whoever handles it.
    TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Skip, this);
}

// ---- The board's cover ----

void BattleSceneBase::uncoverBoard() {
    // Stops a fade still running from coverBoard, or the two would pull the opacity in opposite
    // directions.
    boardCover->stopAllActions();
    boardCover->runAction(Sequence::create(FadeTo::create(0.2f, 0), engine::Hide::create()));
}

void BattleSceneBase::coverBoard() {
    boardCover->stopAllActions();
    // uncoverBoard ends by hiding the cover, so it must be made visible again before its opacity
    // means anything.
    boardCover->setVisible(true);
    boardCover->runAction(FadeTo::create(0.3f, 100));
}

void BattleSceneBase::flashDarkCover() {
    if (unitStatusLayer) return;
    boardCover->setVisible(true);
    // Darkens for 0.3 seconds, holds for 0.2 and clears for 0.3: 0.8 seconds in all.
    boardCover->runAction(
        Sequence::create(FadeTo::create(0.3f, 100), DelayTime::create(0.2f), FadeTo::create(0.3f, 0)));
}

// ---- What bursts ----

void BattleSceneBase::onBurstBlocks(const std::vector<BurstBlockInfo>& records) {
    if (!battleManager) return;  // a board without a battle
    DamageController* damage = battleManager->getDamageController();
    // The records are entered before the conditions, skills and damage that are worked out from
    // the same burst, and the message that the party has changed goes out last.
    damage->entryBurstBlockInfo(records);
    StatusConditionManager::getInstance()->onCrackPanel(records);
    damage->entryOneTapCrackStatusSkill(records);
    damage->entryOneTapDamageAndHeal(records, -1);
    battleManager->PostMessage(new Message(MessageType::PartyStatusChanged));
}

void BattleSceneBase::onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) {
    // Fever bursts are just handed to the damage controller: no condition, one-tap skill or
    // message follows here.
    if (battleManager) battleManager->getDamageController()->entryFeverBurstBlockInfo(records);
}

// ---- Buttons and the back key ----

void BattleSceneBase::showCannotBack() {
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

bool BattleSceneBase::closeLastWindow(engine::KeyCode code, Event* event) {
    // Windows of the running scene are tried before this scene's own. One call closes at most one,
    // and the result says whether there was one.
    Node* window = lastWindow(engine::Director::getInstance()->getRunningScene());
    if (!window) window = lastWindow(this);
    if (window) closeWindow(window, code, event);
    return window != nullptr;
}

void BattleSceneBase::OnTouchEnded(Touch*, Node* node) {
    std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    for (const Button& button : kButtons) {
        // A name that isn't in the table triggers nothing.
        if (name == button.name) TouchEventDispatcher::getInstance()->triggerTouch(button.event, this);
    }
}

void BattleSceneBase::onKeyReleased(engine::KeyCode code, Event* event) {
    StateSnapshot state = battleManager->getCurrentState();
    if (state.isState(StateId::Init) || state.isState(StateId::InitializeEnd)) return showCannotBack();
    if (code != engine::KeyCode::back) return;
    if (Quorvane::LoadingLayerBase::isShowing()) return showCannotBack();
    // One press undoes one thing, and the order decides which. closeLastWindow does its work
    // inside the condition, so its branch is empty on purpose; moving it up or down changes what a
    // press closes.
    if (messageLogLayer) {
        closeMessageLogWindow();
    } else if (chat && chat->isOpen()) {
        chatWindowClose();
    } else if (unitStatusLayer) {
        closeUnitStatusLayer();
    } else if (closeLastWindow(code, event)) {
    } else if (AutoPlayModel::getAutomaticallyLoop()) {
        // While automatic play repeats itself, the key offers to stop that and doesn't open the
        // settings.
        footerLayer->showAutoStopDialog();
    } else if (SettingLayer::isDisableState(state.getStateId())) {
        showCannotBack();
    } else {
        TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Setting, this);
    }
}

// ---- Speed ----

void BattleSceneBase::setBattleSpeed(bool isTemporary, float speed) {
    // Once a speed of 2 or more has been used, the record keeps that; going back to 1 doesn't
    // clear it here.
    if (StatisticNode* statistic = StatisticNode::getInstance(); statistic && speed >= 2)
        statistic->setBattleSpeed2x(1);
    engine::Director::getInstance()->getScheduler()->setTimeScale(speed);
    if (speedLayer) speedLayer->playTimeline(speed >= 2 ? "auto_on" : "auto_off");
    if (puzzleLayer) puzzleLayer->getBlockManager()->updateSetLinearVelocity();
    // Effects are cut at speeds above 1 or when the player's setting asks for it. A speed of 1.5
    // would cut them while the button still showed "auto_off".
    bool isReduced = speed > 1 || engine::SettingsStore::getBool("REDUCE_EFFECT", false);
    Drelm::Framework::CCBI::CCParticleSystemQuadForCCB::setCutEffectEnabled(isReduced);
    // Only a lasting change is stored, which is how the fever can slow the battle without losing
    // the player's choice.
    if (!isTemporary) engine::SettingsStore::setFloat("BATTLE_SPEED", speed);
}

void BattleSceneBase::restoreBattleSpeed() {
    // Not temporary, so the value just read is written back unchanged; with nothing stored it is
    // 1.
    setBattleSpeed(false, engine::SettingsStore::getFloat("BATTLE_SPEED", 1));
}

void BattleSceneBase::onTapBattleSpeedButton(Ref*) {
    float speed = engine::Director::getInstance()->getScheduler()->getTimeScale();
    // Goes by the speed in force and not the stored one: 2 becomes 1, and anything below 2 becomes
    // 2.
    setBattleSpeed(false, speed >= 2 ? 1 : 2);
}

}  // namespace Battle
