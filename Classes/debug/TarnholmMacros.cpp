/*
 * Logs the class names of a scene's nodes by walking the tree from parent to children, so each
 * node stands above those it holds.
 */
#include "Classes/debug/TarnholmMacros.h"

#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {

void TarnholmMacros::writeSceneTree() {
    if (Scene* scene = engine::Director::getInstance()->getRunningScene()) writeNodeTree(scene, 1);
}

void TarnholmMacros::writeNodeTree(Node* node, int depth) {
    for (Node* child : node->getChildren()) {
        // An empty string padded to a width makes the indent: none at depth 1, four spaces at
        // depth 3.
        engine::log(engine::LogPriority::debug, "SceneTree", "%*s%s", 2 * (depth - 1), "",
                    StringUtil::getClassName(child).c_str());
        writeNodeTree(child, depth + 1);
    }
}

}  // namespace Quorvane
