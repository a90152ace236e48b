#pragma once

#include "Classes/models/Gift/GiftItemModel.h"

#include <set>
#include <string>

// All about a unit on a screen of its own, all else in a dialog.
void tellAbout(GiftItemModel* reward);
// Rewards with their counts, in rows from the top. Who holds one is told about it. From its lower left
// corner. `special`: the places in the list that are marked.
Node* rewardGrid(const Vector<GiftItemModel*>& rewards, int columns, bool areReceived = false,
                 const std::set<int>& special = {});
// Three in a row, in a layout's place. What is higher scrolls.
void placeRewards(Node* place, const Vector<GiftItemModel*>& rewards);
// The strip above the rewards of one goal: what it takes, and whether that is done.
Node* rewardHeading(const std::string& text, bool isReached);
