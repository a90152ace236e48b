#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "platform/engine/node/Layer.h"

#include <list>

class Block;

namespace Battle {

// The party's units above the board.
class PartyLayer : public engine::Layer {
public:
    // What the crash panels in a previewed chain would give.
    virtual void showPreviewCrashPanelCount(const std::list<Block*>& blocks, float rate,
                                            BlockAttribute attribute) {}
    virtual void hidePreviewCrashPanelCount() {}
    virtual void hidePreviewCount() {}
};

}  // namespace Battle
