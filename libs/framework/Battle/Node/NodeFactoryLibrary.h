#pragma once

#include <vector>

namespace Drelm::Framework::Battle::Node {

class INodeFactory;

// Owns the factories of nodes.
class NodeFactoryLibrary {
public:
    NodeFactoryLibrary() = default;
    virtual ~NodeFactoryLibrary();
    NodeFactoryLibrary(const NodeFactoryLibrary&) = delete;
    NodeFactoryLibrary& operator=(const NodeFactoryLibrary&) = delete;

    void AddFactory(INodeFactory* factory);
    void RemoveFactory(INodeFactory* factory);  // without deleting it
    // The first one registered for the type, null without one.
    INodeFactory* GetFactory(const char* type) const;

private:
    std::vector<INodeFactory*> factories;
};

}  // namespace Drelm::Framework::Battle::Node
