#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

namespace Battle {

// The menu over a battle, which waits at its next step meanwhile.
class SettingLayer : public DialogLayer {
public:
    static SettingLayer* create();  // null when its layout is missing

    // Whether it may be opened at all: not while a story is told.
    static void setAvailable(bool on);
    static bool isAvailable();
    static bool isDisableState(int stateId);

    void remove();
};

}  // namespace Battle
