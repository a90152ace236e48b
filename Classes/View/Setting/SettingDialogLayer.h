#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class Control;
class Label;
}  // namespace engine
class ToggleButton;

// Frame of the dialogs with the player's settings: switches and fields in a layout of their own, OK and
// Cancel. What is chosen counts once OK is pressed.
class SettingDialogLayer : public DialogLayer {
public:
    void setCloseCallback(std::function<void()> callback) { afterAnswer = std::move(callback); }
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    struct Captions {
        const char* section = nullptr;  // that of the dialog's other texts, if null
        const char *ok = "OK", *cancel = "CANCEL";
    };
    static constexpr Captions kUsual{"DialogLayer", "BUTTON_OK", "BUTTON_CANCEL"};
    struct Frame {
        const char* section;  // of its texts
        const char* layout;   // around the middle of the dialog's contents, moved by the offset
        Size size{528, 370};
        Vec2 offset{};
        Captions captions{};
    };
    // On the running scene. Null without its layout.
    template <class Dialog>
    static Dialog* show(const engine::Color4B& background) {
        auto dialog = RefPtr<Dialog>::adopt(new Dialog);
        return dialog->build(background) ? static_cast<Dialog*>(dialog->present()) : nullptr;
    }

    virtual bool build(const engine::Color4B& background) = 0;
    virtual void closed(ButtonID button) {}
    // False keeps the dialog open: it tells the player why, or asks the server and closes by
    // `pushButtonToClose`. The back key always closes.
    virtual bool allows(ButtonID button) { return true; }
    virtual void showButtons();

    bool buildFrame(const Frame& frame, const engine::Color4B& background);
    // Into the middle of the named node, as large as it allows. Null without the node.
    ToggleButton* addSwitch(const char* anchor, bool on, std::function<void(bool on)> changed = nullptr);
    bool place(engine::Control* control, const char* anchor, std::function<void(Ref* control)> changed);
    engine::Label* say(const char* label, const char* key);
    std::string text(const char* key) const;

    Drelm::Framework::UI::UILayer* options = nullptr;
    std::shared_ptr<void> loading;  // while the server is asked

private:
    class Listener;

    SettingDialogLayer* present();
    static void adjustScale(Node* node);

    const char* section = "";
    std::string okCaption, cancelCaption;
    std::function<void()> afterAnswer;
    Vector<Ref*> listeners;
};
