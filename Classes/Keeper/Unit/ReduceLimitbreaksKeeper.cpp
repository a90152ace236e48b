/*
 * Asks the server to cut a unit's plus counts to the four given values and sets the same values
 * locally once it agrees. Until that answer arrives, neither the unit nor the player's bits
 * change.
 */
#include "Classes/Keeper/Unit/ReduceLimitbreaksKeeper.h"

#include "Classes/Keeper/Unit/ChangeUnit.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

void ReduceLimitbreaksKeeper::reduce(int hpPlus, int attackPlus, int defensePlus, int healPlus) {
    if (!baseUnit) return;
    // changed holds its own reference, so the answer reaches the unit that was asked about even if
    // setBaseUnit has been called meanwhile.
    const auto done = [=, changed = baseUnit](const Fields& answer) {
        if (answer.has("bits")) My::player()->setBit(answer.number("bits"));
        changeUnit(changed, [=](UnitModel* unit) {
            unit->setHpPlusCount(hpPlus);
            unit->setAttackPlusCount(attackPlus);
            unit->setDefensePlusCount(defensePlus);
            unit->setHealPlusCount(healPlus);
        });
        if (delegate) delegate->successReduce();
    };
    send("unit/convert",
         {{"folder_unit_no", baseUnit->getSeq()},
          {"hp_plus", hpPlus},
          {"attack_plus", attackPlus},
          {"defense_plus", defensePlus},
          {"heal_plus", healPlus}},
         done, [this](int code) {
             if (delegate) delegate->failReduce(code);
         });
}
