#pragma once

#include "libs/framework/UI/UISpriteButton.h"

// The sprite button of layouts.
class ResponsiveUISpriteButton : public Drelm::Framework::UI::Component::UISpriteButton {};
