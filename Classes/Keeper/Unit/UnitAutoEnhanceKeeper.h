#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Lets a unit grow by itself, or no longer: new units of its line are spent on it at once. One unit of a line
// does.
class UnitAutoEnhanceKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successSetAutoEnhance() {}
        virtual void failSetAutoEnhance(int code) {}  // nothing has changed
    };

    static UnitAutoEnhanceKeeper* create(UnitModel* unit) {
        auto* keeper = engine::make<UnitAutoEnhanceKeeper>();
        keeper->unit = unit;
        return keeper;
    }
    void setDelegate(Delegate* screen) { delegate = screen; }
    UnitModel* getUnit() const { return unit; }
    void setUnit(UnitModel* value) { unit = value; }

    void setAutoEnhance(bool enabled);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<UnitModel> unit;
};
