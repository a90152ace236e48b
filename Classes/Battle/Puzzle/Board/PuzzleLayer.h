#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BlockBurstListener.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "libs/framework/Battle/State.h"
#include "libs/framework/UI/IUILayerDelegate.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <deque>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class Block;
class BlockManager;
class BurstControllerBase;
class ChargePanel;
class SequentialBurstController;
class b2Body;
class b2World;
namespace Battle {
class BlockData;
class PuzzleNode;
struct MinimumBlockInfo;
}  // namespace Battle
namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Sprite;
}

// The board: 640 x 483 points in which round panels fall, are touched and burst. It owns the physics world,
// the panels' manager and the burst controllers. The battle scene updates it once a frame.
class PuzzleLayer : public engine::Layer,
                    public BlockBurstListener,
                    public Drelm::Framework::Battle::IStateDelegate,
                    public Drelm::Framework::UI::IUILayerDelegate {
public:
    using Message = Drelm::Framework::Battle::Message;
    enum class ControllerType { Wait = 0, Sequential = 1, RemainBurst = 2, Fever = 3 };

    static PuzzleLayer* createForBattle();  // the tutorial's own until it is completed
    PuzzleLayer();
    ~PuzzleLayer() override;
    bool init() override;
    void update(float seconds) override;

    // Making the board
    virtual void createBlockManager();
    virtual void initBackGround();
    virtual void initBurstControllers();
    virtual void registBattleState();
    virtual void initWorld();

    // Each frame, before the panels move
    virtual void updateBlockAnimations(float seconds) {}
    virtual void frameHook() {}

    // The effect behind the panels
    virtual void initFeverBackgroundEffect();
    virtual void startFeverBackgroundLoop();
    virtual void playFeverBackgroundWhiteout(bool on);  // it ends by itself
    virtual void onFeverBackgroundTimelineEnd(const std::string& timeline);
    void stopFeverBackground();

    // Physics. A board at rest isn't stepped: whatever changes it calls stepWorldOnce.
    virtual void stepWorld(float seconds);
    virtual void postStepHook();
    virtual void stepWorldOnce();
    virtual void restWorld();
    virtual bool checkUpdatableWorld();
    virtual void removeFloor();
    virtual void createFloor();
    virtual bool isFloorRemoved() const { return floorRemoved; }
    virtual bool isWorldStepping() const { return stepping; }

    // Touches
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    virtual void onTouchedFirstBlock(Block* block);
    virtual void onTouchedAnotherBlock(Block* block);
    virtual void releaseTouchedBlock(Block* block);  // a tap
    virtual void startCrackPreview(ControllerType type, Block* block);
    virtual void endCrackPreview();
    virtual void endControllerCrackPreview(ControllerType type);
    virtual void setTouchBeganCallback(std::function<void()> callback) { touchBegan = std::move(callback); }
    virtual void setTouchEndedCallback(std::function<void()> callback) { touchEnded = std::move(callback); }
    Block* findTouchedBlock(Vec2 point) const;  // points of the board
    bool isInsideBoard(Vec2 point) const;
    bool isTouchingBlock() const { return heldBlock != nullptr; }
    void postTapMessage();

    // Bursts
    virtual void startBurst(Block* block);
    void onBlockBurst(Block* block) override;
    void onAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int count) override;
    virtual void onBlockBurstStart(Block* block) {}  // every core's burst calls it
    virtual void unlockBurstLicense();
    virtual bool isBurstRunning() const;
    virtual void clearSealedBurstFlags(std::vector<BurstBlockInfo>& records,
                                       const std::vector<BlockType>& types);
    BurstControllerBase* getBurstController(ControllerType type) const;
    SequentialBurstController* getSequentialBurstController() const;

    virtual void onBombCountDownEnd(Block* block) {}
    virtual int getReservedIndex() const { return -1; }

    // Filling
    virtual void refillBlocks(int count);
    virtual void generateInitialBlocks();
    virtual void clearBoard() {}

    // The taps are over. Then panels with a countdown act, one kind after the other.
    virtual void notifyPuzzleEnd() {}
    virtual bool canStartBlockGimmick() const { return false; }
    virtual void startGimmickAction() {}
    virtual bool isGimmickActionRunning() const { return false; }

    // Board skills wait in a line. While one runs the battle changes no state.
    class PuzzleSkillInfo;
    using SkillRequest = std::shared_ptr<PuzzleSkillInfo>;
    virtual SkillRequest createPuzzleSkillInfo(const Message& message);
    virtual bool canDispatchPuzzleSkill() { return true; }
    virtual bool canInvokePuzzleSkill(const SkillRequest& request) { return true; }
    virtual void onPuzzleSkillEnd() {}  // each handler calls it once, whatever happens

    // Skills that break panels. A name is a type's or a group's, see BlockUtility::containsTargetBlock.
    using Names = std::vector<std::string>;
    using Positions = std::vector<Vec2>;  // in the world
    virtual std::vector<Block*> collectTargetBlocks(const Names& types, const Names& ignored,
                                                    const std::string& color, const std::string& status);
    virtual void startBlockBreak(bool bright, const Names& types, const Names& ignored,
                                 const std::string& color, int count,
                                 std::function<void(const Positions&)> done, const std::string& status);
    virtual void startPuzzleSituationAttack() {}

    // Magnets and worms, in state 48
    virtual void beginInvokeMagnetState() {}
    virtual void exitInvokeMagnetState() {}
    virtual void collectWormBlocks() {}
    virtual void collectMagnetResults() {}
    virtual void applyMagnetAndWorm() {}
    virtual void changeBlockByWorm(std::vector<std::vector<Block*>>& groups) {}
    virtual void changeBlockByMagnet(std::vector<std::pair<BlockAttribute, int>>& results) {}
    virtual void activateMagnetPanel(const std::string& timeline, std::function<void()> done);
    virtual void startAttractAnimation(Block* magnet, Block* attracted) {}
    virtual void endAttractAnimation(Block* magnet, Block* attracted) {}
    virtual void removeSpentMagnets() {}
    virtual void finishMagnetState(bool hasMagnets) {}

    // The laser, in states 49 and 50. Points of the board.
    virtual void beginPrepareLaserState() {}
    virtual void updatePrepareLaserState(float seconds) {}
    virtual void endPrepareLaserState() {}
    virtual void beginLaserState() {}
    virtual void requestLaser(Vec2 point) {}
    virtual void startLaserAt(Vec2 point) {}
    virtual void startEmittingLaser(Vec2 point, std::vector<Block*> targets) {}
    virtual void startLaserBurst(std::vector<Block*> targets) {}
    virtual void endEmittingLaser();
    virtual void onLaserStateMessage(Message* message) {}

    // For the board that several players share
    virtual void resumeRemainBurst() {}
    virtual bool coopReadyCheck() { return true; }
    virtual bool coopStateCheck() { return true; }
    virtual void coopSkillHook() {}

    void OnEventCallback(Node* layer, const std::string& name) override;

    void setPause(bool on) { paused = on; }
    BlockManager* getBlockManager() const { return blockManager.get(); }
    b2World* getWorld() const { return world.get(); }
    std::vector<Battle::BlockData> collectBlockData() const;  // the board as it lies there
    void applyBlockStatusMarks(Block* block);
    void refreshBoardMarks();  // of all panels, after statuses have changed
    void hideFooterRound();

    // What the last tap met: the magnets in its chain, and the kinds of the frozen panels that it broke.
    const std::vector<Block*>& getChainBlocks() const { return chainBlocks; }
    void setChainBlocks(std::vector<Block*> blocks) { chainBlocks = std::move(blocks); }
    const std::vector<Battle::MinimumBlockInfo>& getBrokenBlockKinds() const { return brokenBlockKinds; }
    void setBrokenBlockKinds(std::vector<Battle::MinimumBlockInfo> kinds);

    const std::vector<ChargePanel*>& getChargePanels() const { return chargePanels; }
    virtual void updateChargePanels();  // one for each status on the board
    virtual void refreshChargePanels() { updateChargePanels(); }
    virtual void playChargePanelEffect(const Message& message) {}

    // The shields of the statuses on the board
    void updateDimensionShield() {}
    void showDisappearDimensionShieldAnimation() {}

