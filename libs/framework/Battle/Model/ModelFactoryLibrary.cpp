/*
 * Holds a list of factories and finds one by comparing type names in the order of registration.
 * Create passes the work on to the factory found, and its null for an unknown type is what
 * Model::copyModel and the reading of backups test for.
 */
#include "libs/framework/Battle/Model/ModelFactoryLibrary.h"

#include "libs/framework/Battle/Model/ModelFactory.h"

#include <algorithm>
#include <cstring>

namespace Drelm::Framework::Battle::Model {

ModelFactoryLibrary::~ModelFactoryLibrary() {
    // Deletes once per entry, so a factory may be registered only once.
    for (IModelFactory* factory : factories) delete factory;
}

void ModelFactoryLibrary::AddFactory(IModelFactory* factory) {
    factories.push_back(factory);
}

void ModelFactoryLibrary::RemoveFactory(IModelFactory* factory) {
    factories.erase(std::remove(factories.begin(), factories.end(), factory), factories.end());
}

IModelFactory* ModelFactoryLibrary::GetFactory(const char* type) const {
    for (IModelFactory* factory : factories) {
        if (std::strcmp(factory->GetType(), type) == 0) return factory;
    }
    return nullptr;
}

Model* ModelFactoryLibrary::Create(const char* type) const {
    IModelFactory* factory = GetFactory(type);
    return factory ? factory->Create() : nullptr;
}

}  // namespace Drelm::Framework::Battle::Model
