/*
 * Brings the battle to the party's attack, unless it is there already, and runs at most five short
 * updates until one more SimplePartyAttack message has been heard, whose damage_info is the
 * result.
 */
#include "tests/battle/Common/Damage/Taps.h"

#include "Classes/Battle/Common/Turn/TurnMessage.h"

using Battle::MessageType::SimplePartyAttack;

std::vector<Battle::DamageInfo> attackWith(Duel& duel) {
    const int before = duel.count(SimplePartyAttack);
    if (!duel.manager->getCurrentState().isState(Battle::StateId::PartyAttack)) {
        duel.enter(Battle::StateId::PartyAttack);
    }
    // The unit in front answers by itself.
    for (int i = 0; i < 5 && duel.count(SimplePartyAttack) == before; ++i) duel.manager->Update(0.01f);
    const Battle::Message* hits = duel.last(SimplePartyAttack);
    return hits ? hits->GetValue<std::vector<Battle::DamageInfo>>("damage_info")
                : std::vector<Battle::DamageInfo>();
}
