/*
 * Narrows the team picker to one lesson at a time: the subclasses override its hooks, so that
 * activation gives a hint and a tap or a declined start moves the lesson on. The lesson about
 * locked quests goes furthest. Its first dialog leads to beginGuide(), which holds back touches
 * and lights a strip of the layout; Start ends that guide, opens a second dialog and goes on from
 * there. canStart() lends the key before it asks for the unlock, and approvedBattle() takes it
 * back and records the lesson as complete. Callbacks handed to dialogs are wrapped in
 * engine::whileAlive because they capture a bare this.
 */
#include "Classes/View/Team/Picker/PickerLessons.h"

#include "Classes/Keeper/Guide/TutorialKeeper.h"
#include "Classes/Keeper/Team/TutorialTeamPickerKeeper.h"
#include "Classes/View/Battle/OpenBattle.h"
#include "Classes/View/Dialog/TutorialCustomDialogLayer.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Team/Picker/UnlockQuestion.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace {

void tell(const char* key, std::function<void()> then) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    TutorialDialogLayer::showDialog(Quorvane::Localized::textOf("TeamPickerView", key), std::move(then),
                                    kVeil);
}

}  // namespace

// ---- The very first battles ----

void TutorialTeamPickerView::nodeActivated(bool returned) {
    TeamPickerView::nodeActivated(returned);
    GuidedTap::button(this, layout, "btn_Start");
}

void TutorialTeamPickerView::OnTouchEnded(Touch* touch, Node* node) {
    // Done for whichever node was tapped and before the base class acts on it, so whatever the tap
    // sets off already finds the progress at ExamBegun.
    My::player()->setTutorialProgress(TutorialStep::ExamBegun);
    TeamPickerView::OnTouchEnded(touch, node);
}

// ---- Weapons ----

void TutorialWeaponTeamPickerView::nodeActivated(bool returned) {
    TeamPickerView::nodeActivated(returned);
    // Back from another screen the dialog isn't repeated and the hint moves on to Start. On the
    // first way in the hint waits for the dialog to close and then points at the button for
    // changing members.
    if (returned) {
        GuidedTap::button(this, layout, "btn_Start");
    } else {
        tell("TUTORIAL_WEAPON",
             engine::whileAlive(this, [this] { GuidedTap::button(this, layout, "btn_ChangeMember"); }));
    }
}

void TutorialWeaponTeamPickerView::startDeclined() {
    TeamPickerView::startDeclined();
    GuidedTap::button(this, layout, "btn_ChangeMember");
}

// ---- Quests that a key opens ----

TutorialLockQuestTeamPickerView::~TutorialLockQuestTeamPickerView() {
    // Covers leaving without a battle: the lent key must not outlast the screen. keeper is a
    // member of the base class, so it still exists here. With another kind of keeper the cast
    // gives null and there is nothing to take back.
    if (auto* lender = dynamic_cast<TutorialTeamPickerKeeper*>(keeper.get())) lender->cleanup();
}

void TutorialLockQuestTeamPickerView::nodeActivated(bool returned) {
    TeamPickerView::nodeActivated(returned);
    tell("TUTORIAL_LOCK_QUEST_1", engine::whileAlive(this, [this] {
             // Being alive isn't enough. If the view left the stage while the dialog was open,
             // onExit() has already run, and a guide begun now would hold the touches with nobody
             // to end it.
             if (isRunning()) beginGuide();
         }));
}

