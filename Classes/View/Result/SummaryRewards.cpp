#include "Classes/View/Result/GainedItem.h"
#include "Classes/View/Result/SummaryDialogs.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using engine::whileAlive;

namespace {

constexpr std::size_t kInALine = 7;
constexpr float kStep = 88, kFirst = 45, kFromTheTop = 60, kScale = 0.8f;
constexpr float kLineScroll = 110;

GiftItemModel* rewardOf(GiftType type, int quantity) {
    GiftItemModel* reward = GiftItemModel::create();
    reward->setType(type)->setQuantity(quantity);
    return reward;
}

}  // namespace

void BattleResultSummaryView::makeScrollView() {
    Node* place =
        resultLayer->GetUIComponent(suggestedEventArea ? "scrollViewAnchor_02" : "scrollViewAnchor");
    scrollContainer = Node::create();
    scrollContainer->setContentSize(place->getContentSize());
    scrollView = Quorvane::ScrollView::create(place->getContentSize(), scrollContainer);
    scrollView->setDirection(engine::ScrollDirection::vertical);
    scrollBar = Quorvane::ScrollBar::create(scrollView);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    scrollBar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    place->addChild(scrollBar);
}

void BattleResultSummaryView::makeRewards() {
    for (UnitModel* unit : resultKeeper->getGainedUnits()) {
        GiftItemModel* reward = rewardOf(GiftType::Unit, 1);
        reward->setUnit(unit);
        addReward(reward, GainedItem::Drop);
    }
    for (ItemModel* item : resultKeeper->getGainedItems()) {
        GiftItemModel* reward = rewardOf(GiftType::Item, static_cast<int>(item->getCount()));
        reward->setItem(item);
        addReward(reward, GainedItem::Drop);
    }
    for (WeaponModel* weapon : resultKeeper->getGainedWeaponModels()) {
        GiftItemModel* reward = rewardOf(GiftType::Accessor, 1);
        reward->setWeapon(weapon);
        addReward(reward, GainedItem::Drop);
    }
    addBonuses();
    constexpr float kLineHeight = 130;
    placeRewards(kLineHeight);
}

void BattleResultSummaryView::addReward(GiftItemModel* reward, int source, int playerIndex) {
    auto* item = GainedItem::create(reward, static_cast<GainedItem::Source>(source), playerIndex);
    if (!item) return;
    scrollContainer->addChild(item->getNode());
    gainedItems.pushBack(item);
}

void BattleResultSummaryView::addBonuses() {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    const struct {
        const BattleInformationModel::Gifts& rewards;
        GainedItem::Source source;
    } own[] = {
        {battle->clearBonuses, GainedItem::Clear},
        {battle->noContinueBonuses, GainedItem::NoContinue},
        {battle->questCommonBonuses, GainedItem::Limited},
        {battle->twoMemberBonuses, GainedItem::Duo},
        {battle->threeMemberBonuses, GainedItem::Trio},
        {battle->fullMemberBonuses, GainedItem::Quartette},
    };
    for (const auto& kind : own) {
        for (GiftItemModel* reward : kind.rewards) addReward(reward, kind.source);
    }
    const struct {
        const BattleInformationModel::GiftByPlayer& rewards;
        GainedItem::Source source;
    } byPlayer[] = {
        {battle->bugBonuses, GainedItem::Bug},
        {battle->bugBonusUpdates, GainedItem::Bug},
        {battle->potentialBugBonuses, GainedItem::PotentialBug},
        {battle->potentialBugBonusUpdates, GainedItem::PotentialBug},
    };
    int index = 0;
    for (CoopPlayerModel* player : battle->coopPlayers) {
        for (const auto& kind : byPlayer) {
            auto found = kind.rewards.find(player->getPlayerId());
            if (found != kind.rewards.end()) addReward(found->second, kind.source, index);
        }
        for (auto* earned : battle->unitFormationBonuses) {
            if (earned->playerId == player->getPlayerId())
                addReward(earned->gift, GainedItem::Formation, index);
        }
        ++index;
        if (battle->getPlayMode() == BattleInformationModel::PlayMode::Solo) break;
    }
}

