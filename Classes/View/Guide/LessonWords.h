#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <string>

class DialogLayer;

// What a lesson says before its next tap, with a picture if it has one.
struct LessonWords {
    const char* key = nullptr;  // none: nothing is said
    const char* picture = "";   // in "10_tutorial/Forced_tutorial/"
    bool hasFrame = true;       // around the picture
};
// `then` runs when the player has read it; not when the screen has gone.
void sayInLesson(Node* screen, const std::string& section, const LessonWords& words,
                 std::function<void()> then);

// The end of a lesson: a picture with words below a dialog's frame. Null when it can't be shown.
DialogLayer* congratulate(const std::string& words, const std::string& picture,
                          std::function<void()> closed = nullptr);
