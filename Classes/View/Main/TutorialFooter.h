#pragma once

#include "Classes/View/Main/Footer.h"

// The footer while the lessons run: it says where to go next, and only that tab works. Afterwards it is like
// any other.
class TutorialFooter : public Footer {
public:
    static TutorialFooter* create();

    // Tells the player which tab comes next. Nothing where his progress asks for none.
    void startTutorial();
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    std::string allowedTab;
};
