#pragma once

// The colour attribute of units and enemies.
enum class UnitColor { Colorless, Red, Green, Blue, Yellow };
