#pragma once

#include <string>
#include <vector>

namespace Drelm::Framework::Battle::Node {

// A living part of a battle. Owns its children.
class NodeBase {
public:
    explicit NodeBase(const char* type) : type(type) {}
    virtual ~NodeBase();
    NodeBase(const NodeBase&) = delete;
    NodeBase& operator=(const NodeBase&) = delete;

    const char* GetType() const { return type.c_str(); }
    NodeBase* GetParent() const { return parent; }
    void AddChild(NodeBase* child);

    // The children of this class, in their order.
    template <class T>
    std::vector<T*> GetChildren() const {
        std::vector<T*> found;
        for (NodeBase* child : children) {
            if (auto* match = dynamic_cast<T*>(child)) found.push_back(match);
        }
        return found;
    }

private:
    std::string type;
    NodeBase* parent = nullptr;
    std::vector<NodeBase*> children;
};

}  // namespace Drelm::Framework::Battle::Node
