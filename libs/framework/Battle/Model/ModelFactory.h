#pragma once

#include "libs/framework/Battle/Model/Model.h"

#include <cassert>
#include <cstring>

namespace Drelm::Framework::Battle::Model {

class IModelFactory {
public:
    virtual ~IModelFactory() = default;
    virtual const char* GetType() const = 0;
    virtual Model* Create() const = 0;  // the caller owns it
};

// Makes models of a class T that names its type in T::kTypeName.
template <class T>
class ModelFactory : public IModelFactory {
public:
    const char* GetType() const override { return T::kTypeName; }
    Model* Create() const override {
        T* model = new T;
        assert(std::strcmp(model->GetType(), T::kTypeName) == 0 && "the class needs a kTypeName of its own");
        model->InitModelParams();
        model->Init();
        return model;
    }
};

}  // namespace Drelm::Framework::Battle::Model
