#pragma once

#include "platform/engine/text/Label.h"

namespace Quorvane {

// Makes every text that the code puts on screen, in the font of the player's language.
class LabelFactory {
public:
    // A side of 0 is free.
    static engine::Label* create(const std::string& text, float size, const engine::Size& dimensions,
                                 engine::HAlign h, engine::VAlign v);
    static engine::Label* create(const std::string& text, float size);
};

}  // namespace Quorvane
