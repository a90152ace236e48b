#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <vector>

namespace engine {
class EditBox;
}

// Whom a host wants in his room: friends who know the password, or anybody who fits. The choice is kept for
// the next time; the room's controller reads it.
class RoomFilterDialogLayer : public DialogLayer {
public:
    static RoomFilterDialogLayer* showDialog(const Receiver& receiver, const engine::Color4B& veil);
    bool init(const Receiver& receiver, const engine::Color4B& veil);
    void OnTouchEnded(Touch* touch, Node* node) override;

    bool isNearFriendChecked() const;
    std::string getRoomPassword() const;  // "" without one
    static bool isPasswordValid(const std::string& password);

private:
    struct CheckBoxInfo {
        bool checked = false, valid = true;
        std::string name;  // also in the layout: its button, its cover when it can't be chosen, its mark
        std::string buttonName = name + "_button", grayName = name + "_gray", markName = name + "_mark";
    };
    using CheckBoxes = std::vector<CheckBoxInfo>;

    static engine::ValueMap initFilterData();
    static void saveFilterData(const engine::ValueMap& data);
    engine::ValueMap getFilterData() const;
    CheckBoxInfo initCheckBox(const std::string& name, bool checked);
    CheckBoxes initCheckBoxes(const std::vector<const char*>& names, const engine::ValueMap& data);
    void onCheckChanged(CheckBoxInfo& box, bool checked);
    void onValidChanged(CheckBoxInfo& box, bool valid);

    void onNearFriendCheckTapped();
    void onAllColorCheckTapped();
    void onColorCheckTapped(CheckBoxInfo& box);
    void onRareCheckTapped(CheckBoxInfo& box);
    void onBugCheckTapped(CheckBoxInfo& box);
    void onOtherCheckTapped(CheckBoxInfo& box);
    void chooseOne(CheckBoxes& boxes, CheckBoxInfo& box);
    void onNearFriendCheckChanged();
    // Five stars can't have as many bugs.
    void updateRareButtonValid();
    void updateBugButtonValid();
    bool keep();

    // Of rarities and bugs only one may be chosen; without any colour all of them count.
    CheckBoxInfo nearFriendCheckBox, allColorCheckBox;
    CheckBoxes colorCheckBoxes, rareCheckBoxes, bugCheckBoxes, otherCheckBoxes;
    Drelm::Framework::UI::UILayer* board = nullptr;
    engine::EditBox* passwordEditBox = nullptr;
};
