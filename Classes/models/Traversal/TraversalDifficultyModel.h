/*
 * Carries one difficulty of a traversal schedule together with its boards; TraversalModel loads
 * these by schedule id and walks their boards to judge the player's progress.
 */
#pragma once

#include "Classes/models/Quest/QuestTypes.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

class TraversalAreaModel;

// The boards of one difficulty.
class TraversalDifficultyModel : public Quorvane::ModelBase {
public:
    static TraversalDifficultyModel* create();
    static engine::Vector<TraversalDifficultyModel*> getDifficulties(int scheduleId);
    static QuestDifficulty toQuestDifficulty(const std::string& text);

    // Hands out the list itself, not a copy, so a change made through it changes this model.
    engine::Vector<TraversalAreaModel*>& getAreas();

    int scheduleId = 0, traversalDifficultyId = 0;
    std::string name;
    QuestDifficulty questDifficulty = QuestDifficulty::Normal;

protected:
    TraversalDifficultyModel();
    ~TraversalDifficultyModel() override;

private:
    engine::Vector<TraversalAreaModel*> areas;
};
