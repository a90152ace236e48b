#pragma once

#include <vector>

namespace Drelm::Framework::Battle::Model {

class IModelFactory;
class Model;

// Makes models by the name of their type. Owns the factories.
class ModelFactoryLibrary {
public:
    ModelFactoryLibrary() = default;
    virtual ~ModelFactoryLibrary();
    ModelFactoryLibrary(const ModelFactoryLibrary&) = delete;
    ModelFactoryLibrary& operator=(const ModelFactoryLibrary&) = delete;

    void AddFactory(IModelFactory* factory);
    void RemoveFactory(IModelFactory* factory);  // without deleting it
    // The first one registered for the type, null without one.
    IModelFactory* GetFactory(const char* type) const;
    Model* Create(const char* type) const;

private:
    std::vector<IModelFactory*> factories;
};

}  // namespace Drelm::Framework::Battle::Model
