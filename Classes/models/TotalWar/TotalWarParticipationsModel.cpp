/*
 * Creates participants that the autorelease pool frees unless somebody retains them.
 */
#include "Classes/models/TotalWar/TotalWarParticipationsModel.h"

TotalWarParticipationsModel* TotalWarParticipationsModel::create() {
    auto* model = new TotalWarParticipationsModel;
    model->autorelease();
    return model;
}
