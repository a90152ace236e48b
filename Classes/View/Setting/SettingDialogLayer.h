#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

#include <functional>
#include <string>

namespace engine {
class Control;
class Label;
}  // namespace engine
class ToggleButton;

// Frame of the dialogs with the player's settings: switches in a layout of their own, OK and Cancel. What is
// chosen counts once OK is pressed.
class SettingDialogLayer : public DialogLayer {
public:
    void setCloseCallback(std::function<void()> callback) { afterAnswer = std::move(callback); }

protected:
    struct Frame {
        const char* section;  // of its texts
        const char* layout;   // around the middle of the dialog's contents, moved by the offset
        Size size;
        Vec2 offset;
        // Where the buttons' captions are, if not among its texts.
        const char *captions = nullptr, *ok = "OK", *cancel = "CANCEL";
    };
    // On the running scene. Null without its layout.
    template <class Dialog>
    static Dialog* show(const engine::Color4B& background) {
        auto dialog = RefPtr<Dialog>::adopt(new Dialog);
        return dialog->build(background) ? static_cast<Dialog*>(dialog->present()) : nullptr;
    }

    virtual bool build(const engine::Color4B& background) = 0;
    virtual void closed(ButtonID button) = 0;

    bool buildFrame(const Frame& frame, const engine::Color4B& background);
    // Into the middle of the named node, as large as it allows. Null without the node.
    ToggleButton* addSwitch(const char* anchor, bool on, std::function<void(bool on)> changed = nullptr);
    bool place(engine::Control* control, const char* anchor, std::function<void(Ref* control)> changed);
    engine::Label* say(const char* label, const char* key);
    std::string text(const char* key) const;

    Drelm::Framework::UI::UILayer* options = nullptr;

private:
    class Listener;

    SettingDialogLayer* present();
    static void adjustScale(Node* node);

    const char* section = "";
    std::string okCaption, cancelCaption;
    std::function<void()> afterAnswer;
    Vector<Ref*> listeners;
};
