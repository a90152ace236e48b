#include "Classes/Keeper/Answer/ScanRecord.h"

#include "Classes/Keeper/Answer/EnemyRecord.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Enemy/EnemyModel.h"

void readScan(const Quorvane::Fields& answer, BattleInformationModel* information) {
    information->setScannedStaminaCost(answer.number("stamina_cost"));
    information->floorEnemies = readFloors(answer.part("enemies"));
    information->setQuestTransactionId(answer.text("quest_transaction_id"));
    const Quorvane::Fields weapon = answer.part("accessor");
    if (!weapon.isMap())
        information->dropWeaponId = 0;
    else if (weapon.has("accessor_id"))
        information->dropWeaponId = weapon.number("accessor_id");
}
