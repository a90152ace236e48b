// What a battle is made of while the debug creator is set. One more variant is one more line.
#include "Classes/Battle/Common/Factory/DebugCreator.h"
#include "Classes/Battle/View/Enemy/DebugEnemyLayer.h"
#include "Classes/Battle/View/Party/DebugPartyLayer.h"

namespace Battle {
namespace {

template <class Usual, class Variant>
bool replace() {
    DebugCreator::form<Usual> = []() -> Usual* { return new Variant; };
    return true;
}

[[maybe_unused]] const bool areReplaced[] = {
    replace<EnemyLayer, DebugEnemyLayer>(),
    replace<PartyLayer, DebugPartyLayer>(),
};

}  // namespace
}  // namespace Battle
