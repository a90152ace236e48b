#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Turns the damage of viruses into healing, by the factor that is its value.
class VirusCompilerStatusNode : public StatusNodeBase {
public:
    explicit VirusCompilerStatusNode(const char* type = "VirusCompilerStatusNode") : StatusNodeBase(type) {}

    std::string getIconName() const override { return "ico_viruscompiler.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("VIRUS_COMPILER", showTurns, showCount);
    }
};

}  // namespace Battle
