// The windows that the player opens over the battle.
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Enemy/EnemyStatusLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Message/MessageLogLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/SkillDialogLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Party/UnitStatusLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Raid/RescueRequestDialogLayer.h"
#include "Classes/View/Setting/AudioSettingDialogLayer.h"
#include "Classes/View/Setting/MultiSettingDialogLayer.h"
#include "Classes/View/Setting/ReduceEffectDialogLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace Battle {
namespace {

// The log at 1100 stays below its button at 1150, so the button can still be tapped to close it.
// The message skip area at 830 lies below the buttons at 850. Settings open above the status
// layers and the skill dialog.
constexpr int kSkillDialogZ = 9999, kStatusZ = 9000, kSettingZ = 10100, kLogZ = 1100, kMessageSkipZ = 830;
// Used when the log hangs in the running scene instead of the battle. Its priority is lower than
// the -100 that ContinueQuestions gives its dialogs.
constexpr int kLogAboveAllZ = 99999999, kLogAboveAllPriority = -110;
// In seconds; a touch held longer doesn't skip a message.
constexpr float kLongestTap = 0.4f;

// The tag is how onTapSettingButton learns that a window is open. Null is accepted, so the result
// of a create or show call can be passed on unchecked.
void markAsWindow(Node* dialog) {
    if (dialog) dialog->setTag(BattleSceneBase::kWindowTag);
}

}  // namespace

// ---- Skills ----

void BattleSceneBase::onTapUnitLayer(Ref* sender) {
    // Where a battle may only be played automatically, a tap on a unit does nothing.
    if (TotalWarBattleLogic::isTotalWarOnlyAutoPlay()) return;
    // A sender that isn't a unit's panel gives null here and is ignored.
    auto* panel = dynamic_cast<UnitLayer*>(sender);
    PartyNode* party = PartyNode::ofBattle();
    if (panel && party) showSkillDialog(party->getUnitAtIndex(panel->getIndex()));
}

// Opens at most one dialog, and only while the player's input is running. In any other case the
// tap is dropped without a message.
void BattleSceneBase::showSkillDialog(UnitNode* unit) {
    if (!unit || skillDialog || !battleManager->getCurrentState().isRunning(StateId::PlayerInput)) return;
    if (battleManager->isNextStateRequested()) return;  // a tap is still to be counted
    // A full charge panel goes first.
    PuzzleNode* board = BattleNode::getInstance()->getPuzzleNode();
    // Without a board the list is empty and the loop is skipped. A rate of 0.99 still lets the
    // dialog open, 1 doesn't.
    for (auto* status :
         board ? board->GetChildren<ChargePanelStatusNode>() : std::vector<ChargePanelStatusNode*>()) {
        if (status->getChargedRate() >= 1) return;
    }
    skillDialog = SkillDialogLayer::create(unit);
    if (!skillDialog) return;
    skillDialog->setInvokeCallBack([this](UnitNode* invoker) { invokeSkillFromDialog(invoker); });
    // Clearing the pointer is what allows the next dialog: showSkillDialog refuses as long as it
    // is set.
    skillDialog->setCloseCallBack([this] { skillDialog = nullptr; });
    addChild(skillDialog, kSkillDialogZ);
    markAsWindow(skillDialog);
}

void BattleSceneBase::closeSkillDialog() {
    if (skillDialog) skillDialog->close();
    // Cleared here as well, so the result doesn't depend on whether close() runs the close
    // callback.
    skillDialog = nullptr;
}

void BattleSceneBase::disableSkipButton() {
    if (partyLayer) partyLayer->setSkipButtonEnable(false);
}

void BattleSceneBase::enableSkipButton() {
    // A finger lifted during a burst must not bring the button back, so nothing happens then.
    if (partyLayer && !isBoardBursting()) partyLayer->setSkipButtonEnable(true);
}

// ---- What units and enemies are worth now ----

template <class PopUp>
void BattleSceneBase::placeStatusLayer(PopUp* layer) {
    // The room between the top of the party and the top of the battle layer. With 583 and a party
    // height of 183 it is 400: a layer 500 high is scaled to 0.8, one of 300 keeps its size.
    float free = battleLayer->getContentSize().height - battleLayer->getPartyLayerHeight();
    layer->setPosition(battleLayer->getPositionX() + battleLayer->getContentSize().width / 2,
                       battleLayer->getPositionY() + battleLayer->getPartyLayerHeight());
    // A height of 0 or less leaves the scale alone and avoids a division by zero.
    if (float height = layer->getLayerHeight(); height > 0) layer->setScale(std::min(1.0f, free / height));
    addChild(layer, kStatusZ);
}

