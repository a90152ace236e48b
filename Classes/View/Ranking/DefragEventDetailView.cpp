/*
 * Shows how far the player is in the event and what the gauges bring, built from the answer to one
 * request. init() asks the keeper for the rewards; the success callback sorts them, reads the
 * layout, fills the card with the next open reward, and opens the list of the chosen tab. The
 * banner may widen the card, the growth is taken from the stage below, and the room that is left
 * is the size both lists are built with. The sorted order is shared: the card reads its first
 * entry, and the reward page groups neighbours of one gauge.
 */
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
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <set>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Number;

// Also the index into lists, so it has to stay 0 or 1. Being static, it lets a new screen open
// with the list that was looked at last.
int DefragEventDetailView::tabType = 0;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("DefragEventDetailView", key);
}

}  // namespace

bool DefragEventDetailView::init(DefragEventKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    // The delegate and the hold come before the request, because the answer clears loading: a hold
    // taken after an immediate answer would never be let go by it.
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
    // The hint button is left alone unless the first guidance of the result has been shown.
    // Otherwise this screen's own hints come first and the result's follow.
    if (!caption || explained.empty() || !GuidanceDialogLayer::wasShown(*explained[0])) return;
    auto hints = GuidanceModel::createFromDisplayPlace(getViewId(), rank);
    for (GuidanceModel* hint : explained) hints.pushBack(hint);
    caption->setHintButton(hints);
}

void DefragEventDetailView::failRewardList(int code) {
    giveUp(loading, code);
}

Vector<DefragEventReward*> DefragEventDetailView::inOrder(Vector<DefragEventReward*> rewards) {
    // False sorts before true, so open gauges lead and the gauge number decides within both parts.
    // With gauges 1 (0 points left), 2 (300 left) and 3 (800 left) the order becomes 2, 3, 1, and
    // the first entry is the next one to reach.
    engine::sortByKey(rewards, [](const DefragEventReward* reward) {
        return std::make_pair(reward->remainingPoints <= 0, reward->gauge);
    });
    return rewards;
}

void DefragEventDetailView::successRewardList() {
    // Comes before the early return below, so the hold is let go even when the layout can't be
    // read.
    loading = nullptr;
    rewards = inOrder(keeper->getRewards());
    layout = CCBManager::getInstance()->readFile<UILayer>("View/DefragEvent_Top.ccbi");
    card = layout ? layout->GetChildLayer("point_cell") : nullptr;
    // Without the file or its "point_cell" nothing is added, and no list is made. onExit() copes
    // with that, since it checks each view.
    if (!card) return;
    addChild(layout);
    // Has to precede makeRoom(), which shifts the same two anchors from where they stand by then.
    keepOffEdges(layout, {"pointCellAnchor", "tabAnchor"}, {});
    layout->whenTapped("tab_closedToActiveButton", [this] { choose(0); });
    layout->whenTapped("tab_activeToClosedButton", [this] { choose(1); });
    card->setText("defrag_points_label", Number::separate(My::player()->getDefragEventPoints()) + "pt");
    showNextReward();
    showBanner();
    makeRoom();
    // Last, because the list is built with the room that makeRoom() has measured.
    updateContents();
}

// ---- How far the player is ----

// From edge to edge, and the rest of its card grows with it.
void DefragEventDetailView::showBanner() {
    auto* banner = card->GetUIComponent<Quorvane::QuorSprite>("banner");
    auto fit = [this, banner] {
        // Measured by the banner's own scale and not by the card's, so fitting twice gives the
        // same result. A banner 500 wide in a window of 640 scales the card to 1.28.
        const float width = banner->getContentSize().width * banner->getScaleX();
        if (width > 0) card->setScale(engine::Director::getInstance()->getWinSize().width / width);
    };
    const std::string& file = keeper->getDefragEventModel()->getBannerFileName();
    // Without a file the banner of the layout stays, and the card is fitted to it at once.
    if (file.empty()) return fit();
    const std::string picture = ImageStore::getImage(file);
    auto shown = [fit, picture] {
        // The substitute picture isn't fitted; the card then keeps its scale.
        if (picture != "00_common/noimage.png") fit();
    };
    // The callback holds the view and the banner as bare pointers, so it is tied to the life of
    // the view.
    banner->setTexture(picture, engine::whileAlive(this, shown), false);
}

// What lies below makes way for a card that has grown.
void DefragEventDetailView::makeRoom() {
    const Node* banner = card->GetUIComponent("banner");
    // A banner 200 high on a card scaled to 1.28 gives a growth of 56: the tabs go down by 56, the
    // anchor by 28, and the stage loses 56 of its height. Half is enough for the anchor if the
    // card grows about its middle. The shifts are relative, so a second call would add them again.
    const float growth = banner->getContentSize().height * banner->getScaleY() * (card->getScale() - 1);
    Node *tabs = layout->GetUIComponent("tabAnchor"), *anchor = layout->GetUIComponent("pointCellAnchor"),
         *stage = layout->GetUIComponent("TilingStage");
    tabs->setPositionY(tabs->getPositionY() - growth);
    anchor->setPositionY(anchor->getPositionY() - growth / 2);
    stage->setContentSize(stage->getContentSize() - Size(0, growth));
    // Taken after the stage has shrunk, or the lists would be too high by the growth.
    room = fitBetweenMargins(stage);
}

