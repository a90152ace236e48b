/*
 * Takes one battle from its file or stage to its end and writes down what happens. load reads a
 * file and opens the list of states; enter makes a stage's model and the scene, and gives the
 * battle a callback for its end. From then on beforeFrame counts frames, attaches itself to each
 * new BattleManager and plays by auto-play or by taps. A battle that ends, a skill check and
 * running out of frames all go through end, which sets isOver; after that beforeFrame and finish
 * do nothing.
 */
#include "host/BattleRun.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/debug/SkillCheck.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "host/StageBattle.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

using Battle::BattleManager;
using Battle::PartyNode;

namespace {

constexpr unsigned long kLoadFrames = 3700;  // loading gives up before

// Walks the whole tree, since areas and floors lie at different depths; models of other types stay
// as they are, but their children are visited.
void dropHints(Battle::Model& model) {
    for (const char* type : {"AreaModel", "FloorModel"}) {
        if (std::strcmp(model.GetType(), type) == 0) model.SetValue("hint", std::string());
    }
    for (Battle::Model* child : model.children()) dropHints(*child);
}

}  // namespace

BattleRun::BattleRun(Wishes wishes) : wishes(std::move(wishes)) {}

BattleRun::~BattleRun() = default;

// Takes over the model. For a null one it prints the problem, sets the exit code and returns
// false, so callers just have to stop.
bool BattleRun::take(std::unique_ptr<Battle::Model> battle, const std::string& problem) {
    model = std::move(battle);
    if (!model) {
        std::fprintf(stderr, "%s\n", problem.c_str());
        exitCode = Unusable;
        return false;
    }
    if (!wishes.seed.empty()) model->SetValue("random_seed", wishes.seed);
    // Nobody is there to say whether a beaten party goes on, or to read hints.
    if (wishes.tapAtRest || wishes.isAuto) {
        model->SetValue("force_gameover", 1);
        dropHints(*model);
    }
    return true;
}

bool BattleRun::load() {
    std::string problem;
    // A stage needs the game's tables, which only a running program has.
    if (!isStageName(wishes.battle) && !take(readBattleFile(wishes.battle, problem), problem)) return false;
    if (!wishes.statesFile.empty()) {
        // Opened before the battle starts, so that a path that can't be written is reported at
        // once.
        states.open(wishes.statesFile, std::ios::trunc);
        if (!states) {
            std::fprintf(stderr, "%s: can't be written\n", wishes.statesFile.c_str());
            exitCode = Unusable;
            return false;
        }
    }
    return true;
}

engine::Scene* BattleRun::enter() {
    My::player()->setTutorialProgress(0);  // beginners' battles have longer fevers and fewer buttons
    std::string problem;
    // A battle from a file is here already; for a stage load has left model null. The model is
    // moved into the scene below, which is why enter works once.
    if (!model && !take(makeStageBattle(wishes.battle, wishes.team, wishes.seed, problem), problem))
        return nullptr;
    // The result comes first, because end may end the program. The callback holds this, so the
    // BattleRun must outlive the battle.
    const auto left = [this](const Battle::Model& battle) {
        writeResult(battle);
        if (wishes.isAuto) tellOutcome(battle);
        end(Ended);
    };
    // A battle with seats isn't listened to here: beforeFrame does that once there is a
    // BattleManager without stateBegins.
    if (wishes.seat.count > 0) return enterBattleTogether(std::move(model), wishes.seat, left);
    engine::Scene* scene = enterBattle(std::move(model), left);
    if (!scene) return nullptr;
    if (wishes.checksSkills) {
        checkSkills();
    } else {
        listenTo(*BattleManager::getInstance());
    }
    return scene;
}

// Setting stateBegins is also the mark by which beforeFrame knows a battle it has attached to.
// Loading is counted afresh for each battle, but frame runs on, so the limit covers turns that
// were taken back as well.
void BattleRun::listenTo(BattleManager& battle) {
    hasBegun = false;
    framesOfLoading = 0;
    writeState();
    battle.stateBegins = [this] {
        // Lines with frame 0 are thus from before the first state began.
        if (!frame) frame = 1;
        hasBegun = true;
        writeState();
    };
}

void BattleRun::checkSkills() {
    const std::string findings = SkillCheck::checkParty() + SkillCheck::checkQuest();
    std::fputs(findings.c_str(), stdout);
    end(findings.empty() ? Ended : SkillsAreWrong);
}

void BattleRun::end(ExitCode code) {
    isOver = true;
    exitCode = code;
    states.close();
    if (wishes.endsProgram) engine::Director::getInstance()->end();
}

