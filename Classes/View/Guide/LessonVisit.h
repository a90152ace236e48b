#pragma once

#include "Classes/models/Guide/TutorialModel.h"

#include <functional>

// A lesson while the player is in it; its first screen holds this, from before it makes its controller. Who
// leaves that screen ends the lesson: what was lent goes, nothing is sent, and his next visit begins it anew.
// A screen that goes when a newer one has begun the lesson ends nothing.
class LessonVisit {
public:
    using Function = TutorialModel::Function;

    // Before the player, or begun and left.
    static bool isDue(Function lesson);

    LessonVisit(Function lesson, std::function<void()> cleanup);
    ~LessonVisit();
    LessonVisit(const LessonVisit&) = delete;
    LessonVisit& operator=(const LessonVisit&) = delete;

    // The player has finished or skipped the one that he is in: it doesn't come again. False when he has left
    // it.
    static bool complete();

private:
    static LessonVisit* current;

    void end();

    Function lesson;
    std::function<void()> cleanup;
};
