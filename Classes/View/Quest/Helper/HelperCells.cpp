// The rows of the helper list, and what a tap on one does.
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/Panel/HelperPanel.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

constexpr Size kSeparatorSize(580, 35), kRowSize(580, 150);

std::string text(const char* key) {
    return Quorvane::Localized::textOf("HelperListView", key);
}

}  // namespace

HelperListView::Separator* HelperListView::Separator::create(Kind kind, int count) {
    auto separator = RefPtr<Separator>::adopt(new Separator);
    separator->kind = kind;
    separator->count = count;
    return engine::pooled(separator);
}

Size HelperListView::cellSizeForTable(engine::TableView*) {
    return kRowSize;
}

Size HelperListView::tableCellSizeForIndex(engine::TableView*, long index) {
    return dynamic_cast<Separator*>(rows[static_cast<std::size_t>(index)]) ? kSeparatorSize : kRowSize;
}

long HelperListView::numberOfCellsInTableView(engine::TableView*) {
    return isShown ? static_cast<long>(rows.size()) : 0;
}

engine::TableViewCell* HelperListView::tableCellAtIndex(engine::TableView* table, long index) {
    FriendModel* candidate = rows[static_cast<std::size_t>(index)];
    if (auto* group = dynamic_cast<Separator*>(candidate)) {
        auto row = listRow(table, index, "View/Unit_StrengtheningItem.ccbi");
        row.root->setEnabled(false);
        const bool isOthers = group->kind == Separator::Others;
        const std::string style = isOthers ? "Blue" : "Orange";
        row.content->setShown("Orange", !isOthers);
        row.content->setShown("Blue", isOthers);
        row.content->setText(style + "_Label", text(group->kind == Separator::Own       ? "SEPARATOR_MYSELF"
                                                    : group->kind == Separator::Rentals ? "SEPARATOR_RENTAL"
                                                                                        : "SEPARATOR_OTHER"));
        row.content->setText(style + "_Count", Number::separate(group->count));
        return row.cell;
    }
    auto row = listRow(table, index, "View/Quest_FriendItem.ccbi");
    fillHelper(row.content, candidate, index);
    return row.cell;
}

void HelperListView::fillHelper(UILayer* row, FriendModel* candidate, long index) {
    UnitModel* unit = candidate->getHelper(selectedColor);
    const bool own = isOwn(candidate), isRental = candidate->getType() == HelperType::Rental;
    row->AddInputDelegate("btn_SelfHelper", this);
    row->setShown("btn_SelfHelper", own);
    row->setShown("bgi_SelfHelper", own);
    row->setShown("bgi_Helper", !own);
    for (const char* name : {"friendPoint", "helperFriendType", "helperLink"})
        row->setShown(name, !own && !isRental);
    row->setPicture("helperPanel", candidate->getType() == HelperType::Helpmate
                                       ? "05_quest/btn_quest_subTileGreen_M.png"
                                       : "05_quest/btn_quest_subTileBlue_M.png");
    HelperPanel::showPlayer(row, candidate->getPlayer());
    HelperPanel::showUnit(row, unit);
    row->setText("helperFriendType",
                 text(candidate->getType() == HelperType::Helpmate ? "ADVENTURER" : "FRIEND"));
    row->setText("helperLink", std::to_string(candidate->getLink()));

    auto* model = ThumbnailViewModel::create(unit);
    model->setLeaderSkillIconVisible(true);
    model->setMultiSkillIconVisible(true);
    auto* thumbnail = row->GetUIComponent<Thumbnail>("helperThumb");
    thumbnail->setAbilityIconAlwaysVisible(true);
    thumbnail->set(model);
    thumbnail->setTag(static_cast<int>(index));
    thumbnail->setTarget(this, nullptr, &HelperListView::thumbnailLongTapped);

    for (const char* name : {"helperName", "Rank_Caption", "helperRank"}) row->setShown(name, !isRental);
    for (const char* name : {"Rental_Caption", "RentalUnitName", "RentalCount"})
        row->setShown(name, isRental);
    row->setShown("ex_badge", isRental && unit->isEXAwake());
    if (isRental) fillRental(row, candidate, unit);
}

void HelperListView::fillRental(UILayer* row, FriendModel* candidate, UnitModel* unit) const {
    constexpr float kNameWidth = 315;
    row->setShown("RankerTitle", false);
    auto* name = row->GetUIComponent<engine::Label>("RentalUnitName");
    name->setString(unit->getName());
    ViewHelper::unitLabelShorten(name, kNameWidth);
    const Quorvane::DateTime end = candidate->getRentalEndDate();
    row->setText("customTitle", end.isUnlimited() ? "" : end.toDisplayString(text("RENTAL_UNIT_DAY")));
    const int most = candidate->getMaxRentalCount();
    row->setText("RentalCountLabel",
                 Number::format(most - candidate->getRentalCount(), most, text("RENTAL_UNIT_COUNT")));
}

// ---- The choice ----

void HelperListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    FriendModel* candidate = rows[static_cast<std::size_t>(cell->getIndex())];
    if (isTransiting || dynamic_cast<Separator*>(candidate) || !candidate->getHelper(selectedColor)) return;
    candidate->selectColorForHelper(selectedColor);
    keeper->select(candidate);
    auto* picker = TeamPickerView::create(TeamPickerKeeper::create(keeper->getBattleInformationModel()));
    isTransiting = DefaultTransition::pushTo(picker, true);
}

void HelperListView::thumbnailLongTapped(int index) {
    const FriendModel* candidate = rows[static_cast<std::size_t>(index)];
    UnitModel* unit = candidate->getHelper(selectedColor);
    if (isTransiting || !unit) return;
    const bool isRental = candidate->getType() == HelperType::Rental;
    isTransiting = DefaultTransition::pushTo(
        isRental ? UnitDetailView::createRental(unit) : UnitDetailView::create(unit, false), true);
    tableView->cancelScrolling();
}
