#include "Classes/View/Unit/Enhance/SelectMaterialView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Folder/MaterialFolderView.h"
#include "Classes/View/Unit/List/HeadingCell.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/CountSelector.h"
#include "Classes/View/Widget/List/ThumbnailTableView.h"
#include "Classes/View/Widget/Thumbnail/IndicateStatusSwitcher.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <cmath>
#include <set>

using Quorvane::ISimpleThumbnail;
using Statuses = ThumbnailViewModel::IndicateStatuses;

namespace {

constexpr std::size_t kMostMaterials = 100;
constexpr int kStacks = 1;  // the tab on the right

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitEnhanceView", key);
}

bool isStack(const UnitModel* unit) {
    return unit->isEnhanceMaterial() || unit->isAwakeMaterial();
}

// Its count can change while the controller keeps the old one: the player may leave without "OK".
UnitModel* copyOf(const UnitModel* stack) {
    UnitModel* copy = UnitModel::createFromId(stack->getId());
    copy->setSeq(stack->getSeq());
    copy->setCount(stack->getCount());
    return copy;
}

// For experience alone.
bool isFood(UnitModel* unit, UnitModel* base) {
    return unit->getType() == "exp" && unit->getLimitbreakTarget() == LimitbreakTargetStatus::None &&
           !unit->isBugMaterialOf(base);
}

bool isTakenFrom(const std::set<int>& members, const UnitModel* unit) {
    return members.count(unit->getSeq()) > 0 || My::player()->isUseForHelper(unit->getSeq());
}

}  // namespace

bool UnitEnhanceView::SelectMaterialView::isSimpleView = true;
Vec2 UnitEnhanceView::SelectMaterialView::scrollOffset;

// What the unit has no use for any more, with all that is chosen.
struct UnitEnhanceView::SelectMaterialView::Room {
    UnitModel* base;
    std::set<int> members;  // of teams
    bool isCrowded, isLevelFull, isSkillFull, isPlusFull, isLimitFull, isBugFull;

    bool isUseless(UnitModel* stack) const {
        if (isFood(stack, base)) return isLevelFull;
        switch (stack->getLimitbreakTarget()) {
            case LimitbreakTargetStatus::None:
                break;
            case LimitbreakTargetStatus::Skill:
                if (isSkillFull) return true;
                break;
            case LimitbreakTargetStatus::Limit:
                if (isLimitFull) return true;
                break;
            default:
                if (isPlusFull) return true;
        }
        return isBugFull && stack->isBugMaterialOf(base);
    }
};

UnitEnhanceView::SelectMaterialView* UnitEnhanceView::SelectMaterialView::create(UnitEnhanceKeeper* keeper) {
    return engine::make<SelectMaterialView>(keeper);
}

bool UnitEnhanceView::SelectMaterialView::init(UnitEnhanceKeeper* given) {
    if (!given || !given->getBaseUnit() || !ViewBase::init()) return false;
    keeper = given;
    keeper->setDelegate(this);
    for (UnitModel* unit : keeper->getMaterials()) selection.pushBack(isStack(unit) ? copyOf(unit) : unit);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling_Strengthening.ccbi");
    if (!layout) return false;
    addChild(layout);
    figures.setLayout(layout);
    showView();
    layout->whenTapped("btn_Decision", [this] { decide(); });
    layout->whenTapped("btn_Clear", [this] {
        selection.clear();
        updateThumbnails();
    });
    layout->whenTapped("btn_switching", [this] {
        isSimpleView = !isSimpleView;
        showView();
    });

    UnitGrid::Settings settings;
    settings.filter = {"FILTER_INFO_" + getViewId(), ""};
    settings.order = {"SORT_ORDER_" + getViewId(), ""};
    settings.tabs = UnitTab::Type::EnhanceMaterial;
    settings.countsFolder = false;
    grid = UnitGrid::create(this, layout, settings);
    if (!grid) return false;
    addChild(grid);
    grid->keepTouchesOf(layout->GetUIComponent("SubWindow"));
    grid->updateContents();  // now that its parts can be shown for this side
    grid->getTable()->setGLContentOffset(scrollOffset);
    return true;
}

void UnitEnhanceView::SelectMaterialView::onEnter() {
    ViewBase::onEnter();
    keeper->setDelegate(this);
    Bars{Footer::Unit, "ENHANCE_UNIT_SACRIFICES", text("SACRIFICE_CAPTION")}.show();
    if (shownSide != kStacks) grid->showButtons();
    updateThumbnails();
}