void BattleResultSummaryView::placeRewards(float lineHeight) {
    const std::size_t lines = (gainedItems.size() + kInALine - 1) / kInALine;
    const float height = static_cast<float>(lines) * lineHeight;
    for (std::size_t i = 0; i < gainedItems.size(); ++i) {
        Node* node = gainedItems[i]->getNode();
        node->setScale(kScale);
        node->setPosition(kFirst + kStep * static_cast<float>(i % kInALine),
                          height - kFromTheTop - lineHeight * static_cast<float>(i / kInALine));
    }
    scrollView->setContentSize(Size(scrollContainer->getContentSize().width, height));
    scrollView->setGLContentOffset(Vec2());
    scrollBar->resetPosition();
    // The card is as high as it has to be.
    constexpr float kEdges = 40;
    Node* card = resultLayer->GetUIComponent("line_reward");
    const Size size = card->getContentSize();
    if (!suggestedEventArea) card->setContentSize(Size(size.width, std::min(size.height, height + kEdges)));
    for (const char* name : {"txt_reward", "line_reward"}) resultLayer->setShown(name, !gainedItems.empty());
}

// ---- The eggs appear ----

void BattleResultSummaryView::startShowEggCcbi() {
    if (gainedItems.empty()) return steps.next();
    if (eggStartIndex == gainedItems.size()) return;  // the last ones are on their way
    if (eggStartIndex == 0) scrollView->setGLContentOffset(Vec2());
    const int step = steps.getStep();
    gainedItems[eggStartIndex++]->show(whileAlive(this, [this, step] {
        if (steps.getStep() != step || ++eggDoneCount < gainedItems.size()) return;
        eggStartIndex = eggDoneCount = 0;
        steps.next();
    }));
}

void BattleResultSummaryView::showAllEggs() {
    for (GainedItem* item : gainedItems) item->finishShow();
    eggStartIndex = eggDoneCount = 0;
    steps.next();
}

// ---- They open ----

void BattleResultSummaryView::startEggOpenCcbi() {
    if (eggStartIndex == gainedItems.size()) return steps.next();
    RefPtr<GainedItem> item = gainedItems[eggStartIndex];
    scrollView->setGLContentOffset(Vec2(0, kLineScroll * static_cast<float>(eggStartIndex / kInALine)));
    if (item->hasEgg() && item->isFirstOne()) {
        // Nobody is introduced while others still open.
        if (eggDoneCount < eggStartIndex) return;
        steps.hold();
        // A link may lead away while it opens.
        return item->open(whileAlive(this, [this, item] {
            Quorvane::HierarchicalScene::whenStill(this, [this, item] { introduce(item); });
        }));
    }
    ++eggStartIndex;
    if (!item->hasEgg()) {
        ++eggDoneCount;
        return;
    }
    item->open(whileAlive(this, [this] {
        if (eggDoneCount < eggStartIndex) ++eggDoneCount;  // else a tap has counted it
    }));
}

// Who was never there before gets a screen, and a weapon a dialog. The next egg waits for the way back.
void BattleResultSummaryView::introduce(GainedItem* first) {
    constexpr float kShownByItself = 0.6f;
    first->setCaptured();
    Quorvane::AudioManager::getInstance()->playEffect("sse_033");
    UnitModel* unit = first->getReward()->getUnit();
    if (!unit) {
        WeaponNewGetDialog::show(first->getReward()->getWeapon(), whileAlive(this, [this] { introduced(); }),
                                 this, autoPlay);
        return;
    }
    auto* screen = UnitDetailView::createForAcquire(unit, nullptr);
    // A lesson or the footer would lead on from there, and the rest of the result would never be seen.
    if (screen) screen->setEnhanceEnabled(false);
    const auto leave = [screen] {
        const auto back = [screen](float) {
            Quorvane::HierarchicalScene::whenStill(screen, [] { DefaultTransition::popToPrevious(true); });
        };
        screen->scheduleOnce(back, kShownByItself, "leave");
    };
    isUnitShown =
        DefaultTransition::pushTo(screen, true, autoPlay ? DefaultTransition::Completion(leave) : nullptr);
    if (!isUnitShown) introduced();
}

void BattleResultSummaryView::introduced() {
    if (eggStartIndex == gainedItems.size() || eggStartIndex != eggDoneCount) return;
    eggDoneCount = ++eggStartIndex;
    steps.goOn();
}

// A tap: all are open at once but for those whom the player doesn't know yet.
void BattleResultSummaryView::openUntilFirstOne() {
    if (steps.isHeld()) return;  // somebody is being introduced
    while (eggStartIndex < gainedItems.size() && !gainedItems[eggStartIndex]->isFirstOne()) ++eggStartIndex;
    for (std::size_t i = 0; i < eggStartIndex; ++i) gainedItems[i]->finishOpen();
    eggDoneCount = eggStartIndex;
    if (eggStartIndex == gainedItems.size()) steps.next();
}
