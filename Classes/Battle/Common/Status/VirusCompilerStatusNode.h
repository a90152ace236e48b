#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Turns the damage of viruses into healing.
class VirusCompilerStatusNode : public StatusNodeBase {
public:
    explicit VirusCompilerStatusNode(const char* type = "VirusCompilerStatusNode") : StatusNodeBase(type) {}
};

}  // namespace Battle
