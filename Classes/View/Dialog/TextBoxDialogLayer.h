#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

namespace engine {
class EditBox;
}

// Asks the player for a text. The caller hears of it once the dialog has closed by a button, Cancel included.
class TextBoxDialogLayer : public DialogLayer {
public:
    using Answered = std::function<void(DialogLayerBase* dialog, ButtonID button, const std::string& text)>;
    using AnsweredTwice = std::function<void(DialogLayerBase* dialog, ButtonID button,
                                             const std::string& first, const std::string& second)>;
    // False keeps the dialog open; it tells the player why, and lets every button but OK pass.
    using Validator = std::function<bool(DialogLayerBase* dialog, ButtonID button, const std::string& text)>;

    static TextBoxDialogLayer* showDialog(const std::string& text, const Answered& answered,
                                          const engine::Color4B& veil);
    static TextBoxDialogLayer* showDialogWithCaption(const std::string& caption,
                                                     const std::string& placeholder, const Answered& answered,
                                                     const engine::Color4B& veil);
    static TextBoxDialogLayer* showTwoBoxDialog(const std::string& first, const std::string& second,
                                                const AnsweredTwice& answered, const engine::Color4B& veil);
    // In a layout of the caller's, whose node "edit_box" is the field.
    static TextBoxDialogLayer* showExtensionDialog(const std::string& placeholder, const Answered& answered,
                                                   const Validator& validator, const engine::Color4B& veil,
                                                   const std::string& layoutFile, int maxLength);

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    static TextBoxDialogLayer* make(const Callback& answered, const engine::Color4B& veil);
    void present();
    engine::EditBox* addBox(Node* place, const Size& size, float height);
    Drelm::Framework::UI::UILayer* showIn(const std::string& layoutFile, const std::string& placeholder);

    engine::EditBox *box = nullptr, *secondBox = nullptr;
    Validator validator;
};