void UnitEnhanceView::SelectMaterialView::onExit() {
    scrollOffset = grid->getTable()->getGLContentOffset();
    ViewBase::onExit();
}

// ---- Who is offered ----

Vector<UnitModel*> UnitEnhanceView::SelectMaterialView::getCandidates() const {
    Vector<UnitModel*> units;
    for (UnitModel* unit : My::folder()) {
        if (isOffered(unit)) units.pushBack(unit);
    }
    return units;
}

Vector<UnitModel*> UnitEnhanceView::SelectMaterialView::getMaterialCandidates() const {
    Vector<UnitModel*> stacks;
    for (UnitModel* stack : My::materialFolder()) {
        if (stack->isEnhanceMaterial() && isOffered(stack)) stacks.pushBack(stack);
    }
    return stacks;
}

UnitGrid::Entries UnitEnhanceView::SelectMaterialView::makeEntries() {
    UnitGrid::Entries entries = UnitGrid::entriesOf(getCandidates());
    addHeadings(entries);
    entries.pushBack(UnitGrid::entriesOf(getMaterialCandidates()));
    return entries;
}

// His own line, what brings him bugs, all others.
int UnitEnhanceView::SelectMaterialView::groupOf(UnitModel* unit) const {
    UnitModel* base = keeper->getBaseUnit();
    if (unit->getBaseUnitId() == base->getBaseUnitId()) return 0;
    return unit->isBugMaterialOf(base) ? 1 : 2;
}

void UnitEnhanceView::SelectMaterialView::addHeadings(UnitGrid::Entries& entries) const {
    int counts[3] = {};
    for (ISimpleThumbnail* entry : entries) ++counts[groupOf(UnitGrid::unitOf(entry))];
    const Size size(layout->GetUIComponent("TilingStage")->getContentSize().width, HeadingCell::kHeight);
    int group = 0;
    for (const char* key : {"SEPARATOR_SAME", "SEPARATOR_BUG_MATERIAL", "SEPARATOR_OTHER"}) {
        HeadingCell* heading =
            HeadingCell::create(group < 2 ? HeadingCell::Color::Orange : HeadingCell::Color::Blue, text(key),
                                counts[group], size);
        heading->setNumber(group++);
        entries.pushBack(heading);
    }
}

UnitGrid::Entries UnitEnhanceView::SelectMaterialView::filterByTab(const UnitGrid::Entries& all, int tab) {
    if (grid) showSide(tab);
    UnitGrid::Entries kept;
    for (ISimpleThumbnail* entry : all) {
        const UnitModel* unit = UnitGrid::unitOf(entry);
        if ((unit && isStack(unit)) == (tab == kStacks)) kept.pushBack(entry);
    }
    return kept;
}

void UnitEnhanceView::SelectMaterialView::sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) {
    if (shownSide == kStacks) return MaterialFolderView::sortStacks(shown);
    UnitGrid::Screen::sort(shown, order, ascending);
    engine::sortByKey(shown, [this](ISimpleThumbnail* entry) {
        UnitModel* unit = UnitGrid::unitOf(entry);
        return unit ? 2 * groupOf(unit) + 1 : 2 * static_cast<ThumbnailViewModel*>(entry)->getNumber();
    });
}

Statuses UnitEnhanceView::SelectMaterialView::statusOf(SortOrder order) {
    if (shownSide == kStacks) return Statuses::None;
    return order == SortOrder::UsedTraversal ? Statuses::Level : thumbnailStatusOf(order);
}

// Stacks know neither filter nor order.
void UnitEnhanceView::SelectMaterialView::showSide(int tab) {
    if (shownSide == tab) return;
    shownSide = tab;
    const bool isUnits = tab != kStacks;
    using Mode = ThumbnailTableView::ViewMode;
    grid->getTable()->setViewMode(isUnits ? Mode::Normal : Mode::Material);
    grid->getTable()->setSearchBoxShown(isUnits);
    layout->setShown("filter", isUnits);
    if (IndicateStatusSwitcher* switcher = grid->getSwitcher()) {
        switcher->setVisible(isUnits);
        switcher->setIndicateStatus(isUnits ? IndicateStatusSwitcher::load(UnitGrid::Settings().status)
                                            : IndicateStatusSwitcher::Status::None);
    }
    if (!isRunning()) return;
    if (isUnits)
        grid->showButtons();
    else if (CaptionBar* bar = CaptionBar::getInstance())
        bar->setCustomView(nullptr);
}

