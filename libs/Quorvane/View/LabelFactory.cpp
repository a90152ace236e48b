/*
 * Builds the labels for on-screen text: plain ones through the system font, BMFont ones, and
 * markup or marquee ones through their own classes. The plain variants without a font argument ask
 * fontName() for the font set for the current language, and each plain variant takes 2 off the
 * requested size.
 */
#include "libs/Quorvane/View/LabelFactory.h"

#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MarqueeLabel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"

#include <cmath>

namespace Quorvane {

using engine::HAlign;
using engine::Label;
using engine::VAlign;

namespace {

constexpr float kSmallerOnThisPlatform = 2;

}  // namespace

Label* LabelFactory::create(const std::string& text, float size, const engine::Size& dimensions, HAlign h,
                            VAlign v) {
    return Label::createWithSystemFont(text, fontName(), size - kSmallerOnThisPlatform, dimensions, h, v);
}

Label* LabelFactory::create(const std::string& text, float size) {
    // Resolves the font on every call, so a loop over many texts does better to fetch fontName()
    // once and pass it in.
    return create(text, size, fontName());
}

std::string LabelFactory::fontName() {
    return Localized::textOf("SettingFonts", Localized::currentLanguage());
}

Label* LabelFactory::create(const std::string& text, float size, const std::string& fontName) {
    return Label::createWithSystemFont(text, fontName, size - kSmallerOnThisPlatform, {}, HAlign::center,
                                       VAlign::top);
}

Label* LabelFactory::createWithBMFont(const std::string& text) {
    return Label::createWithBMFont("00_common/fnt_CodeBold.fnt", text);
}

MultiColorLabel* LabelFactory::createWithColor(const std::string& text, float size) {
    return createWithColor(text, size, engine::Color3B::white);
}

MultiColorLabel* LabelFactory::createWithColor(const std::string& text, float size,
                                               const engine::Color3B& color) {
    auto* label = engine::make<MultiColorLabel>();
    // Colour and size go in before the text, so they are in place when the markup is set. The size
    // is handed over whole, without the 2 that plain labels lose.
    label->setDefaultColor(color);
    label->setDefaultSize(size);
    label->setString(text);
    return label;
}

MarqueeLabel* LabelFactory::createMarqueeLabel(const std::string& text, float size) {
    return MarqueeLabel::create(text, size);
}

MarqueeLabel* LabelFactory::createMarqueeLabelWithColor(const std::string& text, float size) {
    return MarqueeLabel::createWithColor(text, size);
}

void LabelFactory::enableOutline(Label* label, const engine::Color4B& color, int width) {
    // This is the size already reduced by create(): a label requested at 26 gives 24, so kerning
    // becomes -2.4 and the line height 24. A fractional size is cut for the TTF font alone.
    const float size = label->getSystemFontSize();
    label->setTTFConfig({label->getSystemFontName(), std::trunc(size)});
    label->enableOutline(color, width);
    label->setAdditionalKerning(size * -0.1f);
    label->setLineHeight(size);
}

}  // namespace Quorvane
