#pragma once

// By what lists of units and friends are sorted. Stored with the player's choice.
enum class SortOrder {
    Seq,
    Id,
    Base,
    Color,
    Type,
    Tribe,
    Cost,
    Rarity,
    Level,
    Hp,
    Attack,
    Heal,
    Defense,
    Bug,
    Potentials,
    DeepLog,
    Favorite,
    LastPlay,
    UsedTraversal,
    DefragBonus,
    Default
};

// Conditions of the unit filter.
enum class WeaponEquipStatus { HasSlot, Equipped, AnyWeapon };
enum class LeaderSkillStatus { Available, Unavailable, AnyLeaderSkill };
