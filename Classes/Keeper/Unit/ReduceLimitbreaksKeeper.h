#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Gives bits for a unit's plus values.
class ReduceLimitbreaksKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successReduce() {}
        virtual void failReduce(int code) {}  // nothing has changed
    };

    static ReduceLimitbreaksKeeper* create() { return engine::make<ReduceLimitbreaksKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    UnitModel* getBaseUnit() const { return baseUnit; }
    void setBaseUnit(UnitModel* unit) { baseUnit = unit; }

    // What the unit keeps. Without a unit nothing happens.
    void reduce(int hpPlus, int attackPlus, int defensePlus, int healPlus);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<UnitModel> baseUnit;
};
