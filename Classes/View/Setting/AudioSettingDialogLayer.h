#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// How loud everything is.
class AudioSettingDialogLayer : public DialogLayer {
public:
    static AudioSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return nullptr;
    }  // none yet
};
