#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarBattleKeeper.h"
#include "Classes/Keeper/TotalWar/TotalWarBattleResumeKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>

// After the login: a battle was interrupted. The player goes on with it or gives it up; one that can't go on
// is put away. Then home, or the battle. There is nothing to see here but the questions.
class ConfirmResumeBattleView : public Quorvane::ViewBase,
                                public BattleResultKeeper::SendResultDelegate,
                                public BattleResultKeeper::ConfirmResumeDelegate,
                                public TotalWarBattleResumeKeeper::Delegate,
                                public TotalWarBattleKeeper::ResultDelegate {
public:
    static ConfirmResumeBattleView* create() { return engine::make<ConfirmResumeBattleView>(); }
    bool init() override;
    void onEnter() override;
    std::string getViewId() const override { return "ConfirmResumeBattleView"; }

    void successSendResult() override { goHome(); }
    void failSendResult(int code) override { goHome(); }
    void successConfirmResume(int continueCount) override;
    void failConfirmResume(int code) override;
    void successResume(int continueCount) override;
    void failResume(int code) override;
    void successResult() override { goHome(); }
    void failResult(int code) override;

private:
    void tryResuming();
    // Each is true when it has taken over.
    bool whenAnswerIsMissing();
    bool whenBackupIsInvalid();
    bool whenBackupIsCheated();
    bool whenTutorial();
    bool whenWon();
    bool whenRaidClosed();
    bool whenMultiGuest();

    void showConfirm(const std::string& text);
    std::string whatGivingUpCosts() const;
    void gotoBattle();
    void askForMissingAnswer();
    void report(bool isBooked);
    void gotoMain();
    void requestTotalWar();
    void tell(const char* key, std::function<void()> then);
    void forgetBattle();
    void beginAgain();
    void goHome();

    RefPtr<BattleResultKeeper> keeper;
    RefPtr<TotalWarBattleResumeKeeper> totalWar;
    RefPtr<TotalWarBattleKeeper> totalWarReport;
    bool isTotalWarLeft = false;  // given up
    int refusal = 0;              // the last answer to whether the battle may go on
    std::shared_ptr<void> loading;
};
