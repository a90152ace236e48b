#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

namespace engine {
class EditBox;
}

// The four digits by which friends find one another's room. It sees to their number; whether they are digits,
// the caller does.
class RoomPasswordDialogLayer : public DialogLayer {
public:
    static RoomPasswordDialogLayer* showDialog(const Receiver& receiver, const engine::Color4B& veil);
    bool init(const Receiver& receiver, const engine::Color4B& veil);
    void OnTouchEnded(Touch* touch, Node* node) override;

    std::string getInputedRoomPassword() const;
    // In the layout's node "editboxAnchor".
    static engine::EditBox* addPasswordBox(Drelm::Framework::UI::UILayer* layout);

private:
    engine::EditBox* box = nullptr;
};
