#include "Classes/Keeper/Answer/EnemyRecord.h"

#include "Classes/models/Enemy/EnemyModel.h"

// Stand-in: each enemy has the form of the master data, whatever the answer says about it.
std::vector<engine::Vector<EnemyModel*>> readFloors(const Quorvane::Fields& enemies) {
    std::vector<engine::Vector<EnemyModel*>> floors;
    for (const Quorvane::Fields& floor : enemies.list()) {
        engine::Vector<EnemyModel*>& present = floors.emplace_back();
        for (const Quorvane::Fields& record : floor.list()) {
            auto forms = record.list("states");
            if (forms.empty()) continue;
            if (EnemyModel* enemy = EnemyModel::create(forms[0].number("character_id")))
                present.pushBack(enemy);
        }
    }
    return floors;
}
