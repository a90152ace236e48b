#pragma once

#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Ranking/DefragEventReward.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// What the gauges of a point event give. The list is kept for the session.
class DefragEventKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRewardList() {}
        virtual void failRewardList(int code) {}
    };
    using Reward = DefragEventReward;

    explicit DefragEventKeeper(DefragEventModel* event) : event(event) {}

    void setDelegate(Delegate* screen) { delegate = screen; }

    DefragEventModel* getDefragEventModel() const { return event; }
    void inquireRewardList();
    // Goals on the way first, then by their numbers.
    Vector<Reward*>& getRewards() { return rewards; }

private:
    void readRewards(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<DefragEventModel> event;
    Vector<Reward*> rewards;
};
