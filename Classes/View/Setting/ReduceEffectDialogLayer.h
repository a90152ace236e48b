#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// How much the battle shows.
class ReduceEffectDialogLayer : public DialogLayer {
public:
    static ReduceEffectDialogLayer* showDialog(const engine::Color4B& background) {
        return nullptr;
    }  // none yet
};
