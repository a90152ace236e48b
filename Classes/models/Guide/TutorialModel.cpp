/*
 * Tells for each guided lesson whether it is locked, available, running or completed. The running
 * one is held in a static member, completed ones are rows in usr.force_tutorial_status, and the
 * rest is worked out on each call from opened features, guide missions and unit counts. A lesson
 * goes from run to complete, which frees the running slot and writes the row. The words in
 * kFunctions link the enum to the database and to the constants that switch lessons off.
 */
#include "Classes/models/Guide/TutorialModel.h"

#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Storage/Words.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cctype>

using Quorvane::SQLiteManager;

namespace {

using Function = TutorialModel::Function;
using Feature = UnlockContentsModel::Function;

// These words are stored in the player's table and looked up in the master data, so changing one
// cuts its lesson off from the rows already written. None has no word here, and toFunction gives
// None for a text it doesn't find.
constexpr Word<Function> kFunctions[] = {
    {"enhance", Function::Enhance},
    {"skill_level", Function::SkillLevel},
    {"limit_break", Function::LimitBreak},
    {"bug_up", Function::BugUp},
    {"awake", Function::Awake},
    {"accessor", Function::Accessor},
    {"equip_accessor", Function::EquipAccessor},
    {"bugmax_effect", Function::BugmaxEffect},
    {"lock_quest", Function::LockQuest},
};

// A pending feature counts as open here, although the player hasn't been told of it yet.
bool isOpen(Feature feature) {
    return UnlockContentsModel::getState(feature) != UnlockContentsModel::State::Locked;
}

// Builds the constant's key from the lesson's word, so "skill_level" asks for
// "TUTORIAL_OFF_SKILL_LEVEL". Only the value 1 switches off; a missing constant reads as 0 and
// leaves the lesson on.
bool isSwitchedOff(Function function) {
    std::string key = "TUTORIAL_OFF_";
    for (char letter : TutorialModel::fromFunction(function)) {
        // toupper is undefined for negative values, which a plain char may have, hence the cast to
        // unsigned char first.
        key += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    }
    return Quorvane::MyBase::application()->getConstantAsInt(key, 0) == 1;
}

// Bugs are fed from the fifth level of guide missions on.
bool isPastFourthGuideLevel() {
    // Finds the player's level through the category of each level's first mission. Empty levels
    // are skipped, since front() needs an element, and without a match the answer is false.
    for (const auto& [level, missions] : My::missions().ofGuideMissionsSortedByLevel()) {
        if (!missions.empty() &&
            missions.front()->getCategoryId() == My::player()->getCurrentGuideMissionCategoryId())
            return level > 4;
    }
    return false;
}

}  // namespace

TutorialModel::Function TutorialModel::runningFunction = Function::None;

TutorialModel* TutorialModel::create() {
    auto* model = new TutorialModel;
    model->autorelease();
    return model;
}

// The state is a snapshot: a later run or complete doesn't change this model.
TutorialModel* TutorialModel::createFrom(Function function) {
    TutorialModel* model = create();
    model->function = function;
    model->state = getState(function);
    return model;
}

TutorialModel::Function TutorialModel::toFunction(const std::string& text) {
    return valueOfWord(kFunctions, text, Function::None);
}

std::string TutorialModel::fromFunction(Function function) {
    return wordOf(kFunctions, function);
}

void TutorialModel::complete(Function function) {
    // Completing a lesson other than the running one leaves that one running.
    if (function == runningFunction) runningFunction = Function::None;
    updateStatus({{fromFunction(function), Value(true)}});
}

TutorialModel::State TutorialModel::getState(Function function) {
    // The order of the checks matters: a lesson that runs again after its completion is told as
    // running, and a completed one stays completed even when its switch is off or its feature is
    // locked.
    if (function != Function::None && function == runningFunction) return State::Running;
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT completed FROM usr.force_tutorial_status WHERE function = ?", {fromFunction(function)});
    if (!rows.empty() && RowReader(rows.front()).number() == 1) return State::Completed;
    return isUnlocked(function) ? State::Available : State::Locked;
}

bool TutorialModel::isUnlocked(Function function) {
    if (isSwitchedOff(function)) return false;
    switch (function) {
        case Function::SkillLevel:
            return isOpen(Feature::UnitEnhanceSkill);
        case Function::LimitBreak:
            return isOpen(Feature::UnitEnhanceLimitbreak);
        case Function::BugUp:
            return isPastFourthGuideLevel();
        case Function::Accessor:
            // The lesson needs two features, so opening the weapons alone doesn't make it
            // available.
            return isOpen(Feature::Accessor) && isOpen(Feature::Special);
        case Function::EquipAccessor:
            return isOpen(Feature::Accessor);
        case Function::BugmaxEffect:
            return !BugmaxEffectModel::getAvailableEffects(My::player()->getBugmaxUnitsCount()).empty();
        case Function::LockQuest:
            return isOpen(Feature::Lock) && isOpen(Feature::Special);
        default:
            // Enhance and Awake have no condition of their own; only the switch holds them back.
            return true;
    }
}

std::pair<int, int> TutorialModel::getMaterial(Function function, int step) {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT count, value FROM mst.tutorial_sequence_materials WHERE tutorial_type = ? AND seq_no = ?",
        {fromFunction(function), step});
    // A step without a row hands out nothing, told as a count and a value of 0.
    if (rows.empty()) return {0, 0};
    RowReader row(rows.front());
    // Count is the first column and has to be read before the value.
    const int count = row.number();
    return {count, row.number()};
}

bool TutorialModel::updateStatus(const engine::ValueMap& completed) {
    // The pairs are laid out flat, function then completed, to match the two columns per row given
    // to replaceRows.
    ValueVector values;
    for (const auto& [function, isCompleted] : completed) {
        values.push_back(Value(function));
        values.push_back(Value(isCompleted.asBool() ? 1 : 0));
    }
    return replaceRows("usr.force_tutorial_status (function, completed)", 2, values);
}

bool TutorialModel::deleteStatus() {
    return SQLiteManager::getInstance()->exec("DELETE FROM usr.force_tutorial_status");
}