UnitEnhanceKeeper::Units UnitEnhanceView::SelectMaterialView::withoutTaken(
    const UnitEnhanceKeeper::Units& units) {
    const std::set<int> members = TeamModel::getAllMembers();
    std::set<int> favourites;
    for (const UnitModel* own : My::folder()) {
        if (own->isFavorite()) favourites.insert(own->getSeq());
    }
    UnitEnhanceKeeper::Units kept;
    for (UnitModel* unit : units) {
        if (isStack(unit) || (!isTakenFrom(members, unit) && favourites.count(unit->getSeq()) == 0))
            kept.pushBack(unit);
    }
    return kept;
}

// ---- Marks ----

void UnitEnhanceView::SelectMaterialView::updateThumbnails() {
    selection = withoutTaken(selection);
    UnitModel* base = keeper->getBaseUnit();
    const RefPtr<UnitModel> after = keeper->getEnhanced(selection);
    const Room room{base,
                    TeamModel::getAllMembers(),
                    selection.size() >= kMostMaterials,
                    after->getLevel() >= base->getLevelMax(),
                    GrowthFigures::isSkillFull(after),
                    after->isPlusLimit(),
                    after->getPlusLimit() >= highestPlusLimit(),
                    after->isBugMax() || after->isBugLimit()};
    for (ISimpleThumbnail* entry : grid->getEntries()) {  // of both sides
        if (UnitGrid::unitOf(entry)) mark(static_cast<ThumbnailViewModel*>(entry), room);
    }
    updateLevelInformation(after);
    grid->redraw();
    const bool isAny = !selection.empty();
    for (const auto& [button, grey] :
         {std::pair("btn_Decision", "btn_Decision_Disable"), {"btn_Clear", "btn_Clear_Disabled"}}) {
        layout->setShown(button, isAny);
        layout->setShown(grey, !isAny);
    }
}

// Grey is what can't be chosen, and what is: that can be tapped.
void UnitEnhanceView::SelectMaterialView::mark(ThumbnailViewModel* entry, const Room& room) {
    UnitModel* unit = entry->getUnit();
    entry->clearMessages();
    entry->setNumber(-1);
    entry->setSelectedCount(0);
    if (isStack(unit)) entry->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
    const bool isOnBoard = unit->isUsedTraversal(-1, -1, -1);
    bool isBarred = false;
    if (isOnBoard) markUsedOnBoard(entry);  // a tap says why
    if (!isStack(unit) && unit->getSeq() == room.base->getSeq()) {
        markGrowing(entry);
        isBarred = true;
    } else if (!isStack(unit) && isTakenFrom(room.members, unit)) {
        markInUse(entry);
        isBarred = true;
    } else if ((unit->isBugMaterial() || unit->isBugMaterialOf(room.base)) &&
               !room.base->isBugUpEnabledBy(unit)) {
        markUseless(entry);
        isBarred = true;
    } else if (unit->isFavorite()) {
        isBarred = true;
    }
    const bool isFull = room.isCrowded || (unit->isEnhanceMaterial() && room.isUseless(unit));
    entry->setEnabled(!isBarred && !isFull);
    entry->setGrayout(isBarred || isFull || isOnBoard);
    showChosen(entry);
}

void UnitEnhanceView::SelectMaterialView::showChosen(ThumbnailViewModel* entry) const {
    const UnitModel* place = chosen(entry->getUnit());
    if (!place) return;
    if (isStack(place))
        entry->setSelectedCount(place->getCount());
    else
        entry->setNumber(static_cast<int>(selection.getIndex(place)) + 1);
    entry->setGrayout(true);
    entry->setEnabled(true);
}

UnitModel* UnitEnhanceView::SelectMaterialView::chosen(const UnitModel* unit) const {
    const auto found = std::find_if(selection.begin(), selection.end(), [unit](const UnitModel* entry) {
        return isStack(unit) ? isStack(entry) && entry->getId() == unit->getId()
                             : !isStack(entry) && entry->getSeq() == unit->getSeq();
    });
    return found == selection.end() ? nullptr : *found;
}

// ---- What would come out of it ----

void UnitEnhanceView::SelectMaterialView::showView() {
    layout->setShown("simple_view", isSimpleView);
    layout->setShown("detail_view", !isSimpleView);
    layout->setPicture("caption_switching",
                       isSimpleView ? "06_Unit/btn_switching1.png" : "06_Unit/btn_switching2.png");
}

