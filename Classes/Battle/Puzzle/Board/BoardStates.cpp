// What the board does in the states of the battle: parts of PuzzleLayer.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateDisPanelStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateBase.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::BattleSceneBase;
using Battle::PartyNode;
using Battle::PuzzleLayerExpansionState;
using Battle::State;
namespace StateId = Battle::StateId;

namespace {
// A board with a higher maximum than this counts as tall: 46 is still a usual one, 47 isn't.
constexpr int kUsualBlockMax = 46;
}

// Ties the board's handlers to the phases of the battle's states. Without a battle manager nothing
// is registered, and none of these handlers is called by the battle. The setter depends on the
// handler: SetDelegator for one without arguments, SetDelegatorM for one that takes the message,
// and SetDelegatorF for the update of PrepareLaser.
void PuzzleLayer::registBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    using Board = PuzzleLayer;
    const auto on = [&](int state, State::PhaseType phase, void (Board::*handler)()) {
        battle->GetState(state)->SetDelegator(phase, this, handler);
    };
    const auto onMessage = [&](int state, State::PhaseType phase, void (Board::*handler)(Message*)) {
        battle->GetState(state)->SetDelegatorM(phase, this, handler);
    };
    constexpr auto begin = State::PhaseBegin, end = State::PhaseEnd, exit = State::PhaseExit;
    onMessage(StateId::Any, State::PhaseMessageConsumed, &Board::onInvokePuzzleSkill);
    // The marks on the board are derived from statuses, so they are worked out again after the
    // states that count down turns.
    on(StateId::BattleStart, end, &Board::refreshBoardMarks);
    on(StateId::DecreaseStatusTurn, end, &Board::refreshBoardMarks);
    on(StateId::DecreaseEnemyStatusTurn, end, &Board::refreshBoardMarks);
    on(StateId::DecreaseFieldStatusTurn, end, &Board::refreshBoardMarks);
    on(StateId::TotalWarDecreaseFieldStatusTurn, end, &Board::refreshBoardMarks);
    on(StateId::Puzzle, end, &Board::applyDarkPanelToBlocks);
    on(StateId::InvokeMagnet, exit, &Board::exitInvokeMagnetState);
    on(StateId::PlayerInput, begin, &Board::onPlayerInputBegin);
    on(StateId::InvokeMagnet, begin, &Board::beginInvokeMagnetState);
    on(StateId::PartyRotate, end, &Board::onPartyRotateEnd);
    // The list of lifted seals is tried again whenever one of the skill states is left, since the
    // flush may have been put off during an attack.
    on(StateId::EnemySkill, exit, &Board::flushPendingDisPanelLifts);
    on(StateId::Skill, begin, &Board::refreshBoardMarks);
    on(StateId::Skill, exit, &Board::flushPendingDisPanelLifts);
    on(StateId::EnemyChangeFormSkill, exit, &Board::flushPendingDisPanelLifts);
    on(StateId::TotalWarEnemyChangeFormSkill, exit, &Board::flushPendingDisPanelLifts);
    on(StateId::PrepareLaser, begin, &Board::beginPrepareLaserState);
    battle->GetState(StateId::PrepareLaser)
        ->SetDelegatorF(State::PhaseUpdate, this, &Board::updatePrepareLaserState);
    on(StateId::PrepareLaser, end, &Board::endPrepareLaserState);
    on(StateId::Laser, begin, &Board::beginLaserState);
    onMessage(StateId::Laser, State::PhaseMessage, &Board::onLaserStateMessage);
    on(StateId::Laser, end, &Board::applyDarkPanelToBlocks);
    on(StateId::Continue, end, &Board::onContinueState);
    onMessage(StateId::PlayerInput, State::PhaseMessage, &Board::onPlayerInputMessage);
}

void PuzzleLayer::applyDarkPanelToBlocks() {
    const bool isDark = puzzleNode->isDarkPanelActive();
    // The flag is written to each block in both directions, so this call also takes the darkness
    // away when the status is over.
    for (auto& [id, block] : blockManager->allBlocks()) block->setDarkOut(isDark);
}

void PuzzleLayer::onPlayerInputBegin() {
    if (Battle::hasActiveStatus<Battle::ChangeBombRangeStatusNode>(PartyNode::currentUnit())) {
        refreshBoardMarks();
    }
}

void PuzzleLayer::onPartyRotateEnd() {
    // The order matters here: the sealed colours are noted first, then the marks are refreshed,
    // then the lifting effects are shown on the refreshed blocks, and the board is filled up last.
    brokenBlockKinds.clear();
    const auto sealed = puzzleNode->getDisPanelAttributes(nullptr, true);
    // This replaces the list, so colours that were still waiting from before are dropped.
    pendingDisPanelLifts.assign(sealed.begin(), sealed.end());
    refreshBoardMarks();
    liftPendingDisPanels();
    // Panels in reserve count as present. With a maximum of 46, a reserve of 4 and 40 blocks on
    // the board, 2 are missing. Zero or less means that the board is full, and nothing is added.
    const int missing = blockManager->getBlockMax() - blockManager->getReserveCount() -
                        static_cast<int>(blockManager->allBlocks().size());
    if (missing > 0) refillBlocks(missing);
}

