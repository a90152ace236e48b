/*
 * Keeps a map from the records' server names to switches, and answers for one record at a time.
 * `setProfileDisplay` replaces the map and sends it, and the screen hears of the result through
 * the delegate. The getters look into that map through `isShown`, so they say false until this
 * object has been given its first choice.
 */
#pragma once

#include "Classes/Keeper/Profile/ProfileRecords.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <map>
#include <string>

// What of the profile others may see.
class ProfileDisplaySettingKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successProfileDisplay() {}
        virtual void failProfileDisplay(int code) {}
    };

    static ProfileDisplaySettingKeeper* create() { return engine::make<ProfileDisplaySettingKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }

    // By the records' names for the server; one that is missing isn't shown.
    void setProfileDisplay(std::map<std::string, bool> display);

    // As last asked for, whatever became of it.
    bool isShown(const ProfileRecord& record) const {
        // `find` instead of `[]`, which would add the name and can't be used in a const method.
        auto found = shown.find(record.request);
        return found != shown.end() && found->second;
    }
    // The enumerator is the index into `kAll`, so the enum and the array must keep the same order.
    bool isShowPlayerID() const { return isShown(profileRecords::kAll[profileRecords::PlayerId]); }
    bool isShowBugmaxUnitsCount() const { return isShown(profileRecords::kAll[profileRecords::BugmaxUnits]); }
    bool isShowCatalogUnitsCount() const {
        return isShown(profileRecords::kAll[profileRecords::CatalogUnits]);
    }
    bool isShowMaxDamage() const { return isShown(profileRecords::kAll[profileRecords::MaxDamage]); }
    bool isShowStoryProgress() const { return isShown(profileRecords::kAll[profileRecords::StoryProgress]); }
    bool isShowFriends() const { return isShown(profileRecords::kAll[profileRecords::Friends]); }
    bool isShowLoginDays() const { return isShown(profileRecords::kAll[profileRecords::LoginDays]); }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    std::map<std::string, bool> shown;
};
