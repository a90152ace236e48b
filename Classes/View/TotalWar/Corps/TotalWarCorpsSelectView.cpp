/*
 * Lets the player leaf through his corps and go on to form the shown one. Each `onEnter` requests
 * missing corps; the answer builds the pages if there are none yet and then refreshes them, so
 * changes made on the form screen show on return. Turning a page judges the right button anew and
 * tells the surrounding screen through `pageChanged`. Before `initUI` has succeeded `pages` is
 * null, and `getIndex`, `moveTo` and `updateUI` must not be called.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSelectView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/CorpsBars.h"
#include "Classes/View/TotalWar/Corps/CorpsFailure.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormView.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSelectPanel.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;

namespace {

void colour(UILayer* layout, const char* picture, bool isLit) {
    // A layout may lack the picture; then nothing is coloured.
    if (Node* node = layout->getOptionalComponent(picture))
        node->setColor(isLit ? engine::Color3B::white : engine::Color3B::grey);
}

}  // namespace

bool TotalWarCorpsSelectView::init(BattleInformationModel* given, TotalWarCorpsGetKeeper* server) {
    if (!ViewBase::init()) return false;
    battle = given;
    keeper = server ? server : TotalWarCorpsGetKeeper::create();
    // A surrounding screen that makes itself the delegate afterwards gets the answers instead, and
    // has to call `initUI` and `updateUI` on its own.
    keeper->delegate = this;
    return true;
}

bool TotalWarCorpsSelectView::initUI() {
    constexpr int kAbovePages = 10;
    // An answer follows each `onEnter`, so pages that already exist are kept, and with them the
    // place the player had reached.
    if (pages) return true;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_CorpsSelect.ccbi");
    if (!layout) return false;
    addChild(layout, kAbovePages);
    layout->whenTapped("CarouselBack", [this] { pages->movePrevious(); });
    layout->whenTapped("CarouselNext", [this] { pages->moveNext(); });
    TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
    // Starts at the index that `transitionCorpsForm` stored when a corps was last opened for
    // editing.
    pages = PageRing::create(this, static_cast<long>(corps->getCorps().size()), corps->currentCorpsIndex);
    if (pages) addChild(pages);
    return pages;
}

// ---- On the stage ----

void TotalWarCorpsSelectView::onEnter() {
    ViewBase::onEnter();
    showCorpsBars(Quorvane::Localized::textOf("TotalWar", "CAPTION_CORPS_SELECT"), true, nullptr);
    // Taken before the request: if the answer came at once, a handle taken later would not be let
    // go.
    loading = LoadingLayer::hold(this);
    keeper->requestMissingCorps();
}

void TotalWarCorpsSelectView::successGetCorps() {
    loading = nullptr;
    if (initUI()) updateUI();
}

void TotalWarCorpsSelectView::failGetCorps(int code) {
    loading = nullptr;
    showCorpsFailure(code, engine::whileAlive(this, [this] {
                         Quorvane::HierarchicalScene::whenStill(
                             this, [] { DefaultTransition::popToPrevious(true); });
                     }));
}

// ---- The pages ----

Node* TotalWarCorpsSelectView::createPage() {
    // The page does not know its index. The tap reads it from the ring, so the corps shown at that
    // moment is opened.
    return TotalWarCorpsSelectPanel::create([this] { transitionCorpsForm(); });
}

void TotalWarCorpsSelectView::fillPage(Node* page, long index) {
    static_cast<TotalWarCorpsSelectPanel*>(page)->setUp(
        My::TotalWarCorpsList()->getCorpsFromIndex(static_cast<int>(index)));
}

void TotalWarCorpsSelectView::updateUI() {
    pages->set(static_cast<long>(My::TotalWarCorpsList()->getCorps().size()), pages->getIndex());
    // Needed although no page was turned: the teams of the shown corps may have changed on another
    // screen.
    updateRightButtonState();
}

void TotalWarCorpsSelectView::moveTo(int index) {
    pages->moveTo(index);
}

void TotalWarCorpsSelectView::onPageChanged() {
    updateRightButtonState();
    if (pageChanged) pageChanged(getIndex());
}

void TotalWarCorpsSelectView::transitionCorpsForm() {
    My::TotalWarCorpsList()->currentCorpsIndex = getIndex();
    DefaultTransition::pushTo(TotalWarCorpsFormView::create(battle, getIndex()), true);
}

// ---- The buttons below ----

UINodeButton* TotalWarCorpsSelectView::getButton(const char* name) const {
    return layout ? layout->getOptionalComponent<UINodeButton>(name) : nullptr;
}

// Only a corps that could fight can be chosen.
void TotalWarCorpsSelectView::updateRightButtonState() {
    // The folder is read once here and used for all the teams, instead of once for each.
    const auto folder = TotalWarUnionUnitModel::readFolder();
    const auto& teams = My::TotalWarCorpsList()->getCorpsFromIndex(getIndex())->getTeams();
    // A single invalid team is enough to lock the button: with three teams of which two are valid,
    // `isReady` is false.
    const bool isReady = std::all_of(teams.begin(), teams.end(),
                                     [&](const TotalWarTeamModel* team) { return team->isValid(folder); });
    if (UINodeButton* button = getRightButton()) {
        button->setTouchEnabled(isReady);
        button->SetEnabled(isReady);
    }
    colour(layout, "sprOK", isReady);
}

void TotalWarCorpsSelectView::setCorpsCopyLayout() {
    // Both pictures belong to the same layout, so this needs `initUI` to have loaded it.
    layout->setShown("sprOK", false);
    layout->setShown("sprCopy", true);
}

void TotalWarCorpsSelectView::setRightButtonEnabled(bool enabled) {
    // Changes the colour only; whether the button takes a tap is set elsewhere, by
    // `updateRightButtonState` or by the surrounding screen.
    colour(layout, "sprCopy", enabled);
}