protected:
    // Everything that the board remembers of a panel, forgotten when the panel leaves.
    void forgetBlock(Block* block);
    // Metres: the upper edge and the height below it.
    b2Body* addQuad(Vec2 from, Vec2 to, float height);
    void createWalls();
    void createFloorBodies();
    void removeDestroyedBlocks();
    bool isShielded(Block* block) const;
    void showCrashPanelCount();
    void classifyBursts(std::vector<BurstBlockInfo>& records);
    void renewPaintedBlocks();
    void fireNextWaitingBlock();
    void publishBursts();
    void playFeverBackground(const std::string& timeline);  // with its stars; needs the layer

    std::unique_ptr<b2World> world;
    std::vector<b2Body*> floorBodies;
    std::unique_ptr<BlockManager> blockManager;
    std::map<ControllerType, std::unique_ptr<BurstControllerBase>> burstControllers;
    BurstControllerBase* currentController = nullptr;
    ::Battle::PuzzleNode* puzzleNode = nullptr;
    Block* heldBlock = nullptr;
    Block* highlightedDarkBlock = nullptr;
    std::deque<RefPtr<Block>> burstWaitQueue;  // armed panels that go off one after the other
    std::vector<BurstBlockInfo> burstInfos;    // of the tap and all that it set off
    Vec2 lastBurstPosition, lastHealBurstPosition;
    std::vector<Block*> chainBlocks;
    std::vector<ChargePanel*> chargePanels;  // children
    std::vector<Battle::MinimumBlockInfo> brokenBlockKinds;
    std::function<void()> touchBegan, touchEnded;
    engine::Sprite* footer = nullptr;
    Drelm::Framework::UI::UILayer* feverBackground = nullptr;  // a child; null when its file is missing
    double stepAccumulator = 0;
    int stepsSinceReset = 0, stepsWithoutDrop = 0;
    bool stepping = true, worldAtRest = false, floorRemoved = false, paused = false;
};
