#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

class LoginBonusModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Tells over the home screen, step by step, what a login has brought: a step ends with its timeline, or with the
// player's tap. Whoever waits for the end hears of it once, whatever happens.
class BonusDialog : public engine::Layer {
public:
    using Completion = std::function<void()>;

    void onKeyReleased(engine::KeyCode key, Event* event) override;  // as a tap
    // The next step.
    virtual void updateState() = 0;

protected:
    bool init(Completion done);
    // Over the main scene's screens, else on the running scene.
    template <class Dialog>
    static Dialog* present(Dialog* dialog) {
        if (dialog) dialog->appear();
        return dialog;
    }
    // Null when it is missing. The ends of its timelines lead on.
    Drelm::Framework::UI::UILayer* addLayout(const std::string& file);
    // The next step comes once this timeline has ended; without the layout at once.
    void playThenGoOn(Drelm::Framework::UI::UILayer* layout, const char* timeline);
    void waitForTap() { waitingForTap = true; }
    void tapped();  // counts while a step waits for it
    // Tells who waits, then closes.
    void finish();
    // "etc." when the day has more than this one.
    static std::string titleOf(const Vector<LoginBonusModel*>& bonuses, std::size_t index);

private:
    void appear();

    Completion completion;
    bool waitingForTap = false;
};
