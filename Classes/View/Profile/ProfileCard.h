#pragma once

#include "Classes/Keeper/Profile/ProfileRecords.h"
#include "Classes/models/Unit/UnitColor.h"

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
class PlayerModel;
class ProfileInfo;
class Thumbnail;
class UnitModel;

// What stands on a player's card, by the names of its layout's nodes: the player's own, the picture of it
// that he shares, and those of others.
namespace ProfileCard {

using Drelm::Framework::UI::UILayer;

constexpr int kSlots = 5;  // of units that help others: by colour, the first for any

// `section`: where their words are.
void showPlayer(UILayer* card, const char* section, const PlayerModel* player, const std::string& comment);
void showRecords(UILayer* card, const char* section, const ProfileInfo& profile);
// Leaves the lines that may be seen; they close up from the top.
void showLines(UILayer* card, const std::function<bool(profileRecords::Record)>& isShown);

Thumbnail* helper(UILayer* card, UnitColor color);
void showHelper(UILayer* card, UnitColor color, UnitModel* unit);  // null: an empty place

void loadFavoriteUnit(ProfileInfo& profile);    // from its ids
void showUnit(UILayer* card, UnitModel* unit);  // large, with name and stars; null: nobody

}  // namespace ProfileCard
