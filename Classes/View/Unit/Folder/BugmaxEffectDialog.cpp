/*
 * Lists the effect levels by the number of units that they need and shows apart which one the
 * player reaches next. init loads and sorts them once; showNext and the rows then read the same
 * vector, so its order must stay. The button and the back key both end in buttonTapped.
 */
#include "Classes/View/Unit/Folder/BugmaxEffectDialog.h"

#include "Classes/View/Unit/Folder/TutorialBugmaxEffectView.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>
#include <tuple>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using Dialog = BugmaxEffectView::ListDialog;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BugmaxEffectView", key);
}

// Fills the field for the next level as well as the rows, so both layouts need parts with these
// three names.
void showLevel(UILayer* layout, const BugmaxEffectModel& effect, const std::string& requirements) {
    layout->setText("name", effect.getName() + " " + Number::format(effect.getLevel(), text("LEVEL")));
    layout->setText("requirements", requirements);
    layout->setPicture("icon", ImageStore::getImage(effect.getImageFilename()));
}

}  // namespace

Dialog* Dialog::showDialog() {
    // Only a running lesson counts here, whereas BugmaxEffectView::create also starts one that is
    // merely available.
    const bool isLesson = TutorialModel::getRunningFunction() == TutorialModel::Function::BugmaxEffect;
    ListDialog* dialog =
        isLesson ? engine::make<TutorialBugmaxEffectView::TutorialListDialog>() : engine::make<ListDialog>();
    if (dialog) dialog->show();
    return dialog;
}

bool Dialog::init() {
    constexpr float kSpace = 20;
    if (!open("View/Unit_BugEFList_Dialog.ccbi")) return false;
    shownColor = engine::Color4B(0, 0, 0, 204);
    levels = BugmaxEffectModel::getAllEffects();
    // The needed units come first; effect and level only settle ties. Levels given as (10, 2, 1),
    // (5, 3, 1), (10, 1, 2) end up as (5, 3, 1), (10, 1, 2), (10, 2, 1). showNext relies on this,
    // so it has to come after.
    engine::sortByKey(levels, [](const BugmaxEffectModel* level) {
        return std::make_tuple(level->getRequiredBugmaxUnits(), level->getEffectId(), level->getLevel());
    });
    layout->whenTapped("button", [this] { buttonTapped(); });
    showNext();
    Node* place = layout->GetUIComponent("scrollAnchor");
    auto* table = ResponsiveTableView::create(this, place->getContentSize(), nullptr, kSpace, kSpace);
    auto* bar = Quorvane::ScrollBar::create(table);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(-10, 0));
    place->addChild(bar);
    return true;
}

void Dialog::showNext() {
    const int count = My::player()->getBugmaxUnitsCount();
    // The list is sorted, so the first level above the count is also the nearest. With needs of 5,
    // 10 and 20 and a count of 10 it is 20, as a need met exactly counts as reached, and the text
    // tells of 10 more.
    const auto next = std::find_if(levels.begin(), levels.end(), [count](const BugmaxEffectModel* level) {
        return level->getRequiredBugmaxUnits() > count;
    });
    layout->setShown("next", next != levels.end());
    // Beyond the last level there is nothing to fill in, and the end iterator must not be
    // dereferenced.
    if (next == levels.end()) return;
    showLevel(layout->GetChildLayer("next"), **next,
              Number::format((*next)->getRequiredBugmaxUnits() - count, text("NEXT_REQUIRED")));
}

engine::TableViewCell* Dialog::tableCellAtIndex(engine::TableView* table, long index) {
    const BugmaxEffectModel* level = levels[static_cast<std::size_t>(index)];
    auto row = listRow(table, index, "View/Unit_BugEFList_item.ccbi");
    row.root->setEnabled(false);
    showLevel(row.content, *level, Number::format(level->getRequiredBugmaxUnits(), text("BUG_REQUIRED")));
    return row.cell;
}
