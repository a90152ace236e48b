/*
 * Gives the party view the debug gauge in place of its usual one.
 */
#include "Classes/debug/Character/DebugPartyLayer.h"

#include "Classes/debug/Character/DebugPartyHpGauge.h"
#include "platform/engine/base/Make.h"

namespace Battle {

void DebugPartyLayer::setHpGauge() {
    addHpGauge(engine::make<DebugPartyHpGauge>());
}

}  // namespace Battle
