/*
 * Works out whether a feature is locked, pending or unlocked, and writes the player's progress
 * back. The master data name the stage that opens a feature, while two player tables hold the ids
 * of opened contents and of those still to be announced. createFrom joins the three into a model,
 * and getState reduces that to a state, treating a feature without a row as unlocked. A model's
 * state, once changed, reaches the tables only through save.
 */
#include "Classes/models/Guide/UnlockContentsModel.h"

#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"

using Quorvane::Localized;
using Quorvane::SQLiteManager;

namespace {

using Function = UnlockContentsModel::Function;

// The words must equal release_function in the master data. A feature whose word finds no row
// there is taken as unlocked, so a misspelt word opens it instead of locking it.
constexpr Word<Function> kFunctions[] = {
    {"normal", Function::Normal},
    {"story", Function::Story},
    {"event", Function::Event},
    {"lock", Function::Lock},
    {"loop", Function::Loop},
    {"raid", Function::Raid},
    {"ranking", Function::Ranking},
    {"traversal", Function::Traversal},
    {"accessor", Function::Accessor},
    {"enhance", Function::Enhance},
    {"daily", Function::Daily},
    {"special", Function::Special},
    {"total_war", Function::TotalWar},
    {"unit_enhance", Function::UnitEnhance},
    {"unit_enhance_skill", Function::UnitEnhanceSkill},
    {"unit_enhance_limitbreak", Function::UnitEnhanceLimitbreak},
    {"unit_awake", Function::UnitAwake},
    {"unit_ex_awake", Function::UnitExAwake},
    {"multi_join", Function::MultiJoin},
    {"basic", Function::Basic},
    {"expert", Function::Expert},
    {"legend", Function::Legend},
    {"wizard", Function::Wizard},
    {"cho_wiz", Function::ChoWiz},
    {"goku_wiz", Function::GokuWiz},
    {"disaster", Function::Disaster},
    {"cho_disaster", Function::ChoDisaster},
};

constexpr int kFirstGuideQuest = 53, kLastGuideQuest = 57;  // cleared by guide missions 1 to 5

// A switch in the temporary store, off by default, that makes createFrom report features as
// unlocked whatever the player's tables say.
bool areAllOpen() {
    return TemporaryStoreModel::getBoolForKey("IGNORE_UNLOCK_CONTENTS", false);
}

// The LEFT JOINs keep the content's row when the player has no entry. The two IS NOT NULL columns
// then come out as 0 or 1: first whether it is opened, then whether it is pending.
std::vector<SQLiteManager::Row> rowsOf(Function function) {
    return SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.unlock_content_id, a.quest_id, a.stage_id, b.unlock_content_id IS NOT NULL, "
        "c.unlock_content_id IS NOT NULL FROM mst.unlock_contents a "
        "LEFT OUTER JOIN usr.player_unlock_contents b ON a.unlock_content_id = b.unlock_content_id "
        "LEFT OUTER JOIN usr.pending_unlock_contents c ON a.unlock_content_id = c.unlock_content_id "
        "WHERE a.release_function = ? LIMIT 1",
        {UnlockContentsModel::fromFunction(function)});
}

bool add(const std::string& table, const std::vector<int>& contentIds) {
    // One column per row, so each id becomes a row of its own.
    return replaceRows(table, 1, {contentIds.begin(), contentIds.end()});
}

}  // namespace

UnlockContentsModel* UnlockContentsModel::create() {
    auto* model = new UnlockContentsModel;
    model->autorelease();
    return model;
}

UnlockContentsModel::Function UnlockContentsModel::toFunction(const std::string& text) {
    return valueOfWord(kFunctions, text, Function::None);
}

std::string UnlockContentsModel::fromFunction(Function function) {
    return wordOf(kFunctions, function);
}

// Being open decides first: a pending mark on a content that isn't open still gives Locked, and
// only both together give Pending.
UnlockContentsModel::State UnlockContentsModel::toState(bool isOpen, bool isPending) {
    return !isOpen ? State::Locked : isPending ? State::Pending : State::Unlocked;
}

UnlockContentsModel* UnlockContentsModel::createFrom(Function function) {
    const auto rows = rowsOf(function);
    if (rows.empty()) return nullptr;
    RowReader row(rows.front());
    UnlockContentsModel* model = create();
    model->contentId = row.number();
    // The column is called quest_id in the table; the model calls the same number its area.
    model->areaId = row.number();
    model->stageId = row.number();
    model->releaseFunction = function;
    // Read in a statement of its own because it must come before the pending column, and C++
    // doesn't fix the order in which a call's arguments are evaluated.
    const bool isOpen = row.number() == 1;
    model->state = areAllOpen() ? State::Unlocked : toState(isOpen, row.number() == 1);
    return model;
}

UnlockContentsModel::State UnlockContentsModel::getState(Function function) {
    // Older lessons lead through features that would still be locked.
    constexpr int kFirstLessonWithLocks = 5;
    // Tutorial version 4 gets Unlocked without a query, while from version 5 on the tables decide.
    if (function == Function::None || AreaModel::getTutorialVersion(true) < kFirstLessonWithLocks)
        return State::Unlocked;
    const UnlockContentsModel* model = createFrom(function);
    return model ? model->state : State::Unlocked;
}

std::string UnlockContentsModel::getUnlockCriteriaText() const {
    // These quests are described by their guide mission instead of a stage name: quest 53 gives
    // number 1 and quest 57 gives number 5.
    if (areaId >= kFirstGuideQuest && areaId <= kLastGuideQuest) {
        return Quorvane::Number::format(
            areaId - kFirstGuideQuest + 1,
            Localized::textOf("UnlockContentsModel", "UNLOCK_CRITERIA_GUIDE_MISSION"));
    }
    const StageModel* stage = StageModel::create(areaId, stageId, nullptr);
    // A stage that can't be created leaves the name empty in the text.
    return Quorvane::String::format(stage ? stage->getName() : "",
                                    Localized::textOf("DefaultTransition", "UNLOCK_CRITERIA"));
}

// Pending marks stay in their own table; without the opened row toState gives Locked for them.
bool UnlockContentsModel::clearUnlock() {
    return SQLiteManager::getInstance()->exec("DELETE FROM usr.player_unlock_contents");
}

bool UnlockContentsModel::makeUnlock(const std::vector<int>& contentIds) {
    return add("usr.player_unlock_contents", contentIds);
}

bool UnlockContentsModel::makePendingUnlock(const std::vector<int>& contentIds) {
    return add("usr.pending_unlock_contents", contentIds);
}

bool UnlockContentsModel::save() {
    // Adds the id to a table or takes it out. SQL parameters can't stand for table names, so the
    // name is joined into the text and only the id is bound.
    auto write = [this](const std::string& table, bool isIn) {
        const std::string sql = isIn ? "REPLACE INTO " + table + " VALUES (?)"
                                     : "DELETE FROM " + table + " WHERE unlock_content_id = ?";
        return SQLiteManager::getInstance()->replaceValues(sql, {contentId});
    };
    // Locked removes the id from both tables, Pending puts it into both, and Unlocked keeps it in
    // the first and removes it from the second. If the first write fails, the second isn't tried
    // and the result is false.
    return write("usr.player_unlock_contents", state != State::Locked) &&
           write("usr.pending_unlock_contents", state == State::Pending);
}
