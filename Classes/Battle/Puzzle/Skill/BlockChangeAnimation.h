#pragma once

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/UI/IUILayerDelegate.h"

#include <memory>
#include <string>

// What hides a panel for a while. The board owns it, starts it when those before it have ended, and destroys
// it in the frame after its end.
class PuzzleLayer::BlockAnimationBase {
public:
    BlockAnimationBase(PuzzleLayer* board, Block* block) : board(board), block(block) {}
    virtual ~BlockAnimationBase() = default;
    virtual void update(float seconds) {}  // once it has started
    virtual void start() = 0;
    virtual void leaveBoard() {}  // before its destruction, unless the board itself goes

    bool started = false;
    bool running = true;  // or still to come

protected:
    PuzzleLayer* board;
    RefPtr<Block> block;
};

// The panel's old picture turns into the new one.
class PuzzleLayer::BlockChangeAnimation : public BlockAnimationBase,
                                          public Drelm::Framework::UI::IUILayerDelegate {
public:
    using BlockAnimationBase::BlockAnimationBase;

    void setImages(Node* before, Node* after) { beforeImage = before, afterImage = after; }
    // While the effect starts, and from the moment when it shows the change. 0 and less: as it is.
    void setScales(float before, float after) { beforeScale = before, afterScale = after; }
    void setSection(bool on) { section = on; }                 // one of a whole range
    void setVariant(int newVariant) { variant = newVariant; }  // of a range: 1 white, 2 black

    void update(float seconds) override;
    void start() override;
    void leaveBoard() override;
    void OnEventCallback(Node* layer, const std::string& name) override;

private:
    void startChangeAnimation();
    void end();

    RefPtr<Node> beforeImage, afterImage;
    float beforeScale = -1, afterScale = -1;
    bool section = false;
    int variant = 0;
    std::shared_ptr<char> life = std::make_shared<char>();  // the effect may end later
};
