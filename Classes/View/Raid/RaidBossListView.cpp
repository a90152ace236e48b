#include "Classes/View/Raid/RaidBossListView.h"

#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Raid/RaidBossCard.h"
#include "Classes/View/Raid/RaidBossView.h"
#include "Classes/View/Raid/RaidCollecting.h"
#include "Classes/View/Raid/RaidWays.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using State = RaidModel::State;

bool RaidBossListView::init(RaidBossListKeeper* given, TabType first) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    area = keeper->getBattleInformationModel()->getArea();
    tab = shownTab = first;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_BossList.ccbi");
    search = CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_BossResearchBtn.ccbi");
    prompt = CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_Usagi_2.ccbi");
    if (!layout || !search || !prompt) return false;
    addChild(layout);
    search->whenTapped("research", engine::whileAlive(this, [this] { load(); }));
    layout->whenTapped("tab_closedToActiveButton", [this] { choose(TAB_ACTIVE); });
    layout->whenTapped("tab_activeToClosedButton", [this] { choose(TAB_CLOSED); });
    supplies.showBoosters(layout->GetChildLayer("booster"));
    supplies.showTickets(layout->GetChildLayer("ticket"));

    Node* place = layout->GetUIComponent("scrollViewAnchor");
    const Size room = fitBetweenMargins(place);
    table = ResponsiveTableView::create(this, room, nullptr, 0, 0);
    table->setDelegate(this);
    placeList(place, table);
    prompt->setPosition(Vec2(room) * 0.5f);
    prompt->whenTapped("button_encounter",
                       [this] { openRaidEncounters(keeper->getBattleInformationModel()); });
    place->addChild(prompt);
    prompt->setVisible(false);
    showTab();
    return true;
}

UnlockContentsModel::Function RaidBossListView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Raid;
}

void RaidBossListView::onEnter() {
    ViewBase::onEnter();
    // The way to the encounters has left their quest there.
    keeper->getBattleInformationModel()->setArea(area);
    Bars{Footer::Quest, "RAID_BOSS_LIST", Quorvane::Localized::textOf("RaidBossListView", "CAPTION")}.show();
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(search);
}

void RaidBossListView::onExit() {
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(nullptr);
    ViewBase::onExit();
}

void RaidBossListView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    popInTiles(this, layout, {"header", "tab"}, 0, done);
    load();
}

// ---- The lists ----

void RaidBossListView::load() {
    if (loading) return;
    loading = LoadingLayer::hold(this);
    keeper->history();
}

void RaidBossListView::successBossList() {
    loading = nullptr;
    updateView();
}

void RaidBossListView::failHistory(int code) {
    giveUp(loading, code);
}

void RaidBossListView::choose(TabType next) {
    if (next == tab || loading) return;
    tab = next;
    showTab();
    prompt->setVisible(false);
    ResponsiveTableViewTransitions::transitOut(table, engine::whileAlive(this, [this] { updateView(); }));
}

void RaidBossListView::showTab() {
    const bool isActive = tab == TAB_ACTIVE;
    layout->setShown("tab_active", isActive);
    layout->setShown("tab_closed", !isActive);
    search->setVisible(isActive);
    Footer* footer = isRunning() ? Footer::getInstance() : nullptr;
    if (footer) footer->setTips(isActive ? "RAID_BOSS_LIST" : "RAID_BOSS_RESULT");
}

void RaidBossListView::updateView() {
    shownTab = tab;
    shown = tab == TAB_ACTIVE ? keeper->getActiveBossList() : keeper->getClosedBossList();
    table->reloadData();
    table->setGLContentOffset(Vec2());
    ResponsiveTableViewTransitions::transit(table, nullptr);
    updatePrompt();
}

void RaidBossListView::updatePrompt() {
    constexpr float kSeconds = 0.08f;
    const bool isNeeded =
        shownTab == TAB_ACTIVE && shown.empty() && !EventAreaModel::getAvailableRaidEncounterAreas().empty();
    prompt->setVisible(isNeeded);
    Node* dialog = isNeeded ? prompt->GetUIComponent("usagi_dialog") : nullptr;
    if (!dialog) return;
    dialog->setScale(0.5f);
    dialog->runAction(engine::ScaleTo::create(kSeconds, 1));
}

engine::TableViewCell* RaidBossListView::tableCellAtIndex(engine::TableView* of, long index) {
    RaidModel* boss = shown[static_cast<std::size_t>(index)];
    const bool isOpen = shownTab == TAB_ACTIVE;
    const ListRow made = listRow(
        of, index, isOpen ? "View/RaidQuest_Boss_ListItem.ccbi" : "View/RaidQuest_Bossfinish_ListItem.ccbi");
    made.root->setEnabled(isOpen);
    showRaidBoss(made.content, *boss);
    if (!isOpen) {
        fillClosed(made.content, boss);
        return made.cell;
    }
    made.content->setShown("bg_mine", boss->isMy());
    made.content->setShown("bg_friend", !boss->isMy());
    showRaidChallenge(made.content, *boss);
    return made.cell;
}

void RaidBossListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    if (shownTab != TAB_ACTIVE) return;
    RaidModel* boss = shown[static_cast<std::size_t>(cell->getIndex())];
    RaidStageModel* stage = RaidStageModel::create(boss->getAreaId(), boss->getStageId());
    if (!stage) return;
    stage->setRaidModel(boss);
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    battle->setArea(area);
    battle->setStage(stage);
    auto* about = engine::pooled(RefPtr<RaidBossKeeper>::adopt(new RaidBossKeeper(battle)));
    DefaultTransition::pushTo(RaidBossView::create(about), true);
}

// ---- What the beaten have left ----

void RaidBossListView::fillClosed(UILayer* row, RaidModel* boss) {
    const State state = boss->getState();
    const bool isCounted = state == State::Defeated || state == State::Escaped;
    row->setShown("grayout", boss->isRewardFetched());
    row->setShown("ico_myself", boss->isMy());
    row->setShown("btn_reward", isCounted);
    row->setShown("view_reward", isCounted && boss->isRewardFetched());
    row->setShown("get_reward", isCounted && !boss->isRewardFetched());
    row->setShown("aggregate_reward", !isCounted);
    row->setShown("stamp_win", state == State::Defeated);
    row->setShown("stamp_lose", state == State::Escaped);
    row->whenTapped("btn_reward", [this, boss = RefPtr<RaidModel>(boss)] { collect(boss); });
}

void RaidBossListView::collect(RaidModel* boss) {
    if (loading) return;
    isFirstCollection = !boss->isRewardFetched();
    const auto* raid = dynamic_cast<RaidAreaModel*>(area.get());
    if (!isFirstCollection && boss->getState() == State::Escaped)
        return showRaidConsolation(raid ? raid->getConsolationLinks() : 0);
    loading = LoadingLayer::hold(this);
    keeper->collect(boss);
}

void RaidBossListView::successCollect() {
    loading = nullptr;
    showRaidRewards(keeper->getCollectModel());
    if (isFirstCollection) load();
}
