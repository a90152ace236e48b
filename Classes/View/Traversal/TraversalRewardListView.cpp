#include "Classes/View/Traversal/TraversalRewardListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <vector>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TraversalRewardListView", key);
}

Node* titleOf(int lines, bool isReached) {
    auto* title = CCBManager::getInstance()->readFile<UILayer>("View/Unit_StrengtheningItem.ccbi");
    if (!title) return nullptr;
    const std::string shown = isReached ? "Orange" : "Blue";
    for (const char* strip : {"Orange", "Blue"}) title->setShown(strip, strip == shown);
    title->setText(shown + "_Label", Quorvane::Number::format(lines, text("LINE_TEXT")));
    title->setText(shown + "_Count", text(isReached ? "ACHIEVED" : "NOT_ACHIEVED"));
    return title;
}

}  // namespace

bool TraversalRewardListView::init(TraversalKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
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
    loading = nullptr;
    showFailure(code);
}

// From the top of the page down.
void TraversalRewardListView::successInquireRewardList() {
    constexpr int kColumns = 5;
    constexpr float kGap = 20, kTitle = 40, kHeader = 140;
    loading = nullptr;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    if (!layout) return;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    const Size view = fitBetweenMargins(place);
    const int reached = keeper->getSelectedArea()->getMaxCompleteLine();

    struct Part {
        Node* node;
        float height;
    };
    std::vector<Part> parts;
    auto* header = CCBManager::getInstance()->readFile<UILayer>("View/LockQuest_usagi.ccbi");
    if (header) {
        header->setText("description", Quorvane::Number::format(reached, text("COMPLATE_LINE")));
        parts.push_back({header, kHeader});
    }
    for (bool isReached : {false, true}) {
        for (const auto& [lines, gifts] : keeper->getTraversalRewards()) {
            if ((lines <= reached) != isReached) continue;
            parts.push_back({titleOf(lines, isReached), kTitle});
            Node* grid = rewardGrid(gifts, kColumns, isReached);
            grid->setAnchorPoint(Vec2(0.5f, 0.5f));
            parts.push_back({grid, grid->getContentSize().height + kGap});
        }
    }
    auto* page = Node::create();
    float height = 0;
    for (const Part& part : parts) height += part.height;
    page->setContentSize(Size(view.width, height));
    for (const Part& part : parts) {
        if (part.node) {
            part.node->setPosition(view.width / 2, height - part.height / 2);
            page->addChild(part.node);
        }
        height -= part.height;
    }
    auto* list = Quorvane::ScrollView::create(view, page);
    list->setDirection(engine::ScrollDirection::vertical);
    list->setGLContentOffset(Vec2());
    placeList(place, list)->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
}
