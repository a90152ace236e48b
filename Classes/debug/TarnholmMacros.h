#pragma once

#include "platform/engine/Names.h"

namespace Quorvane {

// Writes the nodes below another into the log, a line each, indented by their depth.
class TarnholmMacros {
public:
    static void writeSceneTree();  // of the running scene
    static void writeNodeTree(Node* node, int depth);
};

}  // namespace Quorvane
