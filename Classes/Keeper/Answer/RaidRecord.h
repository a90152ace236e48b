#pragma once

#include "libs/Quorvane/Network/Fields.h"

class RaidModel;

// A raid's boss that somebody has found, as answers describe it.
RaidModel* readRaid(int raidId, const Quorvane::Fields& record);

// When others may be called to a boss again, known to its model and to the battle against it.
template <class Boss>
void readNextCalls(const Quorvane::Fields& help, Boss* boss) {
    if (auto date = help.date("all")) boss->setNextHelpAll(*date);
    if (auto date = help.date("sns")) boss->setNextHelpSns(*date);
    if (auto date = help.date("friends")) boss->setNextHelpFriend(*date);
}
