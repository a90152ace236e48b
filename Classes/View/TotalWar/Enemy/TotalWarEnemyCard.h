#pragma once

namespace Drelm::Framework::UI {
class UILayer;
}
class TotalWarModel;

// The large picture of an enemy of the total war, in its element's colour, with what is left of it.

void showTotalWarEnemy(Drelm::Framework::UI::UILayer* card, const TotalWarModel& enemy);
// What changes from battle to battle.
void showTotalWarFight(Drelm::Framework::UI::UILayer* card, const TotalWarModel& enemy);
// For how long it has been awake.
void showTotalWarOpenTime(Drelm::Framework::UI::UILayer* card, const TotalWarModel& enemy);
