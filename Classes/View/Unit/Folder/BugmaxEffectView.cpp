/*
 * Shows one row for each effect, at the level that the player's count gives, below a first row for
 * the count itself. init takes the count and picks the levels before it makes the table, whose
 * callbacks read both. Rows are shifted by one against the effects, and the number, size and
 * content of the rows all have to agree on that. The button opens the list of levels.
 */
#include "Classes/View/Unit/Folder/BugmaxEffectView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Unit/Folder/BugmaxEffectDialog.h"
#include "Classes/View/Unit/Folder/TutorialBugmaxEffectView.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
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
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <map>

using Quorvane::Number;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BugmaxEffectView", key);
}

// The highest level that so many units give, else the first one.
Vector<BugmaxEffectModel*> reachedLevels(int count) {
    // Keyed by effect, so each effect has one entry, and they come out by rising id.
    std::map<int, BugmaxEffectModel*> levels;
    const Vector<BugmaxEffectModel*> all = BugmaxEffectModel::getAllEffects();
    for (BugmaxEffectModel* level : all) {
        // emplace keeps the first level of an effect even when it isn't reached, so no effect is
        // missing. Later ones replace it if the count suffices; that ends at the highest only when
        // the levels of an effect come in rising order. With needs of 5, 10 and 20, a count of 12
        // ends at 10, while a count of 3 stays at 5.
        const auto [shown, isFirst] = levels.emplace(level->getEffectId(), level);
        if (!isFirst && level->getRequiredBugmaxUnits() <= count) shown->second = level;
    }
    Vector<BugmaxEffectModel*> reached;
    for (const auto& [id, level] : levels) reached.pushBack(level);
    return reached;
}

}  // namespace

BugmaxEffectView* BugmaxEffectView::create() {
    using State = TutorialModel::State;
    const State lesson = TutorialModel::getState(TutorialModel::Function::BugmaxEffect);
    // Who left it before its end begins anew.
    if (lesson == State::Available || lesson == State::Running) return TutorialBugmaxEffectView::create();
    return engine::make<BugmaxEffectView>();
}

bool BugmaxEffectView::init() {
    constexpr float kTopSpace = 20;
    if (!ViewBase::init()) return false;
    // Taken once and kept, so that the levels, the first row and the marks of the unreached agree.
    count = My::player()->getBugmaxUnitsCount();
    effects = reachedLevels(count);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_BagEF.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->whenTapped("button", [this] { openList(); });
    keepOffEdges(layout, {}, {"button"});
    Node* place = layout->GetUIComponent("scrollAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopSpace);
    auto* bar = Quorvane::ScrollBar::create(table);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setMargin(Vec2(-15, 0));
    place->addChild(bar);
    return true;
}

void BugmaxEffectView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "BUGMAX_EFFECT", text("CAPTION")}.show();
}

void BugmaxEffectView::openList() {
    ListDialog::showDialog();
}

// ---- The rows ----

long BugmaxEffectView::numberOfCellsInTableView(engine::TableView*) {
    // Six effects make seven rows, and the last row, index 6, reads effects[5].
    return static_cast<long>(effects.size()) + 1;
}

Size BugmaxEffectView::tableCellSizeForIndex(engine::TableView*, long index) {
    // Has to tell the rows apart by the same test as tableCellAtIndex, since each of the two
    // layouts has its own size.
    return index == 0 ? Size(594, 90) : Size(588, 213);
}

engine::TableViewCell* BugmaxEffectView::tableCellAtIndex(engine::TableView* list, long index) {
    auto row = listRow(list, index, index == 0 ? "View/Unit_BugEF_item2.ccbi" : "View/Unit_BugEF_item1.ccbi");
    row.root->setEnabled(false);
    // The first row must leave here: index - 1 would be -1, which as an unsigned number lies far
    // beyond the end.
    if (index == 0) {
        row.content->setText("count", Number::format(count, text("BUGMAX_COUNT")));
        return row.cell;
    }
    const BugmaxEffectModel* effect = effects[static_cast<std::size_t>(index - 1)];
    row.content->setText("name", effect->getName());
    row.content->setText("description", effect->getDescription());
    row.content->setText("level", Number::format(effect->getLevel(), text("LEVEL")));
    row.content->setPicture("icon", ImageStore::getImage(effect->getImageFilename()));
    // True only where not even the first level is reached, because reachedLevels takes an
    // unreached level just as a fallback.
    row.content->setShown("unacquired", count < effect->getRequiredBugmaxUnits());
    return row.cell;
}
