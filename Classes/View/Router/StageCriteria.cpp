/*
 * Names the feature that a battle or an area depends on. For a battle, firstLocked goes through
 * difficulty, tile and kind in that order and stops at the first locked one; for an area there is
 * no difficulty to ask about. The kind comes last and is returned without a look at its lock, so a
 * result other than None does not by itself mean that the feature is locked.
 */
#include "Classes/View/Router/StageCriteria.h"

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"

#include <map>

using Function = UnlockContentsModel::Function;

namespace {

Function ofDifficulty(const StageModel* stage) {
    static const std::map<QuestDifficulty, Function> features = {
        {QuestDifficulty::Normal, Function::Basic},      {QuestDifficulty::Expert, Function::Expert},
        {QuestDifficulty::Legend, Function::Legend},     {QuestDifficulty::Wizard, Function::Wizard},
        {QuestDifficulty::ChoWiz, Function::ChoWiz},     {QuestDifficulty::GokuWiz, Function::GokuWiz},
        {QuestDifficulty::Disaster, Function::Disaster},
    };
    // Other has no feature of its own, so the frame decides: a Disaster frame counts as Disaster,
    // any other as None.
    if (stage->getQuestDifficulty() == QuestDifficulty::Other) {
        const bool isFramed = stage->getQuestDifficultyFrame() == QuestDifficultyFrame::Disaster;
        return isFramed ? Function::Disaster : Function::None;
    }
    auto found = features.find(stage->getQuestDifficulty());
    return found == features.end() ? Function::None : found->second;
}

// Tiles without a feature of their own give back otherwise. firstLocked passes the difficulty it
// has just found open, so such a tile goes through the next test and the kind is asked.
Function ofTile(QuestTileType tile, Function otherwise) {
    switch (tile) {
        case QuestTileType::Story:
            return Function::Story;
        case QuestTileType::Reinforced:
            return Function::Enhance;
        case QuestTileType::Daily:
            return Function::Daily;
        case QuestTileType::Special:
            return Function::Special;
        default:
            return otherwise;
    }
}

Function ofKind(const AreaModel* area) {
    switch (area->getType()) {
        case QuestType::Normal:
            return Function::Normal;
        case QuestType::Event:
            // A daily tile turns an event into a daily quest.
            return area->getTileType() == QuestTileType::Daily ? Function::Daily : Function::Event;
        case QuestType::Guerilla:
        case QuestType::Weekly:
        case QuestType::LockEvent:
            return Function::Event;
        case QuestType::Lock:
            return Function::Lock;
        case QuestType::Ranking:
            return Function::Ranking;
        case QuestType::Raid:
        case QuestType::RaidEncount:
            return Function::Raid;
        case QuestType::Loop:
            return Function::Loop;
        case QuestType::Accessor:
        case QuestType::DailyAccessor:
        case QuestType::WeeklyAccessor:
            return Function::Accessor;
        default:
            return Function::None;
    }
}

bool isLocked(Function feature) {
    return UnlockContentsModel::getState(feature) == UnlockContentsModel::State::Locked;
}

// Gives None for every event, daily tiles included. With all features open, a daily event thus
// yields None for criteriaOf but Daily for criteriaOfHelpers.
Function ofKindButEvents(const AreaModel* area) {
    return area->getType() == QuestType::Event ? Function::None : ofKind(area);
}

Function firstLocked(const BattleInformationModel* battle, Function (*kindOf)(const AreaModel*)) {
    // The battle is tested before its stage and area are asked for; a battle lacking either waits
    // for nothing.
    if (!My::player()->isTutorialCompleted() || !battle || !battle->getStage() || !battle->getArea()) {
        return Function::None;
    }
    const Function difficulty = ofDifficulty(battle->getStage());
    if (isLocked(difficulty)) return difficulty;
    const Function tile = ofTile(battle->getArea()->getTileType(), difficulty);
    return isLocked(tile) ? tile : kindOf(battle->getArea());
}

}  // namespace

Function criteriaOf(const BattleInformationModel* battle) {
    return firstLocked(battle, ofKindButEvents);
}

Function criteriaOfHelpers(const BattleInformationModel* battle) {
    return firstLocked(battle, ofKind);
}

Function criteriaOf(const AreaModel* area) {
    if (!My::player()->isTutorialCompleted() || !area) return Function::None;
    const Function tile = ofTile(area->getTileType(), Function::None);
    return isLocked(tile) ? tile : ofKind(area);
}
