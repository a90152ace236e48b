#include "Classes/Battle/Common/Node/TutorialBattleNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "libs/Quorvane/View/FrameRate/FrameRate.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

TutorialBattleNode* TutorialBattleNode::ofBattle() {
    const BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->GetChild<TutorialBattleNode>() : nullptr;
}

TutorialBattleState TutorialBattleNode::getCurrentState() {
    const TutorialBattleNode* lesson = ofBattle();
    return lesson ? lesson->getState() : kLastState;
}

TutorialBattleState TutorialBattleNode::getState() const {
    return GetModel()->GetValue<int>("state");
}

void TutorialBattleNode::setState(TutorialBattleState state) {
    GetModel()->SetValue("state", state);
}

void TutorialBattleNode::set(const char* name, float value) {
    GetModel()->SetValue(name, value);
}

void TutorialBattleNode::set(const char* name, const Quorvane::FrameRate& rate) {
    set(name, static_cast<float>(rate.getFramesPerSecond()));
}

}  // namespace Battle
