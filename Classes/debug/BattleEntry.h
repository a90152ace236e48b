#pragma once

#include "Classes/Battle/Common/Framework.h"

#include <functional>
#include <memory>

namespace engine {
class Scene;
}

// A solo battle, to be run as a scene. Its model seeds the streams of chance. `left` hears that the battle is
// over, while its models are still there.
engine::Scene* enterBattle(std::unique_ptr<Battle::Model> battle,
                           std::function<void(const Battle::Model& battle)> left);
