#pragma once

class UnitModel;

// The same unit at another level, without experience. Null when the master data lack it.
UnitModel* unitAtLevel(UnitModel* unit, int level);

// The unit with so much experience in place of its own: as many levels higher as that pays for. It is the
// unit itself, changed, when it stays at its level. At the highest level what is left over is lost.
UnitModel* unitWithExperience(UnitModel* unit, long long experience);
