// What follows from a quest's stages, its options and its kind.
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>

using Quorvane::SQLiteManager;

namespace {

// Stops at the first stage for which `test` holds; an area without stages gives false. `getStages`
// may have to read the tables on its first call, so the first of these rules to be asked bears
// that cost.
template <class Test>
bool isAnyStage(AreaModel* area, Test test) {
    const auto& stages = area->getStages();
    return std::any_of(stages.begin(), stages.end(), test);
}

}  // namespace

std::string AreaModel::getResetTime() {
    return getStages().empty() ? "02:00:00" : getStages().front()->getResetTime();
}

bool AreaModel::isLimited() {
    return isAnyStage(this, [](const StageModel* stage) { return stage->getLimitCount() > 0; });
}

// That of all stages, if they agree.
QuestTarget AreaModel::getTarget() {
    if (getStages().empty()) return QuestTarget::Everyone;
    const QuestTarget target = getStages().front()->getTarget();
    auto differs = [target](const StageModel* stage) { return stage->getTarget() != target; };
    // One stage that differs from the first is enough: with the targets A, A, B the third differs,
    // and the answer is `Everyone`.
    return isAnyStage(this, differs) ? QuestTarget::Everyone : target;
}

bool AreaModel::shouldShowBossInformation() {
    return isAnyStage(this, [](StageModel* stage) { return stage->shouldShowBossInformation(); });
}

bool AreaModel::isLimitedBonusEnabled() {
    return isAnyStage(this, [](StageModel* stage) { return stage->isLimitedBonusEnabled(); });
}

bool AreaModel::isDefragEventTarget() {
    // `getType` is virtual, so an `EventTutorialAreaModel` arrives here as `Normal` and depends on
    // the finished tutorial too. Kinds that aren't named take part, so a new one that must not has
    // to join the first group.
    switch (getType()) {
        case QuestType::Tutorial:
        case QuestType::Ranking:
        case QuestType::Raid:
        case QuestType::RaidEncount:
        case QuestType::Accessor:
        case QuestType::DailyAccessor:
        case QuestType::WeeklyAccessor:
        case QuestType::Traversal:
        case QuestType::TotalWar:
            return false;
        case QuestType::Normal:
            return My::player()->isTutorialCompleted();
        default:
            return true;
    }
}

bool AreaModel::isDefragBonusEnabled() {
    DefragEventModel* event = isDefragEventTarget() ? DefragEventModel::getAvailableDefragEvent() : nullptr;
    if (!event) return false;
    const auto& bonuses = event->getBonuses();
    // For a bonus on a quest, `threshold` holds the quest's id as text: "120" fits the area 120
    // alone.
    return std::any_of(bonuses.begin(), bonuses.end(), [this](const DefragEventModel::Bonus& bonus) {
        return bonus.target == DefragEventModel::BonusTarget::Quest &&
               std::atoi(bonus.threshold.c_str()) == areaId;
    });
}

// Whether there is such a difficulty at all, in any quest.
bool AreaModel::existsSuperDisaster() {
    return !SQLiteManager::getInstance()
                ->getValuesForKeys("SELECT 1 FROM mst.stage_difficulties WHERE type = 'cho_disaster' LIMIT 1")
                .empty();
}

// Compares whole words: "tutorial_ver" isn't found in "tutorial_ver5", so `getTutorialVersion` has
// to search the text itself.
bool AreaModel::hasOption(const std::string& word) const {
    const auto words = Quorvane::String::separate(options, ',');
    return std::find(words.begin(), words.end(), word) != words.end();
}

std::atomic<int> AreaModel::tutorialVersion{0};

int AreaModel::getTutorialVersion(bool useCache) {
    if (useCache && tutorialVersion > 0) return tutorialVersion;
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.options FROM mst.quests a WHERE a.quest_type = ? AND a.valid_flg >= ?", {"tutorial", 3});
    // This 0 isn't stored: a version cached earlier stays, and otherwise the next call asks the
    // tables again.
    if (rows.empty()) return 0;
    const char* option = std::strstr(rows[0][0].c_str(), "tutorial_ver");
    // The number follows the word directly and ends at the first other character:
    // "tutorial_ver12,x" gives 12, while "tutorial_ver2" gives 2, which the next line raises to 3.
    // Without the word the result is 3 as well.
    const int version = option ? std::atoi(option + std::strlen("tutorial_ver")) : 0;
    return tutorialVersion = std::max(version, 3);
}
