#pragma once

namespace Quorvane {
class ViewBase;
}

// The first screen of the lesson on awakening; null when it isn't before the player.
Quorvane::ViewBase* createAwakeLesson();
