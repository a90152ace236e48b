#include "Classes/Battle/View/Message/TutorialAnimationLayer.h"

#include "libs/framework/UI/UILayer.h"

namespace Battle {

bool TutorialAnimationLayer::init() {
    if (!AnimationLayer::init()) return false;
    Node* icon = enemySkillMessageLayer ? enemySkillMessageLayer->GetUIComponentAtAll("skip_icon") : nullptr;
    if (icon) icon->setOpacity(0);
    setAutoSkipMessage(false);
    return true;
}

}  // namespace Battle
