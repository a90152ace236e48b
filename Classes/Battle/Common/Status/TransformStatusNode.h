#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On a unit: it fights in another form.
class TransformStatusNode : public StatusNodeBase {
public:
    static constexpr const char* kTypeName = "TransformStatusNode";
    TransformStatusNode() : StatusNodeBase(kTypeName) {}
    void reset() {}  // back to its own form
};

}  // namespace Battle
