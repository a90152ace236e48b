#pragma once

#include "platform/engine/Names.h"

namespace engine {
class MenuItem;
class ScrollView;
}  // namespace engine

namespace Drelm::Framework::Util {

class NodeUtil {
public:
    // Stop the actions of the whole tree, children first; the first only those of nodes in the running scene.
    static void AllChildStopAction(Node* node);
    static void AllChildCompelStopAction(Node* node);  // nobody calls it yet

    // Whether the node overlaps, or touches, what the view shows. Scales aren't counted in.
    static bool hitcheckOfScrollViewAndNode(const engine::ScrollView* scrollView, const Node* node);
    static bool hitcheckOfScrollViewAndCCMenuItem(const engine::ScrollView* scrollView,
                                                  const engine::MenuItem* item);
};

}  // namespace Drelm::Framework::Util
