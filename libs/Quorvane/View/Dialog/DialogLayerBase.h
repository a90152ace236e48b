#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Layer.h"

namespace Quorvane {

// A modal dialog: a veil over the whole screen that takes every touch beside the dialog's own controls. Made,
// shown once, closed once; the back key closes it.
class DialogLayerBase : public engine::ColorLayer {
public:
    enum ButtonID : int {
        NoButton = -1,
        Cancel = 100,
        OK = 101,
        No = 200,
        Yes = 201,
        Button1 = 900,
        Button2 = 901,
        Button3 = 902,
    };
    using Selector = void (Ref::*)(DialogLayerBase* dialog, ButtonID button);

    static constexpr int zOrder = 99999999;  // also the tag by which scenes know a dialog

    DialogLayerBase();
    ~DialogLayerBase() override;
    // Who hears of the pressed button; both may be null. The target isn't held.
    virtual bool init(Ref* target, Selector selector);

    // On the parent, else on the running scene. A scene that keeps a list of dialogs takes it away while
    // another screen covers the owner.
    void show(Node* parent = nullptr, Node* owner = nullptr);
    // It is gone at the next step of the actions.
    void close();

    // The dialog and all in it get touches ahead of the scene graph's order, the lowest first; 0: in that
    // order. On a scene that keeps a list of its dialogs, one that comes on top is always ahead of those
    // below.
    void setFixedPriority(int priority);
    int getFixedPriority() const { return fixedPriority; }

    void onEnter() override;
    bool onTouchBegan(Touch* touch, Event* event) override { return true; }
    void onKeyReleased(engine::KeyCode code, Event* event) override;

protected:
    virtual void initPosition();
    virtual void setPortraitLayout();
    virtual void setLandscapeLayout();
    // On the first entry only.
    virtual void dialogWillShow();

    void report(ButtonID button);

    Node* content = nullptr;  // carries what the dialog shows
    engine::Color4B shownColor{0, 0, 0, 40};
    Vec2 contentPosition{50, 50};  // percent of the window
    engine::WeakPtr<Ref> target;
    Selector selector = nullptr;

private:
    bool init() override;  // ends the program: a dialog is made with its target

    engine::WeakPtr<Scene> stage;  // that of a dialog without a parent
    bool wasShown = false;
    int fixedPriority = 0;
};

}  // namespace Quorvane
