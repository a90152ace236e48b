#pragma once

#include "Classes/Battle/Puzzle/Block/Block.h"

// A panel of the guided battle: greyed out while the lesson wants another one.
class TutorialBlock : public Block {
public:
    static TutorialBlock* create(BlockManager* manager, const Battle::BlockData& record);

    void updateAppearance() override;
    void setGrayout(bool on);
    bool isGrayout() const { return grayout; }

private:
    bool grayout = false;
};
