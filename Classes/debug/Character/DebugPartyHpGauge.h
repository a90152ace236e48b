#pragma once

#include "Classes/Battle/View/Party/PartyHpGauge.h"

// The party's hit points in the debug tools' battles.
class DebugPartyHpGauge : public PartyHpGauge {};
