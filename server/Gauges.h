#pragma once

#include "server/Call.h"

namespace world {

// The running event whose points fill gauges. What a full one brings lies in the gift box.

Json listGaugeRewards(Call& call);
// The points that a cleared battle has earned, if there were any.
void tellGauges(Call& call, Json& answer);

// Whether a kind of unit is what an event wants: of a "character_color", a "character_cost" …
bool doesMatch(const Call& call, int character, const std::string& what, const std::string& comparison,
               const std::string& wanted);

}  // namespace world
