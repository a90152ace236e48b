// What the board does in the states of the battle.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Board/PuzzleSkillInfo.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/drawing/Sprite.h"

using Battle::BattleManager;
using Battle::State;
namespace StateId = Battle::StateId;

void PuzzleLayer::registBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    auto on = [&](int state, State::PhaseType phase, void (PuzzleLayer::*handler)()) {
        battle->GetState(state)->SetDelegator(phase, this, handler);
    };
    on(StateId::BattleStart, State::PhaseEnd, &PuzzleLayer::refreshBoardMarks);
    on(StateId::DecreaseStatusTurn, State::PhaseEnd, &PuzzleLayer::refreshBoardMarks);
    on(StateId::DecreaseEnemyStatusTurn, State::PhaseEnd, &PuzzleLayer::refreshBoardMarks);
    on(StateId::DecreaseFieldStatusTurn, State::PhaseEnd, &PuzzleLayer::refreshBoardMarks);
    on(StateId::TotalWarDecreaseFieldStatusTurn, State::PhaseEnd, &PuzzleLayer::refreshBoardMarks);
    on(StateId::InvokeMagnet, State::PhaseExit, &PuzzleLayer::exitInvokeMagnetState);
    on(StateId::InvokeMagnet, State::PhaseBegin, &PuzzleLayer::beginInvokeMagnetState);
    on(StateId::Skill, State::PhaseBegin, &PuzzleLayer::refreshBoardMarks);
    on(StateId::PrepareLaser, State::PhaseBegin, &PuzzleLayer::beginPrepareLaserState);
    battle->GetState(StateId::PrepareLaser)
        ->SetDelegatorF(State::PhaseUpdate, this, &PuzzleLayer::updatePrepareLaserState);
    on(StateId::PrepareLaser, State::PhaseEnd, &PuzzleLayer::endPrepareLaserState);
    on(StateId::Laser, State::PhaseBegin, &PuzzleLayer::beginLaserState);
    battle->GetState(StateId::Laser)
        ->SetDelegatorM(State::PhaseMessage, this, &PuzzleLayer::onLaserStateMessage);
}

void PuzzleLayer::refreshBoardMarks() {
    for (auto& [id, block] : blockManager->allBlocks()) applyBlockStatusMarks(block);
    refreshChargePanels();
    updateDimensionShield();
    stepWorldOnce();
}

void PuzzleLayer::hideFooterRound() {
    if (footer) footer->setVisible(false);
}

PuzzleLayer::SkillRequest PuzzleLayer::createPuzzleSkillInfo(const Message& message) {
    return std::make_shared<PuzzleSkillInfo>(message);
}

std::vector<Block*> PuzzleLayer::collectTargetBlocks(const Names&, const Names&, const std::string&,
                                                     const std::string&) {
    return {};
}

void PuzzleLayer::startBlockBreak(bool, const Names&, const Names&, const std::string&, int,
                                  std::function<void(const Positions&)> done, const std::string&) {
    if (done) done({});
    onPuzzleSkillEnd();
}

void PuzzleLayer::activateMagnetPanel(const std::string&, std::function<void()> done) {
    if (done) done();
}

void PuzzleLayer::endEmittingLaser() {
    BattleManager* battle = BattleManager::getInstance();
    battle->PostMessage(new Message(Battle::MessageType::LaserEnd));
    battle->goToNextState();
}
