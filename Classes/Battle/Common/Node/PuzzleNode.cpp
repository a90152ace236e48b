/*
 * Answers what the statuses in force do to the board's panels, and keeps the board's numbers in
 * its model. Each question looks at its own group of owners: the current unit, all units of the
 * party, the enemies of the current floor, or the board's own children. Nothing is cached, so an
 * answer holds only until the statuses change. The simple yes-or-no questions mostly build on the
 * methods that return a list or a status.
 */
#include "Classes/Battle/Common/Node/PuzzleNode.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DarkPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisBombStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisHeartStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateDisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/MulticolorChainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropVirusStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"

#include <algorithm>

namespace Battle {
namespace {

PuzzleNode* instance = nullptr;

// The place in the list is the attribute's numeric value, so the order must follow BlockAttribute.
// Value 0 and values past the end give null; getBlockRatio then returns 0 and setBlockRatio does
// nothing.
const char* ratioName(BlockAttribute attribute) {
    static constexpr const char* kNames[] = {nullptr,      "red_ratio",    "green_ratio",
                                             "blue_ratio", "yellow_ratio", "pink_ratio"};
    auto index = static_cast<std::size_t>(attribute);
    return index < std::size(kNames) ? kNames[index] : nullptr;
}

bool contains(const std::vector<BlockAttribute>& list, BlockAttribute attribute) {
    return std::find(list.begin(), list.end(), attribute) != list.end();
}

// Without a party the list is empty and the answer is false.
template <class Status>
bool hasAnyUnitActive() {
    const PartyNode* party = PartyNode::ofBattle();
    const auto units = party ? party->getUnitList() : std::vector<UnitNode*>();
    return std::any_of(units.begin(), units.end(),
                       [](const UnitNode* unit) { return hasActiveStatus<Status>(unit); });
}

}  // namespace

PuzzleNode::PuzzleNode() : NodeBase(kTypeName) {
    instance = this;
}

PuzzleNode::~PuzzleNode() {
    // Passing null ends the last user of a charge panel, which would otherwise outlive the board.
    setChargePanelUser(nullptr);
    if (instance == this) instance = nullptr;
}

// Ends the one held so far and keeps the new one, so never pass the one already held.
void PuzzleNode::setChargePanelUser(NodeBase* user) {
    if (chargePanelUser) chargePanelUser->SuicideAlone();
    chargePanelUser = user;
}

PuzzleNode* PuzzleNode::getInstance() {
    // The constructor enters the new node as the instance, so the next call returns the same one.
    // It isn't put under any parent here.
    return instance ? instance : new PuzzleNode;
}

float PuzzleNode::getBlockRatio(BlockAttribute attribute) const {
    const char* name = ratioName(attribute);
    return name && GetModel() ? GetModel()->GetValue<float>(name) : 0;
}

void PuzzleNode::setBlockRatio(BlockAttribute attribute, float ratio) {
    const char* name = ratioName(attribute);
    if (name && GetModel()) GetModel()->SetValue(name, ratio);
}

int PuzzleNode::getBlockCrashCount() const {
    // Without a model a chain of 6 is assumed. The header derives the rest from it: 6 gives an
    // offset of 0 and a bomb count of 12, 5 gives -1 and 11.
    return GetModel() ? GetModel()->GetValue<int>("crash_panel_materials") : 6;
}

std::vector<BlockData> PuzzleNode::getBlocks() const {
    if (!GetModel()) return {};
    return GetModel()->GetValue<std::vector<BlockData>>("blocks");
}

void PuzzleNode::setBlocks(std::vector<BlockData> blocks) {
    if (GetModel()) GetModel()->SetValue("blocks", std::move(blocks));
}

bool PuzzleNode::isDarkPanelActive() const {
    return hasActiveStatus<DarkPanelStatusNode>(PartyNode::currentUnit());
}

bool PuzzleNode::isEnhancedBlockType(BlockType type, BlockAttribute attribute) const {
    return hasActiveStatus<EnhanceBlockStatusNode>(PartyNode::currentUnit(), [=](const auto& status) {
        return status.getTargetType() == type && status.getBlockAttribute() == attribute;
    });
}

float PuzzleNode::getEnhanceBlockValue(BlockType type, BlockAttribute attribute) const {
    float value = 1;
    hasActiveStatus<EnhanceBlockStatusNode>(PartyNode::currentUnit(), [&](const auto& status) {
        bool matches = status.getTargetType() == type && status.getBlockAttribute() == attribute;
        // The test also carries the value out of the search; without a match the 1 from above
        // stays.
        if (matches) value = status.getEnhanceBlockValue();
        return matches;
    });
    return value;
}

bool PuzzleNode::isEnhancedTargetType(BlockType type) const {
    return hasActiveStatus<EnhanceBlockStatusNode>(
        PartyNode::currentUnit(), [type](const auto& status) { return status.getTargetType() == type; });
}

// Also true when no status touches the panel. A value of 0.8 makes it false, 1 or 1.5 don't.
bool PuzzleNode::isEnhanceBlockUnweakened(BlockType type, BlockAttribute attribute) const {
    return !hasActiveStatus<EnhanceBlockStatusNode>(PartyNode::currentUnit(), [=](const auto& status) {
        return status.getTargetType() == type && status.getBlockAttribute() == attribute &&
               status.getEnhanceBlockValue() < 1;
    });
}

// One entry for each active status, whatever kind of panel it is for, so a colour can occur twice.
std::vector<BlockAttribute> PuzzleNode::getEnhanceBlockAttributes() const {
    std::vector<BlockAttribute> enhanced;
    for (auto* status : activeStatuses<EnhanceBlockStatusNode>(PartyNode::currentUnit())) {
        enhanced.push_back(status->getBlockAttribute());
    }
    return enhanced;
}

bool PuzzleNode::isEnhanceBlockAttribute(BlockAttribute attribute) const {
    return contains(getEnhanceBlockAttributes(), attribute);
}

bool PuzzleNode::hasActiveEnhanceBlockStatus() const {
    return hasAnyUnitActive<EnhanceBlockStatusNode>();
}

bool PuzzleNode::hasActiveStatusPanel() const {
    return hasAnyUnitActive<StatusPanelStatusNode>();
}

StatusPanelStatusNode* PuzzleNode::findStatusPanelStatus(BlockType type, BlockAttribute attribute) const {
    StatusPanelStatusNode* newest = nullptr;
    hasActiveStatus<StatusPanelStatusNode>(PartyNode::currentUnit(), [&](StatusPanelStatusNode& status) {
        if (status.isTargetBlock(type, attribute)) newest = &status;
        // Never accepting a status makes the search go through all of them, so the last match is
        // the one that remains.
        return false;
    });
    return newest;
}

bool PuzzleNode::isStatusPanelBlock(BlockType type, BlockAttribute attribute) const {
    return findStatusPanelStatus(type, attribute) != nullptr;
}

float PuzzleNode::getStatusPanelEnhanceValue(BlockType type, BlockAttribute attribute) const {
    const StatusPanelStatusNode* status = findStatusPanelStatus(type, attribute);
    return status ? status->getEnhanceBlockValue() : 1;
}

// One match is enough: the colour, the kind or the condition. A frozen block, for example, is a
// target under "protect" even if its colour and kind differ. A condition with another word matches
// nothing. The block must not be null.
bool PuzzleNode::isMulticolorChainTarget(Block* block) const {
    return hasActiveStatus<MulticolorChainStatusNode>(PartyNode::currentUnit(), [block](const auto& status) {
        if (block->getBlockAttribute() == status.getBlockAttribute()) return true;
        if (block->getBlockType() == status.getTargetType()) return true;
        const std::string condition = status.getBlockStatus();
        return (condition == "dis" && block->data.grayOut) || (condition == "dark" && block->data.darkOut) ||
               (condition == "protect" && block->isFrozenStatus()) ||
               (condition == "enhance" && block->data.enhanced);
    });
}

bool PuzzleNode::isColorGainTarget(BlockType type, BlockAttribute attribute) const {
    // Other kinds of panels are never targets, whichever colour the enemies' statuses name.
    if (type != BlockType::Resonance && type != BlockType::Normal) return false;
    BattleNode* battle = BattleNode::getInstance();
    AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    FloorNode* floor = area ? area->getCurrentFloor() : nullptr;
    if (!floor) return false;
    for (EnemyNode* enemy : floor->getEnemies()) {
        // Statuses on a dead enemy may still be there but no longer count.
        if (enemy->getHp() > 0 &&
            hasActiveStatus<ColorGainStatusNode>(
                enemy, [attribute](const auto& status) { return status.getTargetColor() == attribute; })) {
            return true;
        }
    }
    return false;
}

// With seals on red and blue and one on hearts, the list is red, blue, Heal; if the unit lifts
// blue, red and Heal remain. With ignoreInvalidation the unit isn't looked at and the full list
// comes back.
std::vector<BlockAttribute> PuzzleNode::getDisPanelAttributes(UnitNode* unit, bool ignoreInvalidation) const {
    std::vector<BlockAttribute> sealed;
    bool isHeartSealed = false;
    for (NodeBase* child : children()) {
        if (auto* seal = dynamic_cast<DisPanelStatusNode*>(child))
            sealed.push_back(seal->getTargetAttribute());
        if (dynamic_cast<DisHeartStatusNode*>(child)) isHeartSealed = true;
    }
    // Added once, however many heart seals there are, and before the lifting, so that a unit can
    // lift this one too.
    if (isHeartSealed) sealed.push_back(BlockAttribute::Heal);
    if (ignoreInvalidation || sealed.empty()) return sealed;

    if (!unit) unit = PartyNode::currentUnit();
    auto isLifted = [unit](BlockAttribute attribute) {
        return hasActiveStatus<InvalidateDisPanelStatusNode>(
            unit, [attribute](const auto& status) { return status.isTargetBlock(attribute); });
    };
    sealed.erase(std::remove_if(sealed.begin(), sealed.end(), isLifted), sealed.end());
    return sealed;
}

// Asks for the current unit, as the null passed on stands for it.
bool PuzzleNode::isDisPanelAttribute(BlockAttribute attribute, bool ignoreInvalidation) const {
    return contains(getDisPanelAttributes(nullptr, ignoreInvalidation), attribute);
}

std::vector<BlockAttribute> PuzzleNode::getDisBombAttributes() const {
    std::vector<BlockAttribute> sealed;
    for (auto* seal : GetChildren<DisBombStatusNode>()) sealed.push_back(seal->getTargetAttribute());
    return sealed;
}

bool PuzzleNode::isDisBombAttribute(BlockAttribute attribute) const {
    return contains(getDisBombAttributes(), attribute);
}

bool PuzzleNode::hasDisHeartStatus() const {
    const auto statuses = getStatusNodes();
    // Goes by the name of the effect, whereas getDisPanelAttributes goes by the class of the node.
    return std::any_of(statuses.begin(), statuses.end(),
                       [](const StatusNodeBase* status) { return status->getEffect() == "dis_heart"; });
}

std::vector<StatusNodeBase*> PuzzleNode::getStatusNodes() const {
    return GetChildren<StatusNodeBase>();
}

bool PuzzleNode::getDropVirusParameter(float& rate, int& fix) const {
    auto drops = GetChildren<DropVirusStatusNode>();
    if (drops.empty()) return false;
    bool isFix = drops[0]->isValueFix();
    rate = isFix ? 0 : drops[0]->getValue();
    // The cast drops the fraction: 2.9 becomes 2.
    fix = isFix ? static_cast<int>(drops[0]->getValue()) : 0;
    return true;
}

}  // namespace Battle
