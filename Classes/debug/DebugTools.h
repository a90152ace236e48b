#pragma once

namespace engine {
class Scene;
}

// Puts the developers' tools over every battle of this program. Before the first one, and before launch: the
// classes of a battle are chosen once.
void installDebugTools();
// Whether they are there. Players never see what depends on it.
bool hasDebugTools();
// Loads what a battle scene needs, then fades over to it. False, and nothing happens, without one.
bool showBattle(engine::Scene* scene);
