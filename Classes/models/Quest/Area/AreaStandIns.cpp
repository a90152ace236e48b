// Stand-in: what quests don't read from the tables yet. Every quest is there, with nothing special about it.
// clang-format off
#include "Classes/models/Quest/Area/StoryChapter.h"
#include "Classes/models/Quest/Stage/StageModel.h"

using engine::Vector;

// AreaRules.cpp defines these same nine methods, so a program can link only one of the two files.
// The first three answer as the real rules do for a quest without stages.
std::string AreaModel::getResetTime() { return "02:00:00"; }
bool AreaModel::isLimited() { return false; }
QuestTarget AreaModel::getTarget() { return QuestTarget::Everyone; }
bool AreaModel::shouldShowBossInformation() { return false; }
bool AreaModel::isLimitedBonusEnabled() { return false; }
bool AreaModel::isDefragEventTarget() { return false; }
bool AreaModel::isDefragBonusEnabled() { return false; }
bool AreaModel::existsSuperDisaster() { return false; }
bool AreaModel::hasOption(const std::string&) const { return false; }

Vector<AreaModel::StoryChapter*> AreaModel::getStoryChapters() { return {}; }
AreaModel::StoryChapter* AreaModel::getStoryChaptersisCommingSoon() { return nullptr; }
std::vector<int> AreaModel::getNextChapterIds(int) { return {}; }
std::vector<AreaModel::Row> AreaModel::getValidStoryStageIds(int) { return {}; }

// The new chapter belongs to the autorelease pool, so a caller that keeps it beyond the current
// frame has to retain it.
AreaModel::StoryChapter* AreaModel::StoryChapter::create() {
    auto* model = new StoryChapter;
    model->autorelease();
    return model;
}
// Returned by value: adding to the result or removing from it leaves the chapter's own list as it
// was.
Vector<AreaModel*> AreaModel::StoryChapter::getAreas() { return areas; }
Vector<AreaModel*> AreaModel::StoryChapter::getAllAreas() { return {}; }
