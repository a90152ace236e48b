#include "libs/Quorvane/View/Text/MultiColorLabel.h"

#include "libs/Quorvane/View/LabelFactory.h"

#include <algorithm>

namespace Quorvane {

MultiColorLabel::MultiColorLabel() = default;
MultiColorLabel::~MultiColorLabel() = default;

bool MultiColorLabel::init() {
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return Node::init();
}

void MultiColorLabel::setString(const std::string& text) {
    plainText = text;
    removeAllChildren();
    auto* label = LabelFactory::create(text, defaultSize);
    label->setColor(defaultColor);
    label->setAnchorPoint(Vec2());
    addChild(label);
    setContentSize(label->getContentSize());
}

void MultiColorLabel::enableOutline(const engine::Color4B& color, int width) {
    outlineColor = color;
    outlineWidth = width;
}

void MultiColorLabel::setHorizontalAlignment(HAlign align) {
    hAlign = align;
}

void MultiColorLabel::setVerticalAlignment(VAlign align) {
    vAlign = align;
}

void MultiColorLabel::setPreferredSize(const Size& size) {
    preferredSize = size;
}

void MultiColorLabel::setContentSize(const Size& size) {
    Node::setContentSize(size);
}

void MultiColorLabel::showWithAnimation(float) {}
void MultiColorLabel::stopAnimation() {}

}  // namespace Quorvane
