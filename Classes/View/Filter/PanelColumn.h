#pragma once

#include "platform/engine/node/Node.h"

#include <functional>
#include <string>
#include <vector>

class CheckBox;

// A column of headings, each above a panel of controls, to be scrolled in a dialog.
class PanelColumn : public Node {
public:
    using Changed = std::function<void()>;

protected:
    struct Section {
        const char* title;  // key of the text
        Node* panel;
    };
    bool init(float width, const std::vector<Section>& sections);

    static std::string text(const char* key);
    static Node* makeLabel(const std::string& text);
    static Node* makePanel(float width, float height);
    // A finger that moves on scrolls the column. For dialogs the boxes are somewhat larger.
    static CheckBox* place(CheckBox* box, Node* panel, float x, float y);
};
