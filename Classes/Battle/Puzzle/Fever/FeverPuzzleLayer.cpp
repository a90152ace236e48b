/*
 * Runs the fever board from the battle's Fever state to its FeverEnd state. Each frame is split
 * into steps at which waves are made, and stepWorld moves the panels down at constant speed and
 * removes those that have left the board. A touch looks for a panel and passes it to a burst,
 * whose result goes to the scene and its effects layer. The last tick of the timer stops new
 * waves; once the board has emptied, the battle moves on, and the end is reported at most once.
 */
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"

#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Fever/FeverBlockManager.h"
#include "Classes/Battle/Puzzle/Fever/FeverRandom.h"
#include "Classes/Battle/Puzzle/Fever/NirraFeverPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/Puzzle/Fever/TutorialFeverPuzzleLayer.h"
#include "Classes/Battle/View/Fever/FeverFXLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/Touch.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>

using Battle::BattleManager;
using Battle::BattleSceneBase;
using Battle::State;
using Drelm::Framework::UI::UILayer;
using Setting = PuzzleParamSetting;
namespace MessageType = Battle::MessageType;
namespace StateId = Battle::StateId;

namespace {

constexpr float kShortestStep = 0.0005f;  // seconds
constexpr float kLowest = -100;           // what falls below is gone
constexpr float kLowestTouch = -67;
constexpr int kEffectZ = 600;
constexpr float kDegreesPerRadian = 57.29578f;

}  // namespace

FeverPuzzleLayer* FeverPuzzleLayer::createForBattle(int feverChangeUnitId) {
    // The tutorial is checked first, so it wins even when the party's fever type is 1.
    if (!My::player()->isTutorialBattleCompleted()) return engine::make<TutorialFeverPuzzleLayer>();
    Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    if (party && party->getFeverType() == 1) return NirraFeverPuzzleLayer::create(feverChangeUnitId);
    return engine::make<FeverPuzzleLayer>();
}

FeverPuzzleLayer::FeverPuzzleLayer() {
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("Battle/seq_Break_Fever.plist");
}

bool FeverPuzzleLayer::init() {
    if (!PuzzleLayer::init()) return false;
    initFeverBackground();
    Battle::BattleNode* battle = Battle::BattleNode::getInstance();
    const int level = battle ? battle->getFeverLevel() : 0;
    for (std::size_t i = 0; i < std::size(Setting::FEVER_BOMB_LEVELS); ++i) {
        // Stops at the first level not reached, so the level table has to be in ascending order.
        if (level < Setting::FEVER_BOMB_LEVELS[i]) break;
        bombTimes.push_back(Setting::FEVER_BOMB_TIMES[i]);
    }
    // isBombDue looks at one entry at a time and would hold back an early bomb that stood behind a
    // later one.
    std::sort(bombTimes.begin(), bombTimes.end());
    removeFloor();
    // The first wave comes one full interval after generation starts, not at once.
    timeToNextWave = Setting::FEVER_PANEL_MAKE_TIME;
    panelRates = {{FeverBlockType::Normal, Setting::FEVER_NORMAL_PANEL_RATE},
                  {FeverBlockType::Heal, Setting::FEVER_HEART_PANEL_RATE},
                  {FeverBlockType::Skill, Setting::FEVER_CRASH_PANEL_RATE}};
    // Runs before the bomb rate is put in, so these three shares add up to 1 and bombShare stays
    // 0. Until statuses change the rates, bombs come from bombTimes alone.
    updateShares();
    panelRates[FeverBlockType::Bomb] = Setting::FEVER_BOMB_PANEL_RATE;
    return true;
}

void FeverPuzzleLayer::createBlockManager() {
    blockManager.reset(FeverBlockManager::create());
    blockManager->init(this, world.get());
}

FeverBlockManager* FeverPuzzleLayer::getFeverBlockManager() const {
    // The cast holds because createBlockManager puts a FeverBlockManager there.
    return static_cast<FeverBlockManager*>(blockManager.get());
}

