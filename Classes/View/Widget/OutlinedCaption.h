#pragma once

#include "platform/engine/text/Label.h"

// White letters with a coloured rim, as tabs and locks bear them. Korean ones keep the font of their layout.
void outlineCaption(engine::Label* label, float fontSize, const engine::Color4B& rim, float kerning = -4);
