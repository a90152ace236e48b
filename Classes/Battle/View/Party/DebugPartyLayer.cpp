#include "Classes/Battle/View/Party/DebugPartyLayer.h"

#include "Classes/Battle/View/Party/DebugPartyHpGauge.h"
#include "platform/engine/base/Make.h"

namespace Battle {

void DebugPartyLayer::setHpGauge() {
    addHpGauge(engine::make<DebugPartyHpGauge>());
}

}  // namespace Battle
