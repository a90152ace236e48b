#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include "libs/framework/Battle/DefaultManager.h"

namespace Battle {

void StatusNodeBase::deleteNode() {
    if (GetManager()) GetManager()->PostDestroyNode(this);
}

}  // namespace Battle
