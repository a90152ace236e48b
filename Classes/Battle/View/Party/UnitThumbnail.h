#pragma once

#include "Classes/Battle/Common/Framework.h"

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class EnemyNode;
class UnitNode;

// Shows a unit, or whoever has such a model, in a thumbnail's layout, without what only lists show.
void showUnitThumbnail(Drelm::Framework::UI::UILayer* thumbnail, UnitNode* unit);
void showUnitThumbnail(Drelm::Framework::UI::UILayer* thumbnail, const Model& character);
void showUnitThumbnail(Drelm::Framework::UI::UILayer* thumbnail, const EnemyNode& enemy);

}  // namespace Battle