void TutorialLockQuestTeamPickerView::beginGuide() {
    constexpr float kArrowHeight = 100, kBelowButtons = 60, kAbovePages = 330;
    // One below the interceptor's own priority, so the controls that get this number receive their
    // touches ahead of it while the rest are held back.
    const int ahead = TouchInterceptor::getPriority() - 1;
    touches = TouchInterceptor::hold(this);
    layout->GetUIComponent<UINodeButton>("btn_Start")->setFixedPriority(ahead);
    for (const char* name : {"CarouselBack", "CarouselNext"}) {
        layout->GetUIComponent<UISpriteButton>(name)->setFixedPriority(ahead);
    }
    ring->setFixedPriority(ahead);
    // The lit strip reaches from 60 below the buttons to 330 above the pages. With Grp_Button at
    // 200 and party_node at 400 it runs from 140 to 730: 590 high, with its centre at 435.
    const float bottom = layout->GetUIComponent("Grp_Button")->getPositionY() - kBelowButtons;
    const float top = layout->GetUIComponent("party_node")->getPositionY() + kAbovePages;
    lit = Node::create();
    lit->setContentSize(Size(layout->getContentSize().width, top - bottom));
    lit->setAnchorPoint(Vec2(0.5f, 0.5f));
    lit->setPosition(layout->getContentSize().width / 2, (top + bottom) / 2);
    layout->addChild(lit);
    TutorialGrayoutLayer::showTarget(lit, lit->getContentSize(), TutorialGrayoutLayer::Direction::Above,
                                     kArrowHeight);
}

void TutorialLockQuestTeamPickerView::endGuide() {
    // touches doubles as the sign that a guide is running. Start ends the guide and onExit() tries
    // again later; the second call returns here, so lit is removed from its parent only once per
    // guide.
    if (!touches) return;
    touches = nullptr;
    TutorialGrayoutLayer::hide();
    lit->removeFromParent();
    // The same controls that beginGuide() raised. One that is added there has to be put back here
    // too.
    layout->GetUIComponent<UINodeButton>("btn_Start")->setFixedPriority(0);
    for (const char* name : {"CarouselBack", "CarouselNext"}) {
        layout->GetUIComponent<UISpriteButton>(name)->setFixedPriority(0);
    }
    ring->setFixedPriority(0);
}

void TutorialLockQuestTeamPickerView::onExit() {
    endGuide();
    TeamPickerView::onExit();
}

void TutorialLockQuestTeamPickerView::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_Start") {
        // The guide goes before the dialog comes, so that neither the dimming nor the held touches
        // lie over it.
        endGuide();
        tell("TUTORIAL_LOCK_QUEST_2", engine::whileAlive(this, [this] { onQuestStart(); }));
    } else if (name == "CarouselBack" || name == "CarouselNext") {
        TeamPickerView::OnTouchEnded(touch, node);
    }
}

// Only the key is asked for. It is lent right before: a login would have taken it away again, and so would
// an older screen that goes.
bool TutorialLockQuestTeamPickerView::canStart(bool) {
    if (downloadResourceRequired() || isOpenBattleFirst()) return false;
    if (auto* lender = dynamic_cast<TutorialTeamPickerKeeper*>(keeper.get())) {
        // Taking the key back first lets each Start lend it from the same state, even when an
        // earlier question was turned down.
        lender->cleanup();
        lender->prepare1st();
    }
    const auto agreed = engine::whileAlive(this, [this] {
        isUnlockConfirmed = true;
        go();
    });
    DialogLayer* question = askForUnlock(keeper->getSelectedStage(), agreed, false);
    // A cast from null is null again, so a question that didn't open, or one of another class,
    // simply goes without the lesson's hints.
    if (auto* lesson = dynamic_cast<TutorialCustomDialogLayer*>(question)) lesson->showTutorial();
    // False on both paths: after a yes the start goes on from the callback through go(), not from
    // the caller. The flag set there keeps the base class from asking for the key again.
    return false;
}

void TutorialLockQuestTeamPickerView::approvedBattle() {
    if (auto* lender = dynamic_cast<TutorialTeamPickerKeeper*>(keeper.get())) lender->cleanup();
    TutorialModel::complete(TutorialModel::Function::LockQuest);
    TutorialKeeper::create()->complete(TutorialModel::Function::LockQuest);
    TeamPickerView::approvedBattle();
}
