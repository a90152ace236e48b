#pragma once

#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/models/Quest/QuestTypes.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/Time/TimeSpan.h"

#include <string>
#include <vector>

class AreaModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// What the rows of quests have in common, each in the nodes of one name.

bool isBeginner(int playerRank);  // more is given to them
// The lowest rank that opens one of its stages; the highest number when there is none.
int neededRankOf(AreaModel* area);

// NEW, CLEAR or nothing, in "statusIcon".
void showStatus(Drelm::Framework::UI::UILayer* layout, QuestStatus status);
// The colours that a quest or stage asks for, in "attr1" and so on.
void showAttributes(Drelm::Framework::UI::UILayer* layout, bool red, bool green, bool blue, bool yellow);
// "limited_BagMaxBonus" and its kin. Several share one place and take turns in it.
void showLimitedBonuses(Drelm::Framework::UI::UILayer* layout, bool bugMax, bool limitedTime, bool defrag);
// What the quest gives more of, in a balloon at "bonusAnchor"; `texts` are further ones.
std::vector<BonusBalloon::Bonus> bonusesOf(AreaModel* area, const std::vector<std::string>& texts);
void showBonuses(Drelm::Framework::UI::UILayer* layout, const std::vector<BonusBalloon::Bonus>& bonuses);
// How long the quest, or its bonus, is still there. Hidden when both stay.
void showRemaining(Drelm::Framework::UI::UILayer* layout, const std::string& label, AreaModel* area,
                   const Quorvane::DateTime& bonusEnd);

std::string remainingText(Quorvane::TimeSpan span);