void FeverPuzzleLayer::initWorld() {
    PuzzleLayer::initWorld();
    world->SetGravity({0, Setting::FEVER_PANEL_GRAVITY});
}

void FeverPuzzleLayer::registBattleState() {
    PuzzleLayer::registBattleState();
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    State* fever = battle->GetState(StateId::Fever);
    fever->SetDelegator(State::PhaseBegin, this, &FeverPuzzleLayer::startFeverGeneration);
    fever->SetDelegatorM(State::PhaseMessage, this, &FeverPuzzleLayer::onFeverMessage);
    // Both handlers get every message of the Fever state, so each checks the type itself.
    fever->SetDelegatorM(State::PhaseMessage, this, &FeverPuzzleLayer::onEndTimer);
    State* end = battle->GetState(StateId::FeverEnd);
    end->SetDelegator(State::PhaseBegin, this, &FeverPuzzleLayer::onFeverEnd);
    // Polled as well, because panels may still be on the board when FeverEnd begins.
    end->SetDelegatorF(State::PhaseUpdate, this, &FeverPuzzleLayer::checkFeverEndReport);
}

void FeverPuzzleLayer::initFeverBackground() {
    if (!feverBackground) return;
    feverBackground->setVisible(true);
    feverBackground->setTimelineEndCallback(nullptr);
}

bool FeverPuzzleLayer::isEmpty() const {
    return blockManager->allBlocks().empty();
}

// A long frame is cut at the moments when waves come.
void FeverPuzzleLayer::update(float seconds) {
    if (paused) return;
    if (feverEnded || !generating) {
        PuzzleLayer::update(seconds);
    } else {
        // With 0.01 s left to the next wave, a frame of 0.05 s runs as 0.01 and then 0.04. A
        // remainder of half a millisecond or less is dropped, so that rounding can't cause tiny
        // extra steps.
        for (float remaining = seconds; remaining > kShortestStep;) {
            const float step = std::min(timeToNextWave, remaining);
            timeToNextWave -= step;
            remaining -= step;
            elapsedTime += step;
            if (timeToNextWave < kShortestStep) {
                // Waves alternate between two and three places, starting with two.
                const int places = 2 + waveCount % 2;
                ++waveCount;
                // Added rather than assigned, so the small rest of the interval carries over and
                // the rhythm doesn't drift.
                timeToNextWave += Setting::FEVER_PANEL_MAKE_TIME;
                generatePanels(places, elapsedTime);
            }
            if (step > kShortestStep) PuzzleLayer::update(step);
        }
    }
    if (timeIsOver && isEmpty()) {
        // Reset before the state changes, so that later frames don't skip a further state.
        timeIsOver = false;
        if (BattleManager* battle = BattleManager::getInstance()) battle->goToNextState();
    }
}

float FeverPuzzleLayer::fallingX(const Block* panel, float) const {
    return panel->getPositionX();
}

void FeverPuzzleLayer::stepWorld(float seconds) {
    // The setting is a distance per sixtieth of a second, negative for downwards: -5 over 1/30 s
    // moves a panel by -10. Speed doesn't build up.
    const float fall = Setting::FEVER_PANEL_GRAVITY * 60 * seconds;
    for (auto& [id, block] : blockManager->allBlocks()) {
        const float y = block->getPositionY() + fall;
        if (y > kLowest) {
            block->setPosition(fallingX(block, y), y);
        } else {
            block->coercionDestroy();
        }
    }
}

bool FeverPuzzleLayer::onTouchBegan(Touch* touch, Event*) {
    // A new touch is refused while a burst is being worked off.
    if (!currentController->isBurstFinished()) return false;
    const Vec2 point = convertToNodeSpace(touch->getLocation());
    if (point.x > getContentSize().width || point.y > getContentSize().height) return false;
    if (touchPanel(point)) startBurst(heldBlock);
    heldBlock = nullptr;
    Battle::BattleNode* battle = Battle::BattleNode::getInstance();
    if (battle && battle->hasOption("zuf")) showHit(point);
    // The touch is accepted even where it hits no panel.
    return true;
}

