#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/widget/EditBox.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// The search that folds out of the upper edge of a list: a text field, a button that empties it, one for the
// search settings. `SearchableTable` has one and tells screens what it does.
//
// A swipe down from the list's edge opens it, one up closes it, and so does a tap on the edge, where the
// screen draws a tab.
class TableSearchBox : public Node,
                       public Drelm::Framework::UI::IUIInputDelegate,
                       public engine::EditBoxDelegate {
public:
    static constexpr float kHeight = 70;

    // For a list of this size, whose child it becomes. `makeRoom` moves the rows down by as much as it says.
    // Null without its layout.
    static TableSearchBox* create(const Size& list, std::function<void(float height)> makeRoom);
    bool init(const Size& list, std::function<void(float height)> makeRoom);

    void open();
    void close();
    bool isOpen() const { return opened; }
    void setTouchEnabled(bool on);
    // Rows that lie under the open box aren't pressed, nor by the touch that ends the typing: the new text
    // may have moved them.
    bool keepsFromRows(Vec2 world) const;

    engine::EditBox* getEditBox() const { return box; }
    std::function<void(std::string)> textChanged;
    std::function<void(bool isOpen)> visibleChanged;
    std::function<void()> settingTapped;

    void onEnter() override;
    void onExit() override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void editBoxEditingDidEnd(engine::EditBox* edited) override;

private:
    engine::EditBox* makeEditBox(Node* place);
    void fold(bool isOpen);
    void updateButtons();
    void gestureEnded(const Touch& touch);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    engine::EditBox* box = nullptr;
    std::function<void(float)> makeRoom;
    RefPtr<engine::TouchListener> gestures;
    bool opened = false, touchEnabled = true;
    unsigned long typingEnded = 0;  // in which frame
};
