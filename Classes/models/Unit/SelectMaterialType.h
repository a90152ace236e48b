#pragma once

// By what materials are chosen for the player.
enum class SelectMaterialType { None, Full, Half, Attack, Hp, Heal, Skill, Rainbow, Bug };
