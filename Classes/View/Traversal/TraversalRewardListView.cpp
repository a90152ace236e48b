/*
 * Shows what the completed lines of a board bring. init only registers the delegate, holds the
 * loading layer and sends the request; the page itself is built in successInquireRewardList. There
 * a list of rows, each with its height, is collected from the header down and handed to
 * stackedPage.
 */
#include "Classes/View/Traversal/TraversalRewardListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/StackedPage.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TraversalRewardListView", key);
}

}  // namespace

bool TraversalRewardListView::init(TraversalKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    // Set before the request, so that the answer finds this screen.
    keeper->setDelegate(this);
    loading = LoadingLayer::hold(this);
    keeper->inquireRewardList(keeper->getSelectedArea());
    return true;
}

void TraversalRewardListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "TRAVERSAL_REWARD_LIST", text("CAPTION")}.show();
}

void TraversalRewardListView::failInquireRewardList(int code) {
    giveUp(loading, code);
}

// From the top of the page down.
void TraversalRewardListView::successInquireRewardList() {
    constexpr int kColumns = 5;
    constexpr float kGap = 20, kTitle = 59, kHeader = 130;
    // Let go first, so the loading layer doesn't stay up when the layout is missing and the method
    // returns early.
    loading = nullptr;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    const Size view = fitBetweenMargins(place);
    const int reached = keeper->getSelectedArea()->getMaxCompleteLine();

    std::vector<PageRow> rows;
    auto* header = CCBManager::getInstance()->readFile<UILayer>("View/LockQuest_usagi.ccbi");
    // The page can do without its header; it then begins with the first heading.
    if (header) {
        header->setText("description", Quorvane::Number::format(reached, text("COMPLATE_LINE")));
        rows.push_back({header, kHeader});
    }
    // Two passes over the same rewards, with the unreached ones first. With 3 lines reached and
    // rewards for 1, 3 and 5, the first pass adds 5 and the second adds 1 and 3, since an equal
    // count is reached. Within a pass the keeper's order stays.
    for (bool isReached : {false, true}) {
        for (const auto& [lines, gifts] : keeper->getTraversalRewards()) {
            if ((lines <= reached) != isReached) continue;
            rows.push_back(
                {rewardHeading(Quorvane::Number::format(lines, text("LINE_TEXT")), isReached), kTitle});
            Node* grid = rewardGrid(gifts, kColumns, isReached);
            grid->setAnchorPoint(Vec2(0.5f, 0.5f));
            // The gap is part of the row's height: a grid 200 high takes up 220.
            rows.push_back({grid, grid->getContentSize().height + kGap});
        }
    }
    placePage(place, view, stackedPage(view.width, rows));
}
