#pragma once

namespace Battle {

// The kind of skill that a description is written for.
enum class SkillCategory : int { Unit = 0, Enemy = 1, Crash = 2 };

}  // namespace Battle
