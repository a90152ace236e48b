/*
 * Builds the detail screen for each way of opening it and keeps the unit list, the ring of pages,
 * the keeper and the caption bar in step. The `create` functions choose a `Mode`, and `make` sets
 * it before `init` builds keeper, ring and carousel. The ring then calls back for its pages:
 * `createPage` makes one, `fillPage` puts in the unit for an index, `onPageChanged` hands the
 * displayed unit to the keeper, from which the favourite button and the view id read. When units
 * change, `readAnew` swaps the old objects for new ones in the pages, the list and the keeper
 * alike.
 */
#include "Classes/View/Unit/Detail/UnitDetailView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/TutorialUnitDetailView.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <set>
#include <utility>

using Mode = UnitDetailView::Mode;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

// Null gives an empty list, not a list with a null in it; `make` then turns the null unit down.
Vector<UnitModel*> alone(UnitModel* unit) {
    Vector<UnitModel*> list;
    if (unit) list.pushBack(unit);
    return list;
}

// A negative number means that the unit has no place in the folder.
bool isOwned(const UnitModel* unit) {
    return unit && unit->getSeq() >= 0;
}

// Takes a pointer to a member, so the one flag named by the caller is true and all others keep
// their default of false.
Mode modeWith(bool Mode::*flag) {
    Mode mode;
    mode.*flag = true;
    return mode;
}

}  // namespace

// ---- The ways in ----

UnitDetailView* UnitDetailView::create(UnitModel* unit) {
    return create(alone(unit), unit, isOwned(unit));
}

UnitDetailView* UnitDetailView::create(UnitModel* unit, bool owned) {
    return create(alone(unit), unit, owned);
}

UnitDetailView* UnitDetailView::create(const Vector<UnitModel*>& units, UnitModel* unit) {
    return create(units, unit, isOwned(unit));
}

// The other overloads and `createForAcquire` end here, so the lesson takes precedence for them and
// the list is dropped. Status, rental, transform and weapon result screens call `make` directly
// and open even during a lesson.
UnitDetailView* UnitDetailView::create(const Vector<UnitModel*>& units, UnitModel* unit, bool owned) {
    if (TutorialUnitDetailView::isDue()) return TutorialUnitDetailView::create(unit, owned);
    Mode mode;
    mode.owned = owned;
    return make<UnitDetailView>(mode, units, unit);
}

// Entries of another kind, or without a unit, are left out, so a place in `units` can differ from
// the place in the grid. A selected entry of that sort gives a null unit, and outside a lesson no
// screen.
UnitDetailView* UnitDetailView::create(const Vector<Quorvane::ISimpleThumbnail*>& thumbnails,
                                       Quorvane::ISimpleThumbnail* selected) {
    auto unitOf = [](Quorvane::ISimpleThumbnail* entry) {
        auto* thumbnail = dynamic_cast<ThumbnailViewModel*>(entry);
        return thumbnail ? thumbnail->getUnit() : nullptr;
    };
    Vector<UnitModel*> units;
    for (Quorvane::ISimpleThumbnail* entry : thumbnails) {
        if (UnitModel* unit = unitOf(entry)) units.pushBack(unit);
    }
    return create(units, unitOf(selected));
}

UnitDetailView* UnitDetailView::createStatusMax(int id, int level) {
    UnitModel* unit = UnitModel::createFromId(id, level);
    if (!unit) return nullptr;
    unit->setBug(unit->getBugMax());
    if (SkillModel* skill = unit->getSkill()) skill->setLevel(skill->getLevelMax());
    return make<UnitDetailView>(modeWith(&Mode::statusMax), alone(unit), unit);
}

// Passes on only the id and the highest level: what the given unit has gained itself doesn't show.
UnitDetailView* UnitDetailView::createStatusMax(UnitModel* unit) {
    return unit ? createStatusMax(unit->getId(), unit->getLevelMax()) : nullptr;
}

UnitDetailView* UnitDetailView::createRental(UnitModel* unit) {
    return make<UnitDetailView>(modeWith(&Mode::rental), alone(unit), unit);
}

UnitDetailView* UnitDetailView::createForTransform(UnitModel* unit) {
    Mode mode = modeWith(&Mode::transformPreview);
    mode.hideFavorite = true;
    return make<UnitDetailView>(mode, alone(unit), unit);
}

