#include "Classes/View/Filter/PanelColumn.h"

#include "Classes/View/Widget/Button/CheckBox.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"

bool PanelColumn::init(float width, const std::vector<Section>& sections) {
    constexpr float kGap = 8.2f;
    if (!Node::init()) return false;
    std::vector<Node*> items;
    for (const Section& section : sections) {
        items.push_back(makeLabel(text(section.title)));
        items.push_back(section.panel);
    }
    float y = kGap;
    for (const Node* item : items) y += item->getContentSize().height + kGap;
    setContentSize(Size(width, y));
    for (Node* item : items) {
        const float height = item->getContentSize().height;
        y -= kGap + height;
        item->setAnchorPoint(Vec2(0.5f, 0.5f));
        item->setPosition(width * 0.5f, y + height * 0.5f);
        addChild(item);
    }
    return true;
}

std::string PanelColumn::text(const char* key) {
    return Quorvane::Localized::textOf("SortDialogLayer", key);
}

Node* PanelColumn::makeLabel(const std::string& text) {
    auto* label = Quorvane::LabelFactory::create(text, 25);
    label->setColor(engine::Color3B(65, 66, 88));
    return label;
}

Node* PanelColumn::makePanel(float width, float height) {
    Node* panel = Node::create();
    panel->setContentSize(Size(width, height));
    return panel;
}

CheckBox* PanelColumn::place(CheckBox* box, Node* panel, float x, float y) {
    constexpr float kScale = 1.2f;
    box->setSwallowsTouches(false);
    box->setScale(kScale);
    box->setPosition(x, y);
    panel->addChild(box);
    return box;
}
