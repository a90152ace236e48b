#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// One form of an enemy, with a gauge of its own. Its skills are its children.
class EnemyStateDataModel : public Model {
public:
    static constexpr const char* kTypeName = "EnemyStateDataModel";
    explicit EnemyStateDataModel(const char* type = kTypeName) : Model(type) {}
    void InitModelParams() override;
};

}  // namespace Battle
