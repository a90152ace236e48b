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
        const float own = std::ceil(part->getContentSize().height);
        part->setVisible(true);
        part->setPositionY(height + own / 2);
        height += own + above;
    }
    // The section becomes as high as its parts.
    void finish() { section->setContentSize(Size(section->getContentSize().width, height)); }

private:
    Drelm::Framework::UI::UILayer* section;
    float height;
};
