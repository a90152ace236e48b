#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// One unit's mark as a favourite, the potential points that lines of units have to spend, and spending them.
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

    void setFavorite(bool favorite);
    // Once for each controller; below 0: of all lines.
    void inquirePotentials(int baseCharacterId);
    void setPotentialPoint(int points);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<UnitModel> unit;
    bool potentialsInquired = false;
};
