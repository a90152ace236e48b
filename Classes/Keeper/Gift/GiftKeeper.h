#pragma once

#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <map>
#include <set>
#include <string>
#include <vector>

// The gift box: what waits for the player, what was received, and the receipt. Its list is `My::gifts`.
class GiftKeeper : public Quorvane::KeeperBase {
public:
    // Which kinds of gifts to receive at once; a kind that isn't named stays in the box.
    struct CollectivelyReceiveFilterInfo {
        enum class CollectivelyReceiveGiftType { Item, Unit, EnhanceAndCell, Awake };
        std::map<CollectivelyReceiveGiftType, bool> receiveGiftTypes;
    };
    using GiftKind = CollectivelyReceiveFilterInfo::CollectivelyReceiveGiftType;

    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successGetGifts() {}
        virtual void failGetGifts(int code) {}
        virtual void successGetReceivedGifts() {}
        virtual void failGetReceivedGifts(int code) {}
        virtual void successCheck() {}
        virtual void failCheck(int code) {}
        virtual void successReceive() {}
        virtual void failReceive(int code) {}
        virtual void successCollectivelyReceive() {}
        virtual void failCollectivelyReceive(int code) {}
        virtual void successRemove() {}
        virtual void failRemove(int code) {}
    };

    static GiftKeeper* create() { return engine::make<GiftKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    void getGifts();
    void getReceivedGifts(int page);  // and all after it
    void check(GiftModel* gift);      // the player has seen it
    // A unit needs room in the folder, materials don't.
    void receive(GiftModel* gift);
    void collectivelyReceive(const CollectivelyReceiveFilterInfo& filter);
    void remove(GiftModel* gift);
    void removeReceived();

    // ---- Of the last receipt ----
    const Vector<UnitModel*>& getReceivedUnits() const { return receivedUnits; }

    // ---- Of the last receipt of many ----
    virtual int getSuccessCollectivelyReceiveCount() const { return successCount; }
    virtual int getFailCollectivelyReceiveCount() const { return failCount; }
    const Vector<GiftModel*>& getTakenGifts() const { return takenGifts; }
    bool isItemAllReceived() const { return isAllReceived(GiftKind::Item); }
    bool isUnitAllReceived() const { return isAllReceived(GiftKind::Unit); }
    bool isEnhanceAndCellAllReceived() const { return isAllReceived(GiftKind::EnhanceAndCell); }
    bool isAwakeAllReceived() const { return isAllReceived(GiftKind::Awake); }
    bool isAllReceived(GiftKind kind) const { return allReceived.count(kind) != 0; }
    bool isFolderLimit() const { return folderLimit; }

private:
    using Failure = void (Delegate::*)(int code);
    Failed failed(Failure failure);
    void remove(const Vector<GiftModel*>& gifts);
    void applyCollectiveReceipt(const Fields& answer);

    Quorvane::DelegatePtr<Delegate> delegate;
    Vector<UnitModel*> receivedUnits;
    Vector<GiftModel*> takenGifts;
    std::set<GiftKind> allReceived;
    bool folderLimit = false;
    int successCount = 0, failCount = 0;
};
