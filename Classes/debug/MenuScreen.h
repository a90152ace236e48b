#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Scene;
}

using Action = std::function<void()>;

// A list of things to open.
struct MenuRow {
    std::string name, text;
    Action open;
    std::string picture = {};  // a stage's; none: ""
};
engine::Scene* makeMenu(const std::string& title, std::vector<MenuRow> rows);

// Fades to the scene. `back` is what the back key (Escape) does there; null: the scene hears it itself.
void showScene(engine::Scene* scene, Action back = nullptr);

// The first screen until there is a title: battles to play, and all showcase scenes.
engine::Scene* makeFrontMenu();
