#pragma once

#include "Classes/View/Filter/BoxChoice.h"
#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class ToggleLabelButton;
namespace engine {
class EditBox;
}

// A column of headings, each above a panel of controls, to be scrolled in a dialog.
class PanelColumn : public Node {
public:
    using Changed = std::function<void()>;

protected:
    explicit PanelColumn(const char* texts = "SortDialogLayer") : texts(texts) {}

    using Toggles = std::map<std::string, ToggleLabelButton*>;  // by what they say
    struct Section {
        const char* title;  // key of the text
        Node* panel;
    };
    bool init(float width, const std::vector<Section>& sections);
    bool init(float width, const std::vector<Node*>& items);  // from the top

    std::string text(const char* key) const;
    static Node* makeLabel(const std::string& text);
    static Node* makePanel(float width, float height);
    // A finger that moves on scrolls the column. For dialogs the boxes are somewhat larger.
    static CheckBox* place(CheckBox* box, Node* panel, float x, float y);

    Node* createColorPanel(BoxChoice<UnitColor>& boxes, const std::map<UnitColor, bool>& colors,
                           const Changed& changed) const;
    static Node* createTogglePanel(Toggles& toggles, const std::vector<std::string>& texts,
                                   const std::vector<std::string>& chosen, const Changed& changed);
    // Of toggles by what they say.
    template <class AnyToggles>
    static std::vector<std::string> chosenOf(const AnyToggles& toggles) {
        std::vector<std::string> texts;
        for (const auto& [text, toggle] : toggles) {
            if (toggle->isOn()) texts.push_back(text);
        }
        return texts;
    }
    static Node* placeInPairs(const std::vector<Node*>& buttons);  // of 240 x 80
    engine::EditBox* makeTextBox(float width, const char* placeholder, const std::string& shown,
                                 int mostLetters) const;

private:
    const char* texts;  // the section
};
