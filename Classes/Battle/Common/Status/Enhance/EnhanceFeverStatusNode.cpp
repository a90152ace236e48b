/*
 * Adds to the fever gauge when its ability is invoked on the party, then posts a message about the
 * change. With another owner, or without a positive amount, nothing happens.
 */
#include "Classes/Battle/Common/Status/Enhance/EnhanceFeverStatusNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>
#include <cmath>

namespace Battle {

void EnhanceFeverStatusNode::onInvokeAbility(NodeBase* owner, int) {
    int points = getFeverPoint();
    if (!dynamic_cast<PartyNode*>(owner) || points <= 0) return;
    BattleNode& battle = *BattleNode::getInstance();
    if (!isFixVal()) {
        const int capacity = BattleNode::getMaxFeverPoint(battle.getFeverGaugeLevel());
        // Rounded up, so even a small share adds a point: 25 thousandths of 300 are 7.5, which
        // gives 8.
        points =
            static_cast<int>(std::ceil(static_cast<float>(capacity) * static_cast<float>(points) / 1000));
    }
    // Set before the message is posted, so that whoever handles it finds the new points.
    battle.setFeverPoint(std::max(battle.getFeverPoint() + points, 1), false);
    auto* message = new Message(MessageType::FeverPointChanged);
    message->SetValue(MessageParameter::Animation, getAnimationId());
    GetManager()->PostMessage(message);
}

}  // namespace Battle
