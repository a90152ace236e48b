#include "Classes/View/Result/BattleRetry.h"

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/Keeper/Ranking/ScoreAttackDetailKeeper.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Dialog/FolderOverlimitDialogLayer.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Ranking/ScoreAttackDetailView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Team/Picker/UnlockQuestion.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;
using Quorvane::Localized;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

std::string text(const char* key) {
    return Localized::textOf("TeamPickerView", key);
}

std::string challengeLimit(const StageModel& stage) {
    return Quorvane::String::format(toPlayersHour(stage.getResetTime()), text("ERROR_CHALLENGE_LIMIT"));
}

void goHome() {
    DefaultTransition::transitTo(TransitViews::MyPage, DefaultTransition::kTab);
}

void tellAndGoHome(const std::string& message) {
    DialogLayer::showOKDialog(message, [](auto*, auto) { goHome(); });
}

void tell(const std::string& message) {
    DialogLayer::showOKDialog(message, nullptr);
}

// `replace`: the screen that makes room takes the place of all others.
void showFolderFull(bool replace) {
    if (auto* dialog = FolderOverlimitDialogLayer::showDialog(nullptr, replace))
        dialog->setCloseButtonVisible(true);
}

}  // namespace

bool BattleRetry::init(Node* owner, BattleResultKeeper* keeper, Screen ofKind) {
    screen = owner;
    result = keeper;
    kind = ofKind;
    if (!result) return true;
    picker = TeamPickerKeeper::create(battle());
    picker->setDelegate(this);
    return true;
}

RefPtr<StageModel> BattleRetry::readStage() const {
    if (!result) return nullptr;
    return StageModel::create(battle()->getArea()->getAreaId(), battle()->getStage()->getStageId(), nullptr);
}

bool BattleRetry::isUsedUp() const {
    const RefPtr<StageModel> stage = readStage();
    return stage && stage->getLimitCount() > 0 && stage->getPlayCount() >= stage->getLimitCount();
}

void BattleRetry::attempt(bool changesParty) {
    if (kind == Screen::Summary && isUsedUp()) return tell(challengeLimit(*readStage()));
    if (!checkRestart(changesParty)) return;
    changesParty ? changeParty() : goRestart();
}

// ---- May it be? Who says no, or asks, has opened a dialog; a yes there goes through all of it again ----

bool BattleRetry::checkRestart(bool changesParty) {
    if (isOpenBattleFirst()) return false;
    const RefPtr<StageModel> stage = readStage();
    const RefPtr<AreaModel> area = stage ? AreaModel::create(stage->getAreaId()) : nullptr;
    if (isClosed(stage, area)) {
        const char* section = kind == Screen::Summary ? "BattleResultSummaryView" : "BattleResultWeaponView";
        tellAndGoHome(Localized::textOf(section, "QUEST_CLOSED"));
        return false;
    }
    if (kind == Screen::Summary && !changesParty && isRentalOver()) return false;
    if (static_cast<int>(My::folder().size()) > My::player()->getFolderSize()) {
        showFolderFull(true);
        return false;
    }
    return !asksForEnergy(stage, changesParty) && !asksForKey(stage, changesParty) &&
           !asksForChallenge(stage, changesParty);
}

bool BattleRetry::isClosed(StageModel* stage, AreaModel* area) {
    return !stage || !area || !stage->isAvailable() || !area->isAvailable() ||
           stage->getCompletableTimes() == QuestCompletableTimes::Once;
}

// The helper was lent for a time, and so many times a day.
bool BattleRetry::isRentalOver() const {
    const FriendModel* helper = result->getHelpers().empty() ? nullptr : result->getHelpers().front();
    if (!helper || helper->getType() != HelperType::Rental) return false;
    const bool isClosed = helper->getRentalEndDate() < Quorvane::DateTime::now(true);
    if (!isClosed && helper->getMaxRentalCount() > helper->getRentalCount()) return false;
    tell(Localized::textOf("BattleResultSummaryView", isClosed ? "RENTAL_CLOSED" : "RENTAL_OVER_LIMIT"));
    return true;
}

bool BattleRetry::asksForEnergy(StageModel* stage, bool changesParty) {
    if (stage->getCost() <= My::player()->getEnergy()) return false;
    showEnergyRecovery(stage, whileAlive(this, [this, changesParty] {
                           // Beside weapons the player taps once more.
                           kind == Screen::Summary ? attempt(changesParty) : void(checkRestart(changesParty));
                       }));
    return true;
}

// Who changes the party is asked by the team picker.
bool BattleRetry::asksForKey(StageModel* stage, bool changesParty) {
    if (!stage->isLocked() || isUnlockConfirmed) return false;
    if (!canUnlock(stage, goHome)) return true;
    if (changesParty) return false;
    askForUnlock(stage, whileAlive(this, [this] {
                     isUnlockConfirmed = true;
                     attempt(false);
                 }));
    return true;
}

