#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Gives the coming fever another look.
class ChangeFeverUiStatusNode : public StatusNodeBase {
public:
    explicit ChangeFeverUiStatusNode(const char* type = "ChangeFeverUiStatusNode") : StatusNodeBase(type) {}

    int getFeverType() const { return number("type"); }
};

}  // namespace Battle
