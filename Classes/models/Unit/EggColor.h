/*
 * Names the eggs a drop can come in; the values count up from White at 0, so None is 7, not 0.
 */
#pragma once

// The eggs in which drops come.
enum class EggColor {
    White,
    Silver,
    Gold,
    Rainbow,
    Special,
    Diamond,
    Material,
    None,
    RankRainbow,
    CollaboRainbow,
    Unique,
    WeaponWhite,
    WeaponBronze,
    WeaponSilver,
    WeaponGold,
    WeaponRainbow,
    ItemWhite,
    ItemBronze,
    ItemSilver,
    ItemGold,
    ItemRainbow
};
