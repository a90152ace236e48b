#include "Classes/View/Profile/FavoriteUnitSelectView.h"

#include "Classes/View/Filter/SearchSettingDialogLayer.h"
#include "Classes/View/Filter/SortDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "Classes/models/Unit/List/ThumbnailViewModelComparer.h"
#include "Classes/models/Unit/List/UnitComparer.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::ISimpleThumbnail;
using Quorvane::Localized;

namespace {

// Shared by all lists of the player's units.
constexpr const char *kFilter = "FOLDER_FILTER_INFO", *kSort = "FOLDER_SORT_ORDER",
                     *kStatus = "FOLDER_INDICATE_STATUS_INFO";
constexpr const char* kNothing = "Tips_TextOnly_monthly.ccbi";

SortInfo loadSort() {
    SortInfo sort = SortInfo::load(kSort);
    if (sort.selected == SortOrder::Default) {
        sort.selected = SortOrder::Cost;
        sort.ascending = false;
    }
    return sort;
}

// In the player's language.
std::string inUseMark() {
    const std::string own = "06_Unit/tit_use_" + Localized::currentLanguage() + ".png";
    return engine::Files::exists(own) ? own : "06_Unit/tit_use_en.png";
}

}  // namespace

bool ProfileView::FavoriteUnitSelectView::init(ProfileKeeper* given) {
    if (!ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Tiling.ccbi");
    if (!layout) return false;
    addChild(layout);
    keepOffEdges(layout, {"filter"}, {"UnitCount", "BugMAXUnitCount", "status_switcher"});
    strip = layout->GetChildLayer("filter");
    layout->setShown("SubWindow", false);
    for (const char* button : {"btn_Decision", "btn_Clear"}) {
        if (auto* input = dynamic_cast<UIInputComponent*>(layout->GetUIComponent(button)))
            input->SetEnabled(false);
    }
    filter = FilterInfo::load(kFilter);
    initThumbnails();
    showCounts();
    addList();
    switcher = layout->GetUIComponent<IndicateStatusSwitcher>("status_switcher");
    switcher->setIndicateStatus(IndicateStatusSwitcher::load(kStatus));
    switcher->setSwitchCallback([this] {
        updateContents();
        switcher->save(kStatus);
    });
    updateContents();
    statusListener = engine::CustomEventListener::create("UNIT_STATUS_CHANGED_EVENT",
                                                         [this](engine::CustomEvent*) { isOutdated = true; });
    getEventDispatcher()->addListener(statusListener, -1);
    return true;
}

ProfileView::FavoriteUnitSelectView::~FavoriteUnitSelectView() {
    if (statusListener) getEventDispatcher()->removeListener(statusListener);
}

void ProfileView::FavoriteUnitSelectView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Home, "PROFILE_UNIT_SELECT", Localized::textOf("ProfileView", "FAVORITE_UNIT_SELECT")}
        .show();
    auto* buttons = CCBManager::getInstance()->readFile<UILayer>("View/Unit_FilterItem3.ccbi");
    if (CaptionBar* caption = CaptionBar::getInstance(); caption && buttons) {
        buttons->AddInputDelegate("sort", this);
        caption->setCustomView(buttons);
    }
    if (std::exchange(isOutdated, false)) {
        initThumbnails();
        updateContents();
    }
    ResponsiveTableViewTransitions::transit(grid, nullptr);
}

// ---- The units ----

// Who is in a team or lent out says so, and can be chosen all the same.
void ProfileView::FavoriteUnitSelectView::initThumbnails() {
    constexpr float kMarkScale = 0.8f, kMarkX = 20;
    const std::set<int> inTeams = TeamModel::getAllMembers();
    const std::string useMark = inUseMark();
    all.clear();
    for (ThumbnailViewModel* thumbnail :
         ThumbnailViewModel::createViewModelsFrom(UnitModel::getUnitsInFolder())) {
        thumbnail->setNewIconVisible(true);
        thumbnail->setRarityVisible(true);
        thumbnail->setBlinkMessage(true);
        thumbnail->setAutoEnhanceIconVisible(true);
        thumbnail->setLeaderSkillIconVisible(true);
        thumbnail->setAbilityIconPosition(ThumbnailViewModel::AbilityIconPosition::Right);
        const int seq = thumbnail->getUnit()->getSeq();
        if (inTeams.count(seq) > 0 || My::player()->isUseForHelper(seq)) {
            auto* mark = engine::Sprite::create(useMark);
            mark->setPositionX(kMarkX);
            mark->setScale(kMarkScale);
            thumbnail->addMessage(mark);
        }
        all.pushBack(thumbnail);
    }
    shown = all;
}

void ProfileView::FavoriteUnitSelectView::showCounts() {
    const int count = static_cast<int>(all.size()), room = My::player()->getFolderSize();
    layout->setText("lab_UnitCount", std::to_string(count));
    layout->setText("lab_UnitCountMax", std::to_string(room));
    layout->setText("lab_BugMAXUnitCount", std::to_string(My::player()->getBugmaxUnitsCount()));
    if (count >= room)
        layout->GetUIComponent("lab_UnitCount")
            ->setColor(count == room ? engine::Color3B::yellow : engine::Color3B::red);
}

