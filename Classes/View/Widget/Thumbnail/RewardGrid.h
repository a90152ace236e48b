#pragma once

#include "Classes/models/Gift/GiftItemModel.h"

// Rewards with their counts, in rows from the top. Who holds one is told about it. From its lower left corner.
Node* rewardGrid(const Vector<GiftItemModel*>& rewards, int columns, bool areReceived = false);
// Three in a row, in a layout's place. What is higher scrolls.
void placeRewards(Node* place, const Vector<GiftItemModel*>& rewards);
