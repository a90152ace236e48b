#include "Classes/View/Title/ConfirmResumeBattleView.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleReport.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Keeper/Home/MyPageKeeper.h"
#include "Classes/Keeper/Quest/DirectBattle.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Quorvane::HierarchicalScene;
using Quorvane::Localized;

namespace {

constexpr int kNoSuchBattle = -9000;

// The interrupted battle
Battle::Model* battle() {
    return BattleMediator::getStashedBattleModel();
}

int number(const char* name) {
    return battle()->GetValue<int>(name);
}

int numberOfArea(const char* name) {
    return partOf(battle(), "AreaModel")->GetValue<int>(name);
}

std::string text(const char* key) {
    return Localized::textOf("ConfirmResumeBattleView", key);
}

bool isGuest() {
    return number("mode") != 0 && number("role") == 1;
}

// As the result names them, but for what concerns the player's folder.
engine::ValueVector party() {
    engine::ValueVector members =
        BattleMediator::createBattleInformationModel(*battle())->statistics["party"].asVector();
    for (engine::Value& member : members) {
        engine::ValueMap& unit = member.asMap();
        unit["player_id"] = unit["owner"];
        for (const char* key : {"owner", "folder_unit_no", "skin_id"}) unit.erase(key);
    }
    return members;
}

}  // namespace

bool ConfirmResumeBattleView::init() {
    keeper = BattleResultKeeper::create();
    keeper->setSendResultDelegate(this);
    keeper->setConfirmResumeDelegate(this);
    totalWar = TotalWarBattleResumeKeeper::create();
    totalWar->setDelegate(this);
    return ViewBase::init();
}

void ConfirmResumeBattleView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    HierarchicalScene::whenStill(this, [this] { tryResuming(); });
}

void ConfirmResumeBattleView::tryResuming() {
    if (whenAnswerIsMissing() || whenBackupIsInvalid() || whenBackupIsCheated() || whenTutorial() ||
        whenWon() || whenRaidClosed() || whenMultiGuest())
        return;
    showConfirm(text("CONFIRM_RESUME_BATTLE"));
}

// It should have begun at once, and only the server knows with whom.
bool ConfirmResumeBattleView::whenAnswerIsMissing() {
    if (BattleMediator::hasStashedData() || !DirectBattle::isOpen()) return false;
    DialogLayer::showYesNoDialog(
        text("CONFIRM_RESUME_BATTLE"),
        engine::whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            button == DialogLayer::Yes ? askForMissingAnswer() : goHome();
        }));
    return true;
}

// Newcomers needn't know of it.
bool ConfirmResumeBattleView::whenBackupIsInvalid() {
    if (BattleMediator::isValidStashedData() && BattleMediator::createBattleInformationModel(*battle()))
        return false;
    My::player()->isTutorialCompleted() ? tell("ERROR_LOAD_STASHED_DATA", [this] { goHome(); }) : goHome();
    return true;
}

bool ConfirmResumeBattleView::whenBackupIsCheated() {
    if (number("cheat_check_value") == BattleMediator::getCheckValue()) return false;
    tell("ERROR_CANNOT_RESUME", [this] { goHome(); });
    return true;
}

bool ConfirmResumeBattleView::whenTutorial() {
    using Function = TutorialModel::Function;
    const int lesson = Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_ACCESSOR_QUEST_ID", -1);
    if (TutorialModel::getState(Function::Accessor) == TutorialModel::State::Available &&
        numberOfArea("area_id") == lesson)
        TutorialModel::run(Function::Accessor);
    if (My::player()->isTutorialCompleted()) return false;
    gotoBattle();
    return true;
}

// Its raid may be over by now: what the victory brings is up to the server.
bool ConfirmResumeBattleView::whenWon() {
    if (!isOpenBattleWon()) return false;
    BattleReport::last().forget();  // with its refusals
    gotoBattle();
    return true;
}

bool ConfirmResumeBattleView::whenRaidClosed() {
    const int raid = number("raid_id");
    if (raid == 0) return false;
    const auto open = RaidAreaModel::getAvailableAreas();
    if (!open.empty() && open.front()->getRaidId() == raid) return false;
    tell("CONFIRM_RESUME_BATTLE_RAID_CLOSED", [this] { goHome(); });
    return true;
}

