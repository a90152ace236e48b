// What the scene does in each state of the battle.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticModel.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/Attack/AttackSkillBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Look/HiddenObjectsStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Message/FloorResultLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Battle/View/Status/HiddenObjectController.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

#include <set>
#include <utility>

namespace Battle {
namespace {

constexpr int kFloorResultZ = 9999;

// Those of one kind that units have from abilities act when the battle is ready for it, one for each ability.
template <class Status>
void invokeAbilityStatuses() {
    PartyNode* party = PartyNode::ofBattle();
    if (!party) return;
    for (UnitNode* unit : party->getUnitList()) {
        // Made anew for each unit, so two units with the same pair of indices both get to act.
        std::set<std::pair<int, int>> abilities;  // by their unit and their place there
        for (Status* status : unit->GetChildren<Status>()) {
            const Model& model = *status->GetModel();
            // emplace reports false for a pair already present. Statuses with (0, 1), (0, 1) and
            // (0, 2) lead to two calls, for the first and the third.
            if (abilities.emplace(model.GetValue<int>("invoker_index"), model.GetValue<int>("skill_index"))
                    .second) {
                status->invoke();
            }
        }
    }
}

}  // namespace

// Ties the scene's methods to the states of the battle, so battleManager must exist and have these
// states by now. To find out when a handler runs, look here: its name doesn't always tell the
// phase.
void BattleSceneBase::registerBattleState() {
    using Scene = BattleSceneBase;
    auto on = [this](int state, State::PhaseType phase, void (Scene::*handler)()) {
        battleManager->GetState(state)->SetDelegator(phase, this, handler);
    };
    auto onUpdate = [this](int state, void (Scene::*handler)(float)) {
        battleManager->GetState(state)->SetDelegatorF(State::PhaseUpdate, this, handler);
    };
    auto onMessage = [this](int state, void (Scene::*handler)(Message*)) {
        battleManager->GetState(state)->SetDelegatorM(State::PhaseMessage, this, handler);
    };
    constexpr auto begin = State::PhaseBegin, end = State::PhaseEnd;
    onUpdate(StateId::Init, &Scene::updateBattleInitializeState);
    on(StateId::InitializeEnd, begin, &Scene::beginBattleInitializeEndState);
    on(StateId::InitializeEnd, end, &Scene::endBattleInitializeEndState);
    on(StateId::BattleStart, end, &Scene::endBattleStartState);
    on(StateId::FloorStart, begin, &Scene::beginFloorStartState);
    on(StateId::BossFloorStart, begin, &Scene::beginBossFloorStartState);
    // FloorStart now has two handlers for its beginning, as PartyRotate has below, and
    // StateId::Any has two for messages. This counts on a later registration adding to the earlier
    // one and not replacing it.
    on(StateId::FloorStart, begin, &Scene::showFloorStartNotice);
    // At a boss floor the notice waits for the end of the state, because beginBossFloorStartState
    // turns the log button off and the notice turns it on again.
    on(StateId::BossFloorStart, end, &Scene::showFloorStartNotice);
    on(StateId::PlayerInput, begin, &Scene::beginPlayerInputState);
    onMessage(StateId::PlayerInput, &Scene::onPlayerInputMessage);
    on(StateId::PlayerInput, end, &Scene::endPlayerInputState);
    on(StateId::PuzzleEnd, begin, &Scene::beginPuzzleEndState);
    on(StateId::PuzzleEnd, end, &Scene::darkenBoardCover);
    on(StateId::PrepareLaser, begin, &Scene::beginPrepareLaserState);
    onUpdate(StateId::PuzzleGimmickCheck, &Scene::updatePuzzleGimmickCheckState);
    on(StateId::PuzzleGimmickAction, begin, &Scene::beginPuzzleGimmickActionState);
    onUpdate(StateId::PuzzleGimmickAction, &Scene::updatePuzzleGimmickActionState);
    on(StateId::DecreaseEnemyTurn, begin, &Scene::beginDecreaseEnemyTurnState);
    on(StateId::PartyRotate, begin, &Scene::invokeChangeBlockStatuses);
    on(StateId::AbilitySkillDamage, begin, &Scene::beginAbilitySkillDamageState);
    on(StateId::PartyRotate, begin, &Scene::checkTurnLimit);
    on(StateId::PartyRotate, end, &Scene::endPartyRotateState);
    on(StateId::PartyDead, begin, &Scene::onFailed);
    on(StateId::Gameover, begin, &Scene::beginGameoverState);
    on(StateId::GameoverTips, begin, &Scene::beginGameoverTipsState);
    on(StateId::EnemyEscaped, begin, &Scene::beginEnemyEscapedState);
    onUpdate(StateId::EnemyEscaped, &Scene::updateEnemyEscapedState);
    on(StateId::TryAgain, begin, &Scene::beginTryAgainState);
    onUpdate(StateId::TryAgain, &Scene::updateTryAgainState);
    // The fever's board gets its taps at this point and not when it is created; the end of
    // FeverEnd then brings the normal board back.
    on(StateId::FeverStart, begin, &Scene::onFeverModeStart);
    on(StateId::Fever, end, &Scene::endFeverState);
    on(StateId::FeverEnd, begin, &Scene::darkenBoardCover);
    on(StateId::FeverEnd, end, &Scene::endFeverEndState);
    on(StateId::Skill, end, &Scene::endSkillState);
    on(StateId::BattleEnd, begin, &Scene::beginBattleEndState);
    on(StateId::Exit, begin, &Scene::beginBattleExit);
    on(StateId::FloorRankingResult, begin, &Scene::beginFloorRankingResultState);
    on(StateId::FloorScoreAttackResult, begin, &Scene::beginFloorScoreAttackResultState);
    onMessage(StateId::Any, &Scene::onAnyStateMessage);
    on(StateId::SendRaidDamage, begin, &Scene::beginSendRaidDamageState);
    onMessage(StateId::Any, &Scene::onStartStory);
}

// Runs once: the state changes only a frame later, or later still while somebody holds it.
void BattleSceneBase::updateBattleInitializeState(float) {
    if (loadingPhase == 1) return;
    loadingPhase = 1;
    if (whiteCover) whiteCover->removeFromParent();
    // Cleared along with the removal, so nobody reaches for a node that may be gone.
    whiteCover = nullptr;
    battleManager->goToNextState();
}

void BattleSceneBase::beginBattleInitializeEndState() {
    battleManager->goToNextState();
    // The change of state asked for above comes a frame later at the earliest, so the blocks are
    // still made within this state.
    puzzleLayer->generateInitialBlocks();
}

// Posts at most one message: a defeated raid counts even if its time is over as well. True means
// that the outcome is settled, and callers then leave the turn limit alone.
bool BattleSceneBase::judgeRaid() {
    if (raidDefeated) {
        showRaidDefeated();
        battleManager->PostMessage(new Message(MessageType::ToEnemyDeadJudge));
    } else if (raidTimeOver) {
        battleManager->PostMessage(new Message(MessageType::ToPartyDead));
    }
    return raidDefeated || raidTimeOver;
}

bool BattleSceneBase::judgeTurnLimit() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    int limit = area ? area->getTurnLimit() : 0;
    // A limit below 1 means none. With a limit of 10, turn 10 is still played and the enemy
    // escapes at turn 11.
    if (limit < 1 || BattleNode::getInstance()->getTotalTurn() <= limit) return false;
    battleManager->PostMessage(new Message(MessageType::ToEnemyEscaped));
    return true;
}

