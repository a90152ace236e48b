// The party has fallen. The player takes the turn back, pays to go on, or gives up; every "no" leads back to
// the first question.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/BattleResult.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Dialog/ConfirmGameOverLayer.h"
#include "Classes/Battle/View/Scene/SoloBattleScene.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/View/Shop/BattlePurchaseView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"

using Quorvane::Localized;

namespace Battle {
namespace {

enum QuestType { Lock = 5, LockEvent = 6, Ranking = 7, Raid = 8, TotalWar = 15 };
constexpr int kPurchaseZ = 999999, kQuestionPriority = -100;
constexpr float kFallSeconds = 3, kVibrationSeconds = 0.4f;
constexpr float kBoardHeight = 483, kFooterHeight = 70;

std::string text(const char* key) {
    return Localized::textOf("BattleScene", key);
}

AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

std::string continuesLeft() {
    int limit = area()->getContinueLimit();
    return limit > 0 ? Quorvane::Number::format(limit, text("CONTINUE_REMAIN")) : "";
}

// In the middle of the board, which stays in sight.
void placeOverBoard(DialogLayer* dialog) {
    if (!dialog) return;
    dialog->setBackgroundColor({0, 0, 0, 0});
    float window = engine::Director::getInstance()->getWinSize().height;
    dialog->setPositionY(kBoardHeight / 2 + kFooterHeight - window / 2);
}

void placeAheadOverBoard(DialogLayer* dialog) {
    placeOverBoard(dialog);
    if (dialog) dialog->setFixedPriority(kQuestionPriority);
}

// An answer may come after the scene has gone.
template <class Answered>
DialogLayer::Callback whileShown(SoloBattleScene* scene, Answered answered) {
    return [self = engine::WeakPtr<SoloBattleScene>(scene), answered](auto*, DialogLayer::ButtonID button) {
        if (self.get()) answered(button);
    };
}

}  // namespace

void SoloBattleScene::onFailed() {
    removeWindows();
    closeMessageLogWindow();
    disableLogButton();
    runAction(engine::Sequence::create(engine::DelayTime::create(kFallSeconds),
                                       engine::CallFunc::create([this] { openSelectGameOverLayer(); })));
}

void SoloBattleScene::loseBattle() {
    setResult(GameOver);
    battleManager->goToNextState();
}

void SoloBattleScene::liftLogButtonOverQuestion(bool on) {
    if (auto* button = getLogButton()) button->setFixedPriority(on ? kLogButtonPriority : 0);
    if (on) enableLogButton();
}

void SoloBattleScene::openSelectGameOverLayer() {
    bool isRepeating = AutoPlayModel::getAutomaticallyLoop();
    if (AutoPlayLayer::getInstance()->isAuto() && !isRepeating &&
        engine::SettingsStore::getBool("AUTO_VIBRATION", false)) {
        Quorvane::Internal::DeviceWrapper::vibrate(kVibrationSeconds);
    }
    int quest = area()->getQuestType();
    bool isOver = battleManager->getRootModel()->GetValue<int>("force_gameover") != 0;
    if (isRepeating || isOver || quest == Raid || quest == TotalWar) return loseBattle();

    askAfterDefeat(quest != Ranking && area()->getContinueLimit() != 0);
}

void SoloBattleScene::askAfterDefeat(bool canContinue) {
    liftLogButtonOverQuestion(true);
    auto answered = whileShown(this, [this, canContinue](DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1) {
            confirmTurnReset();
        } else if (button == DialogLayer::Button2 && canContinue) {
            openContinueLayer();
        } else {
            confirmGiveup();
        }
    });
    auto* question = canContinue ? ConfirmGameOverLayer::showResetContinueGiveupDialog(answered)
                                 : ConfirmGameOverLayer::showResetGiveupDialog(answered);
    if (!question) return loseBattle();  // nobody can be asked
    placeAheadOverBoard(question);
}

// ---- Taking the turn back ----

void SoloBattleScene::confirmTurnReset() {
    auto answered = whileShown(this, [this](DialogLayer::ButtonID button) {
        auto askAgain = [self = engine::WeakPtr<SoloBattleScene>(this)] {
            if (self.get()) self->openSelectGameOverLayer();
        };
        button == DialogLayer::Yes ? BattleMediator::resetTurn(askAgain) : askAgain();
    });
    placeOverBoard(DialogLayer::showYesNoDialog(text("TURN_RESET_DESCRIPTION"), answered));
}

