// How a battle ends: defeat, escape, giving up and victory. All roads lead to finishBattleExit.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Dialog/SettingLayer.h"
#include "Classes/Battle/View/Dialog/TipsDialogLayer.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Party/BattleHeaderLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleMusic.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

using Quorvane::Localized;
using Quorvane::Internal::DeviceWrapper;

namespace Battle {
namespace {

// Leads a battle from its outcome to the way out. Giving up asks one or two questions, then locks
// the state machine and leaves directly; defeat, escape and victory move through begin and update
// methods that ask the battle manager for the next state. The outcome is kept as "result" in the
// root model, where finishBattleExit reads it to choose between sending raid damage and returning
// to the main scene. Dialogs carry kWindowTag so that removeWindows can find them, and their
// callbacks hold the scene weakly because a dialog may outlive it.
enum QuestType { Lock = 5, LockEvent = 6, Raid = 8 };
constexpr float kVibrationSeconds = 0.4f;
constexpr int kLogButtonZ = 1210;

struct Hint {
    // Without a place the strings stay empty and the character 0. Callers take an empty text to
    // mean that there is no hint.
    explicit Hint(const NodeBase* place) {
        if (!place) return;
        const Model* model = place->GetModel();
        text = model->GetValue<std::string>("hint");
        title = model->GetValue<std::string>("hint_title");
        image = model->GetValue<std::string>("hint_image");
        character = model->GetValue<int>("hint_character_id");
    }
    std::string text, title, image;
    int character = 0;
};

AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

// May be null, so callers test it before use.
FloorNode* currentFloor() {
    return area() ? area()->getCurrentFloor() : nullptr;
}

void removeWindowsOf(Node* parent) {
    if (!parent) return;
    // Works on a copy of the list, because removing a child changes the parent's own list during
    // the loop.
    engine::Vector<Node*> children = parent->getChildren();
    for (Node* child : children) {
        if (child->getTag() != BattleSceneBase::kWindowTag) continue;
        // A settings window closes through its own remove(), other tagged children are simply
        // detached.
        auto* settings = dynamic_cast<SettingLayer*>(child);
        settings ? settings->remove() : child->removeFromParent();
    }
}

}  // namespace

// ---- Questions over the battle: on its own scene, for the last one may still be there ----

DialogLayer* BattleSceneBase::tell(const std::string& text, std::function<void()> closed) {
    // The callback runs when the dialog is answered, or at once if no dialog could be made, so a
    // flow waiting on it is not left hanging. It may be null, and so may the returned dialog.
    auto* dialog = DialogLayer::showOKDialog(
        text,
        [self = engine::WeakPtr<BattleSceneBase>(this), closed](auto*, auto) {
            if (self.get() && closed) closed();
        },
        getParent());
    if (dialog) {
        dialog->setTag(kWindowTag);
    } else if (closed) {
        closed();
    }
    return dialog;
}

void BattleSceneBase::ask(const std::string& text, std::function<void(bool)> answered) {
    auto* dialog = DialogLayer::showYesNoDialog(
        text,
        [self = engine::WeakPtr<BattleSceneBase>(this), answered](auto*, auto button) {
            if (self.get()) answered(button == DialogLayer::Yes);
        },
        getParent());
    // A question that cannot be shown counts as a no, so nothing is confirmed without the player.
    // Unlike the callback of tell, this one must not be empty.
    if (!dialog) return answered(false);
    dialog->setBackgroundColor(kWindowVeil);
    dialog->setTag(kWindowTag);
}

void BattleSceneBase::showNotRoomChangeDialog() {
    tell(Localized::textOf("BattleScene", "NOT_ROOM_CHANGE"), nullptr);
}

void BattleSceneBase::removeWindows() {
    endSuspension();  // nobody answers any more
    removeWindowsOf(this);
    // Dialogs from tell and ask hang on the scene's parent, not on the scene itself, so searching
    // this node alone would miss them.
    removeWindowsOf(engine::Director::getInstance()->getRunningScene());
    skillDialog = nullptr;
}

// ---- Giving up ----

void BattleSceneBase::askToGiveUp(const char* question, std::function<void()> confirmed) {
    // The suspension lasts as long as the question. Either answer lifts it, and so does a dialog
    // that fails to open, since ask then answers no. It is lifted before confirmed runs, so a
    // second question can request its own.
    requestSuspension();
    ask(Localized::textOf("BattleScene", question), [this, confirmed](bool yes) {
        endSuspension();
        if (yes) confirmed();
    });
}

void BattleSceneBase::onTapGiveupButton(Ref*) {
    askToGiveUp("CONFIRM_GIVEUP", [this] { onGiveupConfirmed(); });
}

void BattleSceneBase::onGiveupConfirmed() {
    auto giveUp = [this] {
        TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::GiveupConfirmed, this);
    };
    std::string question = whatGivingUpCosts();
    // The event goes out at once when there is no further cost, otherwise only after a second yes.
    // The local string need only live through this call, because the text is looked up before
    // askToGiveUp returns.
    question.empty() ? giveUp() : askToGiveUp(question.c_str(), giveUp);
}

