#pragma once

#include "platform/engine/base/Geometry.h"

namespace engine {

struct KeyboardInfo {
    Rect end;  // design points; height 0 where no keyboard covers the screen
};

// Is told of the on-screen keyboard for as long as it lives.
class KeyboardDelegate {
public:
    KeyboardDelegate();
    virtual ~KeyboardDelegate();
    KeyboardDelegate(const KeyboardDelegate&) = delete;
    KeyboardDelegate& operator=(const KeyboardDelegate&) = delete;

    virtual void keyboardWillShow(const KeyboardInfo& info) {}

    static void tellAllOfKeyboard(const KeyboardInfo& info);
};

}  // namespace engine
