#pragma once

#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"

#include <vector>

// The board of the guided battle. Where a lesson wants a certain tap, an arrow points at that panel, the
// others are grey, and a wrong tap is answered with a word of advice.
class TutorialPuzzleLayer : public PuzzleLayer {
public:
    // The lesson begins: with the board that is always the same.
    void resetBlocks();
    // What the step wants is lit. Whatever it wants and isn't there, is made.
    void grayout();
    // Whether the step allows to tap the panel. Else the finger lets go of it, and hears why.
    bool tryout(Block* block);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void onTouchedFirstBlock(Block* block) override;
    bool checkUpdatableWorld() override { return !worldAtRest; }  // panels keep still under the finger only

private:
    void showAdvice(const char* key);
    void endPreview();
    void setAllGray(bool on);
    bool isAnyGray() const;

    std::vector<Block*> panelsInReach(BlockType type) const;
    Block* findCrashPanel() const;
    Block* findHealPanel() const;
    Block* findNormalPanel(BlockAttribute color) const;
    Block* findFarthestPanel(BlockAttribute color, const Block* from) const;
    Block* makeCrashPanel();
    Block* makePanel(BlockAttribute color);
    void makeHealPanels();
};
