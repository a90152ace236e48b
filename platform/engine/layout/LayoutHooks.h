// What nodes implement to take part in the reading of a layout. Found with dynamic_cast.
#pragma once

#include "platform/engine/base/Ref.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/widget/Control.h"

namespace engine {

class Node;
class NodeLoader;

struct LayoutMemberAssigner {
    virtual ~LayoutMemberAssigner() = default;
    // The reader passes the root of the enclosing layout as `target`. `node` is null when the
    // loader's `setProperties` gave none.
    virtual bool assignMember(Ref* target, const char* name, Node* node) = 0;
    // Called on the node that carries the custom properties, with itself as `target`, before its
    // ordinary properties are set. The reader ignores the result.
    virtual bool assignCustomProperty(Ref* target, const char* name, const Value& value) { return false; }
};

using CallHandler = void (Ref::*)(Ref* sender);

struct LayoutSelectorResolver {
    virtual ~LayoutSelectorResolver() = default;
    virtual CallHandler resolveMenuItem(Ref* target, const char* name) = 0;
    virtual CallHandler resolveCall(Ref* target, const char* name) { return nullptr; }
    virtual ControlHandler resolveControl(Ref* target, const char* name) = 0;
};

struct LayoutNodeListener {
    virtual ~LayoutNodeListener() = default;
    // Comes once the node's children are built and it has joined its parent, if it has one.
    virtual void nodeLoaded(Node* node, NodeLoader* loader) = 0;
};

}  // namespace engine
