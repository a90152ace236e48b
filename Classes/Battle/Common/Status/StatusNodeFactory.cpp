#include "Classes/Battle/Common/Status/StatusNodeFactory.h"

#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

const char* StatusNodeFactory::GetType() const {
    return StatusNodeBase::kTypeName;
}

NodeBase* StatusNodeFactory::Create(DefaultManager* manager, Model* model) const {
    return dynamic_cast<StatusModelBase*>(model) ? start(ImplicitCreate(), manager, model) : nullptr;
}

NodeBase* StatusNodeFactory::ImplicitCreate() const {
    return new StatusNodeBase;
}

}  // namespace Battle
