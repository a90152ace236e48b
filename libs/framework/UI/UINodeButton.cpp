/*
 * Makes buttons from plain nodes and hands their opacity down.
 */
#include "libs/framework/UI/UINodeButton.h"

#include "platform/engine/base/Make.h"

namespace Drelm::Framework::UI::Component {

UINodeButton* UINodeButton::Create() {
    return engine::make<UINodeButton>();
}

void UINodeButton::setOpacity(std::uint8_t value) {
    // A child added later keeps its own.
    for (Node* child : getChildren()) child->setOpacity(value);
}

}  // namespace Drelm::Framework::UI::Component
