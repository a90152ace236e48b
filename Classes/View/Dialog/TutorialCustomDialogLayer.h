#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// The common dialog of forced tutorials, in which one button alone may be pressed.
// Stand-in: all its buttons may be.
class TutorialCustomDialogLayer : public DialogLayer {
public:
    void showTutorial() {}        // the left one of two
    void showTutorialCenter() {}  // the only one
};
