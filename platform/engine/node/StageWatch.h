#pragma once

#include "platform/engine/base/WeakPtr.h"

#include <functional>

namespace engine {

class Node;

// Hears when a node enters the running scene and when it leaves, for whatever belongs to the node without
// being its child. Knows the node without keeping it. Main thread only.
class StageWatch {
public:
    StageWatch(Node* node, std::function<void()> entered, std::function<void()> left);
    ~StageWatch();
    StageWatch(const StageWatch&) = delete;
    StageWatch& operator=(const StageWatch&) = delete;

    Node* getNode() const { return node; }

private:
    friend class Node;
    // By the node, after it has entered and before its children leave.
    static void tell(const Node* node, bool isEntering);

    WeakPtr<Node> node;
    std::function<void()> entered, left;
};

}  // namespace engine
