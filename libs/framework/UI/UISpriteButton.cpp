#include "libs/framework/UI/UISpriteButton.h"

namespace Drelm::Framework::UI::Component {

UISpriteButton* UISpriteButton::Create(const std::string& file) {
    auto button = RefPtr<UISpriteButton>::adopt(new UISpriteButton);
    if (!button->initWithFile(file)) return nullptr;
    button->retain();
    button->autorelease();
    return button;
}

}  // namespace Drelm::Framework::UI::Component
