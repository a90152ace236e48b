#include "tests/battle/Common/Damage/Taps.h"

using Battle::MessageType::SimplePartyAttack;

std::vector<Battle::DamageInfo> attackWith(Duel& duel) {
    if (!duel.manager->getCurrentState().isState(Battle::StateId::PartyAttack)) {
        duel.enter(Battle::StateId::PartyAttack);
    }
    for (int i = 0; i < 5 && duel.count(Battle::MessageType::UnitAttack) == 0; ++i)
        duel.manager->Update(0.01f);
    if (duel.count(Battle::MessageType::UnitAttack) == 0) {
        duel.post(new Battle::Message(Battle::MessageType::UnitAttack));
    }
    duel.manager->Update(0.01f);
    const Battle::Message* hits = duel.last(SimplePartyAttack);
    return hits ? hits->GetValue<std::vector<Battle::DamageInfo>>("damage_info")
                : std::vector<Battle::DamageInfo>();
}
