#pragma once

#include "Classes/Keeper/Answer/StandInAnswer.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// One unit's mark as a favourite, and the potentials of all.
//
// Stand-in: they stay as they are.
class UnitDetailKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSetFavorite() {}
        virtual void failSetFavorite(int code) {}
        virtual void successInquirePotentials() {}
        virtual void failInquirePotentials(int code) {}
        virtual void successSetPotentialPoint() {}
        virtual void failSetPotentialPoint(int code) {}
    };

    static UnitDetailKeeper* create(UnitModel* unit = nullptr) {
        auto* keeper = engine::make<UnitDetailKeeper>();
        keeper->unit = unit;
        return keeper;
    }
    void setDelegate(Delegate* screen) { delegate = screen; }
    UnitModel* getUnit() const { return unit; }
    void setUnit(UnitModel* value) { unit = value; }

    void setFavorite(bool favorite) { answerDone(delegate, &Delegate::successSetFavorite); }
    void inquirePotentials(int baseCharacterId) {  // below 0: of all units
        answerDone(delegate, &Delegate::successInquirePotentials);
    }
    void setPotentialPoint(int points) { answerDone(delegate, &Delegate::successSetPotentialPoint); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<UnitModel> unit;
};
