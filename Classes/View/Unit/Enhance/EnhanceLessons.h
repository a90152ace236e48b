#pragma once

#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <initializer_list>

// Stand-in: no lesson is ready yet, and null goes for "none is due". The screen of the first of these lessons
// that the player has still before him.
inline Quorvane::ViewBase* createDueLesson(std::initializer_list<TutorialModel::Function> /*lessons*/) {
    return nullptr;
}
