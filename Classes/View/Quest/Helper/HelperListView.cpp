#include "Classes/View/Quest/Helper/HelperListView.h"

#include "Classes/Keeper/Friend/HelperSelectKeeper.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Friend/RefreshButtons.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Quest/Detail/StageInfoButton.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Router/StageCriteria.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Friend/FriendComparer.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/widget/EditBox.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

namespace {

constexpr const char* kNotice = "Tips_TextOnly_monthly.ccbi";

struct Tab {
    const char *button, *arrow, *timeline;
    UnitColor color;
};
constexpr Tab kTabs[] = {{"btn_all", "selectArrow_all", "All", UnitColor::Colorless},
                         {"btn_red", "selectArrow_red", "Fire", UnitColor::Red},
                         {"btn_green", "selectArrow_green", "Wood", UnitColor::Green},
                         {"btn_blue", "selectArrow_blue", "Aqua", UnitColor::Blue},
                         {"btn_yellow", "selectArrow_yellow", "Elec", UnitColor::Yellow}};

}  // namespace

UnitColor HelperListView::selectedColor = UnitColor::Colorless;

HelperListView* HelperListView::create(HelperListKeeper* keeper) {
    const TutorialModel::Function lesson = TutorialModel::getRunningFunction();
    const bool isFirst = AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted();
    if (isFirst || lesson == TutorialModel::Function::Accessor) return TutorialHelperListView::create(keeper);
    if (lesson == TutorialModel::Function::LockQuest) return TutorialLockQuestHelperListView::create(keeper);
    return engine::make<HelperListView>(keeper);
}

bool HelperListView::init(HelperListKeeper* given) {
    if (!Layer::init() || !given) return false;
    keeper = given;
    keeper->setDelegate(this);
    layoutLayer = CCBManager::getInstance()->readFile<UILayer>("View/Helper_List.ccbi");
    if (!layoutLayer) return false;
    addChild(layoutLayer);
    for (const Tab& tab : kTabs) layoutLayer->AddInputDelegate(tab.button, this);
    updateButtons();
    Node* place = layoutLayer->GetUIComponent("TilingStage");
    tableView = ResponsiveTableView::createWithSearch(this, fitBetweenMargins(place), nullptr, 10);
    tableView->setDelegate(this);
    scrollBar = placeList(place, tableView);
    friendFilter = FriendFilter::create(this, tableView, layoutLayer->GetChildLayer("filter"),
                                        {"HelperListView", FriendFilter::orders(), SortOrder::Cost, false});
    addChild(friendFilter);
    keeper->init();
    return true;
}

UnlockContentsModel::Function HelperListView::getUnlockCriteria() const {
    return criteriaOfHelpers(keeper->getBattleInformationModel());
}

void HelperListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Quest, "SELECT_HELPERS", Localized::textOf("HelperListView", "CAPTION")}.show();
    UILayer* buttons = showRefreshButtons(
        this,
        [this] {
            loading = LoadingLayer::hold(this);
            keeper->requestHelperCandidates();
        },
        [this] { friendFilter->showSortDialog(); });
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    if (UILayer* info = stageInfoButton(battle->getArea(), battle->getStage())) {
        info->setPosition(-265, 0);
        buttons->GetUIComponent("button_root")->addChild(info);
    }
    isTransiting = false;
}

void HelperListView::nodeActivated(bool returned) {
    if (returned && isShown) keeper->updateHelperOfMyself();
}

// ---- The controller's answers ----

void HelperListView::showOnInit() {
    isShown = true;
    loading = LoadingLayer::hold(this);
    keeper->requestHelperCandidates();
}

void HelperListView::helperCandidatesUpdated() {
    loading = nullptr;
    updateContents();
    ResponsiveTableViewTransitions::transit(tableView, nullptr);
}

void HelperListView::failRetrieveHelperCandidates(int code) {
    giveUp(loading, code);
}

void HelperListView::successUpdateHelperOfMyself() {
    if (isShown) updateContents();  // who was registered just now may be new in the list
}

void HelperListView::failUpdateHelperOfMyself(int code) {
    showFailure(code);
}

// ---- Buttons ----

void HelperListView::updateButtons() {
    for (const Tab& tab : kTabs) {
        const bool isChosen = tab.color == selectedColor;
        layoutLayer->setShown(tab.arrow, isChosen);
        if (isChosen) layoutLayer->playTimeline(tab.timeline);
    }
}

void HelperListView::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_SelfHelper") {
        DefaultTransition::pushTo(
            HelperSelectView::create(HelperSelectKeeper::create(nullptr), selectedColor), true);
        return;
    }
    for (const Tab& tab : kTabs) {
        if (name != tab.button || selectedColor == tab.color) continue;
        tableView->getSearchEditBox()->closeKeyboard();
        selectedColor = tab.color;
        updateButtons();
        updateContents();
        ResponsiveTableViewTransitions::transit(tableView, nullptr);
        return;
    }
}

// ---- The list ----

bool HelperListView::isOwn(const FriendModel* candidate) {
    return candidate->getPlayer() && candidate->getPlayer()->getId() == My::player()->getId();
}

Vector<FriendModel*> HelperListView::filtered(const FilterInfo& filter) const {
    Vector<FriendModel*> lending;
    for (FriendModel* candidate : keeper->helperCandidates) {
        candidate->selectColorForHelper(selectedColor);
        const UnitModel* unit = candidate->getHelper(selectedColor);
        if (unit && (selectedColor == UnitColor::Colorless || unit->getColor() == selectedColor))
            lending.pushBack(candidate);
    }
    return usesFilter() ? FriendComparer::filterByInfo(lending, filter) : lending;
}

void HelperListView::adjustFilter(FilterInfo& filter) const {
    filter.colorFilterEnabled = selectedColor == UnitColor::Colorless;
}

void HelperListView::updateContents() {
    const Vector<FriendModel*> candidates = friendFilter->update();
    const bool hasRentals =
        std::any_of(keeper->helperCandidates.begin(), keeper->helperCandidates.end(),
                    [](const FriendModel* candidate) { return candidate->getType() == HelperType::Rental; });
    Vector<FriendModel*> own, rentals, others;
    for (FriendModel* candidate : candidates) {
        (isOwn(candidate)                             ? own
         : candidate->getType() == HelperType::Rental ? rentals
                                                      : others)
            .pushBack(candidate);
    }
    rows.clear();
    showNotice(candidates.empty());
    if (!candidates.empty()) {
        auto add = [this](Separator::Kind kind, Vector<FriendModel*>& group) {
            rows.pushBack(Separator::create(kind, static_cast<int>(group.size())));
            rows.pushBack(group);
        };
        if (hasRentals) add(Separator::Rentals, rentals);
        add(Separator::Own, own);
        add(Separator::Others, others);
    }
    tableView->updateContentsFromTop();
    scrollBar->resetPosition();
}

void HelperListView::showNotice(bool isEmpty) {
    removeChildByName(kNotice);
    if (!isEmpty) return;
    auto* notice = CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNotice);
    notice->setName(kNotice);
    notice->setText("NaviText", Localized::textOf("HelperListView", "MESSAGE_NO_ITEM"));
    addChild(notice);
}
