#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

#include <memory>

// The common dialog while one of the lessons runs that need it: the screen that shows it can let one button
// alone be pressed. `DialogLayer`'s own functions make it then.
class TutorialCustomDialogLayer : public DialogLayer {
public:
    static bool isNeeded();

    void showTutorial() { allowOnly("btnLeft2"); }          // the left one of two
    void showTutorialCenter() { allowOnly("btnCenter1"); }  // the only one; nobody calls it yet

private:
    void allowOnly(const std::string& button);

    std::shared_ptr<void> untilShown;
};