void BattleSceneBase::beginFloorStartState() {
    // The turn limit is judged only if the raid has decided nothing, so that two outcomes are
    // never posted together.
    if (!judgeRaid()) judgeTurnLimit();
}

void BattleSceneBase::beginBossFloorStartState() {
    closeMessageLogWindow();
    disableLogButton();
    if (!judgeRaid()) judgeTurnLimit();
}

void BattleSceneBase::showFloorStartNotice() {
    enableLogButton();
    showTurnLimitNotice();
}

// A defeated enemy is struck on for points until the turns are used up: only then does it count as dead.
void BattleSceneBase::judgeOverKill() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    // Unlike judgeTurnLimit, this uses the area without a check, so it must run only in a battle
    // that has one.
    const int limit = area->getTurnLimit();
    if (limit < 1 || BattleNode::getInstance()->getTotalTurn() <= limit) return;
    // Death is assumed until an enemy with HP left is found; a single one turns the result into an
    // escape.
    int result = MessageType::ToEnemyDeadJudge;
    for (EnemyLayer* view : battleLayer->getEnemyLayers()) {
        EnemyNode* enemy = view->getEnemyNode();
        if (!enemy->isCurrentStateHpEmpty()) {
            result = MessageType::ToEnemyEscaped;
            break;
        }
        enemy->setDeadBodyState();
    }
    battleManager->PostMessage(new Message(result));
}

void BattleSceneBase::checkTurnLimit() {
    boardCover->setVisible(true);
    // In this mode judgeOverKill takes the place of both the raid's and the turn limit's verdict,
    // and no notice is shown.
    if (TotalWarBattleLogic::isTotalWarOverKillMode(false)) return judgeOverKill();
    // The notice appears only when the battle goes on.
    if (!judgeRaid() && !judgeTurnLimit()) showTurnLimitNotice();
}

void BattleSceneBase::updatePuzzleGimmickCheckState(float) {
    // This runs on every update until the state really changes; without the check the gimmick
    // message would be posted again each time.
    if (battleManager->isNextStateRequested()) return;
    if (puzzleLayer->canStartBlockGimmick()) {
        // Posted before the next state is asked for. With no gimmick ready the battle moves on
        // without it.
        battleManager->PostMessage(new Message(MessageType::PuzzleGimmick));
    }
    battleManager->goToNextState();
}

void BattleSceneBase::beginPuzzleGimmickActionState() {
    boardCover->setVisible(false);
    puzzleLayer->startGimmickAction();
    // Cleared at each entry, since the update leaves it true after the previous gimmick.
    gimmickDone = false;
}

