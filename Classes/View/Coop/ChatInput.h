#pragma once

#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/KeyboardDelegate.h"

#include <functional>
#include <string>

// The line in which a player types what he tells the others in a room. It lies on the keyboard; the return
// key says it, and whatever else ends the typing says nothing.
class ChatInput : public engine::ColorLayer, engine::EditBoxDelegate, engine::KeyboardDelegate {
public:
    using Said = std::function<void(const std::string& text)>;

    static ChatInput* create(Said said);
    bool init(Said said);
    void open(Node* screen);
    void close();
    void onKeyReleased(engine::KeyCode key, engine::Event*) override {
        if (key == engine::KeyCode::back) close();
    }

private:
    void editBoxEditingDidEndWithAction(engine::EditBox* edited, engine::EditBoxEndAction action) override;
    void editBoxEditingDidEnd(engine::EditBox*) override { close(); }
    void keyboardWillShow(const engine::KeyboardInfo& keyboard) override;

    engine::EditBox* chatEditBox = nullptr;
    Said said;
};
