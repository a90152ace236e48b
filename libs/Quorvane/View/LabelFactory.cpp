#include "libs/Quorvane/View/LabelFactory.h"

#include "libs/Quorvane/Text/Localized.h"

namespace Quorvane {

using engine::HAlign;
using engine::Label;
using engine::VAlign;

namespace {

constexpr float kSmallerOnThisPlatform = 2;

}  // namespace

Label* LabelFactory::create(const std::string& text, float size, const engine::Size& dimensions, HAlign h,
                            VAlign v) {
    const std::string font = Localized::textOf("SettingFonts", Localized::currentLanguage());
    return Label::createWithSystemFont(text, font, size - kSmallerOnThisPlatform, dimensions, h, v);
}

Label* LabelFactory::create(const std::string& text, float size) {
    return create(text, size, {}, HAlign::center, VAlign::top);
}

}  // namespace Quorvane