// The second question's key, "" where giving up costs nothing more.
std::string BattleSceneBase::whatGivingUpCosts() const {
    if (!area()) return "";
    const Model* battle = battleManager->getRootModel();
    int areaId = area()->GetModel()->GetValue<int>("area_id");
    int stageId = area()->GetModel()->GetValue<int>("stage_id");
    AreaModel* quest = AreaModel::create(areaId);
    StageModel* stage = StageModel::create(areaId, stageId, quest);
    int type = area()->getQuestType();
    bool isLocked = type == Lock || type == LockEvent;
    bool isLimited = stage && stage->getLimitCount() > 0;
    // Role 1 makes a guest only in a cooperative battle; alone, the role is ignored.
    bool isGuest = BattleNode::getInstance()->isCooperative() && battle->GetValue<int>("role") == 1;

    if (!isLocked && type != Raid && !isLimited) return "";
    // Tested before the quest type, so the host of a raid gets this question even if the quest is
    // also locked or limited.
    if (BattleNode::getInstance()->getRaidHostId() == My::player()->getId())
        return "CONFIRM_GIVEUP_RAID_HOST";
    if (isLocked) {
        bool isFree = stage && My::player()->getCountOfFreeUnlockable() > 0 && stage->isFreeUnlockable();
        const ItemModel* key = stage ? stage->getPriorUnlockCost() : nullptr;
        // With no stage or no key item this is false, and the question is still asked. With a key
        // item whose count is 2 it is asked too; with a count of 0 it is dropped.
        bool isKeyGone = key && key->getCount() <= 0;
        return isGuest || isFree || isKeyGone ? "" : "CONFIRM_GIVEUP_LOCK_QUEST";
    }
    // Only raids and limited quests get this far. A raid without a limit stops here, while one
    // with a limit count of 3 goes on to the limit rule below.
    if (!isLimited) return "CONFIRM_GIVEUP_RAID_GUEST";
    return isGuest || !quest || !quest->isConsumedLimitCountOnCrack() ? "" : "CONFIRM_GIVEUP_LIMIT_QUEST";
}

void BattleSceneBase::giveupBattle(Ref*) {
    battleManager->LockStateTransition();  // for good
    LoadingLayer::showLoading();
    // Scores are settled as failed before finishBattleExit leaves the battle. Only in a raid is
    // the turn result decided as well.
    for (StatisticNode* statistics : BattleNode::getInstance()->GetChildren<StatisticNode>()) {
        statistics->calcFailedScore();
        if (area() && area()->getQuestType() == Raid) statistics->decideTurnResult();
    }
    AutoPlayModel::resetAutomaticallyLoop();
    setResult(GivenUp);
    finishBattleExit();
}

// ---- Defeat ----

void BattleSceneBase::beginGameoverState() {
    closeMessageLogWindow();
    disableLogButton();
}

// The log can be read beside a hint.
void BattleSceneBase::liftLogButton() {
    if (!logButtonLayer) return;
    // Holds the layer while it has no parent. Without this reference, detaching it could destroy
    // it before it is added again.
    RefPtr<Node> keep = logButtonLayer;
    Node* former = logButtonLayer->getParent();
    logButtonLayer->removeFromParentAndCleanup(false);
    // A second call finds the layer inside the wrapper made by the first. That wrapper goes too,
    // so that empty ones do not pile up.
    if (former != this) former->removeFromParent();
    if (auto* button = getLogButton()) button->setFixedPriority(kLogButtonPriority);
    auto* above = engine::Layer::create();
    above->setContentSize(getContentSize());
    above->addChild(logButtonLayer);
    addChild(above, kLogButtonZ);
}

