#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <memory>

namespace Battle {

class UnitNode;

// Another unit takes this one's place in the party: values, skills and abilities are those of `next`. Place
// and panel stay, and so do statuses. The new abilities haven't worked yet.
void exchangeUnit(UnitNode& unit, std::unique_ptr<Model> next);

}  // namespace Battle
