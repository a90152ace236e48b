/*
 * Creates an empty party of four and hands it over autoreleased.
 */
#include "Classes/models/Team/FourMemberTeamModel.h"

#include "Classes/models/Unit/UnitModel.h"

FourMemberTeamModel* FourMemberTeamModel::create() {
    auto* model = new FourMemberTeamModel;
    model->autorelease();
    return model;
}
