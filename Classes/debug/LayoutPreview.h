#pragma once

#include <string>

namespace engine {
class Scene;
}

// A scene that shows one layout file on a plain ground, playing the given timeline or the file's own first
// one. Null, with a log line, when the file can't be read or has no such timeline.
engine::Scene* makeLayoutPreview(const std::string& file, const std::string& timeline = "");
