/*
 * Keeps the visit under way in a static pointer. The constructor sets it and runs the lesson;
 * `complete` or the destructor closes it through `end`, which does its work once at most.
 */
#include "Classes/View/Guide/LessonVisit.h"

#include <utility>

LessonVisit* LessonVisit::current = nullptr;

bool LessonVisit::isDue(Function lesson) {
    const TutorialModel::State state = TutorialModel::getState(lesson);
    return state == TutorialModel::State::Available || state == TutorialModel::State::Running;
}

LessonVisit::LessonVisit(Function lesson, std::function<void()> cleanup)
    : lesson(lesson), cleanup(std::move(cleanup)) {
    // An older visit loses its place here, and its `end` then does nothing, cleanup included.
    current = this;
    TutorialModel::run(lesson);
}

LessonVisit::~LessonVisit() {
    end();
}

bool LessonVisit::complete() {
    if (!current) return false;
    TutorialModel::complete(current->lesson);
    current->end();
    return true;
}

void LessonVisit::end() {
    if (current != this) return;
    // Cleared before the cleanup, so that a call that comes back here returns at once.
    current = nullptr;
    cleanup();
    // Another lesson may be running by now, and it must go on.
    if (TutorialModel::getRunningFunction() == lesson) TutorialModel::run(Function::None);
}
