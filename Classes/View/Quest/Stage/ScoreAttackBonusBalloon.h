#pragma once

#include "Classes/View/Quest/Stage/StageListView.h"
#include "Classes/models/Quest/Stage/ScoreAttackStageModel.h"

// A place among the stages, no stage itself: there stands which units raise the score.
class StageListView::BonusCell : public StageModel {
public:
    static BonusCell* create(Size size);

    Size cellSize;
};

// Which units raise the score of a stage now, and by how much.
class StageListView::ScoreAttackBonusBalloon : public Node {
public:
    using Bonus = ScoreAttackStageModel::Bonus;

    static constexpr float kLineHeight = 33.7f, kFrameHeight = 86.3f;

    static ScoreAttackBonusBalloon* create(ScoreAttackStageModel* stage);
    bool init(ScoreAttackStageModel* stage);
    // Whom the bonus is for, a line each.
    static std::vector<std::string> textsOf(const Bonus& bonus);
};
