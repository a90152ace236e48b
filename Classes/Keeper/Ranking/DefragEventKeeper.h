#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// What the gauges of a point event give.
//
// Stand-in: nothing.
class DefragEventKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successRewardList() {}
        virtual void failRewardList(int code) {}
    };
    class Reward : public Quorvane::ModelBase {
    public:
        int rewardKey = 0, gauge = 0;
        long long remainingPoints = 0;
        RefPtr<GiftItemModel> item;
        bool isShortGoal = false;
    };

    explicit DefragEventKeeper(DefragEventModel* event) : event(event) {}

    void setDelegate(Delegate* screen) { delegate = screen; }

    DefragEventModel* getDefragEventModel() const { return event; }
    void inquireRewardList() { answerDone(delegate, &Delegate::successRewardList); }
    Vector<Reward*>& getRewards() { return rewards; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<DefragEventModel> event;
    Vector<Reward*> rewards;
};
