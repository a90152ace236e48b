/*
 * Builds the party as the base does, then shows the node named disable_tap in the tap-skip layer,
 * if there is one.
 */
#include "Classes/Battle/View/Party/TutorialPartyLayer.h"

#include "libs/framework/UI/UILayer.h"

namespace Battle {

bool TutorialPartyLayer::init(PartyNode* party) {
    if (!PartyLayer::init(party)) return false;
    auto* buttons = getTapSkipLayer();
    if (Node* lock = buttons ? buttons->GetUIComponentAtAll("disable_tap") : nullptr) lock->setVisible(true);
    return true;
}

}  // namespace Battle
