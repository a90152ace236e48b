#pragma once

#include "Classes/View/Widget/Button/ButtonType.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <functional>
#include <string>
#include <type_traits>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
namespace Component {
class UINodeButton;
class UISpriteButton;
}  // namespace Component
}  // namespace Drelm::Framework::UI

namespace engine {
class Label;
class NineSlice;
class Sprite;
}  // namespace engine

namespace Quorvane {
class MultiColorLabel;
class ScrollBar;
class ScrollView;
}  // namespace Quorvane

class GuidanceModel;

// The common dialog: a message with markup, which grows the frame and then scrolls, and up to three buttons.
// The first answer closes it and is reported.
//
//     DialogLayer::showYesNoDialog(text, [this](auto*, auto button) { if (button == DialogLayer::Yes) sell();
//     });
//
// Feature dialogs derive from it and put their own content in.
class DialogLayer : public Quorvane::DialogLayerBase, public Drelm::Framework::UI::IUIInputDelegate {
public:
    enum class DialogType : int {
        ZeroButton,
        OneButton,
        TwoButton,
        ThreeButton,
        OK,
        OKCancel,
        YesNo,
        Untouched,  // the buttons are the caller's
        CancelOK,   // OK stands on the right
    };
    using Callback = std::function<void(DialogLayerBase* dialog, ButtonID button)>;

    // Who hears of the answer: a function, an object with its member function, or nobody.
    struct Receiver {
        Receiver(std::nullptr_t) {}
        template <class F, class = std::enable_if_t<std::is_invocable_v<F, DialogLayerBase*, ButtonID>>>
        Receiver(F function) : callback(std::move(function)) {}
        template <class T>
        Receiver(T* target, void (T::*member)(DialogLayerBase*, ButtonID))
            : target(target), selector(static_cast<Selector>(member)) {}

        Ref* target = nullptr;
        Selector selector = nullptr;
        Callback callback;
    };

    // Without a parent the dialog belongs to the running scene. `autoClose`: it shows for a second, then
    // reports NoButton. Null when its layout is missing.
    static DialogLayer* showDialog(const std::string& message, DialogType type, const std::string& caption1,
                                   const std::string& caption2, const std::string& caption3,
                                   const Receiver& receiver, Node* parent = nullptr, bool animated = true,
                                   bool autoClose = false);
    static DialogLayer* showZeroButtonDialog(const std::string& message, Node* parent = nullptr,
                                             bool animated = true, bool autoClose = false);
    static DialogLayer* showOneButtonDialog(const std::string& message, const std::string& caption,
                                            const Receiver& receiver, Node* parent = nullptr,
                                            bool animated = true, bool autoClose = false);
    static DialogLayer* showTwoButtonDialog(const std::string& message, const std::string& caption1,
                                            const std::string& caption2, const Receiver& receiver,
                                            Node* parent = nullptr, bool animated = true,
                                            bool autoClose = false);
    static DialogLayer* showThreeButtonDialog(const std::string& message, const std::string& caption1,
                                              const std::string& caption2, const std::string& caption3,
                                              const Receiver& receiver, Node* parent = nullptr,
                                              bool animated = true, bool autoClose = false);
    static DialogLayer* showOKDialog(const std::string& message, const Receiver& receiver,
                                     Node* parent = nullptr, bool animated = true, bool autoClose = false);
    static DialogLayer* showOKCancelDialog(const std::string& message, const Receiver& receiver,
                                           Node* parent = nullptr, bool animated = true,
                                           bool autoClose = false);
    static DialogLayer* showYesNoDialog(const std::string& message, const Receiver& receiver,
                                        Node* parent = nullptr, bool animated = true, bool autoClose = false);
    static DialogLayer* showCancelOKDialog(const std::string& message, const Callback& callback,
                                           Node* parent = nullptr, bool animated = true);
    // The picture is the button.
    static DialogLayer* showCustomButtonDialog(const std::string& message, const std::string& pictureFile,
                                               const Receiver& receiver, Node* parent = nullptr,
                                               bool animated = true, bool autoClose = false);
    // Whichever way it is left, the game begins again.
    static DialogLayer* showFatalErrorDialog();

    DialogLayer();
    ~DialogLayer() override;
    virtual bool init(const std::string& message, Ref* target, Selector selector, const Callback& callback);

    virtual bool getAutoClose() const { return autoClose; }
    // Where there are guidances for this name, the dialog has a button that shows them.
    virtual std::string getViewId() const { return ""; }
    virtual void setTarget(Ref* target, Selector selector);
    virtual void setMessage(const std::string& text);
    virtual void setTitle(const std::string& text);
    // For a message of one to three lines; a longer one takes more, up to a limit, and scrolls then.
    virtual void setDialogSize(const Size& size);
    virtual void setBackgroundColor(const engine::Color4B& color);  // the veil's
    virtual void setCloseButtonVisible(bool visible);
    virtual void setHeaderVisible(bool visible);
    virtual void setHeaderTitle(const std::string& text);
    // Not modal: touches beside the buttons reach what lies below.
    virtual void setModal(bool modal);
    // Into the frame, which takes its size; the message stays where it is.
    virtual void setContent(Node* content);
    virtual void setBackKeyEnabled(bool enabled) { backKeyEnabled = enabled; }

    // Once a dialog.
    virtual void setDialogType(DialogType type, const std::string& caption1, const std::string& caption2,
                               const std::string& caption3);
    void setDialogType(DialogType type);  // with the usual words: OK and Cancel, or Yes and No
    virtual void setButtonType(int index, ButtonType type);  // from the left
    // Of two buttons 1 is the left one; of three 0, 1 and 2 stand from left to right.
    virtual void setButtonEnabled(DialogType type, int index, bool enabled);
    // A picture in place of a caption; false when there is no such button.
    virtual bool setSpriteButton(DialogType type, int index, engine::Sprite* sprite);
    virtual bool setSpriteButtonToOneDialog(int index, engine::Sprite* sprite);
    virtual bool setSpriteButtonToTwoDialog(int index, engine::Sprite* sprite);
    virtual bool setSpriteButtonToThreeDialog(int index, engine::Sprite* sprite);

    // As the back key does it.
    virtual void cancelDialog();
    bool isCanceled() const { return canceled; }
    void pushButtonToClose(ButtonID button);

    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

protected:
    void placeMessage();  // in its room

    Drelm::Framework::UI::UILayer* layout = nullptr;
    engine::NineSlice *frame = nullptr, *header = nullptr;
    engine::Label *titleLabel = nullptr, *headerLabel = nullptr;
    Drelm::Framework::UI::Component::UISpriteButton *closeButton = nullptr, *hintButton = nullptr;
    Node* groups[3] = {};      // of one, two and three buttons
    Node* contents = nullptr;  // the message's room
    Quorvane::MultiColorLabel* messageLabel = nullptr;
    Quorvane::ScrollView* scrollView = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
    std::vector<Drelm::Framework::UI::Component::UINodeButton*> buttons;  // in use, from the left

private:
    bool init(Ref* target, Selector selector) override;  // ends the program: a dialog has a message
    bool findNodes();
    void makeMessageView();
    void placeFrame(const Size& size);
    void fadeIn();
    void disableButtons();
    void deliver(ButtonID button);
    bool setPicture(DialogType family, int index, engine::Sprite* sprite);
    Vector<GuidanceModel*> guidances() const;
    void goBackToTitle(DialogLayerBase* dialog, ButtonID button);

    DialogType type = DialogType::OK;
    Size askedSize;
    Callback callback;
    bool animated = true, modal = true, autoClose = false, backKeyEnabled = true;
    bool canceled = false, answered = false;
};
