#pragma once

#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"

#include <functional>
#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// A dialog that is a layout file, on a white veil. What derives from it fills the layout, says what its
// buttons do, and leaves once:
//
//     static WelcomeDialog* show(std::function<void()> closed) {
//         auto* dialog = engine::make<WelcomeDialog>(std::move(closed));
//         if (dialog) dialog->show(nullptr, screen);         // without a screen it stays until it is closed
//         return dialog;
//     }
//     bool init(std::function<void()> closed) {
//         if (!open("View/Welcome.ccbi")) return false;
//         layout->setText("message", text);
//         layout->whenTapped("btn_close", [this, closed] { leave(closed); });
//         return true;
//     }
class LayoutDialog : public Quorvane::DialogLayerBase {
public:
    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) final;

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    LayoutDialog();

    // Puts the layout into the middle of the window. It comes with its timeline "Open", else it pops in;
    // touches and the back key rest while "Open" and "Close" play. False without the layout.
    bool open(const char* layoutFile);
    // Closes first, then calls: whoever waits may open the next one, and the screen stays dimmed. What comes
    // after the first call does nothing.
    void leave(std::function<void()> then = nullptr);

    virtual void backPressed() { leave(); }
    static void sayCannotBack();
    virtual void playEntrance();  // again when its screen is back

    UILayer* layout = nullptr;

private:
    std::shared_ptr<void> touches;
    bool isLeaving = false;
};
