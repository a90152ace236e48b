#include "Classes/View/Widget/OutlinedCaption.h"

#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Files.h"

#include <algorithm>

void outlineCaption(engine::Label* label, float fontSize, const engine::Color4B& rim, float kerning) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    constexpr float kLowestLine = 24;
    // Its letters are wide apart; those of the usual font would run into one another.
    if (Quorvane::Localized::currentLanguage() != "ko" && engine::Files::exists(kFont)) {
        label->setTTFConfig({kFont, fontSize});
        label->setAdditionalKerning(kerning);
        label->setLineHeight(std::max(kLowestLine, fontSize));
    }
    label->setColor(engine::Color3B::white);
    label->setTextColor(engine::Color4B::white);
    label->enableOutline(rim, 2);
}
