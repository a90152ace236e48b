#pragma once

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

// After a download: the new master data, and all that was made of the old ones. False when changes of the
// master data don't fit: the file is gone then, the player has been told, and the game begins anew.
bool takeNewMasters();

// After a login during play: quests with their reminders, and the units' potentials. Nobody waits for them.
void inquireNews();
