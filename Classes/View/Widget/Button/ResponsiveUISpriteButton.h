/*
 * Gives UISpriteButton the touch behaviour of ResponsiveTouchButton and builds it from a picture
 * file.
 */
#pragma once

#include "Classes/View/Widget/Button/ResponsiveTouchButton.h"
#include "platform/engine/base/Make.h"

// The sprite button of layouts.
class ResponsiveUISpriteButton
    : public ResponsiveTouchButton<Drelm::Framework::UI::Component::UISpriteButton> {
public:
    static ResponsiveUISpriteButton* Create(const std::string& file) {  // null without the picture
        // The RefPtr owns the new button, so a failed initWithFile frees it on return.
        auto button = RefPtr<ResponsiveUISpriteButton>::adopt(new ResponsiveUISpriteButton);
        return button->initWithFile(file) ? engine::pooled(button) : nullptr;
    }
};
