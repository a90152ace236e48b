#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BlockBurstListener.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "libs/Quorvane/View/FrameRate/FrameRate.h"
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

struct BlockChange;
class Block;
class BlockManager;
class BurstControllerBase;
class ChargePanel;
class DimensionShieldLayer;
class SequentialBurstController;
class b2Body;
class b2World;
namespace Battle {
class BlockData;
class CharacterNode;
class PuzzleNode;
class StatusNodeBase;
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

    // The board of the battle; null without a display. The fever's comes after it.
    static PuzzleLayer* getCurrent() { return boards.empty() ? nullptr : boards.front(); }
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

    // Each frame, before the panels move; also while the board is paused
    virtual void updateBlockAnimations(float seconds);
    virtual void frameHook();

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
    // From here on the panels move as those of a stored battle would: where they lie decides, not how they
    // came there.
    void renewWorld();
    virtual bool checkUpdatableWorld();
    virtual void removeFloor();
    virtual void createFloor();
    virtual bool isFloorRemoved() const { return floorRemoved; }
    virtual bool isWorldStepping() const { return stepping; }

    // Touches. Switched off under the finger they end as if it had been lifted off the board.
    void setTouchEnabled(bool on) override;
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

    virtual void onBombCountDownEnd();  // as if the finger had let go of the crash panel
    virtual int getReservedIndex() const { return -1; }

    // Filling
    virtual void refillBlocks(int count);
    // Whether the panel may be armed, or only bursts: a tap sets off so many at most.
    static bool canArm(const Block* block);
    virtual void generateInitialBlocks();
    virtual void clearBoard();
    void removeChargePanelStatusNodes();

    // The taps are over. Then panels with a countdown act, one kind after the other.
    virtual void notifyPuzzleEnd();
    virtual bool canStartBlockGimmick() const;
    virtual void startGimmickAction();
    virtual bool isGimmickActionRunning() const { return gimmickRunning; }

    // Board skills wait in a line (Skill/). From the first to the last the battle changes no state.
    class PuzzleSkillInfo;
    using SkillRequest = std::shared_ptr<PuzzleSkillInfo>;
    virtual void onInvokePuzzleSkill(Message* message);
    virtual SkillRequest createPuzzleSkillInfo(const Message& message);
    virtual bool canDispatchPuzzleSkill() { return true; }
    // Who answers no lets the line go on later: clear skillRunning, then dispatchPuzzleSkills.
    virtual bool canInvokePuzzleSkill(const SkillRequest& request) { return true; }
    virtual void onPuzzleSkillEnd();  // each handler calls it once, whatever happens
    void dispatchPuzzleSkills();

    // Panels that change show it one change after the other, see Skill/BlockChangeAnimation.h.
    class BlockAnimationBase;
    class BlockChangeAnimation;
    void queueBlockChangeAnimation(Block* block, std::unique_ptr<BlockAnimationBase> animation);
    // Lets the function change the panel's record, and shows the panel before and after.
    void showBlockChange(Block* block, const std::function<void(Battle::BlockData&)>& change);
    void changeBlocks(const BlockChange& change, std::function<void()> done);
    static bool canChangeBlock(Block* block, BlockType newType,
                               const std::vector<std::pair<BlockType, BlockAttribute>>& ignored);
    void cureBadBlocks(const std::vector<Block*>& blocks, const std::function<void()>& done);

    // Skills that break panels. A name is a type's or a group's, see BlockUtility::containsTargetBlock.
    using Names = std::vector<std::string>;
    using Positions = std::vector<Vec2>;  // in the world
    virtual std::vector<Block*> collectTargetBlocks(const Names& types, const Names& ignored,
                                                    const std::string& color, const std::string& status);
    virtual void startBlockBreak(bool bright, const Names& types, const Names& ignored,
                                 const std::string& color, int count,
                                 std::function<void(const Positions&)> done, const std::string& status);
    virtual void startPuzzleSituationAttack();

    // Magnets and worms, in state 48 (Skill/Magnets.cpp). They are held: panels may go meanwhile.
    using Blocks = std::vector<RefPtr<Block>>;
    virtual void beginInvokeMagnetState();
    virtual void exitInvokeMagnetState();
    virtual void collectWormBlocks();
    virtual void collectMagnetResults();
    virtual void applyMagnetAndWorm();  // the next change, once those before it have been shown
    virtual void changeBlockByWorm(std::deque<Blocks>& groups);
    virtual void changeBlockByMagnet(std::deque<std::pair<BlockAttribute, int>>& results);
    virtual void activateMagnetPanel(const std::string& timeline, std::function<void()> done);
    virtual void startAttractAnimation(Block* magnet, Block* attracted);
    virtual void endAttractAnimation(Block* magnet, Block* attracted);
    virtual void removeSpentMagnets();
    virtual void finishMagnetState(bool hasMagnets);

