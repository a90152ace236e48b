#pragma once

#include "Classes/models/Friend/FriendModel.h"
#include "libs/Quorvane/Network/Fields.h"

// Another player by name, rank and titles. `rank`: how the form calls it.
PlayerModel* readOtherPlayer(const Quorvane::Fields& record, const char* rank = "player_rank");

// Another player as answers describe one, with the units that he lends. A colour for which he lends none has
// none. `rank` and `units`: how the form calls them.
FriendModel* readFriend(const Quorvane::Fields& record, HelperType type, const char* rank = "player_rank",
                        const char* units = "helper_units");

// Who has asked the player to be friends, or was asked.
FriendModel* readFriendRequest(const Quorvane::Fields& record);

// A unit on loan: it helps for every colour, and nobody owns it. Null for one that the master data lack.
FriendModel* readRental(const Quorvane::Fields& record);
