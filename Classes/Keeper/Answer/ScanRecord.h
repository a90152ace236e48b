#pragma once

#include "libs/Quorvane/Network/Fields.h"

class BattleInformationModel;

// What the server has drawn for a battle: its price, the enemies of each floor, the weapon that it can leave.
void readScan(const Quorvane::Fields& answer, BattleInformationModel* information);