void BattleRun::beforeFrame() {
    if (isOver) return;
    // A turn that is taken back begins a new battle.
    BattleManager* battle = BattleManager::getInstance();
    if (battle && !battle->stateBegins) listenTo(*battle);
    if (!battle || !hasBegun) {
        // Without a limit loading may take for ever. With one, the 3,701st frame of loading ends
        // the run, a little over 61 seconds at 60 frames a second.
        if (wishes.maxFrames && ++framesOfLoading > kLoadFrames) finish();
        return;
    }
    // frame starts at 1, so with a limit of 100 the first 99 calls raise it to 100 and the
    // hundredth ends the run.
    if (wishes.maxFrames && frame >= wishes.maxFrames) return finish();
    ++frame;
    if (PartyNode* party = PartyNode::ofBattle()) {
        partyHp = party->getCurrentHp();
        // The highest value seen stands for the full HP in tellOutcome.
        mostPartyHp = std::max(mostPartyHp, partyHp);
    }
    if ((!wishes.tapAtRest && !wishes.isAuto) || layStoryAside()) return;
    if (wishes.isAuto) {
        if (!Battle::AutoPlayLayer::getInstance()->isAuto())
            Battle::AutoPlayLayer::getInstance()->setAuto(true);
        return;
    }
    // tapAtRest is set here: without it and without auto-play the function has returned above.
    if (wishes.seat.count == 0) return finger.play(*wishes.tapAtRest);
    if (!giveUp()) commonFinger.play(*wishes.tapAtRest);
}

// There is no shop here that could raise a fallen party.
bool BattleRun::giveUp() {
    const auto answer = []() -> Node* {
        for (const char* words : {"Yes", "Give up"}) {
            const auto buttons = OnScreen::nodesShowing(words);
            if (!buttons.empty()) return buttons.front();
        }
        return nullptr;
    };
    if (!BattleManager::getInstance()->getCurrentState().isState(Battle::StateId::PartyDead)) return false;
    // A finger that is already down carries on even if its button has gone, so that the tap is
    // completed.
    if (!answering.isDown() && !answer()) return false;
    answering.tap(answer);
    return true;
}

// ---- What happened ----

void BattleRun::writeState() {
    if (!states.is_open()) return;
    BattleManager* battle = BattleManager::getInstance();
    PartyNode* party = PartyNode::ofBattle();
    // A line reads frame, id, name, party HP, then index:HP for each enemy of the current floor.
    // Without a party the HP is 0; without an area or a floor the line ends there.
    states << frame << ' ' << battle->getCurrentState().getStateId() << ' ' << battle->getCurrentStateName()
           << ' ' << (party ? party->getCurrentHp() : 0);
    Battle::AreaNode* area = Battle::BattleNode::getInstance()->getAreaNode();
    if (Battle::FloorNode* floor = area ? area->getCurrentFloor() : nullptr) {
        for (Battle::EnemyNode* enemy : floor->getEnemies()) {
            states << ' ' << enemy->getIndex() << ':' << enemy->getHp();
        }
    }
    states << std::endl;  // who watches, or ends the program, sees all of them
}

void BattleRun::writeResult(const Battle::Model& battle) {
    if (wishes.resultFile.empty()) return;
    std::ofstream file(wishes.resultFile, std::ios::trunc);
    file << battle.ConvToJsonStr() << '\n';
    // Closing writes out what is still buffered, so the check after it catches a failed opening
    // and a full disk alike.
    file.close();
    if (!file) std::fprintf(stderr, "%s: can't be written\n", wishes.resultFile.c_str());
}

void BattleRun::tellOutcome(const Battle::Model& battle) const {
    const bool isWon = battle.GetValue<int>("result") == Battle::Cleared;
    const Battle::Model* statistic = partOf(&battle, "StatisticModel");
    std::printf("%s after %d turns, %lld of %lld HP left\n", isWon ? "won" : "lost",
                statistic ? statistic->GetValue<int>("total_turn") : 0, partyHp, mostPartyHp);
}

// For a battle that hasn't ended: notes where it stands and what it waits for, saves the models as
// they are and exits with OutOfFrames.
void BattleRun::finish() {
    if (isOver) return;
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return end(OutOfFrames);
    std::string last = std::to_string(frame) + ' ' + std::to_string(battle->getCurrentState().getStateId()) +
                       ' ' + battle->getCurrentStateName() + " waits for " + whatIsAwaited();
    if (states.is_open()) states << last << std::endl;
    std::fprintf(stderr, "%s\n", last.c_str());
    writeResult(*battle->getRootModel());
    end(OutOfFrames);
}

// The order counts: each answer holds only if the earlier questions were answered no. finish has
// made sure that there is a BattleManager.
std::string BattleRun::whatIsAwaited() const {
    BattleManager* battle = BattleManager::getInstance();
    if (!hasBegun) return "its files";
    if (battle->isTransitionLocked()) return "an animation or a window that holds it";
    if (battle->isNextStateRequested()) return "its next frame";
    if (!battle->getCurrentState().isState(Battle::StateId::PlayerInput)) return "somebody who ends it";
    return BoardFinger::waitingBoard() ? "the player's tap" : "the board to come to rest";
}