// ---- Giving up ----

const char* SoloBattleScene::getGiveupQuestion() const {
    const Model* place = area()->GetModel();
    int areaId = place->GetValue<int>("area_id"), stageId = place->GetValue<int>("stage_id");
    AreaModel* quest = AreaModel::create(areaId);
    StageModel* stage = StageModel::create(areaId, stageId, quest);
    int type = area()->getQuestType();
    if (type == Lock || type == LockEvent) {
        const ItemModel* key = stage ? stage->getPriorUnlockCost() : nullptr;
        bool isFree = stage && My::player()->getCountOfFreeUnlockable() >= 1 && stage->isFreeUnlockable();
        return (key && key->getCount() < 1) || isFree ? "CONFIRM_GIVEUP" : "CONFIRM_CONTINUE_LOCK_QUEST";
    }
    bool costsOnePlay = stage && stage->getLimitCount() >= 1 && quest && quest->isConsumedLimitCountOnCrack();
    return costsOnePlay ? "CONFIRM_CONTINUE_LIMIT_QUEST" : "CONFIRM_GIVEUP";
}

void SoloBattleScene::confirmGiveup() {
    auto answered = whileShown(this, [this](DialogLayer::ButtonID button) {
        button == DialogLayer::Yes ? loseBattle() : openSelectGameOverLayer();
    });
    placeOverBoard(DialogLayer::showYesNoDialog(text(getGiveupQuestion()), answered));
}

// ---- Paying to go on ----

void SoloBattleScene::openContinueLayer() {
    if (getResult() == ContinuePaid) {
        setResult(StillRunning);
        continueBattle();
    } else if (My::player()->getPolygon() < 1) {
        confirmPurchase();
    } else {
        confirmContinue();
    }
}

void SoloBattleScene::confirmContinue() {
    liftLogButtonOverQuestion(true);
    auto answered = whileShown(this, [this](DialogLayer::ButtonID button) {
        liftLogButtonOverQuestion(false);
        if (button != DialogLayer::Yes) return openSelectGameOverLayer();
        if (shopKeeper) shopKeeper->setDelegate(nullptr);
        shopKeeper = ShopKeeper::create();
        shopKeeper->setDelegate(this);
        LoadingLayer::showLoading();
        const Model* place = area()->GetModel();
        shopKeeper->doContinue(place->GetValue<int>("area_id"), place->GetValue<int>("stage_id"),
                               area()->getCurrentFloor()->getIndex(), {});
    });
    std::string question = Quorvane::Number::format(My::player()->getPolygon(), text("CONFIRM_CONTINUE")) +
                           continuesLeft() + text("LEGAL_NOTICE");
    placeAheadOverBoard(DialogLayer::showYesNoDialog(question, answered));
}

void SoloBattleScene::confirmPurchase() {
    liftLogButtonOverQuestion(true);
    auto answered = whileShown(this, [this](DialogLayer::ButtonID button) {
        liftLogButtonOverQuestion(false);
        auto* store = button == DialogLayer::Button1
                          ? BattlePurchaseView::create(PurchaseKeeper::create(false), {0, 0, 0, 128})
                          : nullptr;
        if (!store) return openSelectGameOverLayer();
        store->setOnExitCallback([self = engine::WeakPtr<SoloBattleScene>(this)] {
            if (self.get()) self->openContinueLayer();
        });
        addChild(store, kPurchaseZ, kWindowTag);
    });
    placeAheadOverBoard(DialogLayer::showTwoButtonDialog(
        text("CONFIRM_CONTINUE_WITH_PURCHASE") + continuesLeft(), text("CAPTION_PURCHASE"),
        Localized::textOf("DialogLayer", "BUTTON_CANCEL"), answered));
}

void SoloBattleScene::continueSucceeded() {
    continueBattle();
}

void SoloBattleScene::continueBattle() {
    LoadingLayer::hideLoading();
    battleManager->PostMessage(new Message(MessageType::ContinueGranted));
    playBattleBgm();
    battleManager->goToNextState();
}

void SoloBattleScene::continueFailed(int code) {
    LoadingLayer::hideLoading();
    auto* notice = tell(Localized::textOf(code), [this] { openContinueLayer(); });
    if (notice) notice->setBackgroundColor(kWindowVeil);
}

}  // namespace Battle
