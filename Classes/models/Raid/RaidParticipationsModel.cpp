/*
 * Makes raid participants that are autoreleased, so whoever keeps one must retain it.
 */
#include "Classes/models/Raid/RaidParticipationsModel.h"

RaidParticipationsModel* RaidParticipationsModel::create() {
    auto* model = new RaidParticipationsModel;
    model->autorelease();
    return model;
}
