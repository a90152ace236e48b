#pragma once

#include "server/Call.h"

namespace world {

// The running event whose points fill gauges. What a full one brings lies in the gift box.

Json listGaugeRewards(Call& call);
// The points that a cleared battle has earned, if there were any.
void tellGauges(Call& call, Json& answer);

}  // namespace world
