// The way into the fever and back. While it lasts the scene's board is the fever's, and the normal one waits.
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TotalWarBattleLogic.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/Battle/View/Fever/FeverFXLayer.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Log.h"

#include <limits>

using Drelm::Framework::UI::UILayer;
using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;
using Quorvane::Internal::DeviceWrapper;

namespace Battle {
namespace {

constexpr float kFooterHeight = 70;
constexpr int kFeverBoardZ = 100, kBannerZ = 1199;

// Saving and restoring the seed must both use this one generator, or the normal board wouldn't go
// on from where it stopped.
RandomGenerator* boardChance() {
    return RandomGenerator::getInstance(RandomKey::Board);
}

}  // namespace

// ---- In ----

void BattleSceneBase::onTapFeverButton(Ref*) {
    if (!battleManager->getCurrentState().isRunning(StateId::PlayerInput)) return;
    // A tap is ignored once a change of state has been asked for, so the switch can't start on top
    // of another one.
    if (battleManager->isNextStateRequested() || footerLayer->isTurnLockFever()) return;
    if (PartyNode* party = PartyNode::ofBattle()) party->prepareFever();
    setFeverFXLayer();
    startChangeToFeverPuzzleLayer();
    closeSkillDialog();
    closeMessageLogWindow();
    puzzleLayer->endCrackPreview();
    battleManager->PostMessage(new Message(MessageType::FeverSwitching));
    battleManager->goToNextState();
}

void BattleSceneBase::setFeverFXLayer() {
    feverFXLayer = FeverFXLayer::create();
    feverFXLayer->setPositionX((getContentSize().width - feverFXLayer->getContentSize().width) / 2);
    // The highest possible order puts the effects in front of the scene's other children.
    // endFeverEndState removes the layer again.
    addChild(feverFXLayer, std::numeric_limits<int>::max());
}

void BattleSceneBase::startChangeToFeverPuzzleLayer() {
    StatusConditionManager::getInstance()->onStartFever();
    // The boards are exchanged in the callback, so code after this call must not take puzzleLayer
    // for the fever's board yet.
    drainBoard([this] { onChangeToFeverPuzzleLayer(); });
}

void BattleSceneBase::onChangeToFeverPuzzleLayer() {
    // savedPuzzleLayer also marks that the exchange has happened. A second pass would save the
    // fever's board as the normal one and lose the real one.
    if (savedPuzzleLayer) return;
    puzzleLayer->setVisible(false);
    puzzleLayer->setPause(true);
    // Serial and seed are taken before the fever's board is created, so that what the fever uses
    // up can be undone in endFeverEndState.
    savedBlockSerial = BlockManager::serial;
    savedRandomSeed = boardChance()->getRandomSeed();
    savedPuzzleLayer = puzzleLayer;
    if (PuzzleLayer* board = createFeverBoard()) {
        puzzleLayer = board;
        // Taps stay off until onFeverModeStart, when the fever's state begins.
        puzzleLayer->setTouchEnabled(false);
        puzzleLayer->setPosition((getContentSize().width - puzzleLayer->getContentSize().width) / 2,
                                 DeviceWrapper::getMarginBottom() + kFooterHeight);
        addChild(puzzleLayer, kFeverBoardZ);
    } else {
        engine::log(engine::LogPriority::error, "battle", "There is no board for the fever: it ends at once");
        // Here puzzleLayer still is the normal board. The call puts the saved values back and
        // clears savedPuzzleLayer, which endFeverSwitching then reads as a failed start.
        endFeverEndState();
    }
    endFeverSwitching();
}

// A skill may still hold the battle in the player's input: the switching state hasn't begun then.
void BattleSceneBase::endFeverSwitching() {
    if (battleManager->getCurrentState().isState(StateId::PlayerInput)) {
        // Asks again through an action with no delay, for as long as the state is still the
        // player's input.
        runAction(Sequence::create(DelayTime::create(0), CallFunc::create([this] { endFeverSwitching(); })));
        return;
    }
    // With no saved board the fever has already been undone, so the battle is sent back to the
    // player's input before it moves on.
    if (!savedPuzzleLayer) battleManager->PostMessage(new Message(MessageType::ToPlayerInput));
    battleManager->goToNextState();
}

PuzzleLayer* BattleSceneBase::createFeverBoard() {
    return FeverPuzzleLayer::createForBattle(TotalWarBattleLogic::drawFeverChangeUnitId());
}

void BattleSceneBase::onFeverModeStart() {
    closeSkillDialog();
    // Temporary, so the stored BATTLE_SPEED keeps the player's choice for restoreBattleSpeed.
    setBattleSpeed(true, 1);
    puzzleLayer->setTouchMode(engine::TouchMode::oneByOne);
    puzzleLayer->setTouchEnabled(true);
    uncoverBoard();
}

// ---- Out ----

void BattleSceneBase::endFeverEndState() {
    // Runs at the end of the fever and also when no board could be made; without a saved board
    // there is nothing to undo.
    if (!savedPuzzleLayer) return;
    // A cooperative battle or an unfinished tutorial doesn't get the stored speed back here.
    if (!BattleNode::getInstance()->isCooperative() && My::player()->isTutorialCompleted()) {
        restoreBattleSpeed();
    }
    // The two are the same when the fever's board was never made; removing it then would throw
    // away the normal board.
    if (puzzleLayer != savedPuzzleLayer) {
        puzzleLayer->setTouchEnabled(false);
        puzzleLayer->setPause(true);
        puzzleLayer->removeFromParent();
    }
    if (feverFXLayer) feverFXLayer->removeFromParent();
    feverFXLayer = nullptr;

    // Seed, board and serial are back before refillBoard runs, so the new blocks carry on the
    // normal board's sequence and not the fever's.
    boardChance()->initialize(savedRandomSeed);
    // Clearing the saved pointer also lets the next fever pass the check in
    // onChangeToFeverPuzzleLayer.
    puzzleLayer = std::exchange(savedPuzzleLayer, nullptr);
    BlockManager::serial = savedBlockSerial;
    refillBoard();
}

void BattleSceneBase::showFeverActiveLayer() {
    auto* banner = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBBBG_0101_FeverModeActive.ccbi");
    if (!banner) return;
    banner->setPosition(getContentSize().width / 2, battleLayer->getPositionY());
    // The scene keeps no pointer to the banner, so it has to remove itself when its animation is
    // complete.
    banner->setRemoveByComplete(true);
    addChild(banner, kBannerZ);
}

}  // namespace Battle
