#pragma once

#include "Classes/models/Quest/QuestTypes.h"

#include <vector>

class AreaModel;
struct ListRow;
namespace Drelm::Framework::UI {
class UILayer;
}

// The tile of one quest ("View/Quest_EventItem_S.ccbi"): name, picture, colours, bonuses, and what keeps it
// closed.
void fillAreaRow(const ListRow& row, AreaModel* area);

// NEW, CLEAR or nothing, in "statusIcon".
void showStatus(Drelm::Framework::UI::UILayer* layout, QuestStatus status);
// The colours that a quest or stage asks for, in "attr1" and so on.
void showAttributes(Drelm::Framework::UI::UILayer* layout, bool red, bool green, bool blue, bool yellow);
