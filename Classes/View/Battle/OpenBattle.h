#pragma once

#include <functional>

// A battle that the server may have opened, though nobody fights in it: its start was answered, but the
// answer got lost, or the program was ended.

bool isBattleOpen();

// The one on this device is a victory. Nobody gives that up, though the server may not have heard of it yet.
bool isOpenBattleWon();

// Right after the start: yes asks the server again, which takes no second price. With no the battle stays
// open.
void askToStartAgain(std::function<void()> yes, std::function<void()> no = nullptr);

// The same for a battle that begins at once; a refusal is only told.
void showStartFailure(int code, std::function<void()> again);

// Before another battle begins. True when one is open: a screen that asks what becomes of it takes the place
// of this one.
bool isOpenBattleFirst();
