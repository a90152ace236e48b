#pragma once

#include "Classes/View/TotalWar/Form/TotalWarCorpsAutoFormDialog.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"

#include <functional>

namespace Quorvane {
class ViewBase;
}

// What is to be formed: all, unless a team, a union unit or a place is named.
struct TotalWarFormingScope {
    TotalWarCorpsModel* corps = nullptr;
    int teamNo = -1, unionNo = -1;
    TotalWarUnionSlotType slot = TotalWarUnionSlotType::ALL;
};

// Asks the player what he wants, forms that in the background under the loading overlay, and marks the corps
// as changed. Then, if the screen is still there, `formed` shows it. Nothing is called when the player thinks
// better of it.
DialogLayer* showTotalWarForming(Quorvane::ViewBase* screen, TotalWarAutoFormDialogType type,
                                 const TotalWarFormingScope& scope, std::function<void()> formed);
