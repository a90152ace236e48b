/*
 * Drops touches on the buttons named settingButton and feverRequest and hands every other touch to
 * the base footer.
 */
#include "Classes/Battle/View/Party/TutorialBattleFooterLayer.h"

#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"

namespace Battle {

void TutorialBattleFooterLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name != "settingButton" && name != "feverRequest") BattleFooterLayer::OnTouchEnded(touch, node);
}

void TutorialBattleFooterLayer::setFeverGaugeVisible(bool visible) {
    // Without the layout or its fever layer there is nothing to switch.
    if (Node* fever = layout ? layout->GetChildLayer("feverLayer") : nullptr) fever->setVisible(visible);
}

}  // namespace Battle
