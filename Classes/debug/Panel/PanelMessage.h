#pragma once

#include "Classes/Battle/Common/Framework.h"

// What the board's debug pages ask for: a battle message with the kind of panel, a point or all panels, and
// what belongs to the kind. DebugPanelReceiver does it.
namespace PanelMessage {

Battle::Message* create();
void post(Battle::Message* message);  // takes it; without a battle it's gone

}  // namespace PanelMessage
