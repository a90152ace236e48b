/*
 * Sends the player to the store or to the payment, depending on whether he has at least one
 * polygon, and reports the outcome through the three functions in answers. After a visit to the
 * store or a failed payment, offerContinue runs again with the same helpers and counts anew. The
 * payment goes through a ShopKeeper, which calls back continueSucceeded or continueFailed. Dialogs
 * answer later, so their callbacks first check that the scene still exists.
 */
#include "Classes/Battle/View/Scene/ContinueQuestions.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Shop/BattlePurchaseView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using Quorvane::Localized;

namespace Battle {
namespace {

// Compared as plain numbers with what getQuestType() returns, so the values themselves matter.
enum QuestType { Lock = 5, LockEvent = 6 };

std::string text(const char* key) {
    return Localized::textOf("BattleScene", key);
}

// The callers use the result unchecked, so the battle must have its area node whenever a question
// is asked.
AreaNode* area() {
    return BattleNode::getInstance()->getAreaNode();
}

std::string continuesLeft() {
    int limit = area()->getContinueLimit();
    // A limit of 0 or less adds nothing to the question.
    return limit > 0 ? Quorvane::Number::format(limit, text("CONTINUE_REMAIN")) : "";
}

// Returns the key of a text, not the text itself.
const char* getGiveupQuestion() {
    const Model* place = area()->GetModel();
    int areaId = place->GetValue<int>("area_id"), stageId = place->GetValue<int>("stage_id");
    AreaModel* quest = AreaModel::create(areaId);
    StageModel* stage = StageModel::create(areaId, stageId, quest);
    int type = area()->getQuestType();
    if (type == Lock || type == LockEvent) {
        // Without a stage there is neither a key nor a free unlock, and the question for locked
        // quests is asked.
        const ItemModel* key = stage ? stage->getPriorUnlockCost() : nullptr;
        bool isFree = stage && My::player()->getCountOfFreeUnlockable() >= 1 && stage->isFreeUnlockable();
        // With 2 keys and no free unlock the player gets the question for locked quests; with 0
        // keys, or with a free unlock, he gets the plain one.
        return (key && key->getCount() < 1) || isFree ? "CONFIRM_GIVEUP" : "CONFIRM_CONTINUE_LOCK_QUEST";
    }
    // Both parts must hold: a stage with a limit count of 0 gets the plain question, whatever the
    // area says.
    bool costsOnePlay = stage && stage->getLimitCount() >= 1 && quest && quest->isConsumedLimitCountOnCrack();
    return costsOnePlay ? "CONFIRM_CONTINUE_LIMIT_QUEST" : "CONFIRM_GIVEUP";
}

// An answer may come after the scene has gone.
template <class Answered>
DialogLayer::Callback whileShown(BattleSceneBase& scene, Answered answered) {
    // The answers use the ContinueQuestions object, which is part of the scene. So the weak
    // pointer to the scene stands for both, and an answer that comes too late is dropped.
    return [self = engine::WeakPtr<BattleSceneBase>(&scene), answered](auto*, DialogLayer::ButtonID button) {
        if (self.get()) answered(button);
    };
}

}  // namespace

ContinueQuestions::ContinueQuestions(BattleSceneBase& scene, Answers answers)
    : scene(scene), answers(std::move(answers)) {}

ContinueQuestions::~ContinueQuestions() {
    // The keeper is reference-counted and may outlive this object. Without this it could still
    // report to a delegate that is gone.
    if (shopKeeper) shopKeeper->setDelegate(nullptr);
}

void ContinueQuestions::liftLogButton(bool on) {
    if (auto* button = scene.getLogButton())
        button->setFixedPriority(on ? BattleSceneBase::kLogButtonPriority : 0);
    if (on) scene.enableLogButton();
}

void ContinueQuestions::placeOverBoard(DialogLayer* dialog) {
    constexpr float kBoardHeight = 483, kFooterHeight = 70;
    if (!dialog) return;
    dialog->setBackgroundColor({0, 0, 0, 0});
    float window = engine::Director::getInstance()->getWinSize().height;
    // Moves the dialog from the middle of the window to the middle of the board. In a window 1136
    // high that is 241.5 + 70 - 568 = -256.5, which puts its middle at 311.5.
    dialog->setPositionY(kBoardHeight / 2 + kFooterHeight - window / 2);
}

void ContinueQuestions::placeAheadOverBoard(DialogLayer* dialog) {
    // The log uses -110 after a defeat, a lower number than this.
    constexpr int kPriority = -100;
    placeOverBoard(dialog);
    if (dialog) dialog->setFixedPriority(kPriority);
}

void ContinueQuestions::confirmGiveup() {
    auto answered = whileShown(scene, [this](DialogLayer::ButtonID button) {
        // Anything but Yes counts as a no.
        button == DialogLayer::Yes ? answers.giveUp() : answers.askAgain();
    });
    placeOverBoard(DialogLayer::showYesNoDialog(text(getGiveupQuestion()), answered));
}

void ContinueQuestions::offerContinue(const std::vector<int>& otherPlayers) {
    // Kept for the payment and for each later round of questions.
    helpers = otherPlayers;
    My::player()->getPolygon() < 1 ? confirmPurchase() : confirmContinue();
}

void ContinueQuestions::confirmContinue() {
    // Taken back first thing in the answer, before anything else is opened.
    liftLogButton(true);
    auto answered = whileShown(scene, [this](DialogLayer::ButtonID button) {
        liftLogButton(false);
        button == DialogLayer::Yes ? pay() : answers.askAgain();
    });
    std::string question = Quorvane::Number::format(My::player()->getPolygon(), text("CONFIRM_CONTINUE")) +
                           continuesLeft() + text("LEGAL_NOTICE");
    placeAheadOverBoard(DialogLayer::showYesNoDialog(question, answered));
}

void ContinueQuestions::pay() {
    // A new payment gets its own keeper. The old one is cut off first, so that a late answer of
    // its can't be taken for the new one's.
    if (shopKeeper) shopKeeper->setDelegate(nullptr);
    shopKeeper = ShopKeeper::create();
    shopKeeper->setDelegate(this);
    // Stays until continueSucceeded or continueFailed hides it, so each of them has to do that
    // first.
    LoadingLayer::showLoading();
    const Model* place = area()->GetModel();
    engine::ValueVector others(helpers.begin(), helpers.end());
    shopKeeper->doContinue(place->GetValue<int>("area_id"), place->GetValue<int>("stage_id"),
                           area()->getCurrentFloor()->getIndex(), others);
}

void ContinueQuestions::confirmPurchase() {
    constexpr int kPurchaseZ = 999999;
    liftLogButton(true);
    auto answered = whileShown(scene, [this](DialogLayer::ButtonID button) {
        liftLogButton(false);
        auto* store = button == DialogLayer::Button1
                          ? BattlePurchaseView::create(PurchaseKeeper::create(false), {0, 0, 0, 128})
                          : nullptr;
        // Cancel and a store that couldn't be made end the same way, at the first question.
        if (!store) return answers.askAgain();
        // The player is judged anew when he leaves the store: with a polygon he is asked to pay,
        // without one he is offered the purchase again. The copy keeps the argument apart from the
        // member that offerContinue assigns to.
        store->setOnExitCallback(
            engine::whileAlive(&scene, [this] { offerContinue(std::vector<int>(helpers)); }));
        // The tag keeps the settings from opening while the store is shown.
        scene.addChild(store, kPurchaseZ, BattleSceneBase::kWindowTag);
    });
    placeAheadOverBoard(DialogLayer::showTwoButtonDialog(
        text("CONFIRM_CONTINUE_WITH_PURCHASE") + continuesLeft(), text("CAPTION_PURCHASE"),
        Localized::textOf("DialogLayer", "BUTTON_CANCEL"), answered));
}

void ContinueQuestions::continueSucceeded() {
    LoadingLayer::hideLoading();
    answers.goOn();
}

void ContinueQuestions::continueFailed(int code) {
    LoadingLayer::hideLoading();
    // Once the notice is answered the offer starts over, so a failed payment doesn't end the
    // battle by itself.
    auto* notice = scene.tell(Localized::textOf(code), [this] { offerContinue(std::vector<int>(helpers)); });
    if (notice) notice->setBackgroundColor(BattleSceneBase::kWindowVeil);
}

}  // namespace Battle
