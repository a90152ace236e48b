#pragma once

class BattleInformationModel;

// From a battle's last result screen back to the lists that led there. Who fought alone may have more units
// than the folder holds now, and has to make room.
bool leaveResult(const BattleInformationModel* battle);
// The question alone.
void showIfFolderIsFull();
