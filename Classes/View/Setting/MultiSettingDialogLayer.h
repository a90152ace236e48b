#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// What concerns battles with others.
class MultiSettingDialogLayer : public DialogLayer {
public:
    static MultiSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return nullptr;
    }  // none yet
};
