/*
 * Keeps factories in their order of registration and finds one by comparing the text of its type,
 * so an earlier factory hides a later one of the same type.
 */
#include "libs/framework/Battle/Node/NodeFactoryLibrary.h"

#include "libs/framework/Battle/Node/NodeFactory.h"

#include <algorithm>

namespace Drelm::Framework::Battle::Node {

NodeFactoryLibrary::~NodeFactoryLibrary() {
    for (INodeFactory* factory : factories) delete factory;
}

// The library owns the pointer from here on and deletes it once per entry, so a factory may be
// added only once.
void NodeFactoryLibrary::AddFactory(INodeFactory* factory) {
    factories.push_back(factory);
}

void NodeFactoryLibrary::RemoveFactory(INodeFactory* factory) {
    // Takes out each entry equal to the pointer; deleting the factory is then up to the caller.
    factories.erase(std::remove(factories.begin(), factories.end(), factory), factories.end());
}

INodeFactory* NodeFactoryLibrary::GetFactory(const char* type) const {
    for (INodeFactory* factory : factories) {
        if (std::strcmp(factory->GetType(), type) == 0) return factory;
    }
    return nullptr;
}

}  // namespace Drelm::Framework::Battle::Node
