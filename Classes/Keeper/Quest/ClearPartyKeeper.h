#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Make.h"

class StageModel;
class UnitModel;

// With whom others have cleared a stage.
//
// Stand-in: nobody has.
class ClearPartyKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireClearParty() {}
        virtual void failInquireClearParty(int code) {}
    };
    class ClearPartyModel : public Quorvane::ModelBase {};

    static ClearPartyKeeper* create() { return engine::make<ClearPartyKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void inquireClearParty(StageModel* stage) { answerDone(delegate, &Delegate::successInquireClearParty); }
    const Vector<ClearPartyModel*>& getClearParties() const { return parties; }
    int getSegmentId() const { return 0; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<ClearPartyModel*> parties;
};
