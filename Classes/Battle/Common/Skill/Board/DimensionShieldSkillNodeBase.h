#pragma once

#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"
#include "platform/engine/base/Geometry.h"

namespace Battle {

// "dimension_shield": a shape over the board; panels below it can't be tapped. It lies where "x" and "y" say,
// or in a cell of a grid of "square_count" rows.
class DimensionShieldSkillNodeBase : public EnchantSkillNodeBase {
public:
    DimensionShieldSkillNodeBase() : EnchantSkillNodeBase("DimensionShieldSkillNodeBase") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

    Vec2 calcPositionBySquareCount() const;  // the middle of the cell "position"
    Size calcSizeBySquareCount() const;
};

}  // namespace Battle
