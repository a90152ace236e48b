/*
 * Lets a tap count after step 49, or at 49 for unit 2; others end as cancelled, which still stops
 * the long-press timer.
 */
#include "Classes/Battle/View/Party/TutorialUnitLayer.h"

#include "Classes/Battle/Common/Node/TutorialBattleNode.h"

namespace Battle {

void TutorialUnitLayer::onTouchEnded(Touch* touch, Event* event) {
    const int step = TutorialBattleNode::getCurrentState();
    const bool isTaught = step > kSkillLesson || (step == kSkillLesson && getIndex() == kSkillUnit);
    isTaught ? UnitLayer::onTouchEnded(touch, event) : onTouchCancelled(touch, event);
}

}  // namespace Battle
