/*
 * Makes a button from a picture file.
 */
#include "libs/framework/UI/UISpriteButton.h"

#include "platform/engine/base/Make.h"

namespace Drelm::Framework::UI::Component {

UISpriteButton* UISpriteButton::Create(const std::string& file) {
    // Adopted at once, so that the early return frees the button.
    auto button = RefPtr<UISpriteButton>::adopt(new UISpriteButton);
    if (!button->initWithFile(file)) return nullptr;
    return engine::pooled(button);
}

}  // namespace Drelm::Framework::UI::Component
