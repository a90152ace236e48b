/*
 * Appends parameter values to a string and reads them back, numbers and strings from text, a
 * vector from a JSON node. The direction that a type doesn't define here falls to the empty
 * functions of MemoryOnlyValue: Parse leaves an int as it was, and ParseStr does the same to a
 * Vec2.
 */
#include "libs/framework/Battle/ParameterValue.h"

#include "libs/framework/Battle/JsonText.h"

#include <cstdlib>

namespace Drelm::Framework::Battle {

template <>
void PlainValue<int>::append(std::string& json, const int& value) {
    appendWhole(json, value);
}
template <>
void PlainValue<int>::parseText(int& value, const char* text) {
    // Text that doesn't start with a number gives 0, and whatever follows the number is ignored:
    // "12abc" becomes 12. The number must fit in an int, since atoi has no defined result
    // otherwise.
    value = std::atoi(text);
}

template <>
void PlainValue<long long>::append(std::string& json, const long long& value) {
    appendWhole(json, value);
}
template <>
void PlainValue<long long>::parseText(long long& value, const char* text) {
    value = std::atoll(text);
}

template <>
void PlainValue<long>::append(std::string& json, const long& value) {
    appendWhole(json, value);
}
template <>
void PlainValue<long>::parseText(long& value, const char* text) {
    value = std::atol(text);
}

template <>
void PlainValue<float>::append(std::string& json, const float& value) {
    appendFixed(json, value);
}
template <>
void PlainValue<float>::parseText(float& value, const char* text) {
    value = static_cast<float>(std::atof(text));
}

template <>
void PlainValue<double>::append(std::string& json, const double& value) {
    appendFixed(json, value);
}
template <>
void PlainValue<double>::parseText(double& value, const char* text) {
    value = std::atof(text);
}

template <>
void PlainValue<std::string>::append(std::string& json, const std::string& value) {
    // Goes in without quotes or escapes, so a caller that builds JSON has to add them.
    json += value;
}
template <>
void PlainValue<std::string>::parseText(std::string& value, const char* text) {
    // The text must not be null; Parameter::ParseStr turns null into an empty text before it calls
    // this.
    value = text;
}

void ParameterValue<engine::Vec2>::append(std::string& json, engine::Vec2 value) {
    json += "{\"x\":";
    appendShort(json, value.x);
    json += ",\"y\":";
    appendShort(json, value.y);
    json += '}';
}

void ParameterValue<engine::Vec2>::parseJson(engine::Vec2& value, const cJSON* node) {
    value = {memberFloat(node, "x", 0), memberFloat(node, "y", 0)};
}

}  // namespace Drelm::Framework::Battle