void BattleSceneBase::beginGameoverTipsState() {
    liftLogButton();
    if (!autoLoop || !AutoPlayModel::getGameOverStop()) return showGameoverTipsState();
    tell(Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_STOPPED"), [this] {
        // The loop is reset before the tips are shown, because showGameoverTipsState reads the
        // loop state to decide what to open.
        AutoPlayModel::resetAutomaticallyLoop();
        showGameoverTipsState();
    });
    if (AutoPlayModel::getVibration()) DeviceWrapper::vibrate(kVibrationSeconds);
}

void BattleSceneBase::showGameoverTipsState() {
    Hint hint(currentFloor());
    bool isLooping = AutoPlayModel::getAutomaticallyLoop();
    // With a total of 5, a count of 5 is the last run and a count of 4 is not.
    bool isLastRun = isLooping && AutoPlayModel::getLoopCount() >= AutoPlayModel::getLoopTotalCount();
    // Safe to call from both the tips and the loop notice: it asks for the next state only while
    // the battle still waits in GameoverTips and nobody has asked yet.
    auto goOn = [self = engine::WeakPtr<BattleSceneBase>(this)] {
        if (!self.get()) return;
        BattleManager& battle = *self->battleManager;  // two dialogs may ask
        bool isWaiting = battle.getCurrentState().isState(StateId::GameoverTips);
        if (isWaiting && !battle.isNextStateRequested()) battle.goToNextState();
    };
    // A floor with a title or image but no text counts as having no hint, so those are dropped too
    // and cannot turn up in the dialog of a running loop.
    if (hint.text.empty()) hint = Hint(nullptr);
    TipsDialogLayer* tips = nullptr;
    if (!hint.text.empty() || isLooping) {
        tips = TipsDialogLayer::showDialog(hint.text, hint.title, hint.image, hint.character, goOn, false,
                                           autoLoop, true);
    }
    if (tips) {
        tips->setScale(0.9f);
        tips->setTag(kWindowTag);
        tips->setFixedPriority(-100);
        // Without an image the dialog is moved down by 22% of the window height, which is -220 at
        // a height of 1000.
        if (hint.image.empty())
            tips->setPositionY(-0.22f * engine::Director::getInstance()->getWinSize().height);
    } else if (!isLastRun) {
        goOn();
    }
    // beginGameoverState disabled the button; it comes back only when there is a hint to read
    // beside it.
    if (!hint.text.empty()) {
        liftLogButton();
        enableLogButton();
    }
    if (!isLastRun) return;
    AutoPlayModel::resetAutomaticallyLoop();
    // If a hint is on show, closing the notice does nothing and the tips decide when to go on.
    // Otherwise closing the notice goes on as well.
    auto* notice = tell(Localized::textOf("BattleResultSummaryView", "AUTOPLAY_LOOP_FINISH"),
                        hint.text.empty() || !tips ? std::function<void()>(goOn) : nullptr);
    if (notice) notice->setFixedPriority(-140);
    if (AutoPlayModel::getVibration()) DeviceWrapper::vibrate(kVibrationSeconds);
}

void BattleSceneBase::playBattleBgm() {
    FloorNode* floor = currentFloor();
    // On a boss floor the floor layer restarts the music. If that layer is not there, nothing is
    // played; the area's music does not step in.
    if (floor && floor->isBossFloor()) {
        if (FloorLayer* shown = battleLayer->getAreaLayer()->getFloorLayer()) {
            shown->onContinuePlayBossBattleBgm();
        }
    } else if (area()) {
        BattleMusic::play(area()->getBgm());
    }
}

// ---- The enemies escape ----

void BattleSceneBase::beginEnemyEscapedState() {
    setResult(EnemiesEscaped);
    headerLayer->updateRaidTurnLabel();
}

void BattleSceneBase::updateEnemyEscapedState(float) {
    FloorLayer* floor = battleLayer ? battleLayer->getAreaLayer()->getFloorLayer() : nullptr;
    // Waits until the floor reports all its layers hidden. Without a floor layer there is nothing
    // to wait for. As this is an update method, the check below keeps it from asking for the next
    // state twice.
    if (floor && !floor->isAllHiddenLayer()) return;
    if (!battleManager->isNextStateRequested()) battleManager->goToNextState();
}

