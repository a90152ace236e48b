#pragma once

#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/action/Action.h"

#include <utility>

// For screens that save before they go: runs one of the scene's two answers and forgets both.
inline void leaveBy(RefPtr<engine::Action>& chosen, RefPtr<engine::Action>& other) {
    const RefPtr<engine::Action> answer = std::exchange(chosen, nullptr);
    other = nullptr;
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    if (answer && scene) scene->runAction(answer);
}
