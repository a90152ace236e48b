#include "Classes/Battle/Common/Damage/FeverBurstInfo.h"

#include "libs/framework/Battle/Message.h"

#include <vector>

using namespace Drelm::Framework::Battle;

// The records have no form in JSON: the list is there, but empty.
[[maybe_unused]] static const bool readable = Message::addReadableType(
    "vector<FeverBurstInfo>",
    [](const char* name) -> IParameter* { return new Parameter<std::vector<FeverBurstInfo>>(name, {}); });