// Frees the board of what hampers the player: ice and virus are reset on the blocks themselves,
// and blocks with a bad status are cured. The refresh comes last, so marks whose status still
// holds are put back.
void PuzzleLayer::onContinueState() {
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (block->isFrozenStatus()) block->setFrozenStatus(0);
        if (block->isVirusStatus()) block->setVirusStatus(false, 0, 0);
    }
    const std::vector<Block*> obstacles = blockManager->getBadStatusBlocks();
    for (Block* block : obstacles) block->setDarkOut(false);
    cureBadBlocks(obstacles, nullptr);
    refreshBoardMarks();
}

// While somebody attacks, the list waits for a later state.
void PuzzleLayer::flushPendingDisPanelLifts() {
    static constexpr int kAttacks[] = {StateId::EnemyStartAttack, StateId::EnemyBadStatusDamage,
                                       StateId::PartyAttack, StateId::FeverAttack};
    // The last main state is asked for and not the current one, because the flush is called on
    // leaving a skill state, which may have come in between.
    const int last = Battle::getLastMainStateId();
    if (std::find(std::begin(kAttacks), std::end(kAttacks), last) == std::end(kAttacks)) {
        liftPendingDisPanels();
    }
}

// Each colour is taken off the list whether or not its effect was shown, so the loop ends and no
// colour is tried twice.
void PuzzleLayer::liftPendingDisPanels() {
    while (!pendingDisPanelLifts.empty()) {
        showInvalidateDisPanelEffect(pendingDisPanelLifts.front(), nullptr);
        pendingDisPanelLifts.pop_front();
    }
}

// The effect needs both a status on the current unit that lifts the seal of this colour and a seal
// on that colour. The callback runs in either case: at once if there is nothing to show, otherwise
// after half a second.
void PuzzleLayer::showInvalidateDisPanelEffect(BlockAttribute attribute, std::function<void()> done) {
    const bool isLifted = Battle::hasActiveStatus<Battle::InvalidateDisPanelStatusNode>(
        PartyNode::currentUnit(),
        [attribute](const auto& status) { return status.isTargetBlock(attribute); });
    if (!isLifted || !puzzleNode->isDisPanelAttribute(attribute, true)) {
        if (done) done();
        return;
    }
    for (Block* block : blockManager->getBlocks(attribute)) block->showUnDispanelEffect();
    if (done) runLater(0.5f, std::move(done));
    Quorvane::AudioManager::getInstance()->playEffectFrameMax("change_block", 1);
}

// Works out everything on the board that depends on statuses: charge panels, shields and the marks
// of each block. It can be called repeatedly, as panels and shields that are already shown are
// kept.
void PuzzleLayer::refreshBoardMarks() {
    refreshChargePanels();
    updateDimensionShield();
    for (auto& [id, block] : blockManager->allBlocks()) applyBlockStatusMarks(block);
    // Several refreshes in one frame wake the panels once.
    if (!std::exchange(marksRefreshed, true)) stepWorldOnce();
    if (auto* scene = BattleSceneBase::getInstance()) {
        const bool isTall = blockManager->getBlockMax() > kUsualBlockMax;
        // A tall board only has its extension made visible here; a usual one is collapsed first
        // and then hidden.
        if (!isTall) scene->setPuzzleLayerExpansionState(PuzzleLayerExpansionState::Collapsing);
        scene->setPuzzleLayerExpansionVisible(isTall);
    }
}

void PuzzleLayer::frameHook() {
    if (gimmickRunning) checkGimmickActionEnd();
}

bool PuzzleLayer::canStartBlockGimmick() const {
    // The countdown may run only while its count is zero, and notifyPuzzleEnd sets the counts
    // back. Explosions have no such limit and depend on the manager alone.
    const bool hasCounted = blockManager->gimmickActionCounts[BlockManager::COUNT_DOWN] > 0;
    return (!hasCounted && blockManager->canBlockGimmickAction(BlockManager::COUNT_DOWN)) ||
           blockManager->canBlockGimmickAction(BlockManager::EXPLODE);
}

void PuzzleLayer::notifyPuzzleEnd() {
    // Only blocks at rest are told; one that is cracked or bursting at this moment is left out.
    for (Block* block :
         blockManager->getBlocks([](Block* b) { return b->getCurrentState() == Block::BlockState::Idle; })) {
        block->onPuzzleEnd();
    }
    blockManager->gimmickActionCounts = {};
    if (auto* scene = BattleSceneBase::getInstance()) {
        scene->setPuzzleLayerExpansionState(PuzzleLayerExpansionState::Collapsing);
    }
}

void PuzzleLayer::clearBoard() {
    for (auto& [id, block] : blockManager->allBlocks()) block->coercionDestroy();
    // The statuses must go before the update, which keeps or creates a panel for each one it
    // finds. With none left, it removes all panels and their bodies.
    removeChargePanelStatusNodes();
    updateChargePanels();
}

void PuzzleLayer::removeChargePanelStatusNodes() {
    BattleManager* battle = BattleManager::getInstance();
    for (auto* status : puzzleNode->GetChildren<Battle::ChargePanelStatusNode>()) {
        // They are destroyed at once and not later, since clearBoard looks for the remaining ones
        // directly afterwards.
        if (battle) battle->DestroyNodeNow(status);
    }
}
