#include "Classes/Keeper/Result/BattleResultKeeper.h"

// Stand-in: rankings, score attacks, raids and event gauges aren't read yet.
void BattleResultKeeper::readEvents(const Fields&) {}

// Stand-in: no raid is named yet.
void BattleResultKeeper::addRequestRaidData(ValueMap&) const {}

// Stand-in: repeated battles aren't added up yet.
void BattleResultKeeper::addToAutoPlayTotals() {}
