#pragma once

#include "Classes/models/Enemy/EnemyStateModel.h"
#include "platform/engine/base/Vector.h"

// An enemy before its battle: its forms in their order.
class EnemyModel : public Quorvane::ModelBase {
public:
    static EnemyModel* create();
    // With its form of the lowest level; null for who is no enemy.
    static EnemyModel* create(int characterId);

    const engine::Vector<EnemyStateModel*>& getSoulList() const { return forms; }

private:
    engine::Vector<EnemyStateModel*> forms;
};
