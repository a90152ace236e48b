#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

#include <string>

class LoginBonusModel;

// Tells over the home screen, step by step, what a login has brought: a step ends with its timeline, or with
// the player's tap. Whoever waits for the end hears of it once, whatever happens.
class BonusDialog : public LayoutDialog {
public:
    using Completion = std::function<void()>;

    void onTouchEnded(Touch* touch, Event* event) override { tapped(); }
    // The next step.
    virtual void updateState() = 0;

protected:
    bool init(const char* layoutFile, Completion done);
    // Over the main scene's screens, else on the running scene.
    template <class Dialog>
    static Dialog* present(Dialog* dialog) {
        if (dialog) dialog->appear();
        return dialog;
    }
    // One more, above the first. Null when it is missing.
    UILayer* addLayout(const std::string& file);
    // The next step comes once this timeline has ended; without the layout at once.
    void playThenGoOn(UILayer* layout, const char* timeline);
    void waitForTap() { waitingForTap = true; }
    void tapped();  // counts while a step waits for it
    void finish() { leave(completion); }
    // "etc." when the day has more than this one.
    static std::string titleOf(const Vector<LoginBonusModel*>& bonuses, std::size_t index);

private:
    void appear();
    void playEntrance() override {}  // the first step sees to it
    void backPressed() override;     // as a tap

    Completion completion;
    bool waitingForTap = false;
};