void BattleSceneBase::beginTryAgainState() {
    animationLayer->startAnimation(AnimationLayer::TRY_AGAIN);
}

void BattleSceneBase::updateTryAgainState(float) {
    if (animationLayer->isRunning(AnimationLayer::TRY_AGAIN) || battleManager->isNextStateRequested()) return;
    battleManager->goToNextState();
}

// ---- The end ----

void BattleSceneBase::setResult(int result) {
    // Stored in the root model, which moveToMain hands on to BattleMediator, so the outcome
    // travels with it.
    battleManager->getRootModel()->SetValue("result", result);
}

int BattleSceneBase::getResult() const {
    return battleManager->getRootModel()->GetValue<int>("result");
}

void BattleSceneBase::resetTransformations() {
    PartyNode* party = PartyNode::ofBattle();
    if (!party) return;
    for (UnitNode* unit : party->getUnitList()) {
        auto forms = unit->GetChildren<TransformStatusNode>();
        // Resets only the first transformation of each unit, and units without one are passed
        // over.
        if (!forms.empty()) forms.front()->reset();
    }
}

void BattleSceneBase::beginBattleEndState() {
    removeWindows();
    resetTransformations();
    // A raid sends its damage here, any other battle its result.
    if (raidKeeper) {
        battleManager->LockStateTransition();  // until the answer to the last damage
        beginSendRaidDamageState();
    } else {
        BattleMediator::beginSendResult(battleManager->getRootModel());
    }
}

void BattleSceneBase::beginBattleExit() {
    AutoPlayLayer* autoPlay = AutoPlayLayer::getInstance();
    bool isCleared = getResult() == Cleared;
    // Only for a victory on auto play outside a loop, and only if the setting was turned on, as it
    // defaults to false.
    if (isCleared && autoPlay->isAuto() && !AutoPlayModel::getAutomaticallyLoop() &&
        engine::SettingsStore::getBool("AUTO_VIBRATION", false)) {
        DeviceWrapper::vibrate(kVibrationSeconds);
    }
    autoPlay->battleEnd();
    autoPlay->updateAutomaticallyLoop();
    AutoPlayModel::increaseLoopCount();
    engine::Director::getInstance()->getScheduler()->setTimeScale(1);

    // Victory takes its hint from the area, whereas defeat takes it from the current floor.
    Hint hint(area());
    if (isCleared && !hint.text.empty()) {
        auto closed = [self = engine::WeakPtr<BattleSceneBase>(this)] {
            if (self.get()) self->finishBattleExit();
        };
        auto* tips = TipsDialogLayer::showDialog(hint.text, hint.title, hint.image, hint.character, closed,
                                                 true, autoLoop, false);
        // From here on, closing the tips is what calls finishBattleExit. If the dialog could not
        // be made, the code falls through and leaves at once.
        if (tips) return tips->setTag(kWindowTag);
    }
    finishBattleExit();
}

void BattleSceneBase::finishBattleExit() {
    // Needed here as well, because giveupBattle arrives without passing through
    // beginBattleEndState.
    resetTransformations();
    int result = getResult();
    // A cleared raid is not in this list and goes straight to moveToMain, since
    // beginBattleEndState has already started its sending.
    if (raidKeeper && (result == GameOver || result == GivenUp || result == EnemiesEscaped)) {
        beginSendRaidDamageState();
    } else {
        moveToMain();
    }
}

void BattleSceneBase::moveToMain() {
    // Set again because giving up gets here without beginBattleExit, and the scheduler is shared,
    // so a changed speed would carry over into the next scene.
    engine::Director::getInstance()->getScheduler()->setTimeScale(1);
    BattleMediator::gotoMain(battleManager->getRootModel(), nullptr, autoLoop);
}

void BattleSceneBase::leaveOpen(std::function<void()> next) {
    // For ways out that skip moveToMain: normal speed is restored before the caller's step runs.
    // That step must not be empty.
    engine::Director::getInstance()->getScheduler()->setTimeScale(1);
    next();
}

}  // namespace Battle
