#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Raid/RaidParticipationsModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// Who fights against one raid boss: the battle information's.
class RaidBossKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successBossShow() {}
        virtual void failBossShow(int code) {}
    };

    explicit RaidBossKeeper(BattleInformationModel* information) : information(information) {}

    void setDelegate(Delegate* screen) { delegate = screen; }
    virtual BattleInformationModel* getBattleInformationModel() const { return information; }

    void bossShow(int raidDiscoveryId, int raidHostId);
    // The player himself, then the first two ranks, in which he can stand again.
    Vector<RaidParticipationsModel*>& getParticipationsList() { return participations; }

    int participantCount = 0;

private:
    void read(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    Vector<RaidParticipationsModel*> participations;
};