bool FeverPuzzleLayer::touchPanel(Vec2 point) {
    // Cleared first, so a panel left from an earlier touch can't pass for a hit.
    heldBlock = nullptr;
    // Panels are removed at -100 but can be touched only above -67, so a touch in the last 33
    // points of the fall does nothing.
    if (point.y > kLowestTouch) onTouchedFirstBlock(findTouchedBlock(point));
    return heldBlock != nullptr;
}

void FeverPuzzleLayer::showHit(Vec2 point) {
    auto* hit = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_0118_FeverFXFeverHit_98.ccbi");
    if (!hit) return;
    hit->setAnchorPoint({0, 0});
    // A draw from 0 to 10 becomes an angle of 0 to 180 degrees: 10 gives atan(1), 45 degrees,
    // times 4.
    hit->setRotation(std::atan(static_cast<float>(feverRandom(11)) / 10) * 4 * kDegreesPerRadian);
    hit->setScale(static_cast<float>(feverRandom(5)) / 10 + 0.5f);
    hit->setPosition(point);
    hit->setRemoveByComplete(true);
    addChild(hit, kEffectZ);
}

void FeverPuzzleLayer::onAllBlockBurstEnd(const std::vector<BurstBlockInfo>& records, int) {
    if (feverBackground && feverBackground->isVisible()) {
        feverBackground->stopAllActions();
        playFeverBackground("END");
    }
    // Heal panels are reported apart from the others: seven records with two heals are passed on
    // as 5 and 2.
    const auto heal = std::count_if(records.begin(), records.end(), [](const auto& record) {
        return record.attribute == BlockAttribute::Heal;
    });
    // Done before the scene is looked up, so the controller changes even without a scene.
    currentController = getBurstController(ControllerType::Wait);
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    if (!scene) return;
    if (auto* effects = scene->getFeverFXLayer()) {
        effects->setBlockBreackCount(static_cast<float>(records.size()) - static_cast<float>(heal),
                                     static_cast<float>(heal));
    }
    scene->onFeverBurstBlocks(records);
}

void FeverPuzzleLayer::onFeverMessage(Message* message) {
    if (message->GetType() != MessageType::FeverEffectTick || !feverBackground) return;
    feverBackground->playTimeline("RUSHLOOP");
}

void FeverPuzzleLayer::onEndTimer(Message* message) {
    if (message->GetType() != MessageType::FeverEffectTickLast) return;
    // From here update() takes whole frames without waves, and what is left falls out.
    generating = false;
    timeIsOver = true;
}

void FeverPuzzleLayer::onFeverEnd() {
    blockManager->stopGenerateBlock();
    feverEnded = true;
    // Keeps update() from asking for another state change while the board empties.
    timeIsOver = false;
    stopAllActions();
    if (feverBackground) feverBackground->playTimeline("END");
    if (BattleSceneBase* scene = BattleSceneBase::getInstance()) scene->onFeverPuzzleEnd();
    // Tried at once for a board that is already empty; otherwise the state's update phase keeps
    // asking.
    checkFeverEndReport(0);
}

void FeverPuzzleLayer::checkFeverEndReport(float) {
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    // The report waits for the scene to say that the board ends the fever, and endReported keeps
    // it from being sent twice.
    if (!feverEnded || endReported || !scene || !scene->isFeverEndedByBoard()) return;
    if (currentController->isBurstFinished() && isEmpty()) reportFeverEnd();
}

void FeverPuzzleLayer::reportFeverEnd() {
    endReported = true;
    BattleManager::getInstance()->PostMessage(new Message(MessageType::FeverPuzzleEnd));
}
