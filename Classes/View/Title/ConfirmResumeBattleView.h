#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <memory>
#include <string>

// After the login: a battle was interrupted. The player goes on with it or gives it up; one that can't go on
// is put away. Then home, or the battle. There is nothing to see here but the questions.
//
// Stand-in: a total war is asked about like any other battle.
class ConfirmResumeBattleView : public Quorvane::ViewBase,
                                public BattleResultKeeper::SendResultDelegate,
                                public BattleResultKeeper::ConfirmResumeDelegate {
public:
    static ConfirmResumeBattleView* create() { return engine::make<ConfirmResumeBattleView>(); }
    bool init() override;
    void onEnter() override;
    std::string getViewId() const override { return "ConfirmResumeBattleView"; }

    void successSendResult() override { goHome(); }
    void failSendResult(int code) override { goHome(); }
    void successConfirmResume(int continueCount) override;
    void failConfirmResume(int code) override;

private:
    void tryResuming();
    // Each is true when it has taken over.
    bool whenBackupIsInvalid();
    bool whenBackupIsCheated();
    bool whenTutorial();
    bool whenRaidClosed();
    bool whenMultiGuest();

    void showConfirm(const std::string& text);
    std::string whatGivingUpCosts() const;
    void gotoBattle();
    void gotoMain();
    void tell(const char* key, std::function<void()> then);
    void goHome();

    RefPtr<BattleResultKeeper> keeper;
    std::shared_ptr<void> loading;
};