void BattleSceneBase::updatePuzzleGimmickActionState(float) {
    // Waits for the board to finish. The flag keeps the updates that still come before the state
    // changes from asking for the next state again.
    if (gimmickDone || puzzleLayer->isGimmickActionRunning()) return;
    gimmickDone = true;
    battleManager->goToNextState();
    boardCover->setVisible(true);
}

void BattleSceneBase::invokeChangeBlockStatuses() {
    invokeAbilityStatuses<ChangeBlockStatusNode>();
}

void BattleSceneBase::beginAbilitySkillDamageState() {
    invokeAbilityStatuses<AttackSkillBaseStatusNode>();
    // Nothing here waits for the invoked statuses: the next state is asked for at once.
    battleManager->goToNextState();
}

void BattleSceneBase::endPartyRotateState() {
    // Lifts the lock that onTapFeverButton checks, so the fever can be entered again from the next
    // input on.
    footerLayer->onTurnUnlockFever();
    puzzleLayer->endCrackPreview();
}

void BattleSceneBase::onPlayerInputMessage(Message* message) {
    if (message->GetType() == MessageType::PuzzleFallbackToSingle) onPuzzleFallbackToSingle();
}

void BattleSceneBase::endPlayerInputState() {
    // beginPlayerInputState switches taps on; this takes them back however the turn ended.
    puzzleLayer->setTouchEnabled(false);
    closeSkillDialog();
}

void BattleSceneBase::darkenBoardCover() {
    puzzleLayer->setTouchEnabled(false);
    // Taps go off in either case, but the cover is left alone while the unit's status window is
    // open.
    if (!unitStatusLayer) coverBoard();
}

void BattleSceneBase::beginPrepareLaserState() {
    boardCover->setVisible(true);
    // Set at once and without a fade, and darker than coverBoard, which stops at 100 of 255.
    boardCover->setOpacity(150);
}

void BattleSceneBase::endSkillState() {
    // Without an invoking unit there are no textures to release.
    if (!invokingUnit) return;
    auto* effects = EffectResourceManager::getInstance();
    for (const std::string& id : invokingUnit->getNormalSkillAnimationIds()) {
        // Textures that are also loaded for a crash skill stay, because removing them here would
        // take them from that skill too.
        if (!effects->isLoadedCrashSkillTexture(id)) effects->removeEffectTextureCash(id);
    }
    invokingUnit = nullptr;
}

void BattleSceneBase::beginFloorRankingResultState() {
    // In front of the fever's banner at 1199, but behind the fever's effects, which have the
    // highest order there is.
    addChild(FloorRankingResultLayer::create(), kFloorResultZ);
}

void BattleSceneBase::beginFloorScoreAttackResultState() {
    addChild(FloorScoreAttackResultLayer::create(), kFloorResultZ);
}

void BattleSceneBase::onAnyStateMessage(Message* message) {
    if (message->GetType() == MessageType::HiddenObjects) refreshHiddenObjects();
}

// Starts from nothing hidden and hides again what the present statuses ask for, so a status that
// has ended needs no undoing of its own.
void BattleSceneBase::refreshHiddenObjects() {
    PartyNode* party = PartyNode::ofBattle();
    auto statuses =
        party ? party->GetChildren<HiddenObjectsStatusNode>() : std::vector<HiddenObjectsStatusNode*>();
    // An empty list matters later on, when it brings everything back; during Init nothing has to
    // be brought back, so the work is spared.
    if (statuses.empty() && battleManager->getCurrentState().isState(StateId::Init)) return;
    HiddenObjectController::showAll();
    for (HiddenObjectsStatusNode* status : statuses) HiddenObjectController::hiddenObjects(status);
}

void BattleSceneBase::beginSendRaidDamageState() {
    // Without a keeper there is nobody to send to, and the battle must go on by itself or it would
    // stay in this state.
    if (!raidKeeper) {
        battleManager->goToNextState();
        return;
    }
    if (std::exchange(isRaidDamageDue, true)) return;  // whoever gives up meanwhile leaves with that answer
    Model* battle = battleManager->getRootModel();
    // Healing by the enemy is taken off: 5000 dealt and 1200 healed make 3800. Without a
    // StatisticModel among the children it stays 0.
    long long damage = 0;
    for (Model* child : battle->children()) {
        if (!dynamic_cast<StatisticModel*>(child)) continue;
        damage = child->GetValue<long long>("attack_total") -
                 child->GetValue<long long>("enemy_actual_heal_total");
    }
    const BattleNode* raid = BattleNode::getInstance();
    // Unlike the path without a keeper, this one doesn't ask for the next state here.
    raidKeeper->sendRaidDamage(raid->getRaidDiscoveryId(), raid->getRaidHostId(), lastFetchTime, damage);
}

void BattleSceneBase::beginDecreaseEnemyTurnState() {
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    // Before there is an area or a current floor, no turns are counted down.
    if (FloorNode* floor = area ? area->getCurrentFloor() : nullptr) floor->onDecreaseEnemyTurn();
}

}  // namespace Battle
