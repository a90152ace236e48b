#pragma once

#include "Classes/models/Ranking/DefragEventModel.h"

// Cards that tell what earns more points in an event: conditions, units, and quests to which they lead.
Node* defragBonusPage(DefragEventModel* event, float width);