void UnitEnhanceView::SelectMaterialView::updateLevelInformation(UnitModel* after) {
    UnitModel* base = keeper->getBaseUnit();
    layout->GetUIComponentAtAll<Thumbnail>("thumb")->set(ThumbnailViewModel::create(after));
    figures.show(base, after, keeper->getGainExperience(selection));
    layout->setText("level_before", std::to_string(base->getLevel()));
    layout->setText("level_after", std::to_string(after->getLevel()));
    const SkillModel* skill = after->getSkill();
    const bool isFull = GrowthFigures::isSkillFull(after);
    layout->setText("skill_level", !skill ? "" : isFull ? "MAX" : std::to_string(skill->getLevel()));
    layout->GetUIComponentAtAll("skill_level")
        ->setColor(isFull ? Quorvane::Colors::yellow() : Quorvane::Colors::white());
    layout->setText("skill_level_max", skill ? std::to_string(skill->getLevelMax()) : "");
    layout->setText("EnhanceCost", Quorvane::Number::separate(keeper->getEnhanceCost(selection)));
    layout->setShown("apple", after->getPlusLimit() > 99);
}

// ---- Taps ----

void UnitEnhanceView::SelectMaterialView::thumbnailTapped(int index, ISimpleThumbnail* cell) {
    auto* entry = static_cast<ThumbnailViewModel*>(cell);
    UnitModel* unit = entry->getUnit();
    if (!unit) return;
    if (unit->isUsedTraversal(-1, -1, -1)) {
        DialogLayer::showOKDialog(text("ERROR_USED_TRAVERSAL"), nullptr);
        return;
    }
    UnitModel* place = chosen(unit);
    if (!place && entry->isGrayout()) return;
    if (isStack(unit)) return askForCount(index, unit, place ? place->getCount() + 1 : 1, mostOf(unit));
    place ? selection.eraseObject(place) : selection.pushBack(unit);
    updateThumbnails();
}

// As many as are of use beside the others, the last one in part.
int UnitEnhanceView::SelectMaterialView::mostOf(UnitModel* stack) const {
    constexpr double kSameColor = 1.5;
    UnitModel* base = keeper->getBaseUnit();
    UnitEnhanceKeeper::Units others = selection;
    others.eraseObject(chosen(stack));
    const RefPtr<UnitModel> after = keeper->getEnhanced(others);
    const int owned = stack->getCount();
    auto fit = [owned](double room, double each) {
        return each > 0 ? static_cast<int>(std::min<double>(owned, std::ceil(room / each))) : owned;
    };
    if (isFood(stack, base)) {
        double each = stack->getGainExperience();
        if (stack->getColor() == base->getColor()) each = std::ceil(each * kSameColor);
        return fit(static_cast<double>(base->getNeedExperienceToMax() - keeper->getGainExperience(others)),
                   each);
    }
    switch (stack->getLimitbreakTarget()) {
        case LimitbreakTargetStatus::None:
            return stack->isBugMaterialOf(base) ? fit(base->getBugMax() - after->getBug(), stack->getBug())
                                                : owned;
        case LimitbreakTargetStatus::Skill: {
            const SkillModel* skill = after->getSkill();
            return fit(skill ? skill->getLevelMax() - skill->getLevel() : 0, stack->getLimitbreakValue());
        }
        case LimitbreakTargetStatus::Limit:
            return fit(highestPlusLimit() - after->getPlusLimit(), stack->getLimitbreakValue());
        default:
            return fit(after->getPlusLimit() - after->getPlusCount(), stack->getLimitbreakValue());
    }
}

void UnitEnhanceView::SelectMaterialView::askForCount(int index, UnitModel* stack, int start, int most) {
    constexpr int kAbove = 10000;
    auto changed = [this, stack = RefPtr<UnitModel>(stack)](int count) { setCount(stack, count); };
    CountSelector* selector =
        CountSelector::show(grid->getTable()->thumbnailAtIndex(index), start, most, changed);
    if (selector) addChild(selector, kAbove);
}

void UnitEnhanceView::SelectMaterialView::setCount(UnitModel* stack, int count) {
    UnitModel* place = chosen(stack);
    if (count < 1) {
        selection.eraseObject(place);
    } else {
        if (!place) {
            place = copyOf(stack);
            selection.pushBack(place);
        }
        place->setCount(count);
    }
    updateThumbnails();
}

void UnitEnhanceView::SelectMaterialView::thumbnailLongTapped(int, ISimpleThumbnail* entry) {
    UnitModel* unit = UnitGrid::unitOf(entry);
    UnitDetailView* detail = unit ? UnitDetailView::create(unit) : nullptr;
    if (!detail) return;
    detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}

void UnitEnhanceView::SelectMaterialView::decide() {
    keeper->resetMaterials();
    for (UnitModel* unit : selection) keeper->addMaterial(unit);
    DefaultTransition::popToPrevious(true);
}
