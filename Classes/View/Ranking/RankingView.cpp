#include "Classes/View/Ranking/RankingView.h"

#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/Keeper/Ranking/RankingTableKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Area/ListStart.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Ranking/RankingTableView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::Component::UINodeButton;
using State = RankingAreaModel::State;

namespace {

std::string text(const std::string& key) {
    return Quorvane::Localized::textOf("RankingView", key);
}

// The store that takes what rankings bring.
ItemStoreModel* findRankingItemStore() {
    for (ItemStoreModel* store : My::stores()) {
        if (store->getType() != ItemStoreModel::Type::Items) continue;
        for (const ItemStoreProductModel* product : store->getProducts()) {
            if (product->getCurrency() != ItemStoreProductModel::Currency::Items) continue;
            const ItemModel* price = ItemModel::createFromId(product->getCurrencyId(), false);
            if (price && price->getCode() == "point_ranking") return store;
        }
    }
    return nullptr;
}

}  // namespace

bool RankingView::init(AreaListKeeper* given) {
    if (!ViewBase::init()) return false;
    const auto open = RankingAreaModel::getAvailableAreas();
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Ranking_Top.ccbi");
    if (open.empty() || !layout) return false;
    addChild(layout);
    keeper = given;
    area = open.front();
    keeper->getBattleInformationModel()->setArea(area);
    const int state = area->getState();
    const bool runs = state == State::Preview || state == State::Open;
    layout->setShown("Usagi", !runs);
    layout->setShown("Frame", runs);
    layout->setText("message", state == State::Calculating ? area->getMessageForCalculating()
                               : state == State::Result    ? area->getMessageForResult()
                                                           : "");
    layout->setPicture("banner", ImageStore::getImage(area->getBanner()));
    layout->setText("information", area->getDescription());
    showPeriod();
    showMark();
    addButtons();
    return true;
}

void RankingView::showPeriod() {
    constexpr const char* kUnits[] = {"SECONDS", "MINUTES", "HOURS", "DAYS", "MONTHS"};
    const bool isAhead = area->getState() == State::Preview;
    const std::string until = isAhead ? "START" : "END";
    const Quorvane::DateTime date = isAhead ? area->getStart() : area->getEnd();
    layout->setText(
        "header", Formatter::toDay(date, "RankingView", "EVENT_PERIOD_") + text("EVENT_PERIOD_TIL_" + until));
    const Quorvane::TimeSpan left = date.getTimeSpan();
    if (left.value < 0) {
        layout->setText("term_header", "");
        return layout->setText("term", text("EVENT_OVER"));
    }
    layout->setText("term_header", text("EVENT_TIL_" + until));
    layout->setText("term",
                    text("EVENT_REMAIN") + std::to_string(left.value) +
                        text(std::string("EVENT_REMAIN_") + kUnits[static_cast<std::size_t>(left.unit)]));
}

void RankingView::showMark() {
    const PlayerModel* player = My::player();
    const StageEvaluationModel* mark =
        player->getRankingInGroup() > 0
            ? StageEvaluationModel::create(area->getAreaId(), player->getRankingBestScore())
            : nullptr;
    layout->setShown("Eva_None", !mark);
    for (const char* grade : {"C", "B", "A", "AA", "AAA", "S", "SS", "SSS"})
        layout->setShown(std::string("Eva_") + grade, mark && mark->getEvaluation() == grade);
}

void RankingView::addButtons() {
    const bool isRankShort = My::player()->getRank() < area->getNeedRank();
    layout->setShown("challenge", !isRankShort);
    layout->setShown("challenge_off", isRankShort);
    layout->setShown("challenge_disable", !area->isAvailable());
    layout->setText("need_rank", Quorvane::Number::format(area->getNeedRank(), text("ERROR_RANK_SHORTAGE")));
    auto later = [this](std::function<void()> act) {
        return [this, act] { whenQuestsAreThere(this, engine::whileAlive(this, act)); };
    };
    layout->whenTapped("challenge", later([this] { tapChallenge(); }));
    layout->whenTapped("reward", later([this] {
                           std::string page = QuestKeeper::getRewardUrl(area->getAreaId());
                           if (page.empty())
                               page = Quorvane::Number::format(area->getAreaId(),
                                                               Quorvane::BuildSettings::rankingRewardPage);
                           Quorvane::BrowserWrapper::showWebView(page);
                       }));
    layout->whenTapped("ranking", later([this] {
                           RankingTableKeeper* table = RankingTableKeeper::create();
                           table->setBattleInformationModel(keeper->getBattleInformationModel());
                           DefaultTransition::pushTo(RankingTableView::create(table), true);
                       }));
    layout->whenTapped("item_shop", later([] {
                           if (ItemStoreModel* open = findRankingItemStore())
                               DefaultTransition::pushTo(ItemStoreView::create(open), true);
                       }));
    auto* shop = layout->GetUIComponent<UINodeButton>("item_shop");
    if (!shop || findRankingItemStore()) return;
    shop->SetEnabled(false);
    for (Node* part : shop->getChildren()) part->setColor({166, 166, 166});
}

UnlockContentsModel::Function RankingView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Ranking;
}

void RankingView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "RANKING_QUESTS", text("CAPTION")}.show();
}

// After a battle its result lies over this screen at first.
void RankingView::nodeActivated(bool returned) {
    if (returned) return;
    if (const int code = keeper->canSelect(area)) showFailure(code);
}

void RankingView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    popInTiles(this, layout,
               {"Usagi", "Frame", "challenge", "challenge_off", "item_shop", "reward", "ranking"}, 0, done);
}

// ---- To the stages ----

void RankingView::tapChallenge() {
    if (area->isAvailable()) return challenge(keeper->getBattleInformationModel());
    const char* key = area->getState() == State::Preview ? "RANKING_PREVIEW" : "RANKING_RESULT";
    TutorialDialogLayer::showDialog(text(key), nullptr, {0, 0, 0, 0});
}

void RankingView::challenge(BattleInformationModel* battle, const char* section) {
    constexpr double kLastMinutes = 60;
    const auto* ranking = dynamic_cast<EventAreaModel*>(battle->getArea());
    if (!ranking) return;
    auto open = [kept = RefPtr<BattleInformationModel>(battle),
                 hasPicture = !ranking->getImageFilename().empty()] {
        StageListKeeper* stages = StageListKeeper::create(kept);
        if (hasPicture)
            DefaultTransition::pushTo(EventStageListView::create(stages), true);
        else
            DefaultTransition::pushTo(StageListView::create(stages), true);
    };
    if (ranking->getEnd().getTimeSpanIn(Quorvane::TimeUnits::Minutes) >= kLastMinutes) return open();
    const std::string warning = Quorvane::Localized::textOf(section, "WARNING_TIMEOUT");
    DialogLayer::showOKDialog(ranking->getEnd().toDisplayString(warning), [open](auto*, auto) { open(); });
}
