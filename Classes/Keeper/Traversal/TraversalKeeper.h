/*
 * Keeps what the screens of a traversal event share: the event, the selected difficulty and area,
 * the last reset short of energy, and the answers to the two inquiries. A screen sets itself as
 * the delegate, makes its selections, sends a request and reads the getters once its success
 * method is called. Failures come as codes, from the server or from the energy check made here.
 */
#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <map>
#include <utility>
#include <vector>

// One traversal event: its boards, challenges and resets. It goes from screen to screen.
class TraversalKeeper : public Quorvane::KeeperBase {
public:
    // Goes through the same fail methods as the server's codes, so a screen handles both in one
    // place.
    static constexpr int kEnergyMissing = 2000;  // told here: the server isn't asked

    // One pair of methods for each request, with empty bodies so that a screen overrides just
    // those it needs.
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

    // Another one after each challenge and reset.
    TraversalModel* getTraversalModel() const { return event; }
    // Null until selectDifficulty has found one, and again if a renewed event no longer has it.
    TraversalDifficultyModel* getSelectedDifficulty() const { return difficulty; }
    void selectDifficulty(int difficultyId);  // an unknown one changes nothing
    TraversalAreaModel* getAreaOf(TraversalAreaModel::TraversalLineType line) const;
    // Set by selectArea alone; getAreaOf finds a board without selecting it.
    TraversalAreaModel* getSelectedArea() const { return area; }
    void selectArea(TraversalAreaModel* value) { area = value; }
    // The reset for which the energy didn't suffice.
    TraversalStageModel* getSelectedResetStage() const { return resetStage; }

    void challenge(TraversalAreaModel* board);
    void reset(TraversalStageModel* cell);
    void inquireRewardList(TraversalAreaModel* board);
    // The live map, not a copy: the next successful inquiry clears and refills it.
    std::map<int, Vector<GiftItemModel*>>& getTraversalRewards() { return rewards; }  // by line
    void inquireClearParty(TraversalAreaModel* board);
    const std::vector<ClearParty>& getClearPartyInfoList() const { return clearParties; }

private:
    static engine::ValueMap parametersOf(const TraversalAreaModel* board);
    Done answered(void (TraversalKeeper::*read)(const Fields&), void (Delegate::*done)());
    Failed refused(void (Delegate::*failed)(int));
    void readProgress(const Fields& answer);
    void readRewards(const Fields& answer);
    void readParties(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<TraversalModel> event;
    RefPtr<TraversalDifficultyModel> difficulty;
    RefPtr<TraversalAreaModel> area;
    RefPtr<TraversalStageModel> resetStage;
    std::map<int, Vector<GiftItemModel*>> rewards;
    std::vector<ClearParty> clearParties;
};
