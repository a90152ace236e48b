#pragma once

#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "platform/engine/base/Make.h"

// The team picker while a lesson runs.

// The very first battles: there is nothing to do but start.
class TutorialTeamPickerView : public TeamPickerView {
public:
    void nodeActivated(bool returned) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
};

// About weapons: first the leader makes room for one.
class TutorialWeaponTeamPickerView : public TeamPickerView {
public:
    void nodeActivated(bool returned) override;

protected:
    void startDeclined() override;
};

// About quests that a key opens. The lesson lends the key; the teams may still be turned.
class TutorialLockQuestTeamPickerView : public TeamPickerView {
public:
    ~TutorialLockQuestTeamPickerView() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void approvedBattle() override;

protected:
    bool canStart(bool autoPlay) override;

private:
    void beginGuide();
    void endGuide();

    std::shared_ptr<void> touches;  // while the lesson allows only some
    Node* lit = nullptr;            // what isn't dimmed then
};
