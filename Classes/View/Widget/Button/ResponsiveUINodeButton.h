/*
 * Binds the touch behaviour of ResponsiveTouchButton to UINodeButton and hands out ready instances
 * through engine::make.
 */
#pragma once

#include "Classes/View/Widget/Button/ResponsiveTouchButton.h"
#include "platform/engine/base/Make.h"

// The node button of layouts.
class ResponsiveUINodeButton : public ResponsiveTouchButton<Drelm::Framework::UI::Component::UINodeButton> {
public:
    static ResponsiveUINodeButton* Create() { return engine::make<ResponsiveUINodeButton>(); }
};
