#include "Classes/Battle/Common/Status/Look/HiddenObjectsStatusNode.h"

#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

HiddenObjectsStatusNode::HiddenObjectsStatusNode() : StatusNodeBase(kTypeName) {
    statusType = -1;  // neither good nor bad
}

HiddenObjectsStatusNode::~HiddenObjectsStatusNode() {
    if (GetManager()) GetManager()->PostMessage(new Message(MessageType::HiddenObjects));
}

// The last word on a part of the screen counts, an ability's too.
void HiddenObjectsStatusNode::checkOverrideStatus(NodeBase* target, bool) {
    for (auto* status : target->GetChildren<HiddenObjectsStatusNode>()) {
        if (status->getTarget() == getTarget()) status->deleteNode();
    }
}

std::string HiddenObjectsStatusNode::getDescription(bool showTurns, bool showCount) {
    return getDescriptionWithKey("HIDDEN_OBJECTS", showTurns, showCount);
}

}  // namespace Battle
