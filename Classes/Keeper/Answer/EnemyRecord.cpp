#include "Classes/Keeper/Answer/EnemyRecord.h"

#include "Classes/models/Enemy/EnemyModel.h"

std::vector<engine::Vector<EnemyModel*>> readFloors(const Quorvane::Fields& enemies) {
    std::vector<engine::Vector<EnemyModel*>> floors;
    for (const Quorvane::Fields& floor : enemies.list()) {
        engine::Vector<EnemyModel*>& present = floors.emplace_back();
        for (const Quorvane::Fields& record : floor.list()) {
            if (EnemyModel* enemy = EnemyModel::createWithJsonValue(record)) present.pushBack(enemy);
        }
    }
    return floors;
}