UnitDetailView* UnitDetailView::createForTransformInWeaponResult(UnitModel* unit) {
    Mode mode = modeWith(&Mode::transformPreview);
    mode.hideFavorite = mode.weaponResultMode = true;
    auto* view = make<UnitDetailView>(mode, alone(unit), unit);
    // Only after `make`, as this walks the ring's pages and the ring comes into being in `init`.
    if (view) view->setEnhanceEnabled(false);
    return view;
}

UnitDetailView* UnitDetailView::createForWeaponResult(UnitModel* unit, std::function<void()> completion) {
    Mode mode = modeWith(&Mode::weaponResultMode);
    mode.hideFavorite = true;
    mode.owned = isOwned(unit);
    auto* view = make<UnitDetailView>(mode, alone(unit), unit);
    // A null result means that `completion` will not run, so the caller has to go on by himself.
    if (!view) return nullptr;
    view->setEnhanceEnabled(false);
    view->completion = std::move(completion);
    return view;
}

UnitDetailView* UnitDetailView::createForAcquire(UnitModel* unit, std::function<void()> completion) {
    UnitDetailView* view = create(unit, false);
    if (!view) return nullptr;
    // Set after `init` has run, so nothing in there may depend on it; `onEnter` and
    // `nodeActivated` read it later.
    view->mode.acquireMode = true;
    view->completion = std::move(completion);
    return view;
}

bool UnitDetailView::init(const Vector<UnitModel*>& list, UnitModel* unit) {
    if (!unit || !ViewBase::init()) return false;
    units = list;
    opened = unit;
    keeper = UnitDetailKeeper::create(unit);
    keeper->setDelegate(this);
    const auto found = std::find(units.begin(), units.end(), unit);
    const bool isAlone = units.size() < 2;
    // The start index: the unit at place 3 of 5 gives 3, a unit missing from a longer list gives
    // -1, which `fillPage` answers with `opened`, and a list of one or none gives 0. The count is
    // at least 1, so that an empty list still has its page. The keeper stands before the ring
    // because `onPageChanged` uses it.
    ring = PageRing::create(this, std::max(1L, static_cast<long>(units.size())),
                            isAlone                ? 0
                            : found == units.end() ? -1
                                                   : found - units.begin());
    if (!ring) return false;
    addChild(ring);
    if (!addCarousel()) return false;
    // Comes last because the handler goes through the ring and the keeper, which must both exist
    // by then.
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("status_changed_event", [this](auto*) { readAnew(); }), this);
    return true;
}

// Buttons for what a swipe and the caption bar do, too: out of sight until somebody shows them.
bool UnitDetailView::addCarousel() {
    constexpr int kAbovePages = 100;
    auto* carousel =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
            "View/Unit_Detail_Carousel.ccbi");
    if (!carousel) return false;
    addChild(carousel, kAbovePages);
    carousel->whenTapped("btn_left", [this] { movePrevious(); });
    carousel->whenTapped("btn_right", [this] { moveNext(); });
    carousel->whenTapped("btn_Close", [this] { leave(); });
    for (const char* button : {"btn_left", "btn_right", "btn_Close"}) carousel->setShown(button, false);
    return true;
}

std::string UnitDetailView::getViewId() const {
    UnitModel* unit = keeper->getUnit();
    // The order decides: a new unit has no id whatever else holds, and a rental one never gets as
    // far as the question of enhancing.
    if (mode.acquireMode) return "";
    if (mode.rental) return "UnitDetailView::Rental";
    const bool growsAlone = unit->isValidAutoEnhance() && isOwned(unit) && !mode.transformPreview;
    return growsAlone ? "UnitDetailView" : "UnitDetailViewwithoutAutoEnhance";
}

// ---- Its pages ----

UnitDetailView::UnitDetailLayer* UnitDetailView::createLayer() {
    return UnitDetailLayer::create(this);
}

void UnitDetailView::setUnit(UnitDetailLayer* page, UnitModel* unit) {
    page->setUnit(unit, mode.statusMax, mode.rental);
}

Node* UnitDetailView::createPage() {
    UnitDetailLayer* page = createLayer();
    // `setEnhanceEnabled` reaches only pages that exist already; one made later takes the stored
    // flag here.
    if (page) page->setEnhanceEnabled(isEnhanceEnabled);
    return page;
}

