#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <map>
#include <utility>
#include <vector>

class TraversalDifficultyModel;

// One traversal event: its boards, challenges and resets.
//
// Stand-in: asks no server; nothing is chosen, given or reset.
class TraversalKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successChallenge() {}
        virtual void failChallenge(int code) {}
        virtual void successReset() {}
        virtual void failReset(int code) {}
        virtual void successInquireRewardList() {}
        virtual void failInquireRewardList(int code) {}
        virtual void successInquireClearParty() {}
        virtual void failInquireClearParty(int code) {}
    };
    using ClearParty = std::pair<int, Vector<UnitModel*>>;  // of a stage

    static TraversalKeeper* create(TraversalModel* event);
    bool init(TraversalModel* event);
    void setDelegate(Delegate* screen) { delegate = screen; }

    TraversalModel* getTraversalModel() const { return event; }
    TraversalDifficultyModel* getSelectedDifficulty() const { return nullptr; }
    TraversalAreaModel* getSelectedArea() const { return area; }
    TraversalStageModel* getSelectedResetStage() const { return nullptr; }
    void selectDifficulty(int difficultyId) {}
    void selectArea(TraversalAreaModel* value) { area = value; }

    void challenge(TraversalAreaModel*) { answerDone(delegate, &Delegate::successChallenge); }
    void reset(TraversalStageModel*) { answerDone(delegate, &Delegate::successReset); }
    void inquireRewardList(TraversalAreaModel*) { answerDone(delegate, &Delegate::successInquireRewardList); }
    void inquireClearParty(TraversalAreaModel*) { answerDone(delegate, &Delegate::successInquireClearParty); }
    std::map<int, Vector<GiftItemModel*>>& getTraversalRewards() { return rewards; }  // by line
    const std::vector<ClearParty>& getClearPartyInfoList() const { return clearParties; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<TraversalModel> event;
    RefPtr<TraversalAreaModel> area;
    std::map<int, Vector<GiftItemModel*>> rewards;
    std::vector<ClearParty> clearParties;
};
