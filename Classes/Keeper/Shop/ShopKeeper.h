#pragma once

#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/Names.h"

// Buys from the game's shop, with what the player owns: energy, room for units and friends, another chance in
// a lost battle. What changes is in the player's record before the screen hears of it.
class ShopKeeper : public Quorvane::KeeperBase {
public:
    class Delegate {
    public:
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void chargeSucceeded() {}
        virtual void chargeFailed(int code) {}
        virtual void expandFolderSucceeded() {}
        virtual void expandFolderFailed(int code) {}
        virtual void expandFriendSlotSucceeded() {}
        virtual void expandFriendSlotFailed(int code) {}
        virtual void continueSucceeded() {}
        virtual void continueFailed(int code) {}
    };

    static ShopKeeper* create();
    // Not held: who goes before the answer takes itself away.
    void setDelegate(Delegate* listener) { delegate = listener; }
    void init();

    // 0, or the code of the text that says why there is nothing to offer. The price is the server's.
    static int canCharge();
    static int canExpandFolder();
    static int canExpandFriendSlot();

    // Energy for the paid currency. The stage is the one that needs it.
    void charge();
    void charge(int questId, int stageId);
    // Energy for items that the player has: 9905 if he hasn't.
    void chargeByItem(const std::string& code);
    void chargeByItemMultiple(const std::string& code, int count);
    void chargeByItem(const ValueVector& items);  // of maps with "item_code" and "count"
    void expandFolder(int polygons);
    void expandFriendSlot();
    // A lost battle goes on.
    void doContinue(int questId, int stageId, int floorId, const ValueVector& helpers);

private:
    using Success = void (ShopKeeper::*)(const Fields& answer);
    using Failure = void (ShopKeeper::*)(int code);
    void request(const std::string& path, ValueMap parameters, Success success, Failure fail);
    // The currency has changed. `purpose`: what analytics call the spending.
    void bought(const Fields& answer, const char* purpose, void (Delegate::*heard)());
    void tell(void (Delegate::*refused)(int code), int code);

    void successCharge(const Fields& answer);
    void failCharge(int code) { tell(&Delegate::chargeFailed, code); }
    void successChargeByItem(const Fields& answer);
    void failChargeByItem(int code) { tell(&Delegate::chargeFailed, code); }
    void successExpandFolder(const Fields& answer);
    void failExpandFolder(int code) { tell(&Delegate::expandFolderFailed, code); }
    void successExpandFriendSlot(const Fields& answer);
    void failExpandFriendSlot(int code) { tell(&Delegate::expandFriendSlotFailed, code); }
    void successContinue(const Fields& answer);
    void failContinue(int code) { tell(&Delegate::continueFailed, code); }

    Quorvane::DelegatePtr<Delegate> delegate;
};
