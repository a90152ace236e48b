#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// The two tabs above unit lists, and those of the filter dialog. Which one is chosen is remembered for each
// type until the program ends: all lists of a type open on the same side.
class UnitTab : public Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    // What the two sides are called.
    enum class Type { UnitList, UnitSkin, MaterialFolder, EnhanceMaterial, SortFilter };

    static UnitTab* create();  // null without its layout
    bool init() override;

    void setType(Type value);
    Type getType() const { return type; }
    int getIndex() const { return indexes[static_cast<int>(type)]; }  // 0: the left one
    void setIndex(int index);
    // Hears of the player's taps only, also of those on the chosen side.
    void setIndexChanged(std::function<void(int index)> callback) { indexChanged = std::move(callback); }

    // For tutorials: only the left or the right side can be tapped now. `tapped` runs with that tap, ahead of
    // the tab's own callback; at once when there is nothing to tap.
    void showTutorial1(std::function<void()> tapped) { guideTo("button_left", std::move(tapped)); }
    void showTutorial2(std::function<void()> tapped) { guideTo("button_right", std::move(tapped)); }

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    void guideTo(const char* button, std::function<void()> tapped);
    void showChosen();

    static int indexes[5];

    Drelm::Framework::UI::UILayer* layout = nullptr;
    Type type = Type::UnitList;
    std::function<void(int)> indexChanged;
    std::function<void()> guided;
};
