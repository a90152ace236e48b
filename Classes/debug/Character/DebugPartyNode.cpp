/*
 * Lets both kinds of damage run as usual, then puts a dead party back to 1 hit point if
 * PartyUndeadMode is set.
 */
#include "Classes/debug/Character/DebugPartyNode.h"

#include "Classes/debug/DebugSetting.h"

namespace Battle {

void DebugPartyNode::keepAlive() {
    if (!isAlive() && DebugSetting::getInstance()->loadFlagData("PartyUndeadMode")) setCurrentHp(1);
}

void DebugPartyNode::damaged(long long points) {
    PartyNode::damaged(points);
    keepAlive();
}

void DebugPartyNode::rateDamaged(float rate) {
    PartyNode::rateDamaged(rate);
    keepAlive();
}

}  // namespace Battle
