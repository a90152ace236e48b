#pragma once

#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "platform/engine/base/Make.h"

#include <memory>

// The same stage once more, for a screen that shows what a battle has brought: at once with the same party,
// or with another one that the player chooses. It asks what the team picker asks, and tells why it can't be.
class BattleRetry : public engine::Ref, public TeamPickerKeeper::Delegate {
public:
    enum class Screen { Summary, Weapons };

    // The screen has it as a member. Without a result nothing can be played again.
    static BattleRetry* create(Node* screen, BattleResultKeeper* result, Screen kind) {
        return engine::make<BattleRetry>(screen, result, kind);
    }
    bool init(Node* screen, BattleResultKeeper* result, Screen kind);

    bool isUsedUp() const;  // the stage's plays, for today
    void retryNoChange() { attempt(false); }
    void retryChange() { attempt(true); }
    void goRestart();  // without a question
    // Another stage, at once.
    void goBattleDirect(StageModel* stage);

    void approvedBattle() override;
    void battleAborted(int code) override;
    void successGoBattleDirect() override;
    void failGoBattleDirect(int code) override;

private:
    void attempt(bool changesParty);
    bool checkRestart(bool changesParty);
    static bool isClosed(StageModel* stage, AreaModel* area);
    bool isRentalOver() const;
    bool asksForEnergy(StageModel* stage, bool changesParty);
    bool asksForKey(StageModel* stage, bool changesParty);
    bool asksForChallenge(StageModel* stage, bool changesParty);
    bool downloadResourceRequired();
    FriendModel* chooseHelper() const;
    void changeParty();
    void startDirect(const RefPtr<StageModel>& stage);
    void enter(BattleInformationModel* battle);

    BattleInformationModel* battle() const { return result->getBattleInformationModel(); }
    RefPtr<StageModel> readStage() const;  // as it is now

    Node* screen = nullptr;
    RefPtr<BattleResultKeeper> result;
    Screen kind = Screen::Summary;
    RefPtr<TeamPickerKeeper> picker;
    RefPtr<StageModel> directStage;  // asked for at once, last
    bool isLimitConfirmed = false, isUnlockConfirmed = false;
    std::shared_ptr<void> loading;
};