void UnitDetailView::fillPage(Node* page, long index) {
    const bool isOpened = index < 0 || units.size() < 2;
    // A counted reference, since `readAnew` may replace this very unit in `units` and `opened`
    // while it is still needed: if nothing new can be read, the page gets the known one.
    const RefPtr<UnitModel> known = isOpened ? opened.get() : units[static_cast<std::size_t>(index)];
    UnitModel* unit = hasChanges ? readAnew(known) : nullptr;
    setUnit(static_cast<UnitDetailLayer*>(page), unit ? unit : known.get());
}

void UnitDetailView::onPageChanged() {
    constexpr int kKeptPictures = 10;
    // Before `showFavorite`, which takes its text from the keeper's unit.
    keeper->setUnit(getPage()->getUnit());
    showFavorite();
    // Frees pictures at the 10th, 20th, 30th turn and so on: swiping on doesn't pile them up, and
    // turning back soon may still find them loaded.
    if (++turnCount % kKeptPictures == 0) engine::TextureCache::getInstance()->removeUnusedTextures();
}

UnitDetailView::UnitDetailLayer* UnitDetailView::getPage() const {
    // The cast rests on `createPage`, which hands the ring nothing but pages from `createLayer`; a
    // derived screen has to keep to that.
    return static_cast<UnitDetailLayer*>(ring->getPage());
}

void UnitDetailView::setEnhanceEnabled(bool enabled) {
    isEnhanceEnabled = enabled;
    for (Node* page : ring->getPages()) static_cast<UnitDetailLayer*>(page)->setEnhanceEnabled(enabled);
}

void UnitDetailView::setStatusOpen(bool open) {
    // One state for all pages, set before they lay themselves out, so a page that asks
    // `isStatusOpen` gets the new answer and a swipe finds the panel as it was left.
    isPanelOpen = open;
    for (Node* page : ring->getPages()) static_cast<UnitDetailLayer*>(page)->resetStatusLayerLayout();
}

// Null where it isn't the player's: a form that his unit takes in battle only bears its number. Who asks
// about a battle's weapons goes on with the very unit that he has given.
UnitModel* UnitDetailView::readAnew(UnitModel* old) {
    // Asked before the weapon mode, because a form shown from a weapon result has both flags and
    // must yield null.
    if (mode.transformPreview) return nullptr;
    if (mode.weaponResultMode) return old;
    UnitModel* unit = UnitModel::createFromSeq(old->getSeq());
    if (!unit) return nullptr;
    // Both holders are compared by object, not by number. Were one left out, a later `fillPage`
    // would start from the outdated unit again.
    if (opened == old) opened = unit;
    if (const long index = units.getIndex(old); index >= 0)
        units.replace(static_cast<std::size_t>(index), unit);
    return unit;
}

void UnitDetailView::readAnew() {
    hasChanges = true;  // the others are read when their turn comes
    for (Node* node : ring->getPages()) {
        auto* page = static_cast<UnitDetailLayer*>(node);
        // Held here, as the swap in `units` and `opened` could otherwise release it during the
        // call.
        const RefPtr<UnitModel> old = page->getUnit();
        if (UnitModel* unit = readAnew(old)) page->refresh(unit);
    }
    // The keeper may still hold the object that was just replaced; favourites would then be read
    // from the old one.
    keeper->setUnit(getPage()->getUnit());
}

// Units that a screen above has used up. The shown one takes its screen along, the others' turns are over.
void UnitDetailView::passOverGone() {
    if (!mode.owned || mode.transformPreview || mode.weaponResultMode) return;
    std::set<int> held;
    for (const UnitModel* unit : My::folder()) held.insert(unit->getSeq());
    // Gone only if two sources agree: the number is missing from the folder and no unit id is
    // found for it. Units without a number never count as gone.
    const auto isGone = [&held](const UnitModel* unit) {
        return isOwned(unit) && !held.count(unit->getSeq()) &&
               UnitModel::getUnitIdFromSeq(unit->getSeq()) < 0;
    };
    const RefPtr<UnitModel> shown = keeper->getUnit();
    // Left to `whenStill` instead of leaving at once, since this runs inside `nodeActivated`.
    if (isGone(shown)) return Quorvane::HierarchicalScene::whenStill(this, [this] { leave(); });
    Vector<UnitModel*> left;
    for (UnitModel* unit : units) {
        if (!isGone(unit)) left.pushBack(unit);
    }
    if (left.size() == units.size()) return;
    // List and `opened` change before the ring, whose pages are filled from them. Of three units
    // with the third shown, losing the first moves the index from 2 to 1. If fewer than two are
    // left, the index is 0 and `fillPage` shows `opened`, hence the shown unit is put there.
    units = left;
    opened = shown;
    const auto count = static_cast<long>(units.size());
    ring->set(std::max(1L, count), count < 2 ? 0 : units.getIndex(shown));
}

