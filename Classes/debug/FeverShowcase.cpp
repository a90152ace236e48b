// Fever after fever, at level 50. Tap the panels.
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/NirraFeverPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/debug/BoardStage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

namespace MessageType = Battle::MessageType;
namespace StateId = Battle::StateId;

namespace {

constexpr float kBoardY = 110, kRush = 2;  // seconds before the end
constexpr int kHost = 9;                   // the unit that the collaboration shows

// Plays one fever after another without the rest of a battle: it puts the battle into FeverStart,
// posts the fever's messages by its own clock, and swaps the board once FeverPuzzleEnd has come
// in.
class PlayableFever : public BoardStage {
public:
    using BoardStage::init;
    bool init(unsigned long seed, FeverPuzzleLayer* (*makeBoard)()) {
        for (const char* sheet :
             {"asset/images/ui/panels.plist", "Battle/seq_Break_SPFire.plist", "Battle/panel_hm_red.plist",
              "Battle/panel_hm_green.plist", "Battle/panel_hm_blue.plist", "Battle/panel_hm_yellow.plist",
              "Battle/panel_hm_pink.plist", "Battle/panel_hm_bomb.plist"}) {
            engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(sheet);
        }
        // First the base: the lines below use the battle and the board that it sets up.
        if (!BoardStage::init(seed)) return false;
        make = makeBoard;
        getBattle().getRootModel()->SetValue("fever_level", 50);
        // Listening starts before the first fever, so that its end can't be missed.
        getBattle()
            .GetState(StateId::Any)
            ->SetDelegatorM(Battle::State::PhaseMessage, this, &PlayableFever::hear);
        score = engine::Label::createWithSystemFont("", "", 40);
        score->setPosition(320, 900);
        addChild(score, 2);
        startFever();
        return true;
    }

    void update(float seconds) override {
        // The start is announced once the state is really running, and hasBegun keeps that to once
        // in each fever.
        if (!hasBegun && getBattle().getCurrentState().isRunning(StateId::FeverStart)) {
            hasBegun = true;
            post(MessageType::CollaborationFeverEffect);
            getBattle().goToNextState();
        }
        // Comparing the time before and after this step catches each mark in a single frame,
        // whatever the frame's length: 2.01 to 1.99 posts the rush message. A frame that leaps
        // from 2.5 to -0.1 posts both, in order.
        const float before = timeLeft;
        timeLeft -= seconds;
        if (before > kRush && timeLeft <= kRush) post(MessageType::FeverEffectTick);
        if (before > 0 && timeLeft <= 0) post(MessageType::FeverEffectTickLast);
        BoardStage::update(seconds);
        // hear just sets a flag; the board is replaced here, after the base's step, and not in the
        // midst of a message's delivery.
        if (isOver) startFever();
    }

    void onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) override {
        // The count runs on through all fevers, since startFever leaves it alone: 5 panels and
        // then 3 give "8 panels".
        broken += static_cast<int>(records.size());
        score->setString(std::to_string(broken) + " panels");
    }

private:
    void startFever() {
        isOver = false;
        // The first time this takes away the board that the base made, later the one of the fever
        // before.
        puzzleLayer->removeFromParent();
        puzzleLayer = make();
        puzzleLayer->setPosition(0, kBoardY);
        puzzleLayer->setTouchEnabled(true);
        addChild(puzzleLayer);
        // The clock runs from here, so it includes the frames before FeverStart is running.
        timeLeft = PuzzleParamSetting::SOLO_FEVER_TIME;
        getBattle().ChangeState(StateId::FeverStart);
        hasBegun = false;
    }
    void post(int type) { getBattle().PostMessage(new Battle::Message(type)); }
    void hear(Battle::Message* message) {
        if (message->GetType() == MessageType::FeverPuzzleEnd) isOver = true;
    }

    // A plain function pointer, so the lambdas that are passed in can't capture anything.
    FeverPuzzleLayer* (*make)() = nullptr;
    engine::Label* score = nullptr;
    float timeLeft = 0;
    int broken = 0;
    bool hasBegun = false, isOver = false;
};

engine::Scene* makeScene(FeverPuzzleLayer* (*makeBoard)()) {
    auto* scene = engine::Scene::create();
    scene->addChild(engine::make<PlayableFever>(100UL, makeBoard));
    return scene;
}

ShowcaseScene fever("fever", "The fever: tap the falling panels", [] {
    return makeScene([]() -> FeverPuzzleLayer* { return engine::make<FeverPuzzleLayer>(); });
});
ShowcaseScene collaboration("fever-collaboration", "The collaboration's fever", [] {
    return makeScene([]() -> FeverPuzzleLayer* { return NirraFeverPuzzleLayer::create(kHost); });
});

}  // namespace
