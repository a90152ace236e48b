#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <functional>
#include <memory>

namespace engine {
class Scene;
}

// A solo battle, to be run as a scene. Its model seeds the streams of chance. `left` hears that the battle is
// over, while its models are still there.
using BattleEnd = std::function<void(const Battle::Model& battle)>;
engine::Scene* enterBattle(std::unique_ptr<Battle::Model> battle, BattleEnd left);
// The same for one that is resumed.
void whenBattleEnds(BattleEnd left);
bool hasInterruptedBattle();
// What a battle without a login needs: the table of its backup, and the build's master data.
void openBattleStore();
// For battles that nobody watches: goes on in a story that is being told. False without one.
bool layStoryAside();
