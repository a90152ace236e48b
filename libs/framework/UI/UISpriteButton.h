#pragma once

#include "libs/framework/UI/TouchButton.h"

namespace Drelm::Framework::UI::Component {

// A picture that is a button.
class UISpriteButton : public TouchButton<Quorvane::QuorSprite> {
public:
    static UISpriteButton* Create(const std::string& file);  // null without the picture
};

}  // namespace Drelm::Framework::UI::Component
