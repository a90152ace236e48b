/*
 * Heals by "val" as it stands, whichever character is passed; a derived class can take the
 * character into account.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Heals its character each turn.
class RegenerateStatusNode : public StatusNodeBase {
public:
    explicit RegenerateStatusNode(const char* type = "RegenerateStatusNode") : StatusNodeBase(type) {}

    virtual float getHealValue(CharacterNode* character) { return real("val"); }
};

}  // namespace Battle
