/*
 * Lists the units of the folder and leads from a tapped one to its detail. A single controller
 * carries the choice: it is loaded here, gets the tapped unit with its materials cleared, and goes
 * on to the detail. A load answers through successLoad, which reloads the grid, or through
 * failLoad. Subclasses change the list and the detail by overriding getCandidates and
 * createDetail.
 */
#include "Classes/View/Unit/Enhance/UnitEnhanceView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Enhance/EnhanceLessons.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Lesson = TutorialModel::Function;

namespace {

Quorvane::ViewBase* createLesson() {
    return createDueLesson({Lesson::Enhance, Lesson::SkillLevel, Lesson::LimitBreak, Lesson::BugUp});
}

}  // namespace

Quorvane::ViewBase* UnitEnhanceView::create() {
    if (auto* lesson = createLesson()) return lesson;
    return engine::make<UnitEnhanceView>();
}

Quorvane::ViewBase* UnitEnhanceView::createFor(UnitModel* unit) {
    if (auto* lesson = createLesson()) return lesson;
    const RefPtr<UnitEnhanceKeeper> keeper = keeperFor(unit);
    return keeper ? EnhanceDetailView::create(keeper) : nullptr;
}

RefPtr<UnitEnhanceKeeper> UnitEnhanceView::keeperFor(UnitModel* unit) {
    if (!unit) return nullptr;
    RefPtr<UnitEnhanceKeeper> keeper = UnitEnhanceKeeper::create();
    keeper->load();
    for (UnitModel* owned : My::folder()) {
        // Compared by sequence number and not by pointer, since the given model may be another
        // object for the same unit. The controller gets the one from the folder.
        if (owned->getSeq() != unit->getSeq()) continue;
        keeper->setBaseUnit(owned);
        return keeper;
    }
    return nullptr;
}

bool UnitEnhanceView::init() {
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Unit_Tiling_tab.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = UnitEnhanceKeeper::create();
    // The delegate comes before the load, so that the answer finds this view. Should it come at
    // once, the grid is still null, and successLoad does nothing.
    keeper->setDelegate(this);
    keeper->load();
    grid = UnitGrid::create(this, layout, getSettings());
    if (!grid) return false;
    addChild(grid);
    return true;
}

UnlockContentsModel::Function UnitEnhanceView::getUnlockCriteria() const {
    return UnlockContentsModel::Function::UnitEnhance;
}

void UnitEnhanceView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Unit, "ENHANCE_UNIT_BASE", Quorvane::Localized::textOf("UnitEnhanceView", "CAPTION")}.show();
    grid->showButtons();
    // On the first entry init has already loaded, and this view is still the delegate. If another
    // screen has taken the controller since, its units may have changed: take it back and load
    // anew.
    if (keeper->getDelegate() == this) return;
    keeper->setDelegate(this);
    keeper->load();
}

// ---- Who is listed ----

void UnitEnhanceView::successLoad() {
    if (grid) grid->reload();
}

void UnitEnhanceView::failLoad(int code) {
    showFailure(code);
}

Vector<UnitModel*> UnitEnhanceView::getCandidates() const {
    return My::folder();
}

// Whoever is in a team or lent out can grow all the same.
UnitGrid::Entries UnitEnhanceView::makeEntries() {
    // Virtual, so the units that a subclass picks get the same marks.
    UnitGrid::Entries entries = UnitGrid::entriesOf(getCandidates());
    markThoseInUse(entries);
    return entries;
}

// ---- Taps ----

Quorvane::ViewBase* UnitEnhanceView::createDetail() {
    return EnhanceDetailView::create(keeper);
}

void UnitEnhanceView::thumbnailTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (!unit) return;
    keeper->setBaseUnit(unit);
    // Materials chosen for an earlier unit must not be carried over to this one.
    keeper->resetMaterials();
    DefaultTransition::pushTo(createDetail(), true);
}

void UnitEnhanceView::thumbnailLongTapped(int, Quorvane::ISimpleThumbnail* thumbnail) {
    UnitModel* unit = UnitGrid::unitOf(thumbnail);
    if (!unit) return;
    UnitDetailView* detail = UnitDetailView::create(unit);
    if (detail) detail->setEnhanceEnabled(false);
    DefaultTransition::pushTo(detail, true);
}
