#include "Classes/models/TotalWar/TotalWarModel.h"

TotalWarModel* TotalWarModel::create() {
    auto* model = new TotalWarModel;
    model->autorelease();
    return model;
}

// Stand-in: the master data aren't read yet, so no total war has an enemy.
TotalWarModel* TotalWarModel::createFromId(int, int, int) {
    return nullptr;
}

bool TotalWarModel::selectValues(Quorvane::SQLiteManager*, int, int, int) {
    return false;
}

int TotalWarModel::getGiftId(Quorvane::SQLiteManager*, int) {
    return 0;
}
