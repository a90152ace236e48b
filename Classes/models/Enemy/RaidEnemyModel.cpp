/*
 * Builds raid bosses through the loading methods of `EnemyModel`; the factories that load give
 * null on failure, and the autorelease pool then takes care of the unused model.
 */
#include "Classes/models/Enemy/RaidEnemyModel.h"

RaidEnemyModel* RaidEnemyModel::create() {
    auto* model = new RaidEnemyModel;
    model->autorelease();
    return model;
}

RaidEnemyModel* RaidEnemyModel::create(const std::vector<CharacterAndLevel>& pairs) {
    RaidEnemyModel* enemy = create();
    return enemy->load(pairs) ? enemy : nullptr;
}

RaidEnemyModel* RaidEnemyModel::create(int characterId, int level) {
    return create({{characterId, level}});
}

RaidEnemyModel* RaidEnemyModel::createWithJsonValue(const Quorvane::Fields& record) {
    RaidEnemyModel* enemy = create();
    return enemy->loadFrom(record) ? enemy : nullptr;
}

// Looks at the list anew on each call, so it follows changes there.
EnemyStateModel* RaidEnemyModel::getRaidStateModel() {
    return getSoulList().empty() ? nullptr : getSoulList().front();
}
