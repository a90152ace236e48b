#pragma once

#include "Classes/Battle/Common/Status/Barrier/FieldAttributeBarrierStatusNode.h"

namespace Battle {

// The only barrier that weakens absolute damage.
class FieldOstrelAttributeBarrierStatusNode : public FieldAttributeBarrierStatusNode {
public:
    explicit FieldOstrelAttributeBarrierStatusNode(const char* type = "FieldOstrelAttributeBarrierStatusNode")
        : FieldAttributeBarrierStatusNode(type) {}
};

}  // namespace Battle
