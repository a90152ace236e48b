#pragma once

class RankingModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Whoever stands at a place of a ranking, in a row made of "Ranking_ListItem". The player's own has a frame.
void fillRanker(Drelm::Framework::UI::UILayer* row, const RankingModel& ranker);
