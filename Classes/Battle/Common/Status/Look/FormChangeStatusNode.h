#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Gives an enemy another look: that of the unit "num", or of the skin "num2".
class FormChangeStatusNode : public StatusNodeBase {
public:
    explicit FormChangeStatusNode(const char* type = "FormChangeStatusNode") : StatusNodeBase(type) {}

    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