void DefragEventDetailView::showNextReward() {
    // The reference keeps the sprite alive while it is taken from its parent and handed to the
    // gauge.
    const RefPtr<engine::Sprite> picture = card->GetUIComponent<engine::Sprite>("expGuage");
    auto* gauge = engine::ProgressTimer::create(picture);
    gauge->setType(engine::ProgressTimer::Type::bar);
    // Only the width follows the percentage, and the midpoint at zero makes the bar fill from the
    // left.
    gauge->setBarChangeRate(Vec2(1, 0));
    gauge->setMidpoint(Vec2(0, 0));
    gauge->setPosition(picture->getPosition());
    picture->getParent()->addChild(gauge);
    // Position and parent are read above, since the sprite has no parent after this.
    picture->removeFromParentAndCleanup(false);
    picture->setPosition(Vec2());
    // The default for when no gauge is open, or when the next one has no span to divide by.
    gauge->setPercentage(100);

    // Thanks to inOrder() the first entry tells for all: if it is reached, no open one follows.
    const bool isOpen = !rewards.empty() && rewards[0]->remainingPoints > 0;
    for (const char* name : {"next_gauge_label", "next_gauge_point", "special"}) card->setShown(name, isOpen);
    if (!isOpen) return;
    const DefragEventReward* next = rewards[0];
    const DefragEventModel* event = keeper->getDefragEventModel();
    const auto from = static_cast<double>(event->getGaugeStartPoint(next->gauge)),
               full = static_cast<double>(event->getGaugeMaxPoint(next->gauge)),
               points = static_cast<double>(My::player()->getDefragEventPoints());
    // Counts from the start of this gauge and not from zero: with a start of 1000, an end of 3000
    // and 1500 points the bar stands at 25 percent. The values are doubles, as whole numbers would
    // cut the quotient to 0.
    if (full > from) gauge->setPercentage(static_cast<float>((points - from) / (full - from) * 100));
    constexpr engine::Color4B kBlue(44, 133, 255, 255), kInk(65, 66, 88, 255);
    write("next_gauge_label", text("DEFRAG_NEXT_GAUGE_LABEL"), kBlue, engine::Color4B::white);
    write("next_gauge_point", Number::format(next->remainingPoints, "%lldpt"), kBlue, engine::Color4B::white);
    for (const char* name : {"short_goal_frame", "short_goal_particle"})
        card->setShown(name, next->isShortGoal);
    card->setShown("normal_frame", !next->isShortGoal);

    auto* thumbnail = card->GetUIComponent<Thumbnail>("thumbnail");
    showLargeReward(*next->item, card->GetUIComponent<engine::Sprite>("icon"), thumbnail);
    thumbnail->setTarget(nullptr, [held = next->item](auto*) { tellAbout(held); });
    write("quantity", Number::format(next->item->getQuantity(), "x%d"), engine::Color4B::white, kInk);
    // A title has no amount worth telling, so the label just written is hidden for it.
    card->setShown("quantity", next->item->getType() != GiftType::Title);
}

// On the picture, with a rim.
void DefragEventDetailView::write(const char* name, const std::string& words, const engine::Color4B& color,
                                  const engine::Color4B& rim) {
    constexpr int kRim = 2;
    constexpr float kKerning = -3;
    auto* label = card->GetUIComponent<engine::Label>(name);
    if (!label) return;
    label->setString(words);
    // White leaves the text colour as it is given; another tint from the layout would mix with it.
    label->setColor(engine::Color3B::white);
    label->setTextColor(color);
    Quorvane::LabelFactory::enableOutline(label, rim, kRim);
    label->setAdditionalKerning(kKerning);
}

// ---- The lists ----

void DefragEventDetailView::choose(int tab) {
    if (tab == tabType) return;
    tabType = tab;
    updateContents();
}

// Each is made when it is first looked at.
void DefragEventDetailView::updateContents() {
    layout->setShown("tab_active", tabType == 0);
    layout->setShown("tab_closed", tabType == 1);
    List& chosen = lists[static_cast<std::size_t>(tabType)];
    if (!chosen.place) {
        chosen.place = Node::create();
        chosen.place->setContentSize(room);
        layout->GetUIComponent("TilingStage")->addChild(chosen.place);
        chosen.view = placePage(chosen.place, room,
                                tabType == 1 ? createRewardPage(room.width)
                                             : defragBonusPage(keeper->getDefragEventModel(), room.width));
    }
    // The other list is hidden and not removed, so going back to it builds nothing anew.
    for (const List& list : lists) {
        if (list.place) list.place->setVisible(list.place == chosen.place);
    }
}

void DefragEventDetailView::onExit() {
    for (const List& list : lists) {
        // A list that was never opened has no view yet.
        if (list.view) list.view->cancelScrolling();
    }
    ViewBase::onExit();
}

Node* DefragEventDetailView::createRewardPage(float width) const {
    constexpr int kColumns = 5;
    constexpr float kHeading = 59, kGap = 20;
    std::vector<PageRow> rows;
    // The inner loop alone moves i. It takes at least one entry, because the first one matches its
    // own gauge, so the outer loop comes to an end. Gauges 2, 2, 3 give two headings, with a grid
    // of two gifts and a grid of one.
    for (std::size_t i = 0; i < rewards.size();) {
        const DefragEventReward* first = rewards[i];
        const bool isReached = first->remainingPoints <= 0;
        Vector<GiftItemModel*> gifts;
        std::set<int> shortGoals;
        for (; i < rewards.size() && rewards[i]->gauge == first->gauge; ++i) {
            // The size before the push is the index the gift is about to get, which is how the
            // grid is told where the short goals are.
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
