#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"

#include <string>

namespace Quorvane {
class SQLiteManager;
}

// An enemy of a total war: what the master data say of it, and how the player's fight against it stands.
class TotalWarModel : public Quorvane::ModelBase {
public:
    static TotalWarModel* create();
    static TotalWarModel* createFromId(int totalWarId, int questId, int stageId);  // null when there is none
    virtual bool selectValues(Quorvane::SQLiteManager* db, int totalWarId, int questId, int stageId);
    // The item of a defeat's gift, that with the largest count; 0 for none.
    static int getGiftId(Quorvane::SQLiteManager* db, int giftId);

    int totalWarId = 0, questId = 0, stageId = 0, characterId = 1;
    long long maxHp = 0, attack = 0, defense = 0;
    std::string name;
    int color = 0;
    bool isBoss = false;
    long long challengeHpCriteria = 0;
    int defeatRewardsGiftId = 0, defeatRewardItemId = 0;
    bool isAutoPlayOnly = false;

    long long discoveryId = 0, hp = 0;
    int attackCount = 0;
    long long maxDamage = 0, currentDamage = 0;
    bool isNewRecord = false;
    long long totalDamage = 0;
    Quorvane::DateTime openDate = Quorvane::DateTime::now(true);
};
