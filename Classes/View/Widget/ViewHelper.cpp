#include "Classes/View/Widget/ViewHelper.h"

#include "platform/engine/text/Label.h"

#include <string>

void ViewHelper::unitLabelShorten(engine::Label* label, float width) {
    const engine::Size dimensions = label->getDimensions();
    label->setDimensions(0, dimensions.height);
    if (label->getContentSize().width > width) {
        const float room = width - label->getSystemFontSize();
        std::string text = label->getString();
        while (!text.empty() && label->getContentSize().width > room) {
            // Whole letters, whatever their bytes
            while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
            if (!text.empty()) text.pop_back();
            label->setString(text);
        }
        label->setString(text + "…");
    }
    label->setDimensions(dimensions.width, dimensions.height);
}
