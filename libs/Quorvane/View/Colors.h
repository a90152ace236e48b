#pragma once

#include "platform/engine/base/Color.h"

#include <string>

namespace Quorvane {

// Colours from texts: "#FFD62C", or a name from colors.plist. Main thread.
class Colors {
public:
    static engine::Color3B toColor(const std::string& text,
                                   const engine::Color3B& otherwise = engine::Color3B::white);
    // "" for an unknown name.
    static std::string colorFromName(const std::string& name);

    static engine::Color3B red() { return toColor("red"); }
    static engine::Color3B green() { return toColor("green"); }
    static engine::Color3B blue() { return toColor("blue"); }
    static engine::Color3B yellow() { return toColor("yellow"); }
    static engine::Color3B orange() { return toColor("orange"); }
    static engine::Color3B white() { return toColor("white"); }
    static engine::Color3B black() { return toColor("black"); }
};

}  // namespace Quorvane
