#pragma once

#include "Classes/debug/Finger.h"

// Plays a newcomer's first battle as he would: OK to what is said, then where the arrow points, and a panel
// where it points nowhere.
class LessonFinger {
public:
    // Once before each frame.
    void play();
    const std::string& whyNot() const { return finger.whyNot(); }

private:
    Finger finger;
};
