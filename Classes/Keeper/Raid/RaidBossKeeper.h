#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Who fights against one raid boss.
//
// Stand-in: nobody does.
class RaidBossKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successBossShow() {}
        virtual void failBossShow(int code) {}
    };

    explicit RaidBossKeeper(BattleInformationModel* information) : information(information) {}

    void setDelegate(Delegate* screen) { delegate = screen; }

    BattleInformationModel* getBattleInformationModel() const { return information; }
    void bossShow(int raidDiscoveryId, int raidHostId) { answerDone(delegate, &Delegate::successBossShow); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
