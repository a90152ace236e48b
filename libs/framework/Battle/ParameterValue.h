#pragma once

#include "platform/engine/base/Geometry.h"

#include <string>

struct cJSON;

namespace Drelm::Framework::Battle {

namespace Node {
class NodeBase;
}

// Values of this kind have no name and no form in JSON.
struct MemoryOnlyValue {
    static constexpr const char* type = "";
    template <class T>
    static void append(std::string& json, const T& value) {}
    template <class T>
    static void parseText(T& value, const char* text) {}
    template <class T>
    static void parseJson(T& value, const cJSON* node) {}
};

// How parameters name, write and read a value of type T. A record that has a form in JSON specialises it
// right beside its own class, so that nobody can use one without the other.
template <class T>
struct ParameterValue : MemoryOnlyValue {};

// Numbers and texts read from text, as the C library converts them.
template <class T>
struct PlainValue : MemoryOnlyValue {
    static void append(std::string& json, const T& value);
    static void parseText(T& value, const char* text);
};
template <>
struct ParameterValue<int> : PlainValue<int> {
    static constexpr const char* type = "int";
};
template <>
struct ParameterValue<long long> : PlainValue<long long> {
    static constexpr const char* type = "long long";
};
template <>
struct ParameterValue<long> : PlainValue<long> {
    static constexpr const char* type = "time_t";
};
template <>
struct ParameterValue<float> : PlainValue<float> {
    static constexpr const char* type = "float";
};
template <>
struct ParameterValue<double> : PlainValue<double> {
    static constexpr const char* type = "double";
};
template <>
struct ParameterValue<std::string> : PlainValue<std::string> {
    static constexpr const char* type = "string";
};

template <>
struct ParameterValue<engine::Vec2> : MemoryOnlyValue {
    static constexpr const char* type = "Vec2";
    static void append(std::string& json, engine::Vec2 value);
    static void parseJson(engine::Vec2& value, const cJSON* node);
};

template <>
struct ParameterValue<Node::NodeBase*> : MemoryOnlyValue {
    static constexpr const char* type = "NodeBase";
    static void append(std::string& json, const Node::NodeBase*) { json += "\"\""; }
};

}  // namespace Drelm::Framework::Battle
