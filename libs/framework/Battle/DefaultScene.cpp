/*
 * Init asks the engine for frame updates, and each of them hands its seconds on to the manager.
 */
#include "libs/framework/Battle/DefaultScene.h"

#include "libs/framework/Battle/DefaultManager.h"

namespace Drelm::Framework::Battle {

DefaultScene::DefaultScene(DefaultManager* manager) : manager(manager) {}
// Defined here because deleting the manager needs its complete type.
DefaultScene::~DefaultScene() = default;

bool DefaultScene::init() {
    if (!Layer::init()) return false;
    scheduleUpdate();
    return true;
}

void DefaultScene::update(float seconds) {
    Layer::update(seconds);
    manager->Update(seconds);
}

}  // namespace Drelm::Framework::Battle
