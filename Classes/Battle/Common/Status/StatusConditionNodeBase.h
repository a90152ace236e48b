/*
 * Passes a type name to NodeBase; the default is the same kTypeName that
 * StatusConditionNodeFactory reports as its type.
 */
#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Node/NodeBase.h"

namespace Battle {

// A condition of an ability.
class StatusConditionNodeBase : public NodeBase {
public:
    static constexpr const char* kTypeName = "StatusConditionNodeBase";
    explicit StatusConditionNodeBase(const char* type = kTypeName) : NodeBase(type) {}
};

}  // namespace Battle
