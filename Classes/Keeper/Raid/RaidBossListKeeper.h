#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Raid/RaidCollectModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// The bosses of a raid that the player can fight or has fought, and what their ends bring.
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
    class Reward : public Quorvane::ModelBase {
    public:
        int points = 0;  // for so many
        RefPtr<GiftItemModel> giftItem;
    };

    explicit RaidBossListKeeper(BattleInformationModel* information);

    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    void bossList();
    Vector<RaidModel*>& getActiveBossList() { return active; }
    void history();
    Vector<RaidModel*>& getClosedBossList() { return closed; }
    void rewardList();
    Vector<Reward*>& getRewards() { return rewards; }

    // Gives the player what a boss that is gone has left. The second time it is only shown.
    void collect(RaidModel* raid);
    RaidCollectModel* getCollectModel() const { return collected; }  // null before the first

private:
    Done answered(void (RaidBossListKeeper::*read)(const Fields&), void (Delegate::*done)());
    Failed refused(void (Delegate::*failed)(int));
    void readBosses(const Fields& answer);
    void readHistory(const Fields& answer);
    void readRewards(const Fields& answer);
    void readCollection(const Fields& answer);
    Vector<RaidModel*> readRaids(const Fields& list) const;

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    int raidId = 0;
    RefPtr<RaidModel> collecting;
    RefPtr<RaidCollectModel> collected;
    Vector<RaidModel*> active, closed;
    Vector<Reward*> rewards;
};
