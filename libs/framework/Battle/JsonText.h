// Pieces of the battle's JSON: written into one growing text, read from the nodes of cJSON.
#pragma once

#include <string>

struct cJSON;

namespace Drelm::Framework::Battle {

class IParameter;

void appendWhole(std::string& json, long long value);
void appendFixed(std::string& json, double value);  // "%f"; what isn't finite becomes 0
void appendShort(std::string& json, double value);  // "%g"; likewise

// An element of a "params" array up to its value: {"type":"int","name":"turn","value":
void appendParameterStart(std::string& json, const IParameter& parameter);

// What stands between the quotes.
void appendJsonText(std::string& json, const std::string& text);
// Stored battles have always held a right double quotation mark in place of the plain one.
void appendModelText(std::string& json, const std::string& text);

// The reader keeps numbers as doubles, which round from 2^53 on: here longer whole ones arrive as texts, for
// wholeNumber. Null when the text is malformed; cJSON_Delete frees it.
cJSON* parseBattleJson(const std::string& text);

// Members are found whatever their letter case. One that isn't a number reads as 0 (true as the integer 1).
int memberInt(const cJSON* object, const char* name, int absent);
float memberFloat(const cJSON* object, const char* name, float absent);

// To the last digit. What doesn't fit stops at the limit.
long long wholeNumber(const cJSON* number);

// One element of a "params" array.
struct JsonParameter {
    explicit JsonParameter(const cJSON* element);
    const char* type = nullptr;
    const char* name = nullptr;
    const cJSON* value = nullptr;
    bool complete() const { return type && name && value; }
};

}  // namespace Drelm::Framework::Battle