bool BattleRetry::asksForChallenge(StageModel* stage, bool changesParty) {
    if (stage->getLimitCount() <= 0 || isLimitConfirmed) return false;
    if (stage->isReachLimit()) {
        tellAndGoHome(challengeLimit(*stage));
        return true;
    }
    if (changesParty) return false;
    const char* key = stage->getArea()->isConsumedLimitCountOnCrack()
                          ? "CONFIRM_CHALLENGE_LIMIT"
                          : "CONFIRM_CHALLENGE_LIMIT_CONSUME_BY_CLEAR";
    const int left = stage->getLimitCount() - stage->getPlayCount();
    DialogLayer::showOKCancelDialog(
        Quorvane::Number::format(left, text(key)),
        whileAlive(this, [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
            if (button != DialogLayer::OK) return;
            isLimitConfirmed = true;
            attempt(false);
        }));
    return true;
}

bool BattleRetry::downloadResourceRequired() {
    if (!Quorvane::MyBase::application()->isResourceUpdateRequired() || !My::player()->isTutorialCompleted())
        return false;
    loading = nullptr;
    DialogLayer::showOKDialog(text("WARNING_UPDATE_RESOURCE_REQUIRED"),
                              [](auto*, auto) { DefaultTransition::popToPrevious(true); });
    return true;
}

// ---- Again ----

void BattleRetry::goRestart() {
    loading = LoadingLayer::hold(screen);
    if (downloadResourceRequired()) return;
    const auto place = static_cast<std::size_t>(battle()->getTeamSeq());
    if (place >= My::teams().size()) return changeParty();
    TeamModel* team = My::teams()[place];
    picker->select(team);
    My::player()->setCurrentTeamSeq(team->getSeq());
    battle()->setHelper(chooseHelper());
    picker->init();  // a stranger's unit bears a number of his own folder, which the player's may have, too
    picker->requestSoloStart();
}

FriendModel* BattleRetry::chooseHelper() const {
    if (battle()->getArea()->isThreeMembers()) return nullptr;
    if (FriendModel* lent = helperOf(*battle()->getStage())) return lent;
    const UnitColor color = battle()->getSelectedColorForHelper();
    if (!result->getHelpers().empty()) return result->getHelpers().front()->selectColorForHelper(color);
    picker->setHelper(ownHelper(color));
    return picker->isHelperInTeam() ? nullptr : picker->getHelper();
}

// To where the helper, or at least the team, is chosen.
void BattleRetry::changeParty() {
    BattleInformationModel* plan = battle();
    const int quest = plan->getArea()->getAreaId(), stage = plan->getStage()->getStageId();
    loading = nullptr;
    plan->setArea(AreaModel::create(quest));
    plan->setStage(StageModel::create(quest, stage, nullptr));
    plan->setPlayMode(PlayMode::Solo);
    FriendModel* lent = helperOf(*plan->getStage());
    const bool isOwn = plan->getArea()->getHelperType() == AreaModel::HelperType::Own;
    Node* next = nullptr;
    if (plan->getStage()->getType() == StageType::ScoreAttack) {
        next = ScoreAttackDetailView::create(ScoreAttackDetailKeeper::create(plan));
    } else if (plan->getArea()->isThreeMembers()) {
        plan->setHelper(nullptr);
        next = TeamPickerView::create(TeamPickerKeeper::create(plan));
    } else if (isOwn || lent) {
        plan->setHelper(lent ? lent : ownHelper(plan->getSelectedColorForHelper()));
        next = TeamPickerView::create(TeamPickerKeeper::create(plan));
    } else {
        next = HelperListView::create(
            engine::pooled(RefPtr<HelperListKeeper>::adopt(new HelperListKeeper(plan))));
    }
    DefaultTransition::replaceTo(next, true, false, false);
}

void BattleRetry::goBattleDirect(StageModel* stage) {
    if (isOpenBattleFirst()) return;
    startDirect(stage);
}

void BattleRetry::startDirect(const RefPtr<StageModel>& stage) {
    directStage = stage;
    loading = LoadingLayer::hold(screen);
    picker->goBattleDirect(stage->getAreaId(), stage->getStageId(), battle()->getArea()->getAreaId(),
                           battle()->getStage()->getStageId());
}

// ---- The server's answer ----

void BattleRetry::approvedBattle() {
    enter(battle());
}

void BattleRetry::successGoBattleDirect() {
    enter(picker->getBattleInformationModel());
}

void BattleRetry::enter(BattleInformationModel* plan) {
    if (!BattleMediator::gotoBattle(plan)) loading = nullptr;
}

void BattleRetry::failGoBattleDirect(int code) {
    loading = nullptr;
    showStartFailure(code, whileAlive(this, [this] { startDirect(directStage); }));
}

void BattleRetry::battleAborted(int code) {
    constexpr int kFolderFull = 2003, kFolderFullToo = 2906, kHelperInTeam = 2004, kKeyMissing = 2914,
                  kGone = 3805;
    loading = nullptr;
    if (picker->isStartOpen())
        return askToStartAgain(whileAlive(this, [this] {
            loading = LoadingLayer::hold(screen);
            picker->requestSoloStart();
        }));
    switch (code) {
        case kFolderFull:
        case kFolderFullToo:
            return showFolderFull(false);
        case kHelperInTeam:
            return tellAndGoHome(text("ERROR_HELPER_ALREADY_IN_TEAM"));
        case kKeyMissing:
            return tellWhatUnlocks(battle()->getStage(), goHome);
        case kGone:  // two screens back
            return showFailure(code, [] {
                DefaultTransition::popToPrevious(false, [] { DefaultTransition::popToPrevious(true); });
            });
        default:
            return showFailure(code, goHome);
    }
}
