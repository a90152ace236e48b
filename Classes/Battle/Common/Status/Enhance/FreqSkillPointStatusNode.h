#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// More skill points each turn; below 0: none.
class FreqSkillPointStatusNode : public StatusNodeBase {
public:
    explicit FreqSkillPointStatusNode(const char* type = "FreqSkillPointStatusNode") : StatusNodeBase(type) {}

    int getSkillPoint() const { return number("count"); }
    int getStatusType() const override { return getSkillPoint() <= 0 ? Debuff : Buff; }
    std::string getIconName() const override { return ""; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getStatusType() == Debuff ? "SP_BOOST_DOWN" : "SP_BOOST_UP", showTurns,
                                     showCount);
    }
};

}  // namespace Battle
