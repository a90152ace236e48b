#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Quest/HelperListKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/EnergyRecovery.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Friend/SpecialHelpers.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::Localized;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

void goHome() {
    DefaultTransition::transitTo(TransitViews::MyPage, true, true, true);
}

}  // namespace

// May the same stage be played once more? Says why not; `again` runs once the player has energy for it.
//
// Stand-in: keys, limits and rented helpers aren't asked about beforehand; the server refuses what can't be.
bool BattleResultSummaryView::checkRestart(const std::function<void()>& again) {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    RefPtr<StageModel> stage =
        StageModel::create(battle->getArea()->getAreaId(), battle->getStage()->getStageId(), nullptr);
    RefPtr<AreaModel> area = AreaModel::create(battle->getArea()->getAreaId());
    if (!stage || !area || !area->isAvailable() || !stage->isAvailable() ||
        stage->getCompletableTimes() == QuestCompletableTimes::Once) {
        DialogLayer::showOKDialog(Localized::textOf("BattleResultSummaryView", "QUEST_CLOSED"),
                                  [](auto*, auto) { goHome(); });
        return false;
    }
    if (stage->getLimitCount() > 0 && stage->getPlayCount() >= stage->getLimitCount()) {
        DialogLayer::showOKDialog(
            Quorvane::String::format(stage->getResetTime(),
                                     Localized::textOf("TeamPickerView", "ERROR_CHALLENGE_LIMIT")),
            nullptr);
        return false;
    }
    if (static_cast<int>(My::folder().size()) > My::player()->getFolderSize()) {
        constexpr int kFolderFull = 2003;
        showFailure(kFolderFull);
        return false;
    }
    if (stage->getCost() <= My::player()->getEnergy()) return true;
    showEnergyRecovery(stage, engine::whileAlive(this, [this, again] {
                           if (checkRestart(again)) again();
                       }));
    return false;
}

// The same party and the same helper.
void BattleResultSummaryView::goRestart() {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    const auto place = static_cast<std::size_t>(battle->getTeamSeq());
    if (place >= My::teams().size()) return changeParty();
    loading = LoadingLayer::hold(this);
    TeamModel* team = My::teams()[place];
    teamPickerKeeper->select(team);
    My::player()->setCurrentTeamSeq(team->getSeq());
    teamPickerKeeper->setHelper(helperForRetry());
    battle->setHelper(teamPickerKeeper->getHelper());
    BattleMediator::stashBattleData(battle);
    teamPickerKeeper->requestSoloStart();
}

FriendModel* BattleResultSummaryView::helperForRetry() const {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    if (battle->getArea()->isThreeMembers()) return nullptr;
    if (FriendModel* lent = helperOf(*battle->getStage())) return lent;
    const UnitColor color = battle->getSelectedColorForHelper();
    if (resultKeeper->getHelpers().empty()) return ownHelper(color);
    return resultKeeper->getHelpers().front()->selectColorForHelper(color);
}

// To where the helper, or at least the team, is chosen.
void BattleResultSummaryView::changeParty() {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    const int quest = battle->getArea()->getAreaId(), stage = battle->getStage()->getStageId();
    battle->setArea(AreaModel::create(quest));
    battle->setStage(StageModel::create(quest, stage, nullptr));
    battle->setPlayMode(PlayMode::Solo);
    FriendModel* lent = helperOf(*battle->getStage());
    const bool isOwn = battle->getArea()->getHelperType() == AreaModel::HelperType::Own;
    Node* next = nullptr;
    if (battle->getArea()->isThreeMembers() || isOwn || lent) {
        battle->setHelper(lent ? lent : isOwn ? ownHelper() : nullptr);
        next = TeamPickerView::create(TeamPickerKeeper::create(battle));
    } else {
        next = HelperListView::create(
            engine::pooled(RefPtr<HelperListKeeper>::adopt(new HelperListKeeper(battle))));
    }
    DefaultTransition::replaceTo(next, true, false, false);
}

// ---- The server's answer ----

// Now the enemies are known: a battle that is cut off from here on can go on later.
void BattleResultSummaryView::successPrepare() {
    BattleMediator::stashBattleData(resultKeeper->getBattleInformationModel());
}

void BattleResultSummaryView::approvedBattle() {
    if (!BattleMediator::gotoBattle(resultKeeper->getBattleInformationModel())) loading = nullptr;
}

void BattleResultSummaryView::battleAborted(int code) {
    loading = nullptr;
    BattleMediator::deleteStashedData();
    showFailure(code);
}

void BattleResultSummaryView::successGoBattleDirect() {
    if (!BattleMediator::gotoBattle(teamPickerKeeper->getBattleInformationModel())) loading = nullptr;
}

void BattleResultSummaryView::failGoBattleDirect(int code) {
    loading = nullptr;
    showFailure(code);
}
