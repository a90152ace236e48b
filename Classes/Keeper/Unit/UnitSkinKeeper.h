#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The skins that the player has released, each for a line of units, and those that his units wear.
class UnitSkinKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireList() {}
        virtual void failInquireList(int code) {}
        virtual void successLoad() {}
        virtual void successRelease() {}
        virtual void failRelease(int code) {}
        virtual void successPutOn() {}
        virtual void failPutOn(int code) {}
    };

    static UnitSkinKeeper* create() { return engine::make<UnitSkinKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    Delegate* getDelegate() const { return delegate; }

    // Reads the player's units anew.
    void load();
    void inquireList();

    UnitModel* getBaseUnit() const { return baseUnit; }
    void setBaseUnit(UnitModel* unit) { baseUnit = unit; }
    void skinPutOn(int skinId);  // 0: the unit takes its skin off

    // The skin to be released, and the item that is spent for it.
    int getSkinId() const { return skinId; }
    void setSkinId(int id) { skinId = id; }
    int getItemId() const { return itemId; }
    void setItemId(int id) { itemId = id; }
    bool canSkinRelease() const;
    static bool canPay(const UnitSkinModel& skin);
    void skinRelease();

private:
    void successInquireList(const Fields& answer);
    void successPutOn(const Fields& answer, UnitModel* dressed);
    void successRelease(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
    engine::RefPtr<UnitModel> baseUnit;
    int skinId = 0, itemId = 0;
};
