// Stand-in: what quests don't read from the tables yet. Every quest is there, with nothing special about it.
// clang-format off
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/StoryChapter.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::SQLiteManager;

std::string AreaModel::getResetTime() { return "02:00:00"; }
bool AreaModel::isLimited() { return false; }
QuestTarget AreaModel::getTarget() { return QuestTarget::Everyone; }
bool AreaModel::shouldShowBossInformation() { return false; }
bool AreaModel::isLimitedBonusEnabled() { return false; }
bool AreaModel::isDefragEventTarget() { return false; }
bool AreaModel::isDefragBonusEnabled() { return false; }
bool AreaModel::existsSuperDisaster() { return false; }
bool AreaModel::hasOption(const std::string&) const { return false; }

AreaModel::Bonus* AreaModel::getBonus() { return Bonus::create(); }
AreaModel::AutomaticBonus* AreaModel::getAutomaticBonus() { return AutomaticBonus::create(); }
AreaModel::IQuestBonus* AreaModel::getQuestBonus() { return Bonus::create(); }
Vector<AreaModel::Bonus*> AreaModel::getBeginnerBonuses() { return {}; }
Vector<AreaModel::IQuestBonus*> AreaModel::getTotalBonuses() { return {}; }
std::vector<std::string> AreaModel::getBonusTexts() { return {}; }
bool AreaModel::isFreeBugmaxBonusEnabled(int, DateTime) { return false; }
bool AreaModel::isFreeBugmaxBonusEnabled(int) { return false; }
Vector<AreaModel::Bonus*> AreaModel::selectBonuses(SQLiteManager*, int) { return {}; }
Vector<AreaModel::AutomaticBonus*> AreaModel::selectAutomaticBonuses(SQLiteManager*, int) { return {}; }
Vector<AreaModel::Bonus*> AreaModel::selectAdditionalBonuses(SQLiteManager*, int) { return {}; }

Vector<AreaModel::StoryChapter*> AreaModel::getStoryChapters() { return {}; }
AreaModel::StoryChapter* AreaModel::getStoryChaptersisCommingSoon() { return nullptr; }
std::vector<int> AreaModel::getNextChapterIds(int) { return {}; }
std::vector<AreaModel::Row> AreaModel::getValidStoryStageIds(int) { return {}; }

AreaModel::Bonus* AreaModel::Bonus::create() {
    auto* model = new Bonus;
    model->autorelease();
    return model;
}
Quorvane::TimeSpan AreaModel::Bonus::getTimeRemaining() const { return end.getTimeSpan(); }
AreaModel::AutomaticBonus* AreaModel::AutomaticBonus::create() {
    auto* model = new AutomaticBonus;
    model->autorelease();
    return model;
}
DateTime AreaModel::AutomaticBonus::getEnd() const { return DateTime::from(DateTime::now(true), end); }
Quorvane::TimeSpan AreaModel::AutomaticBonus::getTimeRemaining() const { return end.getTimeSpan(); }

AreaModel::StoryChapter* AreaModel::StoryChapter::create() {
    auto* model = new StoryChapter;
    model->autorelease();
    return model;
}
Vector<AreaModel*> AreaModel::StoryChapter::getAreas() { return areas; }
Vector<AreaModel*> AreaModel::StoryChapter::getAllAreas() { return {}; }
