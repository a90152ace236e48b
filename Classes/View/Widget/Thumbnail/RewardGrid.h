#pragma once

#include "Classes/models/Gift/GiftItemModel.h"

// Rewards with their counts, three in a row from the top. What is higher than the place scrolls.
void placeRewards(Node* place, const Vector<GiftItemModel*>& rewards);
