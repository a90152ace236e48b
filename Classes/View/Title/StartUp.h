#pragma once

#include <functional>

namespace Quorvane {
class DownloadModel;
}

// Steps that several screens around the start share.

// The game begins anew: a new title in a new scene fades in through white.
void restartTitle(float seconds = 0.5f);

// What a player sees first after a login: the login bonus, a weapon that still has no owner, a battle that
// was interrupted, else home. It takes the place of the current screen.
void showFirstScreen(bool withBonus = true);

// Why a download has failed, as a code with a text.
int downloadFailureCode(const Quorvane::DownloadModel& model);

// Nothing can be stored. `then` runs once the player has read it.
void sayDeviceIsFull(std::function<void()> then);

// After a download: the new master data, and all that was made of the old ones. False when changes of the
// master data can't be applied: the player has been told, and the game begins anew. A file that they don't
// fit is gone then; one that there was no room to change is still good.
bool takeNewMasters();

// After a login during play: quests with their reminders, and the units' potentials. Nobody waits for them.
void inquireNews();
