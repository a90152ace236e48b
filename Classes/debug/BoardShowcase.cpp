// The board to play with: tap the panels.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

namespace {

constexpr int kAnyState = -1, kBurstMessage = 28;
constexpr float kBoardY = 110;

// What may fall in place of a plain panel.
struct Drop {
    const char* kind;
    float rate, value;
    int countDown = 0;
};
constexpr Drop kDrops[] = {
    {"crash", 0.06f, 8},         {"crash", 0.04f, 14},           {"crack_bomb", 0.05f, 12},
    {"crack_bomb", 0.02f, 20},   {"color_break", 0.05f, 0},      {"paint", 0.05f, 1 + 8 + 32, 2},
    {"durable", 0.04f, 3},       {"jammer", 0.03f, 0},           {"color_jammer", 0.02f, 0},
    {"time_bomb", 0.02f, 10, 3}, {"fix_time_bomb", 0.02f, 1, 4}, {"worm", 0.02f, 1, 3},
    {"damage", 0.02f, 1},        {"poison", 0.02f, 1, 1},        {"hacking", 0.02f, 1},
    {"magnet", 0.02f, 7, 3}};

// After each tap the player is on again.
class PlayableBoard : public BoardStage {
public:
    ~PlayableBoard() override {
        BlockNumber::destroy();
        BombBlockCore::destroy();
    }
    bool init(unsigned long seed) override {
        for (const char* sheet :
             {"asset/images/ui/panels.plist", "Battle/seq_Break_Fire.plist", "Battle/seq_Break_Wood.plist",
              "Battle/seq_Break_Aqua.plist", "Battle/seq_Break_Elec.plist", "Battle/seq_Break_Heart.plist",
              "Battle/seq_Break_SPFire.plist", "Battle/seq_Break_Concrete.plist"}) {
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
        }
        BlockNumber::loadFontFile();
        BombBlockCore::createEffectPool();
        if (!BoardStage::init(seed)) return false;
        puzzleLayer->setPosition(0, kBoardY);
        prepareBoard();
        puzzleLayer->generateInitialBlocks();
        score = engine::Label::createWithSystemFont("Tap a panel", "", 40);
        score->setPosition(320, 900);
        addChild(score, 2);
        getBattle().GetState(kAnyState)->SetDelegatorM(Battle::State::PhaseMessage, this,
                                                       &PlayableBoard::hear);
        return true;
    }

protected:
    virtual void prepareBoard() {}

private:
    void hear(Battle::Message* message) {
        if (message->GetType() != kBurstMessage) return;
        auto count = message->GetValue<std::vector<BurstBlockInfo>>("burst_infos").size();
        score->setString(std::to_string(count) + (count == 1 ? " panel" : " panels"));
        getBattle().ChangeState(kPlayerInput);
    }

    engine::Label* score = nullptr;
};

class MixedBoard : public PlayableBoard {
protected:
    void prepareBoard() override {
        for (const Drop& drop : kDrops) {
            auto* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("StatusModelBase");
            model->SetValue("block_type", drop.kind);
            model->SetValue("rate", drop.rate);
            model->SetValue("val", drop.value);
            model->SetValue("max_time_count", drop.countDown);
            model->SetValue("max_count", -1);
            auto* status = new Battle::DropBlockStatusNode;
            status->bind(&getBattle(), model);
            getBattle().AddChildNow(Battle::PuzzleNode::getInstance(), status);
        }
    }
};

template <class Board>
engine::Scene* makeScene() {
    auto* scene = engine::Scene::create();
    scene->addChild(engine::make<Board>(100UL));
    return scene;
}

ShowcaseScene board("board", "The board: tap the panels", makeScene<PlayableBoard>);
ShowcaseScene mixed("board-mixed", "The same with panels of every kind", makeScene<MixedBoard>);

}  // namespace