void ProfileView::FavoriteUnitSelectView::addList() {
    constexpr float kTopSpace = 10, kBottomSpace = 80;
    Node* place = layout->GetUIComponent("TilingStage");
    grid = ThumbnailTableView::createWithSearch(shown, fitBetweenMargins(place), kTopSpace, kBottomSpace);
    grid->setDelegate(this);
    grid->setTextChanged([this](const std::string& text) {
        filter.searchText = text;
        filter.save(kFilter);
        updateContents();
    });
    grid->setSearchBoxVisibleChanged([this](bool isOpen) {
        if (Node* arrow = strip->getOptionalComponent("arrow")) arrow->setRotation(isOpen ? 180.0f : 0.0f);
    });
    grid->setSearchSettingTapped([this] { showSearchSettings(); });
    showPlaceholder();
    scrollBar = Quorvane::ScrollBar::create(grid);
    scrollBar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    scrollBar->setMargin(Vec2(10, 0));
    place->addChild(scrollBar);
}

void ProfileView::FavoriteUnitSelectView::showPlaceholder() {
    grid->getSearchEditBox()->setPlaceHolder(Localized::textOf(
        "SortDialogLayer", "PLACE_HOLDER_" + std::to_string(static_cast<int>(filter.searchCheck))));
}

void ProfileView::FavoriteUnitSelectView::updateContents() {
    filter = FilterInfo::load(kFilter);
    const SortInfo sort = loadSort();
    grid->getSearchEditBox()->setText(filter.searchText);
    showOrder(sort);
    Thumbnails units;
    for (ISimpleThumbnail* thumbnail : all) {
        if (!static_cast<ThumbnailViewModel*>(thumbnail)->getUnit()->isMaterial()) units.pushBack(thumbnail);
    }
    shown = ThumbnailViewModelComparer::filterByInfo(units, filter);
    ThumbnailViewModelComparer::sort(shown, sort.selected, sort.ascending);
    for (ISimpleThumbnail* thumbnail : shown) {
        auto* unit = static_cast<ThumbnailViewModel*>(thumbnail);
        unit->setStatus(thumbnailStatusOf(sort.selected));
        unit->setSubStatus(switcher->getIndicateStatus());
    }
    grid->updateContents();
    scrollBar->resetPosition();
    showNothing();
}

void ProfileView::FavoriteUnitSelectView::showOrder(const SortInfo& sort) {
    constexpr float kNarrow = 0.8f;
    strip->GetUIComponent("filter_on")->setVisible(filter.isFiltered());
    strip->GetUIComponent("filter_off")->setVisible(!filter.isFiltered());
    strip->setText("sort_order", UnitComparer::getCaption(sort.selected));
    strip->GetUIComponent("sort_order")->setScaleX(sort.selected == SortOrder::DefragBonus ? kNarrow : 1);
}

void ProfileView::FavoriteUnitSelectView::showNothing() {
    removeChildByName(kNothing);
    auto* nothing = shown.empty()
                        ? CCBManager::getInstance()->readFile<UILayer>(std::string("View/") + kNothing)
                        : nullptr;
    if (!nothing) return;
    nothing->setText("NaviText", Localized::textOf("FolderView", "MESSAGE_NO_ITEM"));
    addChild(nothing, 0, kNothing);
}

void ProfileView::FavoriteUnitSelectView::thumbnailTapped(int, ISimpleThumbnail* thumbnail) {
    auto* tapped = dynamic_cast<ThumbnailViewModel*>(thumbnail);
    if (!tapped || !tapped->isEnabled()) return;
    UnitModel* unit = tapped->getUnit();
    UnitSkinModel* skin = unit->getCurrentSkin();
    keeper->setFavoriteUnit(unit);
    keeper->setFavoriteUnitID(unit->getId());
    keeper->setFavoriteSkinID(skin ? skin->getSkinId() : 0);
    DefaultTransition::popToPrevious(true);
}

void ProfileView::FavoriteUnitSelectView::thumbnailLongTapped(int, ISimpleThumbnail* thumbnail) {
    auto* held = dynamic_cast<ThumbnailViewModel*>(thumbnail);
    if (held && held->getUnit()) DefaultTransition::pushTo(UnitDetailView::create(held->getUnit()), true);
}

// ---- Filter and order ----

void ProfileView::FavoriteUnitSelectView::OnTouchEnded(Touch*, Node* node) {
    if (UIInputComponent::nameOf(node) == "sort") showSortDialog();
}

void ProfileView::FavoriteUnitSelectView::showSortDialog() {
    SortInfo sort = SortInfo::load(kSort);
    for (int order = static_cast<int>(SortOrder::Seq); order < static_cast<int>(SortOrder::Default);
         ++order) {
        if (static_cast<SortOrder>(order) != SortOrder::LastPlay)
            sort.orders.push_back(static_cast<SortOrder>(order));
    }
    sort.defaultSelected = SortOrder::Cost;
    sort.defaultAscending = false;
    filter.searchText = grid->getSearchEditBox()->getText();
    auto decided = [this](const FilterInfo& newFilter, const SortInfo& newSort) {
        newFilter.save(kFilter);
        newSort.save(kSort);
        updateContents();
    };
    auto count = [units = all](const FilterInfo& candidate) {
        Thumbnails known;
        for (ISimpleThumbnail* thumbnail : units) {
            if (!static_cast<ThumbnailViewModel*>(thumbnail)->getUnit()->isMaterial())
                known.pushBack(thumbnail);
        }
        return ThumbnailViewModelComparer::count(known, candidate);
    };
    SortDialogLayer::showDialog(filter, sort, engine::whileAlive(this, decided), count);
}

void ProfileView::FavoriteUnitSelectView::showSearchSettings() {
    SearchSettingDialogLayer::showDialog(filter.searchCheck,
                                         engine::whileAlive(this, [this](SearchCheck target) {
                                             filter.searchCheck = target;
                                             filter.save(kFilter);
                                             updateContents();
                                             showPlaceholder();
                                         }));
}
