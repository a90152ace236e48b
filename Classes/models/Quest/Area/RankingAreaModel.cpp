/*
 * Tells from the clock, and from the server's word on the ranking, whether a ranked quest is shown
 * and in which phase it is.
 */
#include "Classes/models/Quest/Area/RankingAreaModel.h"

using Quorvane::DateTime;

RankingAreaModel* RankingAreaModel::create() {
    auto* model = new RankingAreaModel;
    model->autorelease();
    return model;
}

bool RankingAreaModel::isVisible() {
    const DateTime now = DateTime::now(true);
    if (now < viewOpen || viewClose < now || getStatus() == QuestStatus::None) return false;
    return !getAvailableStages().empty();
}

// After `end` the dates no longer decide alone: isRankingFixed null gives Ended, false
// Calculating, true Result.
int RankingAreaModel::getState() const {
    const DateTime now = DateTime::now(true);
    if (now < viewOpen) return Hidden;
    if (now <= start) return Preview;
    if (now <= end) return Open;
    if (now > viewClose) return Hidden;
    if (!isRankingFixed) return Ended;
    return *isRankingFixed ? Result : Calculating;
}
