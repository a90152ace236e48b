#pragma once

#include "Classes/Battle/Common/Settings.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <memory>
#include <vector>

class Block;
class SonicDelegate;
namespace Drelm::Framework::UI {
class UILayer;
}

// The wave that runs along a tapped chain, from panel to panel, with one more wave for each branch. The chain
// breaks in its rhythm.
//
//     effect = SonicEffect::create();
//     effect->setPosition(start->getPosition());
//     board->addChild(effect, SonicEffect::kLocalZ);
//     effect->start(start, chainByDepth, this);
class SonicEffect : public Node {
public:
    static constexpr int kLocalZ = 900;

    // A panel as it stood in the chain when the wave began.
    struct SonicInfo {
        SonicInfo() = default;
        explicit SonicInfo(Block* block) { init(block); }
        void init(Block* block);

        RefPtr<Block> block;
        RefPtr<Block> parent;  // null for the start
        int depth = -1;
    };

    static SonicEffect* create();
    ~SonicEffect() override;
    bool init() override;

    // The delegate lives longer than the wave, or cancels it.
    void start(Block* startBlock, const std::vector<Block*>& chain, SonicDelegate* delegate);
    void cancel();  // all waves of this chain: the delegate hears no more

    std::vector<Block*> getWaitBlocks() const;  // not reached yet
    bool isLastSonic() const;

private:
    // What the waves of one chain share.
    struct Chain {
        std::vector<SonicInfo> infos;
        std::vector<SonicInfo> waitBlocks;
        SonicDelegate* delegate = nullptr;
    };

    void nextStart(const SonicInfo& toInfo, std::shared_ptr<Chain> shared);
    void nextMove();
    void tellReached();
    void moveTo(const SonicInfo& info, float seconds);
    void endFade();
    void initEffect();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    const float speed = Settings::GetInstance()->Get("sonic_speed", 0.09f);  // seconds for a panel's width
    std::shared_ptr<Chain> chain;
    SonicInfo to;  // where it is heading, or has just arrived
};
