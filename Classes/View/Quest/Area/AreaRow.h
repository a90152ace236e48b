#pragma once

#include "Classes/View/Quest/Area/AreaSigns.h"

struct ListRow;
struct QuestSigns;

// The tile of one quest ("View/Quest_EventItem_S.ccbi"): name, picture, colours, bonuses, and what keeps it
// closed.
void fillAreaRow(const ListRow& row, AreaModel* area, const QuestSigns& signs);
