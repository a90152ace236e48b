#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "platform/engine/base/Value.h"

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
    // What a box does to its neighbours: of `One` only one may be on; without any `Color` all of them count.
    enum class Group { Password, AllColors, Color, OneRarity, OneBug, Free };
    struct CheckBoxInfo {
        const char* name;
        Group group;
        bool checked = false, valid = true;
    };

    static engine::ValueMap initFilterData();
    static void saveFilterData(const engine::ValueMap& data);
    engine::ValueMap getFilterData() const;
    void initCheckBoxes(const engine::ValueMap& data);
    CheckBoxInfo& boxOf(const std::string& name);
    void onCheckChanged(CheckBoxInfo& box, bool checked);
    void onValidChanged(CheckBoxInfo& box, bool valid);
    void onCheckTapped(CheckBoxInfo& box);
    void updateValid();
    void exclude(const char* chosen, const char* other);
    bool keep();

    std::vector<CheckBoxInfo> boxes;
    Drelm::Framework::UI::UILayer* board = nullptr;
    engine::EditBox* passwordBox = nullptr;
};
