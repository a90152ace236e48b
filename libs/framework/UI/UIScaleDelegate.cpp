/*
 * Sets the scale to 1.1 when a touch begins and to 1, whatever it was before, on leaving or
 * release.
 */
#include "libs/framework/UI/UIScaleDelegate.h"

#include "platform/engine/node/Node.h"

namespace Drelm::Framework::UI {

void UIScaleDelegate::OnTouchBegan(Touch*, Node* node) {
    node->setScale(1.1f);
}

void UIScaleDelegate::OnTouchExsit(Touch*, Node* node) {
    node->setScale(1);
}

void UIScaleDelegate::OnTouchEnded(Touch*, Node* node) {
    node->setScale(1);
}

}  // namespace Drelm::Framework::UI
