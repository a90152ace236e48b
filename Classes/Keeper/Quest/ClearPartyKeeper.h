/*
 * Holds the parties that the last successful request brought, and the rank segment that came with
 * them. A screen sets itself as delegate, calls `inquireClearParty` and reads the parties once it
 * is told of success. Each party is a model of its own with up to four units.
 */
#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Make.h"

#include <array>

class StageModel;
class UnitModel;

// With whom others have cleared a stage.
class ClearPartyKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireClearParty() {}
        virtual void failInquireClearParty(int code) {}
    };
    // Only declared here, which is enough for the list of pointers. It is defined below, after the
    // class that it is nested in.
    class ClearPartyModel;

    ClearPartyKeeper();
    ~ClearPartyKeeper() override;
    static ClearPartyKeeper* create() { return engine::make<ClearPartyKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireClearParty(StageModel* stage);
    // A reference to the keeper's own list, which the next answer empties and fills again.
    const Vector<ClearPartyModel*>& getClearParties() const { return parties; }
    int getSegmentId() const { return segmentId; }  // of ranks: where the player himself is

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<ClearPartyModel*> parties;
    int segmentId = 0;
};

class ClearPartyKeeper::ClearPartyModel : public Quorvane::ModelBase {
public:
    ClearPartyModel();
    ~ClearPartyModel() override;
    bool init(const Quorvane::Fields& record);

    // Leader, second, third and the helper, as their owner has them; null where there is none.
    UnitModel* getUnit(std::size_t place) const { return units[place]; }
    long long getScore() const { return score; }
    int getClearTurn() const { return clearTurn; }
    // The segment in this party's record, apart from the one that the keeper holds.
    int getSegmentId() const { return segmentId; }
    bool isAutoPlay() const { return autoPlay; }
    int getBugMaxCount() const { return bugMaxCount; }

private:
    // Counted from 0, so the leader is 0 and the helper 3. `getUnit` doesn't check the range, so
    // its caller has to stay within it.
    std::array<RefPtr<UnitModel>, 4> units;
    long long score = 0;
    int clearTurn = 0, segmentId = 0, bugMaxCount = 0;
    bool autoPlay = false;
};
