#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// More skill points each turn; below 0: none.
class FreqSkillPointStatusNode : public StatusNodeBase {
public:
    explicit FreqSkillPointStatusNode(const char* type = "FreqSkillPointStatusNode") : StatusNodeBase(type) {}

    int getSkillPoint() const { return static_cast<int>(real("val")); }
};

}  // namespace Battle
