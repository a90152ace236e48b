#pragma once

// Messages of the battle (see TurnMessage.h) about the numbers that are shown.
namespace Battle::MessageType {

enum DamageMessage : int {
    PartyDamage = 8000,
    EnemyDamage = 9000,
    AttackHeal = 9500,
    EnemyHeal = 9501,
    Heal = 9502,
    EnemyColorGain = 9503,
    EnemyResurrection = 9504,
};

}  // namespace Battle::MessageType
