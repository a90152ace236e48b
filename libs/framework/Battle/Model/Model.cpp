/*
 * Keeps the named values of a model and its links to parent and children. The constructor and
 * AddParams both append through AddParam, which puts a parameter and the hash of its name at the
 * same index of two lists; a look-up by name scans the hashes and takes the parameter at the index
 * it finds. Ownership of a child follows its parent pointer, not its place in a list, and the
 * destructor relies on that. A copy comes from the Director's factory library and is then filled
 * by name.
 */
#include "libs/framework/Battle/Model/Model.h"

#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Node/NodeBase.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cstring>

namespace Drelm::Framework::Battle::Model {
namespace {

// Names differ in their first or last letters.
std::uint32_t hashOf(const char* name) {
    // Takes the first 8 and the last 8 bytes, which overlap in names of 8 to 15 letters; a shorter
    // name leaves the remaining bytes zero. Two names of 20 letters that differ only in the tenth
    // get the same hash, so GetParamIndex still has to compare the names themselves.
    std::size_t length = std::strlen(name);
    std::uint64_t first = 0, last = 0;
    if (length >= 8) {
        std::memcpy(&first, name, 8);
        std::memcpy(&last, name + length - 8, 8);
    } else {
        std::memcpy(&first, name, length);
    }
    std::uint64_t mixed = (first ^ (last * 0x9E3779B97F4A7C15u) ^ length) * 0xD6E8FEB86659FD93u;
    return static_cast<std::uint32_t>(mixed >> 32);
}

}  // namespace

Model::Model(const char* type) : type(type) {
    // Added before InitModelParams runs, so it has index 0 and a table's first row index 1: in a
    // StatusModel, GetParamIndex("status_id") gives 1.
    AddParam(new Parameter<std::string>("PRAM_UNIQUE_NAME", GetType()));
}

Model::~Model() {
    // The node may outlive its model, and its destructor reads the model unless this pointer is
    // null.
    if (node) node->model = nullptr;
    if (parent) parent->RemoveChild(this);
    for (IParameter* parameter : parameters) delete parameter;
    // One that was added twice is listed twice, and names its parent only the first time.
    std::vector<Model*> owned;
    for (Model* child : childModels) {
        if (child->parent != this) continue;
        child->parent = nullptr;
        owned.push_back(child);
    }
    // No child is deleted until the whole list has been gone through, since a second entry of a
    // deleted child would be read above.
    for (Model* child : owned) delete child;
}

void Model::AddParam(IParameter* parameter) {
    nameHashes.push_back(hashOf(parameter->GetName()));
    parameters.push_back(parameter);
}

int Model::GetParamIndex(const char* name) const {
    std::uint32_t hash = hashOf(name);
    for (std::size_t i = 0; i < nameHashes.size(); ++i) {
        if (nameHashes[i] == hash && std::strcmp(parameters[i]->GetName(), name) == 0)
            return static_cast<int>(i);
    }
    return -1;
}

IParameter* Model::GetParam(const char* name) const {
    int index = GetParamIndex(name);
    return index < 0 ? nullptr : GetParam(index);
}

void Model::AddParams(const ParameterRow* rows, std::size_t count) {
    nameHashes.reserve(nameHashes.size() + count);
    parameters.reserve(parameters.size() + count);
    for (const ParameterRow* row = rows; row != rows + count; ++row) {
        switch (row->type) {
            case Int:
                AddParam(new Parameter<int>(row->name, static_cast<int>(row->number)));
                break;
            case LongLong:
                // The starting value passes through the row's double, which holds every whole
                // number exactly only up to 2^53.
                AddParam(new Parameter<long long>(row->name, static_cast<long long>(row->number)));
                break;
            case Time:
                AddParam(new Parameter<long>(row->name, static_cast<long>(row->number)));
                break;
            case Float:
                AddParam(new Parameter<float>(row->name, static_cast<float>(row->number)));
                break;
            case Double:
                AddParam(new Parameter<double>(row->name, row->number));
                break;
            case String:
                AddParam(new Parameter<std::string>(row->name, row->text));
                break;
        }
    }
}

void Model::AddChild(Model* child) {
    // The list of a former parent isn't touched, so a child that moves must leave it first with
    // RemoveFromParent.
    child->parent = this;
    childModels.push_back(child);
}

void Model::RemoveChild(Model* child) {
    // Takes out every entry of the child, also one added twice. The cursor of GetNextChild stays
    // where it is: with A, B, C and A just returned, removing A makes C the next one.
    childModels.erase(std::remove(childModels.begin(), childModels.end(), child), childModels.end());
    child->parent = nullptr;
}

void Model::RemoveFromParent() {
    if (parent) parent->RemoveChild(this);
}

Model* Model::GetFirstChild() {
    childCursor = 0;
    return GetNextChild();
}

Model* Model::GetNextChild() {
    return childCursor < childModels.size() ? childModels[childCursor++] : nullptr;
}

Model* Model::copyModel() const {
    Model* copy = Director::GetInstance()->GetModelFactoryLibrary().Create(GetType());
    if (!copy) {
        engine::logAssertion("A factory for %s was not found.", GetType());
        return nullptr;
    }
    copy->takeValues(*this);
    return copy;
}

void Model::takeValues(const Model& other) {
    auto take = [this](IParameter* source, auto none) {
        using T = decltype(none);
        // Source and target must both have type T, so a parameter of the same name but another
        // type keeps its value.
        auto* from = parameterAs<T>(source);
        auto* to = from ? parameterAs<T>(GetParam(from->GetName())) : nullptr;
        if (to) to->SetValue(from->GetValue());
    };
    for (IParameter* parameter : other.parameters) {
        take(parameter, int());
        take(parameter, static_cast<long long>(0));
        take(parameter, float());
        take(parameter, double());
        take(parameter, std::string());
    }
}

void Model::SetParamValuesFromDictionary(const engine::ValueMap& values) {
    for (IParameter* parameter : parameters) {
        auto found = values.find(parameter->GetName());
        // Only texts are parsed; a value that the dictionary holds as a number is passed over.
        if (found != values.end() && found->second.getType() == engine::Value::Type::string) {
            parameter->ParseStr(found->second.asString().c_str());
        }
    }
}

}  // namespace Drelm::Framework::Battle::Model
