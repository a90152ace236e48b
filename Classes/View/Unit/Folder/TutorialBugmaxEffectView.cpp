/*
 * Leads the player through the effects screen in a chain of steps, each started by the end of the
 * one before: texts, two rows lit in turn, then a pointer to the button. The list dialog goes on
 * with its own text and pointer. Either the skip or the tap in the dialog reports the lesson
 * through a TutorialKeeper, and only its success marks the lesson complete in TutorialModel. Held
 * touches and the loading layer are handles that a method lets go by setting them to null.
 */
#include "Classes/View/Unit/Folder/TutorialBugmaxEffectView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/LessonWords.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

using engine::whileAlive;
using Dialog = TutorialBugmaxEffectView::TutorialListDialog;

namespace {

constexpr auto kLesson = TutorialModel::Function::BugmaxEffect;
// How long a lit row, and later the list, can be looked at while touches are held.
constexpr float kLookSeconds = 2;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("BugmaxEffectView", key);
}

// A text that can't be shown counts as read.
void tell(const char* key, const char* picture, const std::function<void()>& then) {
    if (!TutorialDialogLayer::showDialog(text(key), picture, then, {0, 0, 0, 0})) then();
}

void goToMenu() {
    DefaultTransition::transitTo(TransitViews::Unit, DefaultTransition::kAlone);
}

}  // namespace

TutorialBugmaxEffectView* TutorialBugmaxEffectView::create() {
    // The lesson is set running before the view is made, so it already runs during init.
    TutorialModel::run(kLesson);
    return engine::make<TutorialBugmaxEffectView>();
}

void TutorialBugmaxEffectView::onEnter() {
    constexpr int kExperienced = 100;
    BugmaxEffectView::onEnter();
    // onEnter can come again, for example when the player returns from another scene. The exchange
    // gives the old value, so only the first entry starts the lesson.
    if (std::exchange(hasBegun, true)) return;
    // Up to rank 99 the lesson starts unasked; from 100 on the player chooses.
    if (My::player()->getRank() < kExperienced) return begin();
    // Any answer but the first button skips.
    auto answered = [this](auto*, auto button) { button == DialogLayer::Button1 ? begin() : skip(); };
    DialogLayer::showTwoButtonDialog(text("TUTORIAL_DIALOG_MESSAGE"), text("TUTORIAL_DIALOG_BUTTON_1"),
                                     text("TUTORIAL_DIALOG_BUTTON_2"), whileAlive(this, answered));
}

void TutorialBugmaxEffectView::begin() {
    // Written back to front, as each step captures the next. Played, it is TUTORIAL_1, TUTORIAL_2,
    // row 0 lit, TUTORIAL_3, row 1 lit, TUTORIAL_4, then the button. whileAlive guards the steps
    // that use the view, since a dialog may answer after it is gone.
    auto showEffect = whileAlive(this, [this] {
        light(1, [this] { tell("TUTORIAL_4", "", whileAlive(this, [this] { pointAtButton(); })); });
    });
    auto showCount = whileAlive(
        this, [this, showEffect] { light(0, [showEffect] { tell("TUTORIAL_3", "", showEffect); }); });
    tell("TUTORIAL_1", "10_tutorial/Forced_tutorial/bgi_Tutorial_BugMaxEF1.png",
         [showCount] { tell("TUTORIAL_2", "", showCount); });
}

// All else is dim for a moment. Without effects there is no second row.
void TutorialBugmaxEffectView::light(long row, std::function<void()> then) {
    engine::TableViewCell* cell = table->cellAtIndex(row);
    Node* shown = cell ? cell->getChildByTag(ResponsiveRootNode::kTag) : nullptr;
    // A missing row doesn't stop the lesson; the next step follows at once, with no wait and no
    // touches held.
    if (!shown) return then();
    touches = TouchInterceptor::hold(this);
    TutorialGrayoutLayer::show(shown, TutorialGrayoutLayer::Direction::Below, 0);
    scheduleOnce(
        [this, then = std::move(then)](float) {
            TutorialGrayoutLayer::hide();
            // Let go before the next step, which may need the player's tap.
            touches = nullptr;
            then();
        },
        kLookSeconds, "TutorialBugmaxEffectView::light");
}

void TutorialBugmaxEffectView::pointAtButton() {
    GuidedTap::button(this, layout, "button");
}

// ---- Skipped ----

void TutorialBugmaxEffectView::skip() {
    // Held until one of the two answers below comes.
    loading = LoadingLayer::hold(this);
    keeper = TutorialKeeper::create();
    keeper->setDelegate(this);
    keeper->complete(kLesson);
}

void TutorialBugmaxEffectView::successComplete() {
    loading = nullptr;
    // Done only after the keeper's success, so a failure leaves the lesson unfinished.
    TutorialModel::complete(kLesson);
    DialogLayer::showOKDialog(text("TUTORIAL_SKIP"), [](auto*, auto) { goToMenu(); });
}

void TutorialBugmaxEffectView::failComplete(int code) {
    giveUp(loading, code);
}

// ---- The list ----

void Dialog::onEnter() {
    ListDialog::onEnter();
    // For two seconds the list can only be looked at; then the text comes, and after it the
    // pointer to the button.
    touches = TouchInterceptor::hold(this);
    scheduleOnce(
        [this](float) {
            touches = nullptr;
            tell("TUTORIAL_5", "", whileAlive(this, [this] { GuidedTap::button(this, layout, "button"); }));
        },
        kLookSeconds, "TutorialListDialog::tell");
}

// Until the server knows, the list stays, and the player can try again.
void Dialog::buttonTapped() {
    // A second tap while the first is being reported must not send the lesson twice, and a tap
    // during the look comes too early.
    if (loading || touches) return;
    GuidedTap::end();
    loading = LoadingLayer::hold(this);
    keeper = TutorialKeeper::create();
    keeper->setDelegate(this);
    keeper->complete(kLesson);
}

void Dialog::failComplete(int code) {
    giveUp(loading, code);
}

void Dialog::successComplete() {
    loading = nullptr;
    TutorialModel::complete(kLesson);
    // The function captures nothing of the dialog, so it doesn't depend on the dialog still being
    // there when it runs.
    leave([] {
        congratulate(text("TUTORIAL_6"), "10_tutorial/Forced_tutorial/gid_ll-BugmaxEffectView1.png");
        goToMenu();
    });
}
