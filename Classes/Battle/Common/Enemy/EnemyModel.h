#pragma once

#include "Classes/Battle/Common/Unit/CharacterModel.h"

namespace Battle {

// An enemy of a floor. Its forms are its children, then its drops.
class EnemyModel : public CharacterModel {
public:
    static constexpr const char* kTypeName = "EnemyModel";
    EnemyModel() : CharacterModel(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
