/*
 * Makes an autoreleased area; whoever keeps it has to retain it.
 */
#include "Classes/models/Quest/GuerillaAreaModel.h"

GuerillaAreaModel* GuerillaAreaModel::create() {
    auto* model = new GuerillaAreaModel;
    model->autorelease();
    return model;
}
