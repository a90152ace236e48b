#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// How the screens and dialogs of union units show who stands in a place. There may be nobody.

// On the middle of the node, in place of whoever was there.
void showUnitIn(engine::Node* place, UnitModel* unit);
// What is drawn on the button behind it. Without it the button still takes taps.
void showInvitation(engine::Node* button, bool on);
// A row of its own: TotalWar_UnionUnit_SlotParts.ccbi. While nobody is there, its "btnAdd" invites to choose.
void showSlotRow(Drelm::Framework::UI::UILayer* row, TotalWarUnionSlotType slot, UnitModel* unit);
// What the unit carries, in "weaponSlot1" and so on. Those that it doesn't have stay empty, or look barred.
void showWeaponsOf(Drelm::Framework::UI::UILayer* layout, UnitModel* unit, bool areOthersBarred = false);
