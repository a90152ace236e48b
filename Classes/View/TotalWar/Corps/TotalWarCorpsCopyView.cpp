/*
 * Wraps the corps selection screen to choose the source of a copy. The keeper answers to this
 * view, which hands each answer on to the selection and, on success, turns the selection's two
 * buttons into back and copy. Copying changes the models only and then returns to the previous
 * screen.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCorpsCopyView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/CorpsBars.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSelectView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UINodeButton.h"

using Drelm::Framework::UI::Component::UINodeButton;

bool TotalWarCorpsCopyView::init(BattleInformationModel* battle, TotalWarCorpsGetKeeper* given, int index) {
    if (!ViewBase::init()) return false;
    target = index;
    // The caller's keeper is shared if there is one; otherwise a new one is made.
    const RefPtr<TotalWarCorpsGetKeeper> keeper = given ? given : TotalWarCorpsGetKeeper::create();
    corps = TotalWarCorpsSelectView::create(battle, keeper);
    if (!corps) return false;
    // Set once `corps` exists, because the answers are passed to it without a check.
    keeper->delegate = this;
    addChild(corps);
    return true;
}

void TotalWarCorpsCopyView::onEnter() {
    ViewBase::onEnter();
    showCorpsBars(Quorvane::Localized::textOf("TotalWar", "CAPTION_CORPS_COPY"), true, nullptr);
}

void TotalWarCorpsCopyView::successGetCorps() {
    // The selection takes in the answer first, since its buttons and index are used next.
    corps->successGetCorps();
    initialize();
}

void TotalWarCorpsCopyView::failGetCorps(int code) {
    corps->failGetCorps(code);
}

// Again after each return: the buttons are taken over once.
void TotalWarCorpsCopyView::initialize() {
    // Touch delegates are added, so a second pass would make one tap copy or go back twice.
    if (!isInitialized) {
        isInitialized = true;
        corps->setCorpsCopyLayout();
        // The argument is ignored; the button's state is worked out from the selection's current
        // index.
        corps->setLayerChangeCallback([this](int) { updateCopyButton(); });
        if (UINodeButton* button = corps->getLeftButton())
            button->AddTouchEndDelegate([] { DefaultTransition::popToPrevious(true); });
        if (UINodeButton* button = corps->getRightButton()) button->AddTouchEndDelegate([this] { copy(); });
    }
    updateCopyButton();
}

// Not onto itself.
void TotalWarCorpsCopyView::updateCopyButton() {
    // Both are indices into the corps list: with target 2, the button is off while corps 2 is
    // shown and on for the others.
    const bool enabled = corps->getIndex() != target;
    if (UINodeButton* button = corps->getRightButton()) {
        button->SetEnabled(enabled);
        button->setTouchEnabled(enabled);
    }
    corps->setRightButtonEnabled(enabled);
}

void TotalWarCorpsCopyView::copy() {
    TotalWarCorpsListModel* list = My::TotalWarCorpsList();
    list->copyCorpsForm(corps->getIndex(), target);
    // Marks the corps that was overwritten, not the source. The key is its `corpsNo`, which is why
    // the index is translated first.
    TotalWarCorpsListModel::m_existsChange[list->getCorpsFromIndex(target)->corpsNo] = true;
    DefaultTransition::popToPrevious(true);
}
