/*
 * Gathers the statuses that shape the board from the puzzle, the party, the units and the field,
 * and gives them out as plain pointers or as rows ready to be drawn. Both public methods go
 * through the same filters and the same order: puzzle first, then party, then the units by turn.
 * Without a party both return an empty list.
 */
#include "Classes/Battle/View/Status/PuzzleSkillsAdapter.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Status/StatusIconUpdater.h"

#include <algorithm>

namespace Battle {
namespace {

using Item = PuzzleSkillsDetailsListItem;

// Lets everything on the puzzle node through, since whatever hangs there concerns the board.
bool isAnyStatus(StatusNodeBase&) {
    return true;
}

bool isOfParty(StatusNodeBase& status) {
    const std::string effect = status.getEffect();
    return effect == "change_panel_ratio" || effect == "invalidate_change_panel_ratio";
}

// These three have an icon on the unit as well.
bool isOfUnit(StatusNodeBase& status) {
    const std::string effect = status.getEffect();
    return StatusIconUpdater::isOfBoard(status) || effect == "status_panel" || effect == "transform" ||
           effect == "panel_max";
}

// Appends to what is already in the vector, so callers can chain several owners or must clear it
// in between. A null owner adds nothing, and a status without an icon is left out.
void collect(const NodeBase* owner, bool (*isListed)(StatusNodeBase&), std::vector<StatusNodeBase*>& found) {
    if (!owner) return;
    for (auto* status : owner->GetChildren<StatusNodeBase>()) {
        if (!status->isAbility() && !status->getIconName().empty() && isListed(*status)) {
            found.push_back(status);
        }
    }
}

std::vector<StatusNodeBase*> ofUnit(UnitNode* unit) {
    std::vector<StatusNodeBase*> found, ofField;
    collect(unit, isOfUnit, found);
    // Field statuses are gathered apart because they belong to no unit; only those that reach this
    // unit join its own, behind them.
    collect(BattleNode::getInstance()->getFieldNode(), isOfUnit, ofField);
    for (StatusNodeBase* status : ofField) {
        auto* reach = dynamic_cast<FieldStatusNodeBase*>(status);
        if (reach && reach->isTarget(unit)) found.push_back(status);
    }
    return found;
}

// From the one whose turn it is, in the order of their turns.
std::vector<UnitNode*> unitsByTurn(const PartyNode& party) {
    std::vector<UnitNode*> units = party.getUnitList();
    auto current = std::find(units.begin(), units.end(), party.getCurrent());
    // With units A, B, C and B acting, the result is B, C, A. If the acting one isn't in the list,
    // the order stays.
    if (current != units.end()) std::rotate(units.begin(), current, units.end());
    return units;
}

// The kind keeps its default, which marks the row as a status.
Item describe(StatusNodeBase& status, bool active) {
    Item item;
    item.description = status.getDescription(false, false);
    item.iconName = status.getIconName();
    item.active = active;
    item.turn = status.getTurn();
    return item;
}

}  // namespace

std::vector<StatusNodeBase*> PuzzleSkillsAdapter::GetStatuses(bool includeAllUnits) {
    std::vector<StatusNodeBase*> statuses;
    const PartyNode* party = PartyNode::ofBattle();
    if (!party) return statuses;
    collect(PuzzleNode::getInstance(), isAnyStatus, statuses);
    collect(party, isOfParty, statuses);
    for (UnitNode* unit : unitsByTurn(*party)) {
        // The acting unit alone counts when the caller doesn't ask for all of them.
        if (!includeAllUnits && unit != party->getCurrent()) continue;
        for (StatusNodeBase* status : ofUnit(unit)) statuses.push_back(status);
    }
    return statuses;
}

// Rows for the puzzle and the party come first and are always active. Then each unit gives a
// header, followed by its statuses or by a single row saying that there are none.
std::vector<Item> PuzzleSkillsAdapter::GetDetailedStatuses() {
    std::vector<Item> items;
    const PartyNode* party = PartyNode::ofBattle();
    if (!party) return items;
    std::vector<StatusNodeBase*> shared;
    collect(PuzzleNode::getInstance(), isAnyStatus, shared);
    for (StatusNodeBase* status : shared) {
        items.push_back(describe(*status, true));
        if (auto* drop = dynamic_cast<DropBlockStatusNode*>(status)) {
            // A negative count becomes 0, which the list shows as no count at all.
            items.back().dropCount = std::max(0, drop->getMaxCount());
        }
    }
    shared.clear();
    collect(party, isOfParty, shared);
    for (StatusNodeBase* status : shared) items.push_back(describe(*status, true));

    for (UnitNode* unit : unitsByTurn(*party)) {
        // Only the acting unit's statuses work on the board now; those of the others are listed as
        // inactive.
        const bool isActing = unit == party->getCurrent();
        Item header;
        header.kind = Item::Unit;
        header.unitName = unit->getName();
        header.attribute = static_cast<int>(unit->getAttribute());
        header.active = isActing;
        items.push_back(header);
        const std::vector<StatusNodeBase*> own = ofUnit(unit);
        for (StatusNodeBase* status : own) items.push_back(describe(*status, isActing));
        if (own.empty()) {
            Item nothing;
            nothing.kind = Item::Nothing;
            nothing.active = false;
            items.push_back(nothing);
        }
    }
    return items;
}

}  // namespace Battle
