/*
 * Describes a helper: the player behind it, the units lent by colour, and the terms of a loan. The
 * selected colour is shared state: `getHelper()` and `setHelper(unit)` without a colour both work
 * on it, so `selectColorForHelper` has to come before them. Some setters return the model itself,
 * so calls can be chained on a new one. The numbers and flags are stored unchecked.
 */
#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/RefPtr.h"

#include <map>
#include <string>

// Forward declarations suffice here, with constructor and destructor defined in the .cpp, where
// both classes are included.
class PlayerModel;
class UnitModel;

enum class HelperType { Helpmate, Rental, Friend };
enum class RentalPromotionType { Gacha, Quest, Store };

// Another player who lends units: a friend, somebody to become one, or an offer of a unit on loan.
class FriendModel : public Quorvane::ModelBase {
public:
    static FriendModel* create();

    // Null until `setPlayer` was called.
    PlayerModel* getPlayer() const { return player; }
    void setPlayer(PlayerModel* model);
    HelperType getType() const { return type; }
    FriendModel* setType(HelperType value);
    Quorvane::DateTime getLastPlay() const { return lastPlay; }
    FriendModel* setLastPlay(const Quorvane::DateTime& date);
    int getRequestId() const { return requestId; }
    void setRequestId(int value) { requestId = value; }
    bool isFavorite() const { return favorite; }
    void setFavorite(bool value) { favorite = value; }
    int getLink() const { return link; }  // what this helper's use earns
    void setLink(int value) { link = value; }
    bool isUnread() const { return unread; }
    FriendModel* setUnread(bool value);

    // A unit for each colour. Without one, that of the colour selected for the coming battle.
    UnitModel* getHelper(UnitColor color) const;
    UnitModel* getHelper() const { return getHelper(selectedColorForHelper); }
    void setHelper(UnitColor color, UnitModel* unit);  // null changes nothing
    // Files the unit under the colour selected now. Selecting another colour later doesn't move
    // it: `getHelper()` then gives null unless that colour has a unit too.
    void setHelper(UnitModel* unit) { setHelper(selectedColorForHelper, unit); }
    UnitColor getSelectedColorForHelper() const { return selectedColorForHelper; }
    FriendModel* selectColorForHelper(UnitColor color);

    // ---- A unit on loan ----

    int getRentalId() const { return rentalId; }
    void setRentalId(int value) { rentalId = value; }
    int getMaxRentalCount() const { return maxRentalCount; }  // a day
    void setMaxRentalCount(int value) { maxRentalCount = value; }
    // Nothing here compares it with `maxRentalCount`.
    int getRentalCount() const { return rentalCount; }
    void setRentalCount(int value) { rentalCount = value; }
    int getRentalPromotionId() const { return rentalPromotionId; }  // where its advertisement leads
    void setRentalPromotionId(int value) { rentalPromotionId = value; }
    RentalPromotionType getRentalPromotionType() const { return rentalPromotionType; }
    void setRentalPromotionType(RentalPromotionType value) { rentalPromotionType = value; }
    const std::string& getRentalPromotionMessage() const { return rentalPromotionMessage; }
    void setRentalPromotionMessage(const std::string& text) { rentalPromotionMessage = text; }
    Quorvane::DateTime getRentalEndDate() const { return rentalEndDate; }
    void setRentalEndDate(const Quorvane::DateTime& date) { rentalEndDate = date; }

protected:
    // Protected, so that outside code makes models through `create`.
    FriendModel();
    ~FriendModel() override;

private:
    engine::RefPtr<PlayerModel> player;
    UnitColor selectedColorForHelper = UnitColor::Colorless;
    std::map<UnitColor, engine::RefPtr<UnitModel>> helpers;
    HelperType type = HelperType::Helpmate;
    // Taken when the object is made, so a model without `setLastPlay` sorts as if played with at
    // that moment.
    Quorvane::DateTime lastPlay = Quorvane::DateTime::now(true);
    int requestId = 0;
    bool favorite = false;
    int link = 0;
    bool unread = false;
    int rentalId = 0, maxRentalCount = 0, rentalCount = 0, rentalPromotionId = 0;
    RentalPromotionType rentalPromotionType = RentalPromotionType::Gacha;
    std::string rentalPromotionMessage;
    // The latest date there is stands for a loan whose end hasn't been set.
    Quorvane::DateTime rentalEndDate = Quorvane::DateTime::max();
};