// He can't go on without his host.
bool ConfirmResumeBattleView::whenMultiGuest() {
    if (!isGuest()) return false;
    gotoMain();
    return true;
}

void ConfirmResumeBattleView::showConfirm(const std::string& question) {
    const auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Yes) return gotoBattle();
        const std::string price = whatGivingUpCosts();
        if (price.empty()) return gotoMain();
        const auto confirmed = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            button == DialogLayer::Yes ? gotoMain() : gotoBattle();
        };
        DialogLayer::showYesNoDialog(price, engine::whileAlive(this, confirmed));
    };
    DialogLayer::showYesNoDialog(question, engine::whileAlive(this, answered));
}

// The question about what is lost, besides; "" when nothing is.
std::string ConfirmResumeBattleView::whatGivingUpCosts() const {
    AreaModel* area = AreaModel::create(numberOfArea("area_id"));
    StageModel* stage = StageModel::create(numberOfArea("area_id"), numberOfArea("stage_id"), area);
    const auto type = area ? area->getType() : static_cast<QuestType>(numberOfArea("quest_type"));
    if (!stage) return "";
    if (type == QuestType::Lock || type == QuestType::LockEvent) {
        const ItemModel* key = stage->getPriorUnlockCost();
        const bool isFree = My::player()->getCountOfFreeUnlockable() >= 1 && stage->isFreeUnlockable();
        return isFree || (key && key->getCount() <= 0) ? "" : text("CONFIRM_RESUME_LOCK_QUEST");
    }
    if (stage->getLimitCount() < 1) {
        if (type != QuestType::Raid) return "";
        const bool isHost = number("raid_host_id") == My::player()->getId();
        return text(isHost ? "CONFIRM_RESUME_RAID_HOST" : "CONFIRM_RESUME_RAID_GUEST");
    }
    return area && !area->isConsumedLimitCountOnCrack() ? "" : text("CONFIRM_RESUME_LIMIT_QUEST");
}

// ---- On with it ----

void ConfirmResumeBattleView::gotoBattle() {
    loading = LoadingLayer::hold(this);
    if (number("total_war_id") != 0) return requestTotalWar();
    const Battle::Model* statistic = partOf(battle(), "StatisticModel");
    const bool isLesson = !My::player()->isTutorialCompleted();
    const int continues = isLesson ? 0 : statistic->GetValue<int>("continue_count");
    // Guests pay when they go on alone.
    const int energy =
        number("return_count") < 1 && isGuest() && !isOpenBattleWon() ? number("need_energy") : 0;
    keeper->confirmResumingBattleIsEnabled(numberOfArea("area_id"), numberOfArea("stage_id"), continues,
                                           energy, party());
}

void ConfirmResumeBattleView::askForMissingAnswer() {
    loading = LoadingLayer::hold(this);
    RefPtr<BattleInformationModel> information = BattleInformationModel::create();
    const auto done = [this, information] {
        if (!BattleMediator::gotoBattle(information)) goHome();
    };
    const auto failed = [this](int code) {
        loading = nullptr;
        if (!Quorvane::isAnswerLost(code)) return tell("ERROR_CANNOT_RESUME", [this] { goHome(); });
        showFailure(code, engine::whileAlive(this, [this] { askForMissingAnswer(); }));
    };
    DirectBattle::requestOpen(information, engine::whileAlive(this, done), engine::whileAlive(this, failed));
}

// A newcomer's lesson ends on the battle's own screen, also when it is won. Of a battle that goes on the
// server may know a continue that the backup doesn't.
void ConfirmResumeBattleView::successConfirmResume(int continueCount) {
    if (isOpenBattleWon() && My::player()->isTutorialCompleted()) return report(false);
    const int known = partOf(battle(), "StatisticModel")->GetValue<int>("continue_count");
    battle()->SetValue("result",
                       static_cast<int>(continueCount > known ? Battle::ContinuePaid : Battle::Resumed));
    battle()->SetValue("return_count", number("return_count") + 1);
    if (!BattleMediator::resumeBattle()) tell("ERROR_LOAD_STASHED_DATA", [this] { goHome(); });
}

