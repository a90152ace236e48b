#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// The stage being played: its names, pictures and music, and what ends it.
class AreaModel : public Model {
public:
    static constexpr const char* kTypeName = "AreaModel";
    AreaModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
