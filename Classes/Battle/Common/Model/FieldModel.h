#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

// The ground on which both sides stand; statuses that act on all of it hang below its node.
class FieldModel : public Model {
public:
    static constexpr const char* kTypeName = "FieldModel";
    FieldModel() : Model(kTypeName) {}
};

}  // namespace Battle
