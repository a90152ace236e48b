#pragma once

#include "Classes/models/Gacha/GachaElement.h"
#include "platform/engine/base/RefPtr.h"

// Which of a gacha's ways to draw are offered. For each number of units there is one at most: a free one,
// else one that the player can pay, and there those that the gacha names first.
GachaModel::Element* chooseDraw(const GachaModel& gacha, int count);

struct DrawOffer {
    engine::RefPtr<GachaModel::Element> left, right;  // without the right one it stands in the middle
};
// Two at most, the smaller one first; none without elements.
DrawOffer chooseDraws(const GachaModel& gacha);
