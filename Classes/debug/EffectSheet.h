#pragma once

#include <string>

namespace engine {
class Scene;
}

// The battle's effects whose ids begin like this, a row for each, with its moments side by side: a second
// after the scene has begun they are seen at once. Null when there is none.
engine::Scene* makeEffectSheet(const std::string& beginning);
