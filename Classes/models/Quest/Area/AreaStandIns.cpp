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

AreaModel* AreaModel::create(int areaId) {
    if (areaId < 0) return nullptr;
    auto* model = create();
    model->setAreaId(areaId);
    return model;
}

Vector<AreaModel*> AreaModel::getAllAreas() { return {}; }
Vector<AreaModel*> AreaModel::getAllAvailableAreas() { return {}; }
Vector<AreaModel*> AreaModel::getAllPreviewAreas() { return {}; }
Vector<AreaModel*> AreaModel::getAreas() { return {}; }
Vector<AreaModel*> AreaModel::getAvailableAreas() { return {}; }
std::vector<AreaModel::Row> AreaModel::selectValues(SQLiteManager*, int) { return {}; }
AreaModel* AreaModel::createInstance(const Row&) { return nullptr; }
AreaModel* AreaModel::createInstance(const Row&, const Row&) { return nullptr; }

Vector<StageModel*>& AreaModel::getStages() { return stages; }
Vector<StageModel*>& AreaModel::getAvailableStages() { return availableStages; }
void AreaModel::setStages(const Vector<StageModel*>& list) { stages = list; }
Vector<GimmickModel*> AreaModel::getGimmicks() { return {}; }
std::set<int> AreaModel::getBossIds() { return {}; }
std::set<int> AreaModel::getBossDropIds() { return {}; }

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

EventAreaModel* EventAreaModel::create() {
    auto* model = new EventAreaModel;
    model->autorelease();
    return model;
}

WeeklyAreaModel* WeeklyAreaModel::create() {
    auto* model = new WeeklyAreaModel;
    model->autorelease();
    return model;
}

GuerillaAreaModel* GuerillaAreaModel::create() {
    auto* model = new GuerillaAreaModel;
    model->autorelease();
    return model;
}

LockAreaModel* LockAreaModel::create() {
    auto* model = new LockAreaModel;
    model->autorelease();
    return model;
}

RankingAreaModel* RankingAreaModel::create() {
    auto* model = new RankingAreaModel;
    model->autorelease();
    return model;
}

RaidAreaModel* RaidAreaModel::create() {
    auto* model = new RaidAreaModel;
    model->autorelease();
    return model;
}

TotalWarAreaModel* TotalWarAreaModel::create() {
    auto* model = new TotalWarAreaModel;
    model->autorelease();
    return model;
}

EventTutorialAreaModel* EventTutorialAreaModel::create() {
    auto* model = new EventTutorialAreaModel;
    model->autorelease();
    return model;
}

TraversalAreaModel* TraversalAreaModel::create() {
    auto* model = new TraversalAreaModel;
    model->autorelease();
    return model;
}

EventAreaModel* EventAreaModel::create(int) {
    return nullptr;
}

Vector<EventAreaModel*> EventAreaModel::getAreas() {
    return {};
}

Vector<EventAreaModel*> EventAreaModel::getAvailableAreas() {
    return {};
}

WeeklyAreaModel* WeeklyAreaModel::create(int) {
    return nullptr;
}

Vector<WeeklyAreaModel*> WeeklyAreaModel::getAreas() {
    return {};
}

Vector<WeeklyAreaModel*> WeeklyAreaModel::getAvailableAreas() {
    return {};
}

GuerillaAreaModel* GuerillaAreaModel::create(int) {
    return nullptr;
}

Vector<GuerillaAreaModel*> GuerillaAreaModel::getAreas() {
    return {};
}

Vector<GuerillaAreaModel*> GuerillaAreaModel::getAvailableAreas() {
    return {};
}

LockAreaModel* LockAreaModel::create(int) {
    return nullptr;
}

Vector<LockAreaModel*> LockAreaModel::getAreas() {
    return {};
}

Vector<LockAreaModel*> LockAreaModel::getAvailableAreas() {
    return {};
}

RankingAreaModel* RankingAreaModel::create(int) {
    return nullptr;
}

Vector<RankingAreaModel*> RankingAreaModel::getAreas() {
    return {};
}

Vector<RankingAreaModel*> RankingAreaModel::getAvailableAreas() {
    return {};
}

RaidAreaModel* RaidAreaModel::create(int) {
    return nullptr;
}

Vector<RaidAreaModel*> RaidAreaModel::getAreas() {
    return {};
}

Vector<RaidAreaModel*> RaidAreaModel::getAvailableAreas() {
    return {};
}

TotalWarAreaModel* TotalWarAreaModel::create(int) {
    return nullptr;
}

Vector<TotalWarAreaModel*> TotalWarAreaModel::getAreas() {
    return {};
}

Vector<TotalWarAreaModel*> TotalWarAreaModel::getAvailableAreas() {
    return {};
}


EventAreaModel::EventAreaModel() {
    start = DateTime::min();
    end = DateTime::unlimited();
}

