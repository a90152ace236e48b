#pragma once

#include <string>

struct cJSON;

namespace Drelm::Framework::Battle {

// A named value of one fixed type. Models and messages keep lists of them. Parameter<T> holds the value.
class IParameter {
public:
    virtual const char* GetName() const = 0;
    virtual void ParseStr(const char* text) = 0;  // types without a text form ignore it
    virtual void Parse(const cJSON* node) = 0;    // only points and lists of panels read anything
    virtual std::string GetType() const = 0;  // as JSON names it, empty for types that only live in memory
    virtual std::string GetValueAsString() const = 0;
    virtual IParameter* copyParameter() const = 0;  // the caller owns it; objects behind pointers are shared
    virtual ~IParameter() = default;

    // GetType and GetValueAsString without a text of their own: a battle writes thousands each turn.
    virtual const char* typeName() const = 0;
    virtual void appendValue(std::string& json) const = 0;

    // Differs between the types of values; see parameterAs.
    virtual const void* valueTag() const = 0;

protected:
    IParameter() = default;
    IParameter(const IParameter&) = default;
    IParameter& operator=(const IParameter&) = default;
};

}  // namespace Drelm::Framework::Battle
