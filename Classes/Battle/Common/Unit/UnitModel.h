#pragma once

#include "Classes/Battle/Common/Unit/CharacterModel.h"

namespace Battle {

// A unit of the party. Its skills are its children.
//
// Four active skills and five stages of a growing one have points of their own: "skill_point_multiple_1" to
// "_4", "skill_point_1" to "_5", each with its maximum.
class UnitModel : public CharacterModel {
public:
    static constexpr const char* kTypeName = "UnitModel";
    UnitModel() : CharacterModel(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