Vector<EventAreaModel*> EventAreaModel::getPreviewAreas() { return {}; }
Vector<EventAreaModel*> EventAreaModel::getRecentAreas() { return {}; }
Vector<EventAreaModel*> EventAreaModel::getAvailableRaidEncounterAreas() { return {}; }
Vector<EventAreaModel*> EventAreaModel::getAvailableTowerAreas() { return {}; }
EventAreaModel* EventAreaModel::getAvailableTowerArea() { return nullptr; }
bool EventAreaModel::isVisible() { return isAvailable(); }
bool EventAreaModel::shouldShowCountdown() { return false; }
bool EventAreaModel::shouldShowOnSchedule() { return false; }
bool EventAreaModel::canReserve() { return false; }
std::vector<DateTime> EventAreaModel::getRecentStartDates(int) { return {}; }

Vector<WeeklyAreaModel*> WeeklyAreaModel::getPreviewAreas() { return {}; }
bool WeeklyAreaModel::isAvailable() { return EventAreaModel::isAvailable(); }
bool WeeklyAreaModel::shouldShowOnSchedule() { return false; }
std::vector<DateTime> WeeklyAreaModel::getRecentStartDates(int) { return {}; }
DateTime WeeklyAreaModel::getRecentStart() const { return DateTime::unlimited(); }
DateTime WeeklyAreaModel::getRecentEnd() const { return DateTime::unlimited(); }

bool GuerillaAreaModel::isAppearingNow() { return false; }
bool GuerillaAreaModel::isVisible() { return isAvailable(); }
std::vector<DateTime> GuerillaAreaModel::getRecentStartDates(int) { return {}; }
DateTime GuerillaAreaModel::getStart(DateTime) { return start; }
DateTime GuerillaAreaModel::getEnd(DateTime) { return end; }
GuerillaAreaModel::Period GuerillaAreaModel::getPeriod(DateTime) {
    return {DateTime::min(), DateTime::min().getTime(), DateTime::min().getTime()};
}
std::vector<GuerillaAreaModel::Period> GuerillaAreaModel::getMidnightGuerillaTables() { return {}; }
std::vector<GuerillaAreaModel::Period> GuerillaAreaModel::getMorningGuerillaTables() { return {}; }
std::vector<GuerillaAreaModel::Period> GuerillaAreaModel::getNoonGuerillaTables() { return {}; }
std::vector<GuerillaAreaModel::Period> GuerillaAreaModel::getNightGuerillaTables() { return {}; }
int GuerillaAreaModel::getGuerillaType(int, DateTime) { return 1; }
int GuerillaAreaModel::getGuerillaTargets() { return 0; }
bool GuerillaAreaModel::isGuerillaTimeNow() { return false; }
bool GuerillaAreaModel::isActive() { return false; }

std::vector<LockAreaModel::Category> LockAreaModel::getCategories() { return {}; }
std::vector<std::string> LockAreaModel::getKeys() { return {}; }
bool LockAreaModel::isVisible() { return isAvailable(); }
bool LockAreaModel::shouldShowOnSchedule() { return false; }

bool RankingAreaModel::isRankingFixed = false, RankingAreaModel::isRankingFixedInitialized = false;
bool RankingAreaModel::setRankingFixed(bool fixed) {
    isRankingFixed = fixed;
    return isRankingFixedInitialized = true;
}
bool RankingAreaModel::isVisible() { return isAvailable(); }
int RankingAreaModel::getState() const { return Hidden; }

int RaidAreaModel::openRaidId = 0, RaidAreaModel::openRaidSchedulesId = 0;
std::vector<AreaModel::Row> RaidAreaModel::selectRaidsValues(SQLiteManager*, int) { return {}; }
bool RaidAreaModel::loadExpanded() { return false; }
bool RaidAreaModel::isVisible() { return isAvailable(); }
int RaidAreaModel::getState() const { return Hidden; }

int TotalWarAreaModel::m_openTotalWarId = 0, TotalWarAreaModel::m_openTotalWarSchedulesId = 0;
std::vector<AreaModel::Row> TotalWarAreaModel::selectTotalWarsValues(SQLiteManager*, int) { return {}; }
bool TotalWarAreaModel::loadExpanded() { return false; }
bool TotalWarAreaModel::isVisible() { return isAvailable(); }
int TotalWarAreaModel::getState() const { return Hidden; }

TraversalAreaModel* TraversalAreaModel::create(int, int) { return nullptr; }
Vector<TraversalAreaModel*> TraversalAreaModel::getAreas(int, int) { return {}; }
TraversalAreaModel::TraversalLineType TraversalAreaModel::toLineType(const std::string& text) {
    if (text == "3x3") return TraversalLineType::Three;
    return text == "4x4" ? TraversalLineType::Four : TraversalLineType::Five;
}
std::vector<AreaModel::Row> TraversalAreaModel::selectValuesTraversal(SQLiteManager*, int, int, int) {
    return {};
}
Vector<StageModel*>& TraversalAreaModel::getStages() { return stages; }
std::set<int> TraversalAreaModel::getUsedUnits() { return {}; }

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
