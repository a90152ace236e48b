#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
class FriendModel;
class PlayerModel;
class UnitModel;

// What all rows and panels about another player share, by the names of their layouts' nodes.
namespace HelperPanel {

using Drelm::Framework::UI::UILayer;

void showPlayer(UILayer* panel, const PlayerModel* player);  // names, rank and titles; null: nothing to say
void showUnit(UILayer* panel, UnitModel* unit);              // what it is worth, and its weapons; null: 0
// `section`: where its words are.
void showLastLogin(UILayer* panel, const FriendModel& entry, const char* section);

}  // namespace HelperPanel
