/*
 * Gathers the bonuses, needed rank and prizes of quests into records kept by quest id. read()
 * drops the old records and fills the cache for a whole list; of() hands out a record and makes it
 * first if the quest is new. Records hold the state at the time of reading, such as the player's
 * rank, so read() must run again after that changes.
 */
#include "Classes/View/Quest/Area/QuestSigns.h"

#include "Classes/View/Quest/Area/AreaSigns.h"
#include "Classes/View/Quest/Area/DifficultyStrip.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Unit/UnitModel.h"

// Defined here, where UnitModel is complete; the header only declares it, yet holds a Vector of
// them.
QuestSigns::QuestSigns() = default;
QuestSigns::~QuestSigns() = default;
QuestSigns::QuestSigns(const QuestSigns&) = default;
QuestSigns& QuestSigns::operator=(const QuestSigns&) = default;

namespace {

QuestSigns readSigns(AreaModel* quest) {
    const int rank = My::player()->getRank();
    QuestSigns signs;
    signs.isForBeginners = isBeginner(rank) && !quest->getBeginnerBonuses().empty();
    signs.hasBugMaxBonus = quest->isFreeBugmaxBonusEnabled(rank);
    signs.hasLimitedBonus = quest->isLimitedBonusEnabled();
    signs.hasDefragBonus = quest->isDefragBonusEnabled();
    signs.bonuses = bonusesOf(quest, quest->getBonusTexts());
    AreaModel::IQuestBonus* bonus = quest->getQuestBonus();
    const bool hasBonus = bonus && bonus->getType() != AreaModel::CampaignBonusType::None;
    signs.bonusEnd = hasBonus ? bonus->getEnd() : Quorvane::DateTime::unlimited();
    signs.neededRank = neededRankOf(quest);
    for (int id : quest->getBossDropIds()) {
        if (UnitModel* unit = UnitModel::createFromId(id)) signs.prizes.pushBack(unit);
    }
    return signs;
}

}  // namespace

void QuestSignsList::read(const engine::Vector<AreaModel*>& quests) {
    signs.clear();
    // Must precede the loop, as of() copies these levels into each new record.
    lockedLevels = getLockedLevels();
    for (AreaModel* quest : quests) of(quest);
}

// The reference survives later insertions, as std::map doesn't move its entries, but not the next
// read().
const QuestSigns& QuestSignsList::of(AreaModel* quest) {
    auto found = signs.find(quest->getAreaId());
    if (found == signs.end()) {
        found = signs.emplace(quest->getAreaId(), readSigns(quest)).first;
        found->second.lockedLevels = lockedLevels;
    }
    return found->second;
}
