// The board to play with: tap the panels.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

namespace {

constexpr int kAnyState = -1, kBurstMessage = 28;
constexpr float kBoardY = 110;

// After each tap the player is on again.
class PlayableBoard : public BoardStage {
public:
    ~PlayableBoard() override { BlockNumber::destroy(); }
    bool init(unsigned long seed) override {
        for (const char* sheet :
             {"asset/images/ui/panels.plist", "Battle/seq_Break_Fire.plist", "Battle/seq_Break_Wood.plist",
              "Battle/seq_Break_Aqua.plist", "Battle/seq_Break_Elec.plist", "Battle/seq_Break_Heart.plist"}) {
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
        }
        BlockNumber::loadFontFile();
        if (!BoardStage::init(seed)) return false;
        puzzleLayer->setPosition(0, kBoardY);
        puzzleLayer->generateInitialBlocks();
        score = engine::Label::createWithSystemFont("Tap a panel", "", 40);
        score->setPosition(320, 900);
        addChild(score, 2);
        getBattle().GetState(kAnyState)->SetDelegatorM(Battle::State::PhaseMessage, this,
                                                       &PlayableBoard::hear);
        return true;
    }

private:
    void hear(Battle::Message* message) {
        if (message->GetType() != kBurstMessage) return;
        auto count = message->GetValue<std::vector<BurstBlockInfo>>("burst_infos").size();
        score->setString(std::to_string(count) + (count == 1 ? " panel" : " panels"));
        getBattle().ChangeState(kPlayerInput);
    }

    engine::Label* score = nullptr;
};

ShowcaseScene board("board", "The board: tap the panels", [] {
    auto* scene = engine::Scene::create();
    scene->addChild(engine::make<PlayableBoard>(100UL));
    return scene;
});

}  // namespace
