#include "Classes/View/TotalWar/Enemy/TotalWarListView.h"

#include "Classes/Keeper/TotalWar/TotalWarEnemyKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Enemy/TotalWarEnemyView.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"

using Drelm::Framework::UI::UILayer;

namespace {

TotalWarModel* enemyOf(StageModel* stage) {
    auto* place = dynamic_cast<TotalWarStageModel*>(stage);
    return place ? place->getTotalWarModel() : nullptr;
}

bool isTooStrong(long long challengeHp) {
    return challengeHp > My::player()->getTotalWarCorpsMaxHp();
}

// Of a row that isn't in its list yet.
UILayer* contentOf(const engine::TableViewCell* cell) {
    return dynamic_cast<UILayer*>(
        cell->getChildByTag(ResponsiveRootNode::kTag)->getChildByTag(ResponsiveRootNode::kTag));
}

void showLock(UILayer* row, long long challengeHp) {
    constexpr int kLock = 101;
    auto* lock = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_Enemy_LockItem.ccbi");
    if (!lock) return;
    const std::string need = Quorvane::Localized::textOf("TotalWar", "TOTALWAR_LIMIT_HP");
    lock->setText("lblLockMessage", Quorvane::String::format(Quorvane::Number::separate(challengeHp), need));
    lock->setPosition(Vec2(row->getContentSize() / 2));
    row->addChild(lock, 0, kLock);
}

}  // namespace

TotalWarListView* TotalWarListView::create(StageListKeeper* keeper, bool returnFromBattle) {
    auto* view = engine::make<TotalWarListView>(keeper);
    if (!view) return nullptr;
    view->returnFromBattle = returnFromBattle;
    view->area = keeper->getSelectedArea();
    return view;
}

void TotalWarListView::onEnter() {
    constexpr float kPause = 0.2f;
    keeper->getBattleInformationModel()->setArea(area);  // other screens share the choice
    EventStageListView::onEnter();
    if (Footer* footer = Footer::getInstance()) footer->setTips("TOTALWAR_LIST");
    if (!returnFromBattle) scheduleOnce([this](float) { requestList(); }, kPause, "request list");
}

void TotalWarListView::onExit() {
    EventStageListView::onExit();
    if (auto* enemies = dynamic_cast<TotalWarListKeeper*>(keeper.get()))
        enemies->setTotalWarDelegate(nullptr);
    loading = nullptr;
    returnFromBattle = false;
}

// After a battle the list comes to the stage only now that the enemy's screen has gone.
void TotalWarListView::nodeActivated(bool returned) {
    EventStageListView::nodeActivated(returned);
    if (returned && returnFromBattle && rows.empty()) requestList();
}

void TotalWarListView::requestList() {
    auto* enemies = dynamic_cast<TotalWarListKeeper*>(keeper.get());
    if (!enemies) return;
    loading = LoadingLayer::hold(this);
    enemies->setTotalWarDelegate(this);
    enemies->list();
}

// The rows come with the answer alone.
void TotalWarListView::resetContents() {
    shownStageType = StageType::TotalWar;
}

void TotalWarListView::successList() {
    shownStageType = StageType::TotalWar;
    loading = nullptr;
    for (StageModel* stage : keeper->getStages()) {
        const TotalWarModel* enemy = enemyOf(stage);
        const int gift = enemy ? enemy->defeatRewardItemId : 0;
        if (gift <= 0 || giftPictures.count(gift) > 0) continue;
        const ItemModel* item = ItemModel::createFromId(gift, false);
        giftPictures[gift] = item ? ImageStore::getImage(item->getImageFilename()) : "";
    }
    EventStageListView::resetContents();
}

void TotalWarListView::failList(int code) {
    loading = nullptr;
    showFailure(code);
}

// ---- Rows ----

TotalWarModel* TotalWarListView::enemyAt(long index) const {
    const auto row = static_cast<std::size_t>(index);
    return row < rows.size() ? enemyOf(rows[row]) : nullptr;
}

long long TotalWarListView::getChallengeHpCriteria(int index) const {
    const TotalWarModel* enemy = enemyAt(index);
    return enemy ? enemy->challengeHpCriteria : 0;
}

int TotalWarListView::getDefeatGift(int index) const {
    const TotalWarModel* enemy = enemyAt(index);
    return enemy ? enemy->defeatRewardItemId : 0;
}

engine::TableViewCell* TotalWarListView::tableCellAtIndexForNormalCell(engine::TableView* table, long index) {
    engine::TableViewCell* cell = EventStageListView::tableCellAtIndexForNormalCell(table, index);
    UILayer* row = contentOf(cell);
    const int gift = getDefeatGift(static_cast<int>(index));
    row->setPicture("normal", gift > 0 ? "05_quest/bgi_quest_eventStageList_tb.png"
                                       : "05_quest/bgi_quest_eventStageList_t.png");
    row->setShown("first_clear", gift > 0);
    if (gift > 0) {
        row->setShown("fc_get", false);
        if (Node* title = row->getOptionalComponent("fc_title")) title->setVisible(false);
        const std::string& picture = giftPictures[gift];
        if (!picture.empty()) row->setPicture("fc_item", picture);
    }
    const long long challengeHp = getChallengeHpCriteria(static_cast<int>(index));
    if (isTooStrong(challengeHp)) showLock(row, challengeHp);
    const TotalWarModel* enemy = enemyAt(index);
    if (enemy && enemy->discoveryId != 0) {
        row->setShown("statusIcon", true);
        row->setPicture("statusIcon", "20_TotalWar/tw_at.png");
    }
    return cell;
}

void TotalWarListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    auto* stage = dynamic_cast<TotalWarStageModel*>(rows[static_cast<std::size_t>(cell->getIndex())]);
    if (!stage || isTooStrong(getChallengeHpCriteria(static_cast<int>(cell->getIndex())))) return;
    BattleInformationModel* battle = keeper->getBattleInformationModel();
    battle->setStage(stage);
    DefaultTransition::pushTo(TotalWarEnemyView::create(TotalWarEnemyKeeper::create(battle, nullptr), false),
                              true);
}
