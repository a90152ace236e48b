#include "Classes/View/Raid/RaidRewardListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using Quorvane::String;

bool RaidRewardListView::init(RaidBossListKeeper* given) {
    constexpr float kAbove = 20;
    if (!ViewBase::init()) return false;
    auto* layout =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kAbove, 0);
    table->setDelegate(this);
    placeList(place, table);
    keeper = given;
    keeper->setDelegate(this);
    loading = LoadingLayer::hold(this);
    keeper->rewardList();
    return true;
}

void RaidRewardListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "RAID_REWARD_LIST", Quorvane::Localized::textOf("RaidRewardListView", "CAPTION")}
        .show();
    table->updateAllUsedCells();
}

std::vector<RaidRewardListView::Reward*> RaidRewardListView::sorted(const Vector<Reward*>& rewards,
                                                                    long long points) {
    std::vector<Reward*> order(rewards.begin(), rewards.end());
    std::stable_sort(order.begin(), order.end(), [points](const Reward* a, const Reward* b) {
        return std::make_pair(points >= a->points, a->points) <
               std::make_pair(points >= b->points, b->points);
    });
    return order;
}

void RaidRewardListView::successRewardList() {
    loading = nullptr;
    const auto order = sorted(keeper->getRewards(), My::player()->getRaidPoints());
    rewards.assign(order.begin(), order.end());
    table->reloadData();
    table->setGLContentOffset(Vec2());
}

void RaidRewardListView::failRewardList(int code) {
    giveUp(loading, code);
}

engine::TableViewCell* RaidRewardListView::tableCellAtIndex(engine::TableView* of, long index) {
    const long long points = My::player()->getRaidPoints();
    const ListRow made = listRow(
        of, index, index == 0 ? "View/LockQuest_usagi.ccbi" : "View/RaidQuest_PointReward_Progress.ccbi");
    made.root->setEnabled(false);
    UILayer* row = made.content;
    if (index == 0) {
        row->setShown("lock_quest", false);
        row->setShown("raid_points", true);
        row->setText("raid_points_label", String::format(Number::separate(points), "%s pts"));
        return made.cell;
    }
    const Reward& reward = *rewards[static_cast<std::size_t>(index) - 1];
    const bool isReached = points >= reward.points;
    row->playTimeline(isReached ? "AlreadyReward" : "Wait");
    const double share = isReached ? 1 : static_cast<double>(points) / reward.points;
    if (Node* mask = row->GetUIComponent("progress_mask")) mask->setScaleX(static_cast<float>(1 - share));
    auto* thumbnail = row->GetUIComponent<Thumbnail>("thumbnail");
    showLargeReward(*reward.giftItem, row->GetUIComponent<engine::Sprite>("icon"), thumbnail);
    if (UnitModel* unit = reward.giftItem->getUnit()) {
        thumbnail->setTarget(nullptr, [unit = RefPtr<UnitModel>(unit)](auto*) {
            DefaultTransition::pushTo(UnitDetailView::create(unit), true);
        });
    }
    row->setText("description", String::format(Number::separate(reward.points), "%s pts"));
    row->setText("title", Formatter::getGiftTitleFrom(reward.giftItem));
    row->setText("remain", String::format(Number::separate(std::max(0LL, reward.points - points)),
                                          Quorvane::Localized::textOf("RaidRewardListView", "POINT_REMAIN")));
    return made.cell;
}
