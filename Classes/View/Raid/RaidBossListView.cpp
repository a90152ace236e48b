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
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using State = RaidModel::State;

namespace {

constexpr const char* kTexts = "RaidBossListView";

}  // namespace

bool RaidBossListView::init(RaidBossListKeeper* given, TabType first) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    area = keeper->getBattleInformationModel()->getArea();
    tabType = shownTab = first;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_BossList.ccbi");
    researchLayer = CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_BossResearchBtn.ccbi");
    usagiLayer = CCBManager::getInstance()->readFile<UILayer>("View/RaidQuest_Usagi_2.ccbi");
    if (!layout || !researchLayer || !usagiLayer) return false;
    addChild(layout);
    researchLayer->whenTapped("research", engine::whileAlive(this, [this] { startSendSequence(); }));
    layout->whenTapped("tab_closedToActiveButton", [this] { changeTab(TAB_ACTIVE); });
    layout->whenTapped("tab_activeToClosedButton", [this] { changeTab(TAB_CLOSED); });
    supplies.boosterIndicator.setUILayer(layout->GetChildLayer("booster"));
    supplies.ticketIndicator.setUILayer(layout->GetChildLayer("ticket"));

    keepOffEdges(layout, {"top"}, {});
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    const Size room = fitBetweenMargins(place);
    table = ResponsiveTableView::create(this, room, nullptr, 0, 0);
    table->setDelegate(this);
    placeList(place, table);
    usagiLayer->setPosition(Vec2(room) * 0.5f);
    fitPrompt(place->getContentSize().height);
    usagiLayer->whenTapped("button_encounter",
                           [this] { openRaidEncounters(keeper->getBattleInformationModel()); });
    place->addChild(usagiLayer);
    hideZozorOdozgDialog();
    showTab();
    return true;
}

// In a low window the words shrink less than the rest.
void RaidBossListView::fitPrompt(float height) {
    constexpr float kMostGrowth = 1.3f;
    const Node* dialog = usagiLayer->GetUIComponent("usagi_dialog");
    const float own = dialog ? dialog->getContentSize().height : 0;
    if (own <= height) return;
    usagiLayer->setScale(height / own);
    if (auto* words = usagiLayer->getOptionalComponent<engine::Label>("NaviText"))
        words->setSystemFontSize(words->getSystemFontSize() * std::min(own / height, kMostGrowth));
}

UnlockContentsModel::Function RaidBossListView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::Raid;
}

void RaidBossListView::onEnter() {
    ViewBase::onEnter();
    // The way to the encounters has left their quest there.
    keeper->getBattleInformationModel()->setArea(area);
    Bars{Footer::Quest, "RAID_BOSS_LIST", Quorvane::Localized::textOf(kTexts, "CAPTION")}.show();
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(researchLayer);
}

void RaidBossListView::onExit() {
    if (CaptionBar* bar = CaptionBar::getInstance()) bar->setCustomView(nullptr);
    ViewBase::onExit();
}

void RaidBossListView::transitEnter(Node*, Node*, engine::Action* done) {
    setScale(1);
    popInTiles(this, layout, {"header", "tab"}, 0, done);
    startSendSequence();
}

// ---- The lists ----

void RaidBossListView::startSendSequence() {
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

void RaidBossListView::changeTab(TabType next) {
    if (next == tabType || loading) return;
    tabType = next;
    showTab();
    hideZozorOdozgDialog();
    ResponsiveTableViewTransitions::transitOut(table, engine::whileAlive(this, [this] { updateView(); }));
}

void RaidBossListView::showTab() {
    const bool isActive = tabType == TAB_ACTIVE;
    layout->setShown("tab_active", isActive);
    layout->setShown("tab_closed", !isActive);
    researchLayer->setVisible(isActive);
    Footer* footer = isRunning() ? Footer::getInstance() : nullptr;
    if (footer) footer->setTips(isActive ? "RAID_BOSS_LIST" : "RAID_BOSS_RESULT");
}

void RaidBossListView::updateView() {
    shownTab = tabType;
    shown = tabType == TAB_ACTIVE ? keeper->getActiveBossList() : keeper->getClosedBossList();
    table->reloadData();
    table->setGLContentOffset(Vec2());
    ResponsiveTableViewTransitions::transit(table, nullptr);
    const bool isLost =
        shownTab == TAB_ACTIVE && shown.empty() && !EventAreaModel::getAvailableRaidEncounterAreas().empty();
    isLost ? showZozorOdozgDialog() : hideZozorOdozgDialog();
}

void RaidBossListView::hideZozorOdozgDialog() {
    usagiLayer->setVisible(false);
}

void RaidBossListView::showZozorOdozgDialog() {
    constexpr float kSeconds = 0.08f;
    usagiLayer->setVisible(true);
    Node* dialog = usagiLayer->GetUIComponent("usagi_dialog");
    if (!dialog) return;
    dialog->setScale(0.5f);
    dialog->runAction(engine::ScaleTo::create(kSeconds, 1));
}

engine::TableViewCell* RaidBossListView::tableCellAtIndex(engine::TableView* of, long index) {
    return shownTab == TAB_ACTIVE ? createBossCell(of, index) : createFinishBossCell(of, index);
}

engine::TableViewCell* RaidBossListView::createBossCell(engine::TableView* of, long index) {
    const RaidModel& boss = *shown[static_cast<std::size_t>(index)];
    const ListRow made = listRow(of, index, "View/RaidQuest_Boss_ListItem.ccbi");
    made.root->setEnabled(true);
    showRaidBoss(made.content, boss, kTexts);
    made.content->setShown("bg_mine", boss.isMy());
    made.content->setShown("bg_friend", !boss.isMy());
    showRaidChallenge(made.content, boss, kTexts);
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

engine::TableViewCell* RaidBossListView::createFinishBossCell(engine::TableView* of, long index) {
    RaidModel* boss = shown[static_cast<std::size_t>(index)];
    const ListRow made = listRow(of, index, "View/RaidQuest_Bossfinish_ListItem.ccbi");
    made.root->setEnabled(false);
    UILayer* row = made.content;
    showRaidBoss(row, *boss, kTexts);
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
    return made.cell;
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
    if (isFirstCollection) startSendSequence();
}
