#pragma once

namespace engine {
class Scene;
}

// The list of all showcase scenes. A tap opens one, the back key (Escape) returns here.
engine::Scene* makeShowcaseMenu();
