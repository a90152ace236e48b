#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// One wave of enemies, which are its children.
class FloorModel : public Model {
public:
    static constexpr const char* kTypeName = "FloorModel";
    FloorModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
