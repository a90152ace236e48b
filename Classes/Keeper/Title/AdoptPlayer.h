#pragma once

// The device plays for another account from now on. What it knew of the former player's game is gone; the next
// login brings the new one's. Settings stay.
void adoptPlayer(int playerId);

// The player of this device, and with `account` the account that signs in for him.
void storePlayer(int playerId, bool account = true);
