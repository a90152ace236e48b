/*
 * Chooses the quest top that a player gets and runs those that teach something. QuestView::create
 * tests the lessons in a fixed order and falls back to the plain view. The view of the first
 * lesson lets only the story button through. The lesson views start their lesson or let an
 * experienced player skip it; a skip goes through the keeper, whose answer comes back to
 * successComplete or failComplete, and after a success the choice is made afresh.
 */
#include "Classes/View/Quest/Top/TutorialQuestView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidedTap.h"
#include "Classes/View/Guide/TutorialDialogLayer.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::UI::UILayer;
using Lesson = TutorialModel::Function;
using LessonState = TutorialModel::State;

namespace {

// Running counts too, so a lesson that was broken off is offered again.
bool isUnderWay(Lesson lesson) {
    const LessonState state = TutorialModel::getState(lesson);
    return state == LessonState::Available || state == LessonState::Running;
}

// Its stage is there, and the player hasn't cleared it.
bool isLockLessonDue() {
    if (!isUnderWay(Lesson::LockQuest)) return false;
    const std::string place =
        Quorvane::MyBase::application()->getConstantAsString("TUTORIAL_LOCK_QUEST_STAGE_ID", "");  // "2-1"
    const std::size_t dash = place.find('-');
    if (dash == std::string::npos) return false;
    // atoi stops at the dash: "2-1" has it at position 1, which gives quest 2 and, from the
    // character after it, number 1. A text without a dash has already ended the check.
    const int quest = std::atoi(place.c_str()), number = std::atoi(place.c_str() + dash + 1);
    AreaModel* area = AreaModel::create(quest);
    StageModel* stage = StageModel::create(quest, number, nullptr);
    return area && area->isAvailable() && stage && stage->isAvailable() &&
           stage->getStatus() != QuestStatus::Clear;
}

bool isInTeam(const UnitModel* unit) {
    TeamModel* team = My::currentTeam();
    // Without a team the loop doesn't run, and the answer is false. Empty places are passed over.
    for (int place = 0; team && place < 3; ++place) {
        const UnitModel* member = team->getUnit(place);
        // Compared by number, as the same unit may be held in two different objects.
        if (member && member->getSeq() == unit->getSeq()) return true;
    }
    return false;
}

// Its quest is there and not cleared, and somebody could wear the first weapon.
bool isWeaponLessonDue() {
    if (!isUnderWay(Lesson::Accessor)) return false;
    AreaModel* area = AreaModel::create(
        Quorvane::MyBase::application()->getConstantAsInt("TUTORIAL_ACCESSOR_QUEST_ID", -1));
    if (!area || !area->isAvailable() || area->getStatus() == QuestStatus::Clear) return false;
    const Vector<UnitModel*> folder = UnitModel::getUnitsInFolder();
    return std::any_of(folder.begin(), folder.end(), [](UnitModel* unit) {
        // The last two tests differ: a unit with two slots and one weapon has an empty slot but
        // already wears something, so it doesn't count.
        return !unit->isMaterial() && !isInTeam(unit) && unit->hasEmptySlot() && unit->getWeapons().empty();
    });
}

std::string text(const char* key) {
    return Quorvane::Localized::textOf("QuestView", key);
}

}  // namespace

// The order matters, since only one view is made. An unfinished tutorial goes before both lessons,
// and if both are due the lock comes first; the weapon gets its turn when a later call finds the
// lock lesson done.
QuestView* QuestView::create(QuestKeeper* keeper) {
    if (AreaModel::getTutorialVersion(true) > 3 && !My::player()->isTutorialCompleted())
        return engine::make<TutorialQuestView>(keeper);
    if (isLockLessonDue()) return engine::make<TutorialLockQuestQuestView>(keeper);
    if (isWeaponLessonDue()) return engine::make<TutorialWeaponQuestView>(keeper);
    return engine::make<QuestView>(keeper);
}

// ---- The first lesson ----

void TutorialQuestView::transitEnter(Node* from, Node* to, engine::Action* done) {
    // Uncovered before the base starts the transition.
    tileLayer->GetChildLayer("Story")->setShown("OFF", false);
    QuestView::transitEnter(from, to, done);
}

void TutorialQuestView::nodeActivated(bool) {
    GuidedTap::button(this, tileLayer->GetChildLayer("Story"), "btn_story");
}

void TutorialQuestView::OnTouchEnded(Touch* touch, Node* node) {
    // Touches on anything but the story button are dropped here and never reach the base.
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "btn_story")
        QuestView::OnTouchEnded(touch, node);
}

void TutorialQuestView::updateStoryButtons() {
    tileLayer->GetChildLayer("Story")->setShown("new", false);
    tileLayer->GetChildLayer("Story")->setPicture("banner", "05_quest/Quest_Top/QuestTop_Story.png");
}

// Takes the place of the base method, so no badges, entries or calendar banner appear during the
// first lesson.
void TutorialQuestView::updateSpecialButtons(bool) {
    tileLayer->GetChildLayer("Special")->setPicture("banner", "05_quest/Quest_Top/QuestTop_special.png");
}

// ---- Lessons of features ----

LessonQuestView::LessonQuestView(Lesson lesson, const Texts& texts)
    : lesson(lesson), texts(texts), tutorials(TutorialKeeper::create()) {
    // Needed before skip() can be used: the answer to complete() arrives through the delegate.
    tutorials->setDelegate(this);
}

void LessonQuestView::nodeActivated(bool) {
    constexpr int kExperienced = 100;
    // Rank 99 goes straight into the lesson, rank 100 is asked first. Any answer but the first
    // button skips.
    if (My::player()->getRank() < kExperienced) return begin();
    auto answered = [this](auto*, auto button) { button == DialogLayer::Button1 ? begin() : skip(); };
    DialogLayer::showTwoButtonDialog(text(texts.choice), text("TUTORIAL_DIALOG_BUTTON_1"),
                                     text("TUTORIAL_DIALOG_BUTTON_2"), engine::whileAlive(this, answered));
}

void LessonQuestView::begin() {
    TutorialModel::run(lesson);
    // Runs only when the welcome dialog is done, and not at all if the view is gone by then.
    auto point = [this] { GuidedTap::button(this, tileLayer->GetChildLayer("Special"), "btn_special"); };
    TutorialDialogLayer::showDialog(text(texts.welcome), engine::whileAlive(this, point), {0, 0, 0, 0});
}

void LessonQuestView::skip() {
    // Held until the keeper answers; either outcome has to let go of it.
    loading = LoadingLayer::hold(this);
    tutorials->complete(lesson);
}

// Another lesson may be due, or none.
void LessonQuestView::successComplete() {
    loading = nullptr;
    // Must come before the next QuestView::create, which would otherwise find this lesson still
    // under way and open it again.
    TutorialModel::complete(lesson);
    // Captures nothing of this view, so it doesn't matter whether the view still exists when the
    // dialog is closed.
    auto goOn = [](auto*, auto) {
        DefaultTransition::replaceTo(QuestView::create(engine::make<QuestKeeper>()), true, true, true);
    };
    DialogLayer::showOKDialog(text(texts.skipped), goOn);
}

void LessonQuestView::failComplete(int code) {
    // The lesson is not marked complete on this path, so it can be due again.
    giveUp(loading, code);
}
