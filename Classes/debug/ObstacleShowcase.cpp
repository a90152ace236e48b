// Every kind of panel, and what statuses show on them. A tap breaks what it can.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"

namespace {

using Battle::MessageType::BlockBurstEnd;

struct Sample {
    BlockType type;
    // Goes to setBlockValue as it is; what it means depends on the type.
    unsigned value;
};
constexpr Sample kSamples[] = {
    {BlockType::Normal, 0},      {BlockType::Jammer, 0}, {BlockType::ColorJammer, 0},
    {BlockType::Durable, 3},     {BlockType::Damage, 1}, {BlockType::Hacking, 1},
    {BlockType::Poison, 1},      {BlockType::Worm, 1},   {BlockType::TimeBomb, 10},
    {BlockType::FixTimeBomb, 1}, {BlockType::Magnet, 7}, {BlockType::Magnet, 64 + 7}};

class ObstacleBoard : public BoardStage {
public:
    bool init(unsigned long seed) override {
        // The sheets are loaded before the board is set up, so their frames are there when the
        // first block is made.
        for (const char* sheet :
             {"asset/images/ui/panels.plist", "Battle/seq_Break_Concrete.plist",
              "Battle/atls_block_jamming_Wood.plist", "Battle/atls_block_jamming_Fire.plist",
              "Battle/seq_Break_Fire.plist", "Battle/seq_Break_Wood.plist", "Battle/seq_Break_Aqua.plist",
              "Battle/seq_Break_Elec.plist", "Battle/seq_Break_Heart.plist"}) {
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
        }
        if (!BoardStage::init(seed)) return false;
        puzzleLayer->setPosition(0, 300);
        // Counts on through all the groups below, so each block gets the next free spot: the
        // samples take places 0 to 11, the four statuses 12 to 15 and the enhanced pair 16 and 17,
        // which fills three rows of six.
        int place = 0;
        for (const Sample& sample : kSamples) put(sample.type, place++, sample.value);
        put(BlockType::Normal, place++)->setGrayOut(true);
        put(BlockType::Normal, place++)->setDarkOut(true);
        put(BlockType::Normal, place++)->setFrozenStatus(1);
        put(BlockType::Normal, place++)->setVirusStatus(true, 0.1f, 0);
        for (float factor : {3.0f, 0.5f}) {
            Block* block = put(BlockType::Normal, place++);
            // The factor is set before the block is marked as enhanced; one lies above 1 and one
            // below.
            block->data.enhanceValue = factor;
            block->setEnhanced(true);
        }
        getBattle()
            .GetState(Battle::StateId::Any)
            ->SetDelegatorM(Battle::State::PhaseMessage, this, &ObstacleBoard::hear);
        return true;
    }

private:
    void hear(Battle::Message* message) {
        // Once a burst is over the battle goes back to the player's input, so the next panel can
        // be tapped.
        if (message->GetType() == BlockBurstEnd) getBattle().ChangeState(Battle::StateId::PlayerInput);
    }
    Block* put(BlockType type, int place, unsigned value = 0) {
        BlockManager* manager = puzzleLayer->getBlockManager();
        // Must come before the serial is read below, or two blocks would share one.
        manager->countupSerial();
        Battle::BlockData record;
        record.setSerialId(BlockManager::serial);
        record.setType(type);
        record.setBlockValue(value);
        // Runs through 1 to 5 and starts again. Place 13 gets attribute 4, column 1 and row 2, so
        // x is 164 and y is 140.
        record.setAttribute(static_cast<unsigned int>(1 + place % 5));
        record.x = static_cast<float>(60 + place % 6 * 104);
        record.y = static_cast<float>(400 - place / 6 * 130);
        Block* block = manager->generateBlock(record);
        // Holds the block at its spot in the grid; otherwise it would fall.
        block->setGravityFreeze(true);
        return block;
    }
};

// Being a global object, it is constructed when the program starts. The function builds a new
// scene at each call, with the fixed seed 100.
ShowcaseScene obstacles("obstacles", "Every kind of obstacle, and statuses on panels", [] {
    auto* scene = engine::Scene::create();
    scene->addChild(engine::make<ObstacleBoard>(100UL));
    return scene;
});

}  // namespace
