/*
 * Holds the player in the dialog while the tutorial stands at the skill lesson. init notes whether
 * it does, and the other overrides go by that flag: onEnter points at the invoke button,
 * OnTouchEnded drops the cancel touch, and close refuses during the player's input. Outside the
 * lesson they act as the base does.
 */
#include "Classes/Battle/View/Party/TutorialSkillDialogLayer.h"

#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/View/Party/TutorialUnitLayer.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"

using Drelm::Framework::UI::Component::UINodeButton;

namespace Battle {

bool TutorialSkillDialogLayer::init(UnitNode* unit) {
    if (!SkillDialogLayer::init(unit)) return false;
    // Read once, so an open dialog keeps its rules even if the tutorial moves to another step.
    isLesson = TutorialBattleNode::getCurrentState() == TutorialUnitLayer::kSkillLesson;
    auto* cancel = dialogLayer->GetUIComponentAtAll<UINodeButton>("cancellSkill");
    if (isLesson && cancel) cancel->setTouchEnabled(false);
    return true;
}

void TutorialSkillDialogLayer::onEnter() {
    constexpr float kArrowHeight = 40;
    SkillDialogLayer::onEnter();
    Node* button = isLesson ? dialogLayer->GetUIComponent("invokeSkill") : nullptr;
    if (!button) return;
    TutorialGrayoutLayer::showTarget(button, button->getContentSize(), TutorialGrayoutLayer::Direction::Above,
                                     kArrowHeight);
}

void TutorialSkillDialogLayer::OnTouchEnded(Touch* touch, Node* button) {
    // A null button doesn't count as cancel and still reaches the base.
    const bool isCancel = button && button->getTag() == 0;
    if (!isLesson || !isCancel) SkillDialogLayer::OnTouchEnded(touch, button);
}

void TutorialSkillDialogLayer::close() {
    const BattleManager* battle = BattleManager::getInstance();
    const bool isPlayersTurn = battle && battle->getCurrentState().isRunning(StateId::PlayerInput);
    // Once PlayerInput no longer runs, or without a battle manager, the lesson's dialog closes
    // too.
    if (!isLesson || !isPlayersTurn) return SkillDialogLayer::close();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

}  // namespace Battle