void BattleSceneBase::showUnitStatusLayer(UnitNode* unit, Vec2 position) {
    // A second call while the layer is open changes nothing, so the board is covered once for each
    // opening.
    if (unitStatusLayer) return;
    unitStatusLayer = UnitStatusLayer::create(unit, position);
    if (!unitStatusLayer) return;
    placeStatusLayer(unitStatusLayer);
    // A board that takes no touches isn't covered here. closeUnitStatusLayer makes the same test
    // before it uncovers.
    if (puzzleLayer->isTouchEnabled()) coverBoard();
    AutoPlayLayer::getInstance()->setVisible(false);
}

void BattleSceneBase::closeUnitStatusLayer() {
    if (!unitStatusLayer) return;
    // The member is emptied before close() runs, so a call that came back here from close() would
    // end at the test above.
    std::exchange(unitStatusLayer, nullptr)->close();
    if (puzzleLayer->isTouchEnabled()) uncoverBoard();
    AutoPlayLayer::getInstance()->setVisible(true);
}

// Unlike the unit's layer, this one leaves the board's cover and the auto play layer as they are.
void BattleSceneBase::showEnemyStatusLayer(EnemyNode* enemy, Vec2 position) {
    if (enemyStatusLayer) return;
    enemyStatusLayer = EnemyStatusLayer::create(enemy, position);
    if (enemyStatusLayer) placeStatusLayer(enemyStatusLayer);
}

void BattleSceneBase::closeEnemyStatusLayer() {
    if (enemyStatusLayer) std::exchange(enemyStatusLayer, nullptr)->close();
}

// Both layers can be open at once, and then both move.
void BattleSceneBase::scrollStatusLayers(float distance) {
    if (unitStatusLayer) unitStatusLayer->scroll(distance);
    if (enemyStatusLayer) enemyStatusLayer->scroll(distance);
}

// ---- Settings ----

void BattleSceneBase::onTapSettingButton(Ref*) {
    // A window can be a child of the battle or of the running scene, so both are searched for the
    // tag. The menu also stays away in states that forbid it and after setAvailable(false).
    Node* screen = engine::Director::getInstance()->getRunningScene();
    if (SettingLayer::isDisableState(battleManager->getCurrentState().getStateId())) return;
    if (!SettingLayer::isAvailable() || getChildByTag(kWindowTag)) return;
    if (screen && screen->getChildByTag(kWindowTag)) return;
    if (auto* settings = SettingLayer::create()) {
        addChild(settings, kSettingZ);
        markAsWindow(settings);
    }
}

// The menu comes back after it. Else the next tap would land on the board.
void BattleSceneBase::openInPlaceOfMenu(SettingDialogLayer* dialog) {
    // If the dialog couldn't be made, no callback is set and the menu doesn't come back by itself.
    markAsWindow(dialog);
    if (!dialog) return;
    dialog->setCloseCallback([this, dialog] {
        dialog->setTag(0);  // it is leaving, and doesn't stand in the way
        // Goes through the same tests as a real tap, so the menu stays closed if the battle has
        // meanwhile reached a state that forbids it.
        onTapSettingButton(nullptr);
    });
}

void BattleSceneBase::onTapSoundSettingButton(Ref*) {
    openInPlaceOfMenu(AudioSettingDialogLayer::showDialog(kWindowVeil));
}

void BattleSceneBase::onTapDisplaySettingButton(Ref*) {
    openInPlaceOfMenu(ReduceEffectDialogLayer::showDialog(kWindowVeil));
}

void BattleSceneBase::onTapMultiSettingButton(Ref*) {
    openInPlaceOfMenu(MultiSettingDialogLayer::showDialog(kWindowVeil));
}

void BattleSceneBase::onTapCooperationButton(Ref*) {
    // The state is tested here because askForHelp doesn't do it.
    if (!SettingLayer::isDisableState(battleManager->getCurrentState().getStateId())) askForHelp();
}

void BattleSceneBase::askForHelp() {
    int discovery = BattleNode::getInstance()->getRaidDiscoveryId();
    // With the tag on this dialog, the settings can't be opened while it stands.
    markAsWindow(RescueRequestDialogLayer::showDialogInBattle(discovery, nullptr));
}

// ---- What enemies call out ----