    // The laser, in states 49 and 50 (Skill/Laser.cpp). Points of the board.
    virtual void beginPrepareLaserState();
    virtual void updatePrepareLaserState(float seconds) {}
    virtual void endPrepareLaserState() {}
    virtual void beginLaserState();
    virtual void requestLaser(Vec2 point);
    virtual void startLaserAt(Vec2 point);
    virtual void startEmittingLaser(Vec2 point, std::vector<Block*> targets);
    virtual void startLaserBurst(std::vector<Block*> targets);
    virtual void endEmittingLaser();
    virtual void onLaserStateMessage(Message* message);
    void aimPreparedLaser();  // where its status says
    std::vector<Block*> findLaserTargets(Vec2 point);
    Vec2 findLaserAim() const;  // where the player's laser hits something; no point when nothing can be hit

    // For the board that several players share
    virtual void resumeRemainBurst() {}  // a panel's change has been shown
    virtual bool coopReadyCheck() { return true; }
    virtual bool coopStateCheck() { return true; }
    virtual void coopSkillHook() {}

    void OnEventCallback(Node* layer, const std::string& name) override;

    void setPause(bool on) { paused = on; }
    BlockManager* getBlockManager() const { return blockManager.get(); }
    virtual int getFeverBreakCount() const { return -1; }  // none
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
    bool isUnderChargePanel(Vec2 point) const;  // it takes no taps there
    virtual void updateChargePanels();          // one for each status on the board
    virtual void refreshChargePanels() { updateChargePanels(); }
    virtual void playChargePanelEffect(const Message& message);

    // The shields of the statuses on the board
    void updateDimensionShield();
    void showDisappearDimensionShieldAnimation();  // all of them
    void showDisappearDimensionShieldAnimation(Battle::StatusNodeBase* status);

protected:
    using KindList = std::vector<std::pair<BlockType, BlockAttribute>>;

    // What the board does in some states
    void applyDarkPanelToBlocks();
    void onPlayerInputBegin();
    void onPlayerInputMessage(Message* message) {}
    void onPartyRotateEnd();
    void onContinueState();
    void flushPendingDisPanelLifts();
    void liftPendingDisPanels();
    // Colours that a status of the unit in front has freed; the function is called in any case.
    void showInvalidateDisPanelEffect(BlockAttribute attribute, std::function<void()> done);
    void checkGimmickActionEnd();
    bool actionGimmickTimeBombBurst();
    void endTimeBombBurst(const Blocks& bombs);
    void removeCountDownBalloon();
    bool countColorGain(const std::vector<BurstBlockInfo>& records);

    // The skills, by the messages that ask for them (Skill/SkillQueue.cpp)
    struct SkillKind;
    static const SkillKind* findSkillKind(int messageType);
    void onBlockBreakDamageSkill(const SkillRequest& request);
    void onBlockBreakSkill(const SkillRequest& request);
    void onBlockBreakOnlySkill(const SkillRequest& request);
    void onChangeBlockSkill(const SkillRequest& request);
    void onCureBadBlockSkill(const SkillRequest& request);
    void onChangePanelMaxSkill(const SkillRequest& request);
    void onChangeMagnetSkill(const SkillRequest& request);
    void onPanelFrozenSkill(const SkillRequest& request);
    void onPanelVirusSkill(const SkillRequest& request);
    void onPanelScalingSkill(const SkillRequest& request);
    void onBombPanelScalingSkill(const SkillRequest& request);
    void onExchangeBlockSkill(const SkillRequest& request);
    void onDisHeartSkill(const SkillRequest& request);
    void onDisPanelSkill(const SkillRequest& request);
    void onDarkPanelSkill(const SkillRequest& request);
    void onInvalidateDisPanelSkill(const SkillRequest& request);
    void onInvalidateCrashPanelSkill(const SkillRequest& request);
    void onEnhanceBlockSkill(const SkillRequest& request);
    void onStatusPanelSkill(const SkillRequest& request);
    void onMultiColorChainSkill(const SkillRequest& request);
    void onCureBadStatusSkill(const SkillRequest& request);
    void onReleaserSkill(const SkillRequest& request);
    void onRemoveEnhancementSkill(const SkillRequest& request) { refreshAndEndSkill(); }
    void onPanelBreakSkill(const SkillRequest& request) { refreshAndEndSkill(); }
    void onAbilityLockSkill(const SkillRequest& request) { refreshAndEndSkill(); }
    void onChangeBombRangeSkill(const SkillRequest& request);
    void onDimensionShieldSkill(const SkillRequest& request);
    void refreshAndEndSkill();
    // For skills that take several messages: ends the skill with its last one.
    void endSkillMessage(const SkillRequest& request, const Message* message);
    // Plays an effect of this name over the board; its two moments come in any case.
    void playSkillEffect(const std::string& name, std::function<void()> onHit, std::function<void()> onEnd);