// Newcomers have nothing to give up: for them whatever the server refuses is over, and only a lost connection
// is tried again. Nobody gives up a victory either. Only `kNoSuchBattle` says that it may be booked; whoever
// gets another refusal twice reports it all the same.
void ConfirmResumeBattleView::failConfirmResume(int code) {
    loading = nullptr;
    const bool isLesson = !My::player()->isTutorialCompleted();
    const bool isRepeated = std::exchange(refusal, code) == code;
    const bool isRefused = !Quorvane::isAnswerLost(code) &&
                           (code == kNoSuchBattle || isLesson || (isOpenBattleWon() && isRepeated));
    if (!isRefused) return showFailure(code, engine::whileAlive(this, [this] { gotoBattle(); }));
    if (isOpenBattleWon()) return report(true);
    tell("ERROR_CANNOT_RESUME", [this, isLesson] { isLesson ? beginAgain() : goHome(); });
}

// A victory. Once the server has booked it, a second report gets the first one's answer, so that the player
// sees what it has brought. A refusal may pass; after the same one again it is over.
void ConfirmResumeBattleView::report(bool isBooked) {
    const auto failed = [this, isBooked](int code) {
        const bool isOver = code == kNoSuchBattle || BattleReport::last().isHopeless();
        if (isOver) return tell("ERROR_CANNOT_RESUME", [this] { goHome(); });
        loading = nullptr;
        showFailure(code, engine::whileAlive(this, [this, isBooked] { report(isBooked); }));
    };
    BattleMediator::reportVictory(BattleMediator::loadStashedBattleModel(), isBooked,
                                  engine::whileAlive(this, failed));
}

// ---- Given up ----

void ConfirmResumeBattleView::gotoMain() {
    loading = LoadingLayer::hold(this);
    battle()->SetValue("result", static_cast<int>(Battle::GivenUp));
    // Only floors that were left behind count.
    for (Battle::Model* floor : partsOf(partOf(battle(), "StatisticModel"), "ScoreModel")) {
        if (floor->GetValue<int>("floor_no") < numberOfArea("current_floor")) continue;
        floor->SetValue("floor_clear_turn", 0);
        for (const char* name :
             {"floor_attack_point", "floor_recover_point", "floor_damage_point", "floor_buff_max_hp"})
            floor->SetValue(name, 0LL);
    }
    if (number("total_war_id") == 0)
        return keeper->sendResult(BattleMediator::createBattleInformationModel(*battle()));
    isTotalWarLeft = true;
    requestTotalWar();
}

// The answer brings the corps that has fought: the game has forgotten it.
void ConfirmResumeBattleView::requestTotalWar() {
    const Battle::Model* statistic = partOf(battle(), "StatisticModel");
    totalWar->requestResume(numberOfArea("area_id"), numberOfArea("stage_id"),
                            statistic->GetValue<int>("continue_count"));
}

void ConfirmResumeBattleView::successResume(int continueCount) {
    if (!isTotalWarLeft) return successConfirmResume(continueCount);
    totalWarReport = TotalWarBattleKeeper::create(BattleMediator::createBattleInformationModel(*battle()));
    totalWarReport->setResultDelegate(this);
    totalWarReport->sendResult(false);
}

void ConfirmResumeBattleView::failResume(int code) {
    isTotalWarLeft ? failResult(code) : failConfirmResume(code);
}

// The damage counts all the same, once: a report whose answer got lost is sent again.
void ConfirmResumeBattleView::failResult(int code) {
    if (!Quorvane::isAnswerLost(code)) return goHome();
    loading = nullptr;
    showFailure(code, engine::whileAlive(this, [this] { gotoMain(); }));
}

void ConfirmResumeBattleView::forgetBattle() {
    loading = nullptr;
    BattleMediator::deleteStashedData();
    DirectBattle::forgetOpen();
}

// From the title a newcomer's lesson goes on.
void ConfirmResumeBattleView::beginAgain() {
    forgetBattle();
    restartTitle();
}

void ConfirmResumeBattleView::goHome() {
    // Home is where a newcomer gets after the first battle.
    if (My::player()->getTutorialProgress() == TutorialStep::FirstBattle) return beginAgain();
    forgetBattle();
    DefaultTransition::replaceTo(MyPageView::create(MyPageKeeper::create()), true, false, false);
}

void ConfirmResumeBattleView::tell(const char* key, std::function<void()> then) {
    loading = nullptr;
    const auto closed = [then = std::move(then)](Quorvane::DialogLayerBase*, DialogLayer::ButtonID) {
        then();
    };
    DialogLayer::showOKDialog(text(key), engine::whileAlive(this, closed));
}
