/*
 * Shows the player's corps as a ring of pages and lets him change them on the device. `init` asks
 * the keeper for the corps, and the layout and the pages are built only when `successGetCorps`
 * comes, so whatever uses `pages` has to wait for that. Changes to a name, by the automatic
 * forming, by emptying or by new shares end in `saveItem->markChanged`, which lights the save
 * button. The corps live in the player's shared list, not in the pages, so a page can be filled
 * again from there.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/TotalWarCommonOptionDialog.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsCopyView.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormPanel.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSaveItem.h"
#include "Classes/View/TotalWar/Corps/TotalWarTeamFormView.h"
#include "Classes/View/TotalWar/Form/TotalWarForming.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <cstdlib>

using Drelm::Framework::UI::UILayer;
using engine::whileAlive;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

}  // namespace

// Both stand here and not in the header: `saveItem` is a unique_ptr to a class that the header
// only declares, and destroying it needs the whole class.
TotalWarCorpsFormView::TotalWarCorpsFormView() = default;
TotalWarCorpsFormView::~TotalWarCorpsFormView() = default;

bool TotalWarCorpsFormView::init(BattleInformationModel* given, int corpsIndex) {
    if (!ViewBase::init()) return false;
    battle = given;
    firstIndex = corpsIndex;
    // With no callback the item itself tells the player of a finished save and offers to leave.
    saveItem = TotalWarCorpsSaveItem::create(this, nullptr);
    corpsList = My::TotalWarCorpsList();
    keeper = TotalWarCorpsGetKeeper::create();
    keeper->delegate = this;
    loading = LoadingLayer::hold(this);
    // Comes last: the answer uses `saveItem` and `corpsList` and lets go of `loading`, so all
    // three must be set even if it comes at once.
    keeper->requestMissingCorps();
    return true;
}

void TotalWarCorpsFormView::initUI() {
    constexpr int kAbovePages = 10;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/TotalWar/TotalWar_CorpsForm.ccbi");
    if (!layout) return;
    // The pages go in at order 0, so the layout at 10 lies above them with its arrows and buttons.
    addChild(layout, kAbovePages);
    layout->whenTapped("CarouselBack", [this] { pages->movePrevious(); });
    layout->whenTapped("CarouselNext", [this] { pages->moveNext(); });
    layout->whenTapped("btnOption", [this] {
        TotalWarCommonOptionDialog::showCorpsFormDialog(
            whileAlive(this, [this](TotalWarOptionType option) { choose(option); }));
    });
    layout->whenTapped("btnAutoForm", [this] {
        // The corps is looked up on the tap, so it is the one on the page shown at that moment.
        showTotalWarForming(this, TotalWarAutoFormDialogType::Corps, {getShownCorps()},
                            [this] { corpsChanged(); });
    });
    // Runs before the pages are made, so that they are filled with the new shares from the start.
    refreshFolderTotals();
    pages = PageRing::create(this, static_cast<long>(corpsList->getCorps().size()), firstIndex);
    if (pages) addChild(pages);
}

// Units have come, gone or grown since the corps got their shares: then all of these are new.
void TotalWarCorpsFormView::refreshFolderTotals() {
    constexpr std::int64_t kTolerated = 12;
    TotalWarLogic* logic = TotalWarLogic::getInstance();
    std::int64_t before[4], now[4];
    // The old totals must be copied out before the next line works them out anew, or both arrays
    // would hold the same numbers.
    logic->getTotalStatusInFolder(before);
    logic->calcTotalStatusInFolder(true);
    logic->getTotalStatusInFolder(now);
    bool hasMoved = false;
    // Each of the four totals is compared by itself, and a drop counts like a rise. From 5000 to
    // 5012 is a difference of 12 and passes; 5013 makes it 13, and that one total is enough.
    for (int i = 0; i < 4; ++i) hasMoved |= std::abs(now[i] - before[i]) > kTolerated;
    if (!hasMoved) return;
    // The shares depend on the whole folder, so each corps is recalculated and marked, not just
    // the shown one. The save button can therefore be lit before the player has touched anything.
    for (TotalWarCorpsModel* corps : corpsList->getCorps()) {
        corps->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount(), false);
        saveItem->markChanged(corps->corpsNo);
    }
}

// ---- The pages ----

Node* TotalWarCorpsFormView::createPage() {
    auto* page = TotalWarCorpsFormPanel::create();
    if (!page) return nullptr;
    page->onChange = [this](int corpsNo) { saveItem->markChanged(corpsNo); };
    page->onTeamEdit = [this](int corpsNo, int teamIndex) {
        DefaultTransition::pushTo(
            TotalWarTeamFormView::create(corpsNo, teamIndex, battle ? battle->getStage() : nullptr), true);
    };
    return page;
}

void TotalWarCorpsFormView::fillPage(Node* page, long index) {
    static_cast<TotalWarCorpsFormPanel*>(page)->updateUI(
        corpsList->getCorpsFromIndex(static_cast<int>(index)), battle ? battle->getStage() : nullptr);
}

// Needs `pages`, so it can be called only after `initUI` has made them.
TotalWarCorpsModel* TotalWarCorpsFormView::getShownCorps() const {
    return corpsList->getCorpsFromIndex(static_cast<int>(pages->getIndex()));
}

// ---- On the stage ----

void TotalWarCorpsFormView::onEnter() {
    ViewBase::onEnter();
    saveItem->showBars(text("CAPTION_CORPS_FORM"), battle ? battle->getStage() : nullptr, true);
    // The bar's own back button has to ask about unsaved changes too, just as `overrideBack` does.
    if (CaptionBar* bar = CaptionBar::getInstance())
        bar->setBackButtonCallback([this] { saveItem->showDiscardConfirmDialog(); });
    // Another screen may have changed them.
    if (pages) pages->set(static_cast<long>(corpsList->getCorps().size()), pages->getIndex());
}

bool TotalWarCorpsFormView::overrideBack() {
    saveItem->showDiscardConfirmDialog();
    return true;
}

void TotalWarCorpsFormView::successGetCorps() {
    loading = nullptr;
    initUI();
    // `initUI` updates the button only if it marked a corps, so its first state is set here in any
    // case.
    saveItem->update();
}

// Nothing is here: back to where the player may try again.
void TotalWarCorpsFormView::failGetCorps(int code) {
    loading = nullptr;
    showFailure(code, whileAlive(this, [this] {
                    Quorvane::HierarchicalScene::whenStill(this,
                                                           [] { DefaultTransition::popToPrevious(true); });
                }));
}

// ---- What can be done with the corps ----

void TotalWarCorpsFormView::corpsChanged() {
    // For changes made past the page itself: the page does not know of them and must be filled
    // again.
    saveItem->markChanged(getShownCorps()->corpsNo);
    fillPage(pages->getPage(), pages->getIndex());
}

void TotalWarCorpsFormView::choose(TotalWarOptionType option) {
    if (option == TotalWarOptionType::Copy) {
        // The copy screen gets a keeper of its own, because a keeper has one delegate and the one
        // here answers to this view.
        DefaultTransition::pushTo(TotalWarCorpsCopyView::create(battle, TotalWarCorpsGetKeeper::create(),
                                                                static_cast<int>(pages->getIndex())),
                                  true);
    } else if (option == TotalWarOptionType::Empty) {
        TotalWarCommonOptionDialog::confirmEmpty(whileAlive(this, [this] {
            getShownCorps()->initialize();
            corpsChanged();
        }));
    }
}
