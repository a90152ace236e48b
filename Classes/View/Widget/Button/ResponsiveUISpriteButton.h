#pragma once

#include "Classes/View/Widget/Button/ButtonType.h"
#include "libs/framework/UI/UISpriteButton.h"

// The sprite button of layouts.
class ResponsiveUISpriteButton : public Drelm::Framework::UI::Component::UISpriteButton {
public:
    void setType(ButtonType value) { type = value; }

private:
    ButtonType type = ButtonType::Decide;
};
