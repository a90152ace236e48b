#pragma once

#include "libs/framework/UI/UILayer.h"

#include <cmath>
#include <string>

// Puts the parts of a panel's section upon each other, from its lower edge, as high as their texts have
// become.
class PartStack {
public:
    PartStack(Drelm::Framework::UI::UILayer* section, float below) : section(section), height(below) {}

    void add(const std::string& name, float above) {
        Node* part = section->GetUIComponent(name);
        if (!part) return;
        const float own = part->getContentSize().height;
        part->setVisible(true);
        part->setPositionY(height + own / 2);
        height = std::trunc(height + own) + above;
    }
    float getHeight() const { return height; }
    void leave(float room) { height += room; }
    // The section becomes as high as its parts.
    void finish() {
        const Size size(section->getContentSize().width, height);
        section->setContentSize(size);
        section->GetUIComponent("background")->setContentSize(size);
    }

private:
    Drelm::Framework::UI::UILayer* section;
    float height;
};
