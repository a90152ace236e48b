#pragma once

#include "platform/engine/text/Label.h"

namespace Quorvane {

class MarqueeLabel;
class MultiColorLabel;

// Makes every text that the code puts on screen, in the font of the player's language.
class LabelFactory {
public:
    // A side of 0 is free.
    static engine::Label* create(const std::string& text, float size, const engine::Size& dimensions,
                                 engine::HAlign h, engine::VAlign v);
    static engine::Label* create(const std::string& text, float size);
    // For many texts at once: the font is looked up once.
    static std::string fontName();
    static engine::Label* create(const std::string& text, float size, const std::string& fontName);
    static engine::Label* createWithBMFont(const std::string& text);
    // With markup.
    static MultiColorLabel* createWithColor(const std::string& text, float size);
    static MultiColorLabel* createWithColor(const std::string& text, float size,
                                            const engine::Color3B& color);
    // One line that scrolls when it is too long.
    static MarqueeLabel* createMarqueeLabel(const std::string& text, float size);
    static MarqueeLabel* createMarqueeLabelWithColor(const std::string& text, float size);

    // A rim around the letters, which stand closer together then.
    static void enableOutline(engine::Label* label, const engine::Color4B& color, int width);
};

}  // namespace Quorvane
