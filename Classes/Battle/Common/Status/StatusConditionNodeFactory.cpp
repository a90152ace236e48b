/*
 * Makes a condition's node and starts it with its manager and model. The model is checked first,
 * so for null or another kind of model no node is made and the result is nullptr.
 */
#include "Classes/Battle/Common/Status/StatusConditionNodeFactory.h"

#include "Classes/Battle/Common/Status/StatusConditionModel.h"
#include "Classes/Battle/Common/Status/StatusConditionNodeBase.h"

namespace Battle {

const char* StatusConditionNodeFactory::GetType() const {
    return StatusConditionNodeBase::kTypeName;
}

NodeBase* StatusConditionNodeFactory::Create(DefaultManager* manager, Model* model) const {
    return dynamic_cast<StatusConditionModel*>(model) ? start(ImplicitCreate(), manager, model) : nullptr;
}

NodeBase* StatusConditionNodeFactory::ImplicitCreate() const {
    // Not started yet; Create() does that through start().
    return new StatusConditionNodeBase;
}

}  // namespace Battle
