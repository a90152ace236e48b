/*
 * Makes an autoreleased gimmick with default values; keeping it takes a retain.
 */
#include "Classes/models/Quest/Stage/GimmickModel.h"

GimmickModel* GimmickModel::create() {
    auto* model = new GimmickModel;
    model->autorelease();
    return model;
}
