#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// Collects copies of what the dead enemies have dropped: they are its children.
class DropAggregateModel : public Model {
public:
    static constexpr const char* kTypeName = "DropAggregateModel";
    DropAggregateModel() : Model(kTypeName) {}
    void InitModelParams() override { AddParams({{Int, "dropTotal", 0}}); }
};

}  // namespace Battle
