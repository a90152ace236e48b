#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <map>
#include <string>
#include <vector>

// Reports a battle that has ended, and keeps for the result screens what it has brought.
//
// Stand-in: reports nothing, and it has brought nothing.
class BattleResultKeeper : public Quorvane::KeeperBase {
public:
    struct SendResultDelegate {
        virtual ~SendResultDelegate() = default;
        virtual void successSendResult() {}
        virtual void failSendResult(int code) {}
    };
    struct BattleResultSummaryDelegate {
        virtual ~BattleResultSummaryDelegate() = default;
        virtual void showOnInit() {}
    };
    struct BattleResultAutoPlaySummaryDelegate {
        virtual ~BattleResultAutoPlaySummaryDelegate() = default;
        virtual void showOnInit() {}
    };
    struct BattleResultWeaponDelegate {
        virtual ~BattleResultWeaponDelegate() = default;
        virtual void showOnInit() {}
    };
    struct BattleResultFriendDelegate {
        virtual ~BattleResultFriendDelegate() = default;
        virtual void showOnInit() {}
        virtual void successRequestFriend(const std::map<int, int>& codes) {}  // by the player's id; 0: sent
        virtual void failRequestFriend(int code) {}
    };
    struct ConfirmResumeDelegate {
        virtual ~ConfirmResumeDelegate() = default;
        virtual void successConfirmResume(int continueCount) {}
        virtual void failConfirmResume(int code) {}
    };

    void setSendResultDelegate(SendResultDelegate* value) { sendResultDelegate = value; }
    void setBattleResultSummaryDelegate(BattleResultSummaryDelegate* value) { summaryDelegate = value; }
    void setBattleResultAutoPlaySummaryDelegate(BattleResultAutoPlaySummaryDelegate* value) {
        autoPlaySummaryDelegate = value;
    }
    void setBattleResultWeaponDelegate(BattleResultWeaponDelegate* value) { weaponDelegate = value; }
    void setBattleResultFriendDelegate(BattleResultFriendDelegate* value) { friendDelegate = value; }
    void setConfirmResumeDelegate(ConfirmResumeDelegate* value) { confirmResumeDelegate = value; }

    // ---- Reports ----

    void sendResult(BattleInformationModel* battle);
    void requestFriends(const Vector<FriendModel*>& players);
    // May an interrupted battle go on? `staminaCost` above 0 is charged for it.
    void confirmResumingBattleIsEnabled(int questId, int stageId, int continueCount, int staminaCost,
                                        const engine::ValueVector& party);

    // ---- What it has brought ----

    void initBattleResultSummary() { showTo(summaryDelegate); }
    void initBattleResultAutoPlaySummary() { showTo(autoPlaySummaryDelegate); }
    void initBattleResultWeapon() { showTo(weaponDelegate); }
    void initBattleResultFriend() { showTo(friendDelegate); }
    static void deleteAutoPlayTotalResult() {}

    BattleInformationModel* getBattleInformationModel() const { return battle; }
    Vector<FriendModel*>& getHelpers() { return helpers; }
    Vector<UnitModel*>& getGainedUnits() { return gainedUnits; }
    Vector<WeaponModel*>& getGainedWeaponModels() { return gainedWeapons; }
    Vector<ItemModel*>& getGainedItems() { return gainedItems; }
    int getGainedBit() const { return 0; }
    int getGainedExp() const { return 0; }
    int getGainedLink() const { return 0; }
    int getStartRank() const { return 0; }
    int getEndRank() const { return 0; }
    bool getHasTreasure() const { return false; }
    bool getExistFirstMeetingGift() const { return false; }
    bool getIsItemOverLimit() const { return false; }
    int getSuggestionQuestId() const { return 0; }
    DefragEventModel* getDefragEventModel() const { return nullptr; }
    bool getIsRaidDiscovered() const { return false; }
    RaidModel* getRaidModel() const { return nullptr; }
    long long getRaidTotalDamage() const { return 0; }
    bool isRaidKill() const { return false; }
    bool isRaidEscape() const { return false; }
    std::vector<std::string> releasedFunctions;

private:
    template <class Delegate>
    static void showTo(const Quorvane::DelegatePtr<Delegate>& delegate) {
        if (delegate) delegate->showOnInit();
    }

    Quorvane::DelegatePtr<SendResultDelegate> sendResultDelegate;
    Quorvane::DelegatePtr<BattleResultSummaryDelegate> summaryDelegate;
    Quorvane::DelegatePtr<BattleResultAutoPlaySummaryDelegate> autoPlaySummaryDelegate;
    Quorvane::DelegatePtr<BattleResultWeaponDelegate> weaponDelegate;
    Quorvane::DelegatePtr<BattleResultFriendDelegate> friendDelegate;
    Quorvane::DelegatePtr<ConfirmResumeDelegate> confirmResumeDelegate;
    RefPtr<BattleInformationModel> battle;
    Vector<FriendModel*> helpers;
    Vector<UnitModel*> gainedUnits;
    Vector<WeaponModel*> gainedWeapons;
    Vector<ItemModel*> gainedItems;
};
