#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include "Classes/Battle/Common/Status/ToleranceStatusNode.h"
#include "libs/framework/Battle/DefaultManager.h"

namespace Battle {

bool StatusNodeBase::addTo(NodeBase* target, bool) {
    const std::string effect = getEffect();
    if (hasActiveStatus<ToleranceStatusNode>(target, [&](const auto& status) {
            return status.getToleranceEffect() == effect && status.getToleranceCount() != 0;
        })) {
        return false;
    }
    GetManager()->AddChildNow(target, this);
    return true;
}

void StatusNodeBase::deleteNode() {
    if (GetManager()) GetManager()->PostDestroyNode(this);
}

}  // namespace Battle
