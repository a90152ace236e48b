#pragma once

class RankingModel;
namespace Drelm::Framework::UI {
class UILayer;
}

enum class RankerTable { All, Group, None };

// Whoever stands at a place of a ranking, in a row made of "Ranking_ListItem". The first two have cards of
// their own, and the player's has a frame. Outside of the tables the row stands before the dark.
void fillRanker(Drelm::Framework::UI::UILayer* row, const RankingModel& ranker,
                RankerTable table = RankerTable::None);
