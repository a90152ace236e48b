#pragma once

#include "Classes/models/Enemy/EnemyModel.h"

// A raid's boss.
class RaidEnemyModel : public EnemyModel {
public:
    static RaidEnemyModel* create();
    static RaidEnemyModel* create(const std::vector<CharacterAndLevel>& pairs);
    static RaidEnemyModel* create(int characterId, int level);  // of exactly that level
    static RaidEnemyModel* createWithJsonValue(const Quorvane::Fields& record);

    EnemyStateModel* getRaidStateModel();  // the first form; null without forms
};