// A short tap above the board.
void BattleSceneBase::setMessageSkipButtonLayer() {
    Size window = getContentSize();
    // Never shown: it only marks the area where a touch counts and carries the clock for it. It is
    // as large as the window, and layoutBattleView moves it up to the top of the board.
    messageSkipLayer =
        engine::ColorLayer::create(engine::Color4B(255, 0, 0, 100), window.width, window.height);
    messageSkipLayer->setVisible(false);
    addChild(messageSkipLayer, kMessageSkipZ);
    auto* listener = engine::TouchListener::create();
    // The touch isn't used up, so the buttons and units below still get it.
    listener->setSwallowTouches(false);
    listener->onTouchBegan = [this](Touch* touch, Event*) {
        Size size = messageSkipLayer->getContentSize();
        // In the layer's own coordinates y is 0 at the top of the board; a touch lower down is
        // negative and refused.
        Vec2 point = messageSkipLayer->convertToNodeSpace(touch->getLocation());
        if (!Rect(0, 0, size.width, size.height).containsPoint(point)) return false;
        // The delay serves as a clock. If the finger is lifted after 0.3 seconds it still runs and
        // the tap counts; after 0.5 seconds it has ended and onTouchEnded does nothing.
        messageSkipLayer->runAction(engine::DelayTime::create(kLongestTap));
        return true;
    };
    listener->onTouchEnded = [this](Touch*, Event*) {
        if (messageSkipLayer->getNumberOfRunningActions() == 0) return;
        // Stops the clock, so that another finger lifted right after finds none running and
        // doesn't skip again.
        messageSkipLayer->stopAllActions();
        TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::MessageSkip, this);
    };
    getEventDispatcher()->addListener(listener, messageSkipLayer);
}

void BattleSceneBase::onTapMessageSkip(Ref*) {
    if (animationLayer) animationLayer->skipEnemySkillMessageAnimation();
}

// ---- The log ----

void BattleSceneBase::onTapLogButton(Ref*) {
    // One button opens and closes. An open log is closed in whatever state the battle is; only
    // opening asks whether the state allows it.
    if (messageLogLayer) return closeMessageLogWindow();
    int state = battleManager->getCurrentState().getStateId();
    if (!MessageLogLayer::isDisableState(state)) openMessageLogWindow();
}

void BattleSceneBase::openMessageLogWindow() {
    if (messageLogLayer) return;
    messageLogLayer = engine::make<MessageLogLayer>();
    if (!messageLogLayer) return;
    showLogButtonAs("close");
    StateSnapshot state = battleManager->getCurrentState();
    Node* screen = engine::Director::getInstance()->getRunningScene();
    // In these two states the log goes into the running scene, above the battle and whatever else
    // is there. Otherwise, or if no scene runs, it stays in the battle and below its own button.
    if (screen && (state.isState(StateId::GameoverTips) || state.isState(StateId::PartyDead))) {
        screen->addChild(messageLogLayer, kLogAboveAllZ);
        messageLogLayer->setFixedPriority(kLogAboveAllPriority);
    } else {
        addChild(messageLogLayer, kLogZ);
    }
}

void BattleSceneBase::closeMessageLogWindow() {
    if (!messageLogLayer) return;
    showLogButtonAs("open");
    // Works for either parent that openMessageLogWindow may have chosen. The pointer is emptied so
    // that the next tap opens a new log.
    std::exchange(messageLogLayer, nullptr)->removeFromParent();
}

// The look is the name of the picture that stays: "close" shows that one and hides "open". A
// picture that isn't found is passed over.
void BattleSceneBase::showLogButtonAs(const std::string& look) {
    for (const char* name : {"open", "close"}) {
        Node* picture = logButtonLayer ? logButtonLayer->GetUIComponentAtAll(name) : nullptr;
        if (picture) picture->setVisible(name == look);
    }
}

// Null if the layout couldn't be read or has no such button. ContinueQuestions also gets the
// button here to change its priority.
Drelm::Framework::UI::Component::UINodeButton* BattleSceneBase::getLogButton() const {
    using Drelm::Framework::UI::Component::UINodeButton;
    return logButtonLayer ? logButtonLayer->GetUIComponent<UINodeButton>("LogButton") : nullptr;
}

void BattleSceneBase::enableLogButton() {
    if (auto* button = getLogButton()) button->SetEnabled(true);
}

void BattleSceneBase::disableLogButton() {
    if (auto* button = getLogButton()) button->SetEnabled(false);
}

}  // namespace Battle
