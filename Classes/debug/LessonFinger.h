#pragma once

#include "Classes/debug/Finger.h"

// Plays a lesson or the first battle as a newcomer would: OK to what is said, then where the arrow points,
// and in battle a panel where it points nowhere.
class LessonFinger {
public:
    // Once before each frame. True when a tap has reached what it was for.
    bool play();
    bool isDown() const { return finger.isDown(); }
    const std::string& whyNot() const { return finger.whyNot(); }

private:
    Finger finger;
};
