// A link that arrives on the title waits for the login. An interrupted battle is in its way then: the login
// would offer to go on with it. Not so a victory: the login reports it, and shows what it has brought. A
// login that is under way already asks about the battle itself, and the link follows whatever the answer is.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/Links.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "libs/Quorvane/Text/Localized.h"

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ConfirmResumeBattleView", key);
}

TitleView* currentTitle() {
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    return dynamic_cast<TitleView*>(scene ? scene->getCurrentLayer() : nullptr);
}

void proceed(const std::function<void()>& follow) {
    reserveLink(follow);
    if (TitleView* title = currentTitle()) title->moveToNext();
}

bool isLoginUnderWay() {
    const TitleView* title = currentTitle();
    return title && title->getViewState() != TitleView::ViewStates::TitleReady;
}

// A key that is used up is lost with the battle; a free unlock isn't.
bool isKeyLost(int questId, int stageId) {
    StageModel* stage = StageModel::create(questId, stageId, nullptr);
    if (My::player()->getCountOfFreeUnlockable() > 0 && (!stage || stage->isFreeUnlockable())) return false;
    const ItemModel* key = stage ? stage->getPriorUnlockCost() : nullptr;
    return !key || key->getCount() > 0;
}

// What to ask before the battle is given up for good; "" for nothing.
std::string whatIsLost(const Battle::Model* battle, const Battle::Model* part) {
    const int questId = part->GetValue<int>("area_id");
    AreaModel* area = AreaModel::create(questId);
    switch (area ? area->getType() : static_cast<QuestType>(part->GetValue<int>("quest_type"))) {
        case QuestType::Lock:
        case QuestType::LockEvent:
            return isKeyLost(questId, part->GetValue<int>("stage_id")) ? text("CONFIRM_RESUME_LOCK_QUEST")
                                                                       : "";
        case QuestType::Raid: {
            const bool isHost = battle->GetValue<int>("raid_host_id") == My::player()->getId();
            return text(isHost ? "CONFIRM_RESUME_RAID_HOST" : "CONFIRM_RESUME_RAID_GUEST");
        }
        default:
            return "";
    }
}

// The question goes with the title: another link may begin the login, which then asks itself.
void askThen(const std::string& question, const std::function<void()>& agreed) {
    const auto answered = [agreed](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Yes) agreed();
    };
    DialogLayer::showYesNoDialog(question, answered, currentTitle());
}

}  // namespace

void followAfterLogin(const std::function<void()>& follow) {
    if (!BattleMediator::hasStashedData() || isOpenBattleWon() || isLoginUnderWay()) return proceed(follow);
    auto discard = [follow] {
        BattleMediator::deleteStashedData();
        proceed(follow);
    };
    const Battle::Model* battle =
        BattleMediator::isValidStashedData() ? BattleMediator::getStashedBattleModel() : nullptr;
    const Battle::Model* area = battle ? partOf(battle, "AreaModel") : nullptr;
    if (!area) {
        DialogLayer::showOKDialog(text("LINE_URL_ERROR_LOAD_STASHED_DATA"),
                                  [discard](auto*, auto) { discard(); });
        return;
    }
    // Read now: the battle may be gone by the time of the answer.
    const std::string loss = whatIsLost(battle, area);
    askThen(text("LINE_URL_REMOVE_BACKUP"), [=] { loss.empty() ? discard() : askThen(loss, discard); });
}

void DefaultTransition::transitFromUrlAfterLogin(const std::string& token) {
    followAfterLogin([token] { transitFromUrl(token); });
}

void DefaultTransition::transitFromEventPageAfterLogin(const std::string& keyword) {
    followAfterLogin([keyword] { transitFromEventPage(keyword); });
}
