#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// What an enemy leaves behind.
class DropModel : public Model {
public:
    static constexpr const char* kTypeName = "DropModel";
    DropModel() : Model(kTypeName) {}
    void InitModelParams() override;
};

}  // namespace Battle
