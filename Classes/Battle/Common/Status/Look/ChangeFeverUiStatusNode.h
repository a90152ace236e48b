#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Gives the coming fever another look.
class ChangeFeverUiStatusNode : public StatusNodeBase {
public:
    explicit ChangeFeverUiStatusNode(const char* type = "ChangeFeverUiStatusNode") : StatusNodeBase(type) {}

    int getFeverType() const { return text("option") == "nirra" ? 1 : 0; }  // 1: the collaboration's
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
