#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// A hint after a battle.
class TipsDialogLayer : public DialogLayer {
public:
    // On the running scene. Null when its layout is missing; then nobody is called. `autoLoop` and `stopLoop`
    // are for battles that repeat by themselves.
    static TipsDialogLayer* showDialog(const std::string& text, const std::string& title,
                                       const std::string& image, int characterId,
                                       std::function<void()> closed, bool withBackground, bool autoLoop,
                                       bool stopLoop);
    void close() { cancelDialog(); }
};
