#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// Lists what a fight against a boss has brought: a BossRewardColumn that scrolls, and one button to close.
class BossRewardDialogLayer : public DialogLayer {
protected:
    bool init(Node* column, const engine::Color4B& background, const Callback& callback);
    // Tells of the new rank a moment later, and of what has grown with it; the texts are in this section.
    void announceRank(const char* textSection, int before, int now);
};
