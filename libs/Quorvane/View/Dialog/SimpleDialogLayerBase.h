#pragma once

#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"

#include <string>

namespace Quorvane {

class Button;

// A message with one or two buttons, made in code alone: no layout file is needed.
class SimpleDialogLayerBase : public DialogLayerBase {
public:
    // A side of 0 follows from the text.
    static SimpleDialogLayerBase* showOKDialog(const Size& size, const std::string& text, Ref* target,
                                               Selector selector);
    static SimpleDialogLayerBase* showOKCancelDialog(const Size& size, const std::string& text, Ref* target,
                                                     Selector selector);
    static SimpleDialogLayerBase* showYesNoDialog(const Size& size, const std::string& text, Ref* target,
                                                  Selector selector);

    SimpleDialogLayerBase();
    ~SimpleDialogLayerBase() override;
    virtual bool init(const Size& size, const std::string& text, Ref* target, Selector selector);
    // Takes the place of the one with the same id.
    SimpleDialogLayerBase* addButton(const std::string& text, const std::string& image, ButtonID id);

    void onKeyReleased(engine::KeyCode code, Event* event) override;

protected:
    virtual Node* getBackgroundNode(const Size& size);
    virtual Button* getButtonNode(const std::string& text, const std::string& image, ButtonID id);
    // From the requested size: the dialog's, the part inside its margins, and the text's.
    virtual void determineSize(const Size& requested, const std::string& text, Size& dialogSize,
                               Rect& contentRect, Size& textSize);
    virtual void layoutButtons(float buttonWidth, float buttonHeight);
    virtual void buttonClicked(Ref* sender);
    void dialogWillShow() override;

    Size dialogSize, textSize;
    Rect contentRect;
    Node *backgroundNode = nullptr, *buttonsLayer = nullptr;
    Vector<Button*> buttons;
    float fontSize = 27, buttonAreaHeight = 60;

private:
    bool init(Ref* target, Selector selector) override;  // ends the program: a message is needed
};

}  // namespace Quorvane