    void changeByMessage(const SkillRequest& request);
    void changeCrashPanelUnits(Battle::CharacterNode* invoker, int unitChoice, int value, bool keepValue,
                               int count, const std::function<void()>& done);
    void redrawCrashPanelsOfUnit(Battle::CharacterNode* invoker, int formerUnitId,
                                 BlockAttribute formerAttribute);
    std::vector<Block*> collectBlocksInSkillRange(const Message& message) const;
    void scalePanels(const Message& message, BlockType type, int threshold);
    using Harm = std::function<void(std::function<void()> done)>;
    void harmByMessages(const SkillRequest& request,
                        const std::function<Harm(const Message& message)>& prepare);
    void startPanelFrozen(const std::vector<Block*>& blocks, int count, std::function<void()> done);
    void startPanelVirus(const std::vector<Block*>& blocks, float rate, int fix, std::function<void()> done);
    void showPanelHarm(const std::vector<Block*>& blocks, const char* layout,
                       const std::function<void(Block*)>& apply, std::function<void()> done);
    void startDisPanelSkill(BlockAttribute attribute, const std::string& animation);
    void setDisPanelGrayOut(BlockAttribute attribute, bool on);
    void setDisBombMarks(BlockAttribute attribute, bool on);
    void applyCrashPanelSeals();
    void darkenOneByOne();
    void showEnhancement(Block* block, float value);
    void playChainEffects(std::deque<RefPtr<Drelm::Framework::UI::UILayer>> effects);
    void endMagnetActions();
    void playMagnet(Block* magnet, const std::string& timeline, std::function<void()> done);
    static bool isAttracted(const Block* magnet, const Block* block);
    void showBlockBreakEffect(const std::vector<Block*>& blocks, bool bright,
                              std::function<void(const Positions&)> done);
    void breakBlock(Block* block, bool bright, Vec2 worldPosition);
    void endSkillAfterRefill();
    void showInvokeDimensionShieldAnimation(const std::string& animation);
    void showSetDimensionShieldAnimation(std::function<void()> done);
    void addDimensionShield(int number, DimensionShieldLayer* shield);
    void removeDimensionShield(DimensionShieldLayer* shield);  // shows it

    // A moment later, unless the board has gone: in the next frame at the earliest.
    void runLater(float seconds, std::function<void()> function);

    // Everything that the board remembers of a panel, forgotten when the panel leaves.
    void forgetBlock(Block* block);
    // Metres: the upper edge and the height below it.
    b2Body* addQuad(Vec2 from, Vec2 to, float height);
    void createWalls();
    void createFloorBodies();
    void removeDestroyedBlocks();
    // Whether a shield covers the panel. With `flash` the shield shows it.
    bool isShielded(Block* block, bool flash) const;
    bool isLaserProof(Block* block) const;
    void requestFrameRate(bool on);
    void showCrashPanelCount();
    void classifyBursts(std::vector<BurstBlockInfo>& records, bool isColorGained);
    void tellChainColors(const std::vector<BurstBlockInfo>& records);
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
    int armedInTap = 0;                        // and have gone off
    bool tapUnderWay = false;                  // until it is reported
    Vec2 lastBurstPosition, lastHealBurstPosition;
    std::vector<Block*> chainBlocks;
    std::vector<ChargePanel*> chargePanels;  // children
    std::vector<Battle::MinimumBlockInfo> brokenBlockKinds;
    std::function<void()> touchBegan, touchEnded;

    std::map<int, std::deque<std::unique_ptr<BlockAnimationBase>>> blockAnimations;  // by panels' numbers
    std::deque<SkillRequest> skillQueue;  // without the running one
    std::shared_ptr<void> skillLock;      // of the battle's state, from the first request to the last end
    bool skillRunning = false;            // also while magnets and worms act
    bool skillDeferred = false;           // waits for effects or changes that still play
    bool magnetsActing = false, magnetsDeferred = false;
    std::deque<Blocks> wormGroups;
    std::deque<std::pair<BlockAttribute, int>> magnetResults;  // how many panels get which colour
    Blocks laserTargets;
    KindList laserIgnoreList;
    Blocks situationTargets;                              // chosen for the skill that breaks them next
    std::deque<BlockAttribute> pendingDisPanelLifts;      // sealed, and not yet seen to be free again
    std::map<int, RefPtr<DimensionShieldLayer>> shields;  // by the numbers of their statuses
    RefPtr<Node> countDownBalloon;                        // over a held crash panel
    bool gimmickRunning = false, gimmickExploding = false, gimmickWaitsForRest = false;
    bool marksRefreshed = false;  // and the panels woken, since the last frame
    engine::Sprite* footer = nullptr;
    Drelm::Framework::UI::UILayer* feverBackground = nullptr;  // a child; null when its file is missing
    Quorvane::FrameRate frameRate = Quorvane::FrameRate::withFramesPerSecond(60);  // while panels move
    bool frameRateRequested = false;
    double stepAccumulator = 0;
    int stepsSinceReset = 0, stepsWithoutDrop = 0;
    bool stepping = true, worldAtRest = false, floorRemoved = false, paused = false;

private:
    static inline std::vector<PuzzleLayer*> boards;
};
