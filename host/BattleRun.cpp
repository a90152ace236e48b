#include "host/BattleRun.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/BattleFile.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/debug/SkillCheck.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"

#include <cstdio>
#include <cstring>

using Battle::BattleManager;
using Battle::PartyNode;

namespace {

constexpr unsigned long kTapFrames = 3;      // from the finger's landing to its lifting
constexpr unsigned long kRestFrames = 30;    // until a tap that did nothing is tried again
constexpr unsigned long kLoadFrames = 3700;  // loading gives up before

void dropHints(Battle::Model& model) {
    for (const char* type : {"AreaModel", "FloorModel"}) {
        if (std::strcmp(model.GetType(), type) == 0) model.SetValue("hint", std::string());
    }
    for (Battle::Model* child : model.children()) dropHints(*child);
}

}  // namespace

BattleRun::BattleRun(Wishes wishes) : wishes(std::move(wishes)) {}

BattleRun::~BattleRun() = default;

bool BattleRun::load() {
    std::string problem;
    model = readBattleFile(wishes.battleFile, problem);
    if (!model) {
        std::fprintf(stderr, "%s\n", problem.c_str());
        exitCode = Unusable;
        return false;
    }
    if (!wishes.seed.empty()) model->SetValue("random_seed", wishes.seed);
    if (wishes.tapAtRest) {  // nobody is there to say whether a beaten party goes on, or to read hints
        model->SetValue("force_gameover", 1);
        dropHints(*model);
    }
    if (!wishes.statesFile.empty()) {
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
    const auto left = [this](const Battle::Model& battle) {
        writeResult(battle);
        end(Ended);
    };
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

void BattleRun::listenTo(BattleManager& battle) {
    hasBegun = false;
    framesOfLoading = 0;
    writeState();
    battle.stateBegins = [this] {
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
        if (wishes.maxFrames && ++framesOfLoading > kLoadFrames) finish();
        return;
    }
    if (wishes.maxFrames && frame >= wishes.maxFrames) return finish();
    ++frame;
    if (wishes.tapAtRest && !layStoryAside() && !closeNotice()) playTap();
}

// ---- What happened ----

void BattleRun::writeState() {
    if (!states.is_open()) return;
    BattleManager* battle = BattleManager::getInstance();
    PartyNode* party = PartyNode::ofBattle();
    states << frame << ' ' << battle->getCurrentState().getStateId() << ' ' << battle->getCurrentStateName()
           << ' ' << (party ? party->getCurrentHp() : 0);
    Battle::AreaNode* area = Battle::BattleNode::getInstance()->getAreaNode();
    if (Battle::FloorNode* floor = area ? area->getCurrentFloor() : nullptr) {
        for (Battle::EnemyNode* enemy : floor->getEnemies()) {
            states << ' ' << enemy->getIndex() << ':' << enemy->getHp();
        }
    }
    states << '\n';
}

void BattleRun::writeResult(const Battle::Model& battle) {
    if (wishes.resultFile.empty()) return;
    std::ofstream file(wishes.resultFile, std::ios::trunc);
    file << battle.ConvToJsonStr() << '\n';
    file.close();
    if (!file) std::fprintf(stderr, "%s: can't be written\n", wishes.resultFile.c_str());
}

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

std::string BattleRun::whatIsAwaited() const {
    BattleManager* battle = BattleManager::getInstance();
    if (!hasBegun) return "its files";
    if (battle->isTransitionLocked()) return "an animation or a window that holds it";
    if (battle->isNextStateRequested()) return "its next frame";
    if (!battle->getCurrentState().isState(Battle::StateId::PlayerInput)) return "somebody who ends it";
    return waitingBoard() ? "the player's tap" : "the board to come to rest";
}

// ---- Playing ----

// That another player has left, say.
bool BattleRun::closeNotice() {
    constexpr int kReadingFrames = 60;
    if (wishes.seat.count == 0 || OnScreen::dialogText().empty()) return false;
    if (frame % kReadingFrames == 0)
        Battle::BattleSceneBase::getInstance()->onKeyReleased(engine::KeyCode::back, nullptr);
    return true;
}

PuzzleLayer* BattleRun::waitingBoard() const {
    BattleManager* battle = BattleManager::getInstance();
    PuzzleLayer* board = PuzzleLayer::getCurrent();
    bool isWaiting = battle->getCurrentState().isRunning(Battle::StateId::PlayerInput) &&
                     !battle->isNextStateRequested() && board && !board->isBurstRunning() &&
                     Battle::BattleSceneBase::getInstance()->isCurrentUnitMine();
    if (!isWaiting) return nullptr;
    BlockManager* panels = board->getBlockManager();
    return panels->getReserveCount() == 0 && panels->isAllBlocksStop() ? board : nullptr;
}

void BattleRun::playTap() {
    if (fingerLifts) {
        if (frame < fingerLifts) return;
        engine::input::touchEnded(0, finger);
        fingerLifts = 0;
        nextTap = frame + kRestFrames;
        return;
    }
    PuzzleLayer* board = frame >= nextTap ? waitingBoard() : nullptr;
    if (!board) return;
    Block* nearest = nullptr;
    auto distance = [this](Block* block) {
        return (block->getPosition() - *wishes.tapAtRest).lengthSquared();
    };
    for (auto& [id, block] : board->getBlockManager()->allBlocks()) {
        bool takesTaps = block->getCurrentState() == Block::BlockState::Idle &&
                         !BlockConditions::Touch::isUnTouchableType(block->getBlockType());
        if (takesTaps && (!nearest || distance(block) < distance(nearest))) nearest = block;
    }
    if (!nearest) return;
    finger = board->convertToWorldSpace(nearest->getPosition());
    engine::input::touchBegan(0, finger);
    fingerLifts = frame + kTapFrames;
}
