#pragma once

#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/models/Quest/QuestTypes.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <map>
#include <set>
#include <vector>

class AreaModel;
class UnitModel;

// What the tables know of a quest's row.
struct QuestSigns {
    QuestSigns();
    ~QuestSigns();
    QuestSigns(const QuestSigns&);
    QuestSigns& operator=(const QuestSigns&);

    bool isForBeginners = false, hasBugMaxBonus = false, hasLimitedBonus = false, hasDefragBonus = false;
    std::vector<BonusBalloon::Bonus> bonuses;
    Quorvane::DateTime bonusEnd;  // of what it gives more of; unlimited without
    int neededRank = 0;  // the lowest that opens one of its stages; the highest number when there is none
    engine::Vector<UnitModel*> prizes;  // bosses that can be won
    std::set<QuestDifficulty> lockedLevels;
};

// Of all quests of a list. It reads them once a load, for rows that scroll in mustn't wait.
class QuestSignsList {
public:
    void read(const engine::Vector<AreaModel*>& quests);  // and forgets what it knew
    const QuestSigns& of(AreaModel* quest);

private:
    std::set<QuestDifficulty> lockedLevels;
    std::map<int, QuestSigns> signs;  // by quest id
};
