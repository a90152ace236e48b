/*
 * Turns status effects into shown or hidden nodes of the running battle scene. A table ties each
 * target name to a node of the scene, and applying a status walks that table and switches every
 * row that matches. Nothing is remembered here: the nodes hold what is seen, while the question
 * whether a target is hidden is answered from the party's statuses.
 */
#include "Classes/Battle/View/Status/HiddenObjectController.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Look/HiddenObjectsStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "platform/engine/node/Node.h"

using Battle::BattleNode;
using Battle::BattleSceneBase;
using Battle::HiddenObjectsStatusNode;
using Battle::HideableObjects;

namespace {

constexpr const char* kHide = "hidden_objects";
constexpr const char* kShow = "show_objects";

struct Part {
    const char* target;
    Node* HideableObjects::*object;
    bool byScale;  // the board's timelines switch this one's visibility
};

// One target may own several rows: "header" switches three nodes at once. A target without a row,
// such as "tap_count", changes no node.
constexpr Part kParts[] = {
    {"enemy", &HideableObjects::areaLayer, false},    {"party", &HideableObjects::partyLayer, false},
    {"disk", &HideableObjects::transition, true},     {"header", &HideableObjects::attributeChart, false},
    {"header", &HideableObjects::headerLayer, false}, {"header", &HideableObjects::settingsLayer, false},
};

void show(const Part& part, bool shown) {
    BattleSceneBase* scene = BattleSceneBase::getInstance();
    // The scene or the node may be null; then there is nothing to switch.
    Node* node = scene ? scene->getHideableObjects().*part.object : nullptr;
    if (!node) return;
    if (part.byScale) {
        // Scale 0 makes the node vanish and leaves its visible flag to the timelines.
        node->setScale(shown ? 1.0f : 0.0f);
    } else {
        node->setVisible(shown);
    }
}

}  // namespace

void HiddenObjectController::hiddenObjects(const HiddenObjectsStatusNode* status) {
    std::string effect = status->getEffect(), target = status->getTarget();
    // Other effects leave the screen as it is.
    if (effect != kHide && effect != kShow) return;
    for (const Part& part : kParts) {
        if (target == part.target) show(part, effect == kShow);
    }
}

void HiddenObjectController::showAll() {
    for (const Part& part : kParts) show(part, true);
}

bool HiddenObjectController::isHidden(const std::string& target) {
    BattleNode* battle = BattleNode::getInstance();
    auto* party = battle ? battle->getPartyNode() : nullptr;
    if (!party) return false;
    // Reads the statuses, not the nodes, so it also works for targets that have no row in the
    // table.
    for (HiddenObjectsStatusNode* status : party->GetChildren<HiddenObjectsStatusNode>()) {
        if (status->getEffect() == kHide && status->getTarget() == target) return true;
    }
    return false;
}
