#include "Classes/View/Ranking/DefragEventDetailView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Ranking/DefragBonusPage.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/StackedPage.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <algorithm>
#include <set>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Number;

bool DefragEventDetailView::showsRewards = false;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("DefragEventDetailView", key);
}

constexpr const char* kLists[] = {"bonusList", "rewardList"};

}  // namespace

bool DefragEventDetailView::init(DefragEventKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    loading = LoadingLayer::hold(this);
    keeper->inquireRewardList();  // may answer at once
    return true;
}

void DefragEventDetailView::onEnter() {
    ViewBase::onEnter();
    const DefragEventModel* event = keeper->getDefragEventModel();
    const std::string format = text("PERIOD");
    const std::string period =
        Quorvane::String::format(event->getStart().toDisplayString(format),
                                 event->getEnd().toDisplayString(format), text("PERIOD_TITLE"));
    Bars{Footer::Home, period, text("CAPTION")}.show();

    // What a battle's result has explained can be read again.
    const int rank = My::player()->getRank();
    const auto explained = GuidanceModel::createFromDisplayPlace("DefragEventDetailView::Result", rank);
    CaptionBar* caption = CaptionBar::getInstance();
    if (!caption || explained.empty() || !GuidanceDialogLayer::wasShown(*explained[0])) return;
    auto hints = GuidanceModel::createFromDisplayPlace(getViewId(), rank);
    for (GuidanceModel* hint : explained) hints.pushBack(hint);
    caption->setHintButton(hints);
}

void DefragEventDetailView::failRewardList(int code) {
    giveUp(loading, code);
}

Vector<DefragEventReward*> DefragEventDetailView::inOrder(Vector<DefragEventReward*> rewards) {
    engine::sortByKey(rewards, [](const DefragEventReward* reward) {
        return std::make_pair(reward->remainingPoints <= 0, reward->gauge);
    });
    return rewards;
}

void DefragEventDetailView::successRewardList() {
    loading = nullptr;
    rewards = inOrder(keeper->getRewards());
    layout = CCBManager::getInstance()->readFile<UILayer>("View/DefragEvent_Top.ccbi");
    if (!layout) return;
    addChild(layout);
    keepOffEdges(layout, {"pointCellAnchor", "tabAnchor"}, {});
    layout->whenTapped("tab_closedToActiveButton", [this] { choose(false); });
    layout->whenTapped("tab_activeToClosedButton", [this] { choose(true); });
    showBanner();
    showPoints();
    showNextReward();
    choose(showsRewards);
}

// ---- How far the player is ----

void DefragEventDetailView::showBanner() {
    constexpr float kWidth = 330;
    const std::string& file = keeper->getDefragEventModel()->getBannerFileName();
    if (file.empty()) return;
    auto* banner = layout->GetUIComponent<Quorvane::QuorSprite>("banner");
    auto fit = [banner] { banner->setScale(kWidth / std::max(banner->getContentSize().width, 1.0f)); };
    banner->setTexture(ImageStore::getImage(file), engine::whileAlive(banner, fit), false);
}

void DefragEventDetailView::showPoints() {
    layout->setText("defrag_points_label", Number::separate(My::player()->getDefragEventPoints()) + "pt");
}

void DefragEventDetailView::showNextReward() {
    const RefPtr<engine::Sprite> picture = layout->GetUIComponent<engine::Sprite>("expGuage");
    auto* gauge = engine::ProgressTimer::create(picture);
    gauge->setType(engine::ProgressTimer::Type::bar);
    gauge->setBarChangeRate(Vec2(1, 0));
    gauge->setMidpoint(Vec2(0, 0));
    gauge->setPosition(picture->getPosition());
    picture->getParent()->addChild(gauge);
    picture->removeFromParentAndCleanup(false);
    picture->setPosition(Vec2());
    gauge->setPercentage(100);

    const bool isOpen = !rewards.empty() && rewards[0]->remainingPoints > 0;
    for (const char* name : {"next_gauge_label", "next_gauge_point", "special"})
        layout->setShown(name, isOpen);
    if (!isOpen) return;
    const DefragEventReward* next = rewards[0];
    const DefragEventModel* event = keeper->getDefragEventModel();
    const auto from = static_cast<double>(event->getGaugeStartPoint(next->gauge)),
               full = static_cast<double>(event->getGaugeMaxPoint(next->gauge)),
               points = static_cast<double>(My::player()->getDefragEventPoints());
    if (full > from) gauge->setPercentage(static_cast<float>((points - from) / (full - from) * 100));
    layout->setText("next_gauge_label", text("DEFRAG_NEXT_GAUGE_LABEL"));
    layout->setText("next_gauge_point", Number::format(next->remainingPoints, "%lldpt"));
    for (const char* name : {"short_goal_frame", "short_goal_particle"})
        layout->setShown(name, next->isShortGoal);
    layout->setShown("normal_frame", !next->isShortGoal);

    auto* thumbnail = layout->GetUIComponent<Thumbnail>("thumbnail");
    showLargeReward(*next->item, layout->GetUIComponent<engine::Sprite>("icon"), thumbnail);
    thumbnail->setTarget(nullptr, [held = next->item](auto*) { tellAbout(held); });
    layout->setText("quantity", Number::format(next->item->getQuantity(), "x%d"));
    layout->setShown("quantity", next->item->getType() != GiftType::Title);
}

// ---- The lists ----

// Each is made when it is first looked at.
void DefragEventDetailView::choose(bool isRewards) {
    showsRewards = isRewards;
    layout->setShown("tab_active", !isRewards);
    layout->setShown("tab_closed", isRewards);
    for (const char* list : kLists) layout->setShown(list, list == kLists[isRewards]);
    Node* room = layout->GetUIComponent(kLists[isRewards]);
    if (room->getChildrenCount() > 0) return;
    const Size view = fitBetweenMargins(room);
    placePage(room, view,
              isRewards ? createRewardPage(view.width)
                        : defragBonusPage(keeper->getDefragEventModel(), view.width));
}

Node* DefragEventDetailView::createRewardPage(float width) const {
    constexpr int kColumns = 5;
    constexpr float kHeading = 50, kGap = 20;
    std::vector<PageRow> rows;
    for (std::size_t i = 0; i < rewards.size();) {
        const DefragEventReward* first = rewards[i];
        const bool isReached = first->remainingPoints <= 0;
        Vector<GiftItemModel*> gifts;
        std::set<int> shortGoals;
        for (; i < rewards.size() && rewards[i]->gauge == first->gauge; ++i) {
            if (rewards[i]->isShortGoal) shortGoals.insert(static_cast<int>(gifts.size()));
            gifts.pushBack(rewards[i]->item);
        }
        const long long full = keeper->getDefragEventModel()->getGaugeMaxPoint(first->gauge);
        rows.push_back({rewardHeading(Number::format(full, "%lldpt"), isReached), kHeading});
        Node* grid = rewardGrid(gifts, kColumns, isReached, shortGoals);
        grid->setAnchorPoint(Vec2(0.5f, 0.5f));
        rows.push_back({grid, grid->getContentSize().height + kGap});
    }
    return stackedPage(width, rows);
}
