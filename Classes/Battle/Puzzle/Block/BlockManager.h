#pragma once

#include "Classes/Battle/Puzzle/Block/Block.h"

#include <array>
#include <deque>
#include <functional>
#include <map>
#include <utility>
#include <vector>

class PuzzleLayer;
class b2Body;
class b2World;
namespace Battle {
class DropBlockStatusNode;
}

// Makes the panels of one board and finds them again. A new panel's place, colour, kind, ice and virus come
// from the battle's random streams in a fixed order: the same seed drops the same panels.
class BlockManager {
public:
    enum BLOCK_GIMMICK { COUNT_DOWN = 0, EXPLODE = 1 };

    // What the drop lottery drew.
    template <class Status>
    struct TProbabilityStatus {
        virtual ~TProbabilityStatus() = default;
        int total = 0;  // of all weights
        int roll = 0;
        Status* status = nullptr;  // null: no prize
    };

    static int serial;  // the last number given

    static BlockManager* create();  // the tutorial's own until it is completed
    BlockManager();
    virtual ~BlockManager();  // takes its panels off the board
    BlockManager(const BlockManager&) = delete;
    BlockManager& operator=(const BlockManager&) = delete;

    void init(PuzzleLayer* layer, b2World* world);
    void moveTo(b2World* newWorld);  // all panels, as the backup has them
    void initParameters();

    virtual void update(float seconds);
    virtual Battle::BlockData generateBlock(int x, int y, BlockType type);
    virtual Block* generateBlock(Battle::BlockData& record);
    virtual void generateBlocks(std::vector<Battle::BlockData> records);
    virtual void generateBlocksWithinArea(Rect area, int count);
    virtual void generateBlocksWithinArea(Rect area, int count, BlockType type);
    virtual bool isReserveGenerateBlock() const { return !reserve.empty(); }
    virtual int getBlockMax();
    virtual void updateBlocks(float seconds);
    virtual void updateGeneration(float seconds);
    virtual TProbabilityStatus<Battle::DropBlockStatusNode> lottery(
        std::vector<std::pair<int, Battle::DropBlockStatusNode*>> candidates);

    // The panels fall in one by one, evenly over the time.
    void startGenerateBlock(float duration, const std::vector<Battle::BlockData>& records);
    void stopGenerateBlock();  // those that wait come all at once
    int getReserveCount() const { return static_cast<int>(reserve.size()); }

    // None leaves the kind to the statuses in force.
    Battle::BlockData generateRandomBlockData(BlockType type);
    std::vector<Battle::BlockData> generateRandomBlockDataList(int count, BlockType type);
    virtual BlockAttribute chooseBlockAttribute();
    int getCpDropTarget(const TProbabilityStatus<Battle::DropBlockStatusNode>& result);
    void modifyDataToBlockType(Battle::BlockData& record);
    void modifyDataToBlockFreeze(Battle::BlockData& record);
    void modifyDataToBlockVirus(Battle::BlockData& record);
    void countupSerial();

    // By number. Walk it as it is where nothing is added or removed on the way.
    const std::map<int, Block*>& allBlocks() const { return blocks; }
    // All others answer in the order of the numbers. Only idle panels, but for the predicate.
    std::vector<Block*> getBlocks(BlockAttribute attribute) const;
    std::vector<Block*> getBlocks(const std::vector<BlockAttribute>& attributes) const;
    std::vector<Block*> getBlocks(BlockType type) const;
    std::vector<Block*> getBlocks(const std::function<bool(Block*)>& predicate) const;
    static std::vector<Block*> getBlocksInRange(BlockAttribute attribute, const std::vector<Block*>& among);
    static std::vector<Block*> getBlocksInRange(BlockType type, const std::vector<Block*>& among);
    std::vector<Block*> getBadStatusBlocks() const;
    Block* findBlockById(int serialId) const;

    // Panels that count down, and go off at 0.
    bool canBlockGimmickAction(BLOCK_GIMMICK kind) const;
    std::vector<Block*> startBlockGimmickAction(BLOCK_GIMMICK kind);
    std::vector<Block*> getCountdownTimeBombList() const { return getBlockGimmickActionList(COUNT_DOWN); }
    std::vector<Block*> getExplodedTimeBombList() const { return getBlockGimmickActionList(EXPLODE); }
    std::vector<Block*> getBlockGimmickActionList(BLOCK_GIMMICK kind) const;
    bool isAllBlocksStopGimmick() const;
    std::array<int, 2> gimmickActionCounts{};  // passes in this turn, by kind; the board resets them

    // Bodies
    void updateSetLinearVelocity();  // the battle's speed has changed
    void wakeUpAllBlocks();
    void sleepDownAllBlocks();
    // Around whatever makes the world wake its bodies, so that a resting board keeps resting. Pairs may lie
    // inside one another.
    void saveAwakeState();
    void restoreAwakeState();
    // The pair for a block of code. No manager: nothing.
    class KeepAsleep {
    public:
        explicit KeepAsleep(BlockManager* manager) : manager(manager) {
            if (manager) manager->saveAwakeState();
        }
        ~KeepAsleep() {
            if (manager) manager->restoreAwakeState();
        }
        KeepAsleep(const KeepAsleep&) = delete;
        KeepAsleep& operator=(const KeepAsleep&) = delete;

    private:
        BlockManager* manager;
    };
    bool isAllBlocksStop() const;
    bool areAllSlowerThan(float speed) const;  // metres per second

    void removeBlock(Block* block);
    // For a board that is being destroyed: its panels go with it.
    void forgetBlocks();

protected:
    Battle::BlockData makeRecord(int x, int y, BlockType type,
                                 BlockAttribute attribute);  // the next number's
    virtual Block* createBlock(const Battle::BlockData& record);
    // Onto the board, under the record's number: that must be free.
    Block* placeBlock(Battle::BlockData& record);
    static void setFallingVelocity(b2Body* body);  // none or a static one: nothing

    float velocityThreshold;  // metres per second
    b2World* world = nullptr;
    PuzzleLayer* puzzleLayer = nullptr;
    std::map<int, Block*> blocks;
    std::deque<Battle::BlockData> reserve;  // fall in next, front first
    std::vector<Block*> awakeBlocks;        // between saveAwakeState and restoreAwakeState
    int awakeStateDepth = 0;
    float generationInterval = 1;
    float generationTimer = 0;
};
