/*
 * Stacks headings and control panels into one column and builds the panels that columns share. A
 * derived column creates its panels first, keeps pointers to the controls in them, and then hands
 * the panels to init, which measures and places them. The toggles call `changed` when tapped, and
 * the choice stays in the controls until it is read back from there. Heights are counted from the
 * bottom, so what comes first gets the largest y.
 */
#include "Classes/View/Filter/PanelColumn.h"

#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/widget/EditBox.h"

#include <algorithm>

using engine::EditBox;

static constexpr float kFontSize = 22;

// Flattens the sections to heading, panel, heading, panel, so the same gap lies between a heading
// and its panel as between a panel and the next heading.
bool PanelColumn::init(float width, const std::vector<Section>& sections) {
    std::vector<Node*> items;
    for (const Section& section : sections) {
        items.push_back(makeLabel(text(section.title)));
        items.push_back(section.panel);
    }
    return init(width, items);
}

// Takes two passes, because the total height must be known before anything can hang from the top.
// Items 100 and 50 high give 8.2 + 108.2 + 58.2 = 174.6. The first then starts at 174.6 - 108.2 =
// 66.4 with its centre at 116.4, and the second at 8.2, one gap above the bottom. Items need their
// final size before they come here.
bool PanelColumn::init(float width, const std::vector<Node*>& items) {
    constexpr float kGap = 8.2f;
    if (!Node::init()) return false;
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

std::string PanelColumn::text(const char* key) const {
    return Quorvane::Localized::textOf(texts, key);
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

// Returns the box, so it can be created, placed and stored in one expression. A box made 105 x 60
// shows as 126 x 72, and the given position must leave room for that.
CheckBox* PanelColumn::place(CheckBox* box, Node* panel, float x, float y) {
    constexpr float kScale = 1.2f;
    box->setSwallowsTouches(false);
    box->setScale(kScale);
    box->setPosition(x, y);
    panel->addChild(box);
    return box;
}

Node* PanelColumn::createColorPanel(BoxChoice<UnitColor>& boxes, const std::map<UnitColor, bool>& colors,
                                    const Changed& changed) const {
    constexpr auto kAll = static_cast<UnitColor>(6);
    constexpr float kSignScale = 0.72f;  // beside the box
    struct Sign {
        UnitColor color;
        const char* name;
        float x, y;
    };
    Node* panel = makePanel(385, 164);
    boxes.all = place(CheckBox::create(text("BUTTON_ALL"), Size(105, 60), kFontSize), panel, 52.5f, 123);
    for (const Sign& sign : {Sign{UnitColor::Red, "red", 192.5f, 123},
                             {UnitColor::Blue, "blue", 332.5f, 123},
                             {UnitColor::Green, "green", 122.5f, 41},
                             {UnitColor::Yellow, "yellow", 262.5f, 41}}) {
        auto* picture =
            engine::Sprite::create(std::string("00_common/ico_quest_round_") + sign.name + ".png");
        if (picture) picture->setScale(kSignScale);
        boxes.single[sign.color] = place(CheckBox::create(picture, Size(105, 60)), panel, sign.x, sign.y);
    }
    // Both calls concern the whole choice, so all five boxes have to be stored by now.
    boxes.show(colors, kAll);
    boxes.setTaps(changed);
    return panel;
}

// A text is at once the label, the key in `toggles` and what chosenOf gives back. The texts must
// therefore differ, as a repeated one would leave only its last button in the map. A chosen text
// without a button here is lost at the next reading.
Node* PanelColumn::createTogglePanel(Toggles& toggles, const std::vector<std::string>& texts,
                                     const std::vector<std::string>& chosen, const Changed& changed) {
    std::vector<Node*> buttons;
    for (const std::string& text : texts) {
        auto* toggle = ToggleLabelButton::create(text, Size(240, 80));
        toggle->setOn(std::find(chosen.begin(), chosen.end(), text) != chosen.end());
        toggle->setCallback([changed](ToggleLabelButton*) { changed(); });
        toggles[text] = toggle;
        buttons.push_back(toggle);
    }
    return placeInPairs(buttons);
}

Node* PanelColumn::placeInPairs(const std::vector<Node*>& buttons) {
    constexpr float kRow = 87.1f, kColumn = 261.2f, kFirst = 120;
    // Rounded up, so an odd last button gets its own row. Five buttons make 3 rows, and the one at
    // index 4 stands at x 120, y 87.1 * (3 - 2 - 0.5) = 43.55, the lowest row.
    const std::size_t rows = (buttons.size() + 1) / 2;
    Node* panel = makePanel(501.2f, kRow * static_cast<float>(rows));
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->setPosition(kFirst + kColumn * static_cast<float>(i % 2),
                                kRow * (static_cast<float>(rows - i / 2) - 0.5f));
        panel->addChild(buttons[i]);
    }
    return panel;
}

// `placeholder` is a key to look up, while `shown` is used as it is. The box comes back without
// parent or delegate; both are left to the caller.
EditBox* PanelColumn::makeTextBox(float width, const char* placeholder, const std::string& shown,
                                  int mostLetters) const {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    auto* box = EditBox::create(Size(width, 60), engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    box->setFont(kFont, kFontSize);
    box->setFontColor(engine::Color3B(65, 66, 88));
    box->setPlaceholderFont(kFont, kFontSize);
    box->setPlaceHolder(text(placeholder));
    box->setReturnType(engine::EditBoxReturnType::done);
    box->setMaxLength(mostLetters);
    box->setText(shown);
    return box;
}
