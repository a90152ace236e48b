/*
 * Gives an enhancement its strength, its look and its rules for living beside others of the same
 * status. When a new one is put on, checkOverrideStatus goes through the older ones and merges,
 * keeps or removes each. Icon and text come from one table, looked up by the status word.
 */
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

#include <algorithm>
#include <iterator>

namespace Battle {
namespace {

struct Look {
    const char *status, *up, *down, *key;
};
// "hp" has icons but no key of its own, so getDescription passes an empty key for it.
constexpr Look kLooks[] = {
    {"attack", "ico_AttackUp.png", "ico_AttackDown.png", "ATTACK"},
    {"defense", "ico_DefenseUp.png", "ico_DefenseDown.png", "DEFENSE"},
    {"heal", "ico_RepareUp.png", "ico_RepareDown.png", "HEAL"},
    {"hp", "ico_HPUp.png", "ico_RepareDown.png", nullptr},
    {"action", "ico_TapUp.png", "ico_TapDown.png", "ACTION"},
};

const Look* lookOf(const std::string& status) {
    auto look = std::find_if(std::begin(kLooks), std::end(kLooks),
                             [&status](const Look& row) { return status == row.status; });
    return look == std::end(kLooks) ? nullptr : look;
}

}  // namespace

float EnhanceStatusNode::getEnhanceVal() const {
    // With an every-time condition the value grows with each invocation: 0.1 after 3 is 0.3, and
    // before the first it is 0.
    const float value = real("val");
    return isEveryTimeCondition() ? value * static_cast<float>(getTotalInvokeCount()) : value;
}

bool EnhanceStatusNode::equals(StatusNodeBase* other) const {
    return dynamic_cast<EnhanceStatusNode*>(other) && other->getStatus() == getStatus();
}

// Merging leaves one node with one duration, so both must have the same turns left, the same
// direction and the calculation "add".
bool EnhanceStatusNode::canMergeWith(const EnhanceStatusNode* other) const {
    const std::string status = getStatus();
    return other && (status == "attack" || status == "defense" || status == "heal") &&
           other->getStatus() == status && other->getStatusType() == getStatusType() &&
           getCalcType() == "add" && other->getCalcType() == "add" && other->getTurn() == getTurn();
}

void EnhanceStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    // An older one that can merge is added to this one and removed: 0.2 on top of 0.1 leaves 0.3.
    // One of the same direction that can't merge stays beside it, and one of the opposite
    // direction is removed without being added. Abilities are left alone. This node must not be
    // among the target's children yet, since it equals itself.
    for (auto* older : target->GetChildren<EnhanceStatusNode>()) {
        if (older->isAbility() || !equals(older)) continue;
        if (canMergeWith(older)) {
            GetModel()->SetValue("val", getEnhanceVal() + older->getEnhanceVal());
        } else if (getStatusType() == older->getStatusType()) {
            continue;
        }
        older->deleteNodeImmediately();
    }
}

// Stricter than checkOverrideStatus: equal ones go whatever their direction, and their values are
// lost.
void EnhanceStatusNode::replaceEquals(NodeBase* target) {
    for (auto* older : target->GetChildren<EnhanceStatusNode>()) {
        if (!older->isAbility() && equals(older)) older->deleteNodeImmediately();
    }
}

std::string EnhanceStatusNode::getIconName() const {
    const Look* look = lookOf(getStatus());
    // A status outside the table keeps the base class's icon.
    if (!look) return StatusNodeBase::getIconName();
    return isDegraded() ? look->down : look->up;
}

std::string EnhanceStatusNode::getDescription(bool showTurns, bool showCount) {
    const Look* look = lookOf(getStatus());
    const std::string key =
        look && look->key ? std::string(isDegraded() ? "DEGRADE_" : "ENHANCE_") + look->key : "";
    return getDescriptionWithKey(key, showTurns, showCount);
}

}  // namespace Battle
