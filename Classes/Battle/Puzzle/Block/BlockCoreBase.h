#pragma once

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>

class CCAnimationSprite;
class PuzzleLayer;
namespace Battle {
class BattleEffectLayer;
}
namespace engine {
class ParticleSystem;
}

// How one kind of panel looks and behaves. A panel has one core at a time, as a child at its centre; each
// kind has its class, and most obstacles derive from NormalBlockCore. Here are all operations, with what most
// kinds do, and the overlays that any panel can carry.
class BlockCoreBase : public Node {
public:
    using BlockState = Block::BlockState;
    using UILayer = Drelm::Framework::UI::UILayer;

    template <class Core>
    static Core* create(Block* block);

    explicit BlockCoreBase(Block* block);
    ~BlockCoreBase() override;
    bool init() override;

    // Life
    virtual void initBlockParameters();  // the marks of the chain
    virtual void crack() {}
    virtual void burst();  // each core's own calls this one
    virtual void vanish();
    virtual void startCrackPreview() {}
    virtual void endCrackPreview() {}
    virtual void showDeterminationArea() {}
    virtual void hideDeterminationArea() {}
    virtual void onCheckCrackable() {}
    virtual void onPuzzleEnd() {}
    virtual int onInvokeMagnet() { return 0; }  // how many panels it turns
    virtual void onInvokeWorm() {}
    virtual void playTimeLine(const std::string& name, std::function<void()> done);  // only magnets have some
    virtual void onChangedNextBlock(BlockType next) {}  // another core takes over
    virtual void onChangeBlockEnd();                    // this one has taken over
    virtual void onChangeBlockAnimationEnd() {}

    // Looks
    virtual BlockState getCurrentState() const { return state; }
    virtual engine::Sprite* getBlockSprite() { return blockSprite; }
    virtual engine::Sprite* createBlockSprite();  // a copy of the picture
    virtual engine::Sprite* createBlockStatusSprite();
    virtual engine::Sprite* createApplyStatusSprite();  // both in one

    // Overlays
    virtual void setGrayOut(bool on);
    virtual void setDisBomb(bool on);
    virtual void setDarkOut(bool on);
    virtual void setEnhanced(bool on);
    virtual void setBlockFrozen(bool on);
    virtual void onCrackFrozen();
    virtual void setBlockVirus(bool on);
    virtual void onCrackVirus(bool cure);
    virtual void onCrackDurable() {}
    virtual void setStatusEnhanced(bool on, Battle::StatusPanelStatusNode* status);
    virtual std::string getStatusPanelAnim(Battle::StatusPanelStatusNode* status);
    virtual void playCrackSound();
    virtual int playChangeBombRangeEffect() { return 0; }
    virtual void onEmitLaserEffect() {}
    virtual void onAllEndLaserEffect() {}
    virtual void showUnDispanelEffect();
    virtual void onUpdateBlockStatus() { showBreakablePreview(); }

    // Magnets, and the panels that count down
    virtual bool isValidMagnet() { return false; }
    virtual bool isGimmick() { return false; }
    virtual bool canGimmickAction(int kind) { return false; }
    virtual void startGimmickAction(int kind) {}

    virtual engine::Sprite* createGrayOutSprite();
    virtual engine::Sprite* createDarkOutSprite();
    virtual engine::Sprite* createDisBombSprite();
    virtual void showBreakablePreview();
    virtual bool shouldShowBreakablePreview();

    void blockUpdate(float seconds) { update(seconds); }
    bool changeState(BlockState from, BlockState to);  // false, and nothing happens, in any other state
    void destroy() { state = BlockState::Destroyed; }
    PuzzleLayer* getPuzzleLayer() const;  // the board that it lies on, or null
    // Another core takes over. This one may be in the middle of a function: it stays, with its panel, until
    // the frame ends.
    void retire();

    bool isPlayingGimmick() const { return playingGimmick; }

protected:
    class FrozenCallBackHelper;
    class VirusCallBackHelper;

    // For destructors, which can't remove children: takes off what this core has put on the board or
    // elsewhere.
    void removeFromBoard(Node* node);

    // How panels break: a flip-book where this one lies, which outlives it, and the sound.
    void playBreakFrames(CCAnimationSprite* frames);
    static void playBreakSound();
    // One of the effect layer's explosions that send shots to the party.
    void shootAtParty(void (Battle::BattleEffectLayer::*shot)(Vec2 from, int target));

    // playTimelineThen for functions that use this core: they aren't called once it is gone.
    void playTimeline(UILayer* layer, const std::string& name, std::function<void()> done);

    Block* block;                           // its owner
    engine::Sprite* blockSprite = nullptr;  // a child
    BlockState state = BlockState::Idle;
    RefPtr<UILayer> frozenLayer;
    engine::ParticleSystem* breakablePreview = nullptr;  // a child
    std::unique_ptr<FrozenCallBackHelper> frozenCallBack;
    RefPtr<UILayer> enhanceLayer;
    RefPtr<UILayer> virusLayer;
    std::unique_ptr<VirusCallBackHelper> virusCallBack;
    RefPtr<UILayer> statusPanelLayer;
    std::unique_ptr<int> statusPanelCursor;  // the next status that the overlay shows
    bool playingGimmick = false;

private:
    void setTaggedOverlay(int tag, engine::Sprite* overlay);  // in place of the last one; null: none
    void showStatusLayer(RefPtr<UILayer>& layer, const char* file);
    void playNextStatus(BlockType type, BlockAttribute attribute);
    void putOnBoard(UILayer* layer);  // where the panel lies

    std::shared_ptr<char> life;  // gone: functions that wait for a timeline aren't called any more
    RefPtr<Block> keptBlock;     // after it has retired
};

template <class Core>
Core* BlockCoreBase::create(Block* block) {
    auto core = RefPtr<Core>::adopt(new Core(block));
    if (!core->init()) return nullptr;
    return engine::pooled(core);
}

template <class Core>
BlockCoreBase* Block::changeBlockCore() {
    return replaceCore([](Block* block) -> BlockCoreBase* { return BlockCoreBase::create<Core>(block); });
}
