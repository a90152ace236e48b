#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// The points of one floor.
class ScoreModel : public Model {
public:
    static constexpr const char* kTypeName = "ScoreModel";
    ScoreModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
