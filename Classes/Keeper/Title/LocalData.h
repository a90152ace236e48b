#pragma once

#include <string>
#include <vector>

// What the device keeps for its player, for when that is somebody else from now on, or nobody.

enum class Former { KeepsSettings, LeavesNothing };

// The player of this device and his account. False when the device can't store them; then nothing is.
[[nodiscard]] bool storePlayer(int playerId, Former former = Former::KeepsSettings);

// The device plays for another account from now on. What it knew of the former player's game is gone; the
// next login brings the new one's. Settings stay, unless nothing of his is to stay. False, and everything is
// as it was, when the device can't store the new one.
[[nodiscard]] bool adoptPlayer(int playerId, Former former = Former::KeepsSettings);

// Deletes these databases, and with them all that is in memory of the player's game. Their tables are missing
// then.
void dropPlayerData(const std::vector<std::string>& databases);
