#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <string>

// The player's profile: figures that the server counts, and what the player has chosen for it. The latter is
// changed here first, and saved when the screen is left.
class ProfileKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquireProfileInfo() {}
        virtual void failInquireProfileInfo(int code) {}
        virtual void successSaveProfileInfo() {}
        virtual void failSaveProfileInfo(int code) {}
    };

    static ProfileKeeper* create(Delegate* screen);
    void setDelegate(Delegate* screen) { delegate = screen; }
    Delegate* getDelegate() const { return delegate; }

    void inquireProfileInfo();  // and what of it others may see, into the settings
    void saveProfileInfo();

    int getBugmaxUnitsCount() const { return bugmaxUnitsCount; }
    int getCalalogUnitCount() const { return catalogUnitCount; }
    int getMaxDamage() const { return maxDamage; }
    int getLoginCount() const { return loginCount; }
    int getFriendCount() const { return friendCount; }
    int getMaxFriendCount() const { return maxFriendCount; }
    int getClearStoryCount() const { return clearStoryCount; }
    int getAllStoryCount() const { return allStoryCount; }

    // The unit itself is the screen's, made from the ids.
    UnitModel* getFavoriteUnit() const { return favoriteUnit; }
    void setFavoriteUnit(UnitModel* unit) { favoriteUnit = unit; }
    int getFavoriteUnitID() const { return favoriteUnitId; }
    void setFavoriteUnitID(int id) { favoriteUnitId = id; }
    int getFavoriteSkinID() const { return favoriteSkinId; }
    void setFavoriteSkinID(int id) { favoriteSkinId = id; }
    const std::string& getComment() const { return comment; }
    void setComment(const std::string& text) { comment = text; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<UnitModel> favoriteUnit;
    int bugmaxUnitsCount = 0, catalogUnitCount = 0, maxDamage = 0, loginCount = 0, friendCount = 0,
        maxFriendCount = 0, clearStoryCount = 0, allStoryCount = 0;
    int favoriteUnitId = 0, favoriteSkinId = 0;
    std::string comment;
};