// ---- On the stage ----

// A new unit comes from a show without bars: none come in between.
void UnitDetailView::onEnter() {
    ViewBase::onEnter();
    if (mode.acquireMode) Bars::hide();
}

void UnitDetailView::nodeActivated(bool returned) {
    if (returned) {
        // Used-up units drop out first, so that the reading goes over the ring as it then stands.
        passOverGone();
        readAnew();
    }
    if (Header* header = Header::getInstance()) header->setVisible(false);
    if (Footer* footer = Footer::getInstance()) {
        footer->setBackButtonVisible(true);
        footer->setVisible(false);
    }
    if (CaptionBar* caption = CaptionBar::getInstance()) {
        caption->setVisible(true, true, true);
        caption->setCaption(text("CAPTION"), false, 150);
        caption->setBackButtonVisible(true);
        // These callbacks hold a bare `this`; `nodeDeactivated` clears them when the screen goes
        // off the stage.
        caption->setBackButtonCallback([this] { leave(); });
        caption->setMultiButtonVisible(!mode.hideFavorite && isOwned(keeper->getUnit()));
        caption->setMultiButtonCallback([this] { setFavorites(); });
        caption->setCustomView(nullptr);
    }
    showFavorite();
    // Only at the first showing, not on coming back from a screen above.
    if (mode.acquireMode && !returned) getPage()->playDeepLogAnimation();
}

// Whichever way the player leaves: who waits for that is told once.
void UnitDetailView::nodeDeactivated(bool pushedOver) {
    if (Header* header = Header::getInstance()) header->setVisible(true);
    if (Footer* footer = Footer::getInstance()) footer->setVisible(true);
    if (CaptionBar* caption = CaptionBar::getInstance()) {
        caption->setVisible(true);
        caption->clearCallbacks();
    }
    // Merely covered by another screen, this one will return, so its pictures and `completion` are
    // kept.
    if (pushedOver) return;
    engine::TextureCache::getInstance()->removeUnusedTextures();  // of all that he has swiped by
    if (!completion) return;
    // The exchange empties the member, so a second call finds nothing to run. Posted, the function
    // runs from the scheduler and not in the midst of this change of screens.
    engine::Director::getInstance()->getScheduler()->post(std::exchange(completion, nullptr));
}

void UnitDetailView::leave() {
    // Caption bar, close button and a vanished unit all end here. `completion` isn't called here
    // but in `nodeDeactivated`, which other ways out pass as well.
    DefaultTransition::popToPrevious(true);
}

// ---- A favourite ----

void UnitDetailView::showFavorite() {
    // The button names what the next tap does, so a favourite offers its removal.
    if (CaptionBar* caption = CaptionBar::getInstance())
        caption->setMultiButtonText(
            text(keeper->getUnit()->isFavorite() ? "REMOVE_FAVORITE" : "MAKE_FAVORITE"));
}

void UnitDetailView::setFavorites() {
    // Held until the keeper reports back: success lets go of it, failure hands it to `giveUp`.
    loading = LoadingLayer::hold(this);
    keeper->setFavorite(!keeper->getUnit()->isFavorite());
}

void UnitDetailView::successSetFavorite() {
    loading = nullptr;
    showFavorite();
    getPage()->refresh();
    // Tells what has just happened and so runs opposite to the button: a unit that is now a
    // favourite gets the `DIALOG_MAKE_FAVORITE` text while the button reads `REMOVE_FAVORITE`.
    DialogLayer::showOKDialog(
        text(keeper->getUnit()->isFavorite() ? "DIALOG_MAKE_FAVORITE" : "DIALOG_REMOVE_FAVORITE"), nullptr);
}

void UnitDetailView::failSetFavorite(int code) {
    giveUp(loading, code);
}
