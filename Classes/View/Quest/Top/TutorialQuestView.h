#pragma once

#include "Classes/Keeper/Guide/TutorialKeeper.h"
#include "Classes/View/Quest/Top/QuestView.h"

// The quest top in the first lesson: the story tile is the way on.
class TutorialQuestView : public QuestView {
public:
    void OnTouchEnded(Touch* touch, Node* node) override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;
    void nodeActivated(bool returned) override;

protected:
    void updateStoryButtons() override;
    void updateSpecialButtons(bool withEntries) override;
    void revealTile(Drelm::Framework::UI::UILayer*, UnlockContentsModel::Function) override {}
    bool mayOpen(UnlockContentsModel::Function) override { return true; }
};

// The quest top when the lesson of a feature is due: it leads to the special tile. Experienced players may
// skip it.
class LessonQuestView : public QuestView, public TutorialKeeper::Delegate {
public:
    struct Texts {
        const char *welcome, *choice, *skipped;  // of the section "QuestView"
    };

    void nodeActivated(bool returned) override;
    void successComplete() override;
    void failComplete(int code) override;

protected:
    LessonQuestView(TutorialModel::Function lesson, const Texts& texts);

private:
    void begin();
    void skip();

    const TutorialModel::Function lesson;
    const Texts texts;
    RefPtr<TutorialKeeper> tutorials;
    std::shared_ptr<void> loading;
};

class TutorialWeaponQuestView : public LessonQuestView {
public:
    TutorialWeaponQuestView()
        : LessonQuestView(TutorialModel::Function::Accessor,
                          {"TUTORIAL_1", "TUTORIAL_DIALOG_MESSAGE", "TUTORIAL_SKIP"}) {}
};

class TutorialLockQuestQuestView : public LessonQuestView {
public:
    TutorialLockQuestQuestView()
        : LessonQuestView(
              TutorialModel::Function::LockQuest,
              {"TUTORIAL_LOCK_QUEST", "TUTORIAL_DIALOG_MESSAGE_LOCK_QUEST", "TUTORIAL_SKIP_LOCK_QUEST"}) {}
};
