#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

// Two words to a newcomer at home: that the lesson is over, and welcome. The function runs when one is
// closed.
class TutorialMissionDialog : public LayoutDialog {
public:
    static TutorialMissionDialog* showTutorialComplete(std::function<void()> closed);
    static TutorialMissionDialog* showWelcome(std::function<void()> closed);
    bool init(bool isWelcome, std::function<void()> closed);

private:
    static TutorialMissionDialog* show(bool isWelcome, std::function<void()> closed);
    void backPressed() override { leave(closed); }

    std::function<void()> closed;
};
