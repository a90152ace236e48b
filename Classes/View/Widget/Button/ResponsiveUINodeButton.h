#pragma once

#include "Classes/View/Widget/Button/ButtonType.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"

// The node button of layouts.
class ResponsiveUINodeButton : public Drelm::Framework::UI::Component::UINodeButton {
public:
    static ResponsiveUINodeButton* Create() { return engine::make<ResponsiveUINodeButton>(); }

    void setType(ButtonType value) { type = value; }

private:
    ButtonType type = ButtonType::Decide;
};
