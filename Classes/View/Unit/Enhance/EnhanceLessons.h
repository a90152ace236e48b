#pragma once

#include "Classes/models/Guide/TutorialModel.h"

#include <initializer_list>

namespace Quorvane {
class ViewBase;
}

// The first screen of the first of these lessons that the player has still before him, or has left; null when
// there is none.
Quorvane::ViewBase* createDueLesson(std::initializer_list<TutorialModel::Function> lessons);
