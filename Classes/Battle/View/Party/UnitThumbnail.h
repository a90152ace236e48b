#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Battle {

class UnitNode;

// Shows a unit in a thumbnail's layout, without what only lists show.
void showUnitThumbnail(Drelm::Framework::UI::UILayer* thumbnail, UnitNode* unit);

}  // namespace Battle
