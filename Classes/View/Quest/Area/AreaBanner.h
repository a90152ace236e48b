#pragma once

#include "Classes/View/Quest/Area/AreaSigns.h"

class EventAreaModel;
struct QuestSigns;

// What the pictures of quests have in common: name, who may be won, difficulties, bonuses, state, and who may
// play.
void fillAreaBanner(Drelm::Framework::UI::UILayer* banner, EventAreaModel* area, const QuestSigns& signs);

// While the player's rank keeps the quest closed
void hideOffers(Drelm::Framework::UI::UILayer* banner);
