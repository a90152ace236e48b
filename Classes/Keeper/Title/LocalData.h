#pragma once

#include <string>
#include <vector>

// What the device keeps for its player, for when that is somebody else from now on, or nobody.

// The device plays for another account from now on. What it knew of the former player's game is gone; the
// next login brings the new one's. Settings stay.
void adoptPlayer(int playerId);

// The player of this device, and with `account` the account that signs in for him.
void storePlayer(int playerId, bool account = true);

// Deletes these databases, and with them all that is in memory of the player's game. Their tables are missing
// then.
void dropPlayerData(const std::vector<std::string>& databases);
