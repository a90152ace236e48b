#pragma once

#include "Classes/Keeper/Guide/TutorialKeeper.h"
#include "Classes/View/Result/RestartDialog.h"
#include "platform/engine/base/WeakPtr.h"

// The lesson in which the player puts on his first weapon. It knows of no battle.
class TutorialBattleResultWeaponView : public BattleResultWeaponView, public TutorialKeeper::Delegate {
public:
    class TutorialRestartDialog;

    void onEnter() override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    void successComplete() override;
    void failComplete(int code) override;

protected:
    bool isComplete() const override { return !selectedInfos.empty(); }  // one is enough
    void askToSettle(const std::string& question, const DialogLayer::Callback& answered) override;
    void gotoNextView() override;

private:
    void complete();

    RefPtr<TutorialKeeper> tutorialKeeper;
    bool hasBegun = false;
};

// Its buttons are explained, and then only the way on is left.
class TutorialBattleResultWeaponView::TutorialRestartDialog : public RestartDialog {
public:
    void onEnter() override;
    void onTouchEnded(Touch* touch, Event* event) override { tapped(""); }

private:
    void tapped(const std::string& button) override;
    void showRetry();
    void showNext();

    enum Step { Waiting, Retry, Next } tutorialStep = Waiting;
    engine::WeakPtr<Node> card;
};
