#include "libs/framework/Battle/JsonText.h"

#include <cJSON.h>

#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

namespace Drelm::Framework::Battle {
namespace {

void appendReal(std::string& json, double value, std::chars_format format) {
    if (!std::isfinite(value)) {
        json += '0';
        return;
    }
    char buffer[330];  // the largest double has 309 digits before its point
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, format, 6).ptr;
    json.append(buffer, end);
}

// Copies the text in long runs; `escape` returns what stands for a character, or null for the character
// itself.
template <class Escape>
void appendEscaped(std::string& json, const char* run, std::size_t length, Escape escape) {
    const char* end = run + length;
    for (const char* at = run; at != end; ++at) {
        auto c = static_cast<unsigned char>(*at);
        const char* instead = escape(c);
        if (!instead && c >= 0x20) continue;
        json.append(run, at);
        run = at + 1;
        if (instead) {
            json += instead;
        } else if (c) {  // a zero would end the text for whoever reads it
            constexpr char digits[] = "0123456789ABCDEF";
            json += "\\u00";
            json += digits[c >> 4];
            json += digits[c & 15];
        }
    }
    json.append(run, end);
}

}  // namespace

void appendWhole(std::string& json, long long value) {
    char buffer[24];
    json.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

void appendFixed(std::string& json, double value) {
    appendReal(json, value, std::chars_format::fixed);
}

void appendShort(std::string& json, double value) {
    appendReal(json, value, std::chars_format::general);
}

void appendModelText(std::string& json, const std::string& text) {
    appendEscaped(json, text.data(), text.size(), [](unsigned char c) -> const char* {
        switch (c) {
            case '<':
                return "\\u003C";
            case '>':
                return "\\u003E";
            case '"':
                return "\\u201D";
            case '\\':
                return "\\\\";
            default:
                return nullptr;
        }
    });
}

void appendJsonText(std::string& json, const char* text, std::size_t length) {
    appendEscaped(json, text, length, [](unsigned char c) -> const char* {
        return c == '"' ? "\\\"" : c == '\\' ? "\\\\" : nullptr;
    });
}

int memberInt(const cJSON* object, const char* name, int absent) {
    const cJSON* member = cJSON_GetObjectItem(object, name);
    if (!member) return absent;
    return cJSON_IsNumber(member) ? member->valueint : cJSON_IsTrue(member) ? 1 : 0;
}

float memberFloat(const cJSON* object, const char* name, float absent) {
    const cJSON* member = cJSON_GetObjectItem(object, name);
    if (!member) return absent;
    return cJSON_IsNumber(member) ? static_cast<float>(member->valuedouble) : 0;
}

long long wholeNumber(const cJSON* number) {
    double value = number->valuedouble;
    if (value >= 9223372036854775808.0) return std::numeric_limits<long long>::max();
    if (value < -9223372036854775808.0) return std::numeric_limits<long long>::min();
    return std::isnan(value) ? 0 : static_cast<long long>(value);
}

JsonParameter::JsonParameter(const cJSON* element) {
    for (const cJSON* member = element ? element->child : nullptr; member; member = member->next) {
        if (!member->string) return;  // an array
        if (std::strcmp(member->string, "type") == 0) {
            type = member->valuestring;
        } else if (std::strcmp(member->string, "name") == 0) {
            name = member->valuestring;
        } else if (std::strcmp(member->string, "value") == 0) {
            value = member;
        }
    }
}

}  // namespace Drelm::Framework::Battle
