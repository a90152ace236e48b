#include "Classes/models/LoginBonus/LoginBonusModel.h"

LoginBonusModel* LoginBonusModel::create() {
    auto* model = new LoginBonusModel;
    model->autorelease();
    return model;
}
