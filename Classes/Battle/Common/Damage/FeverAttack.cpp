#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

void DamageController::entryFeverBurstInfo(FeverBurstInfo) {}

void DamageController::beginFeverAttack() {}

}  // namespace Battle
