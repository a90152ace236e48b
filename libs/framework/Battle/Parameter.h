#pragma once

#include "libs/framework/Battle/FixedText.h"
#include "libs/framework/Battle/IParameter.h"
#include "libs/framework/Battle/ParameterValue.h"

#include <type_traits>
#include <utility>

namespace Drelm::Framework::Battle {

template <class T>
inline constexpr char kParameterTag = 0;

// Names keep 31 bytes.
template <class T>
class Parameter : public IParameter {
public:
    Parameter(const char* name, T value) : name(name), value(std::move(value)) {}

    // Lists and texts aren't copied: the reference lasts as long as the parameter.
    std::conditional_t<std::is_scalar_v<T>, T, const T&> GetValue() const { return value; }
    void SetValue(T newValue) { value = std::move(newValue); }

    const char* GetName() const override { return name.c_str(); }
    void ParseStr(const char* text) override { ParameterValue<T>::parseText(value, text ? text : ""); }
    void Parse(const cJSON* node) override { ParameterValue<T>::parseJson(value, node); }
    std::string GetType() const override { return ParameterValue<T>::type; }
    std::string GetValueAsString() const override {
        std::string text;
        ParameterValue<T>::append(text, value);
        return text;
    }
    IParameter* copyParameter() const override { return new Parameter(*this); }
    const char* typeName() const override { return ParameterValue<T>::type; }
    void appendValue(std::string& json) const override { ParameterValue<T>::append(json, value); }
    const void* valueTag() const override { return &kParameterTag<T>; }

private:
    FixedText<32> name;
    T value;
};

// Null when there is no parameter, or when it holds another type.
template <class T>
Parameter<T>* parameterAs(IParameter* parameter) {
    return parameter && parameter->valueTag() == &kParameterTag<T> ? static_cast<Parameter<T>*>(parameter)
                                                                   : nullptr;
}

// C texts are kept as std::string.
template <class T>
inline constexpr bool isCText = std::is_same_v<T, const char*> || std::is_same_v<T, char*>;
template <class T>
using StoredValue = std::conditional_t<isCText<T>, std::string, T>;

template <class T>
StoredValue<T> storedValue(T value) {
    if constexpr (isCText<T>) {
        return value ? value : "";
    } else {
        return value;
    }
}

// Logs a slip of ours: a name that the model or message lacks, or another type than it holds.
void reportWrongParameter(const char* owner, const char* name, const IParameter* found);

// The value, or an empty one with a line in the log.
template <class T>
decltype(auto) valueOf(const char* owner, const char* name, IParameter* found) {
    auto* parameter = parameterAs<StoredValue<T>>(found);
    if (!parameter) reportWrongParameter(owner, name, found);
    if constexpr (isCText<T>) {
        return parameter ? parameter->GetValue().c_str() : "";
    } else if constexpr (std::is_scalar_v<T>) {
        return parameter ? parameter->GetValue() : T();
    } else {
        static const T none{};
        return parameter ? parameter->GetValue() : none;
    }
}

}  // namespace Drelm::Framework::Battle
