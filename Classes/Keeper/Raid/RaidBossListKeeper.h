#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The raid bosses that the player has met, and what defeating them brings.
//
// Stand-in: there are none.
class RaidBossListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successBossList() {}
        virtual void failBossList(int code) {}
        virtual void successHistory() {}
        virtual void failHistory(int code) {}
        virtual void successCollect() {}
        virtual void failCollect(int code) {}
        virtual void successRewardList() {}
        virtual void failRewardList(int code) {}
    };

    explicit RaidBossListKeeper(BattleInformationModel* information) : information(information) {}

    void setDelegate(Delegate* screen) { delegate = screen; }

    BattleInformationModel* getBattleInformationModel() const { return information; }
    void bossList() { answerDone(delegate, &Delegate::successBossList); }
    void history() { answerDone(delegate, &Delegate::successHistory); }
    void rewardList() { answerDone(delegate, &Delegate::successRewardList); }
    void collect(RaidModel* raid) { answerDone(delegate, &Delegate::successCollect); }
    Vector<RaidModel*>& getActiveBossList() { return active; }
    Vector<RaidModel*>& getClosedBossList() { return closed; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    Vector<RaidModel*> active, closed;
};
