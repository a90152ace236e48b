/*
 * Writes JSON by appending to the caller's text and reads it back through cJSON. Numbers are
 * formatted independently of the locale, and texts are copied in runs between the characters that
 * need an escape. When reading, parseBattleJson puts long whole numbers in quotes and wholeNumber
 * turns them back into integers, so the two must be changed together.
 */
#include "libs/framework/Battle/JsonText.h"

#include "libs/framework/Battle/IParameter.h"

#include <cJSON.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <limits>
#include <string_view>

namespace Drelm::Framework::Battle {
namespace {

void appendReal(std::string& json, double value, std::chars_format format) {
    // JSON has no form for infinity or NaN.
    if (!std::isfinite(value)) {
        json += '0';
        return;
    }
    char buffer[330];  // the largest double has 309 digits before its point
    // Six digits follow the point in the fixed form, while the general form has six significant
    // ones: 1234567 gives 1234567.000000 or 1.23457e+06.
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, format, 6).ptr;
    json.append(buffer, end);
}

// Characters that stand for themselves in every text.
struct PlainCharacters {
    constexpr PlainCharacters() {
        // Bytes from 128 on are plain, so UTF-8 passes unchanged. The angle brackets are excluded
        // for both kinds of text, though only model texts escape them.
        for (int c = 0x20; c < 256; ++c) plain[c] = c != '"' && c != '\\' && c != '<' && c != '>';
    }
    bool plain[256] = {};
};
constexpr PlainCharacters kCharacters;

bool isPlain(char c) {
    return kCharacters.plain[static_cast<unsigned char>(c)];
}

void appendSpecial(std::string& json, char c, bool inModel) {
    constexpr char digits[] = "0123456789ABCDEF";
    switch (c) {
        case '\\':
            json += "\\\\";
            break;
        case '"':
            json += inModel ? "\\u201D" : "\\\"";
            break;
        case '<':
            json += inModel ? "\\u003C" : "<";
            break;
        case '>':
            json += inModel ? "\\u003E" : ">";
            break;
        case 0:  // would end the text for whoever reads it
            break;
        default:
            json += "\\u00";
            json += digits[c >> 4];
            json += digits[c & 15];
    }
}

void appendText(std::string& json, const std::string& text, bool inModel) {
    // Start of what hasn't been copied yet; it moves behind each special character.
    const char* run = text.data();
    const char* end = run + text.size();
    for (const char* at = run; at != end; ++at) {
        if (isPlain(*at)) continue;
        json.append(run, at);
        appendSpecial(json, *at, inModel);
        run = at + 1;
    }
    json.append(run, end);
}

constexpr std::size_t kExactDigits = 15;  // of any double

// The text behind a string that begins here.
const char* skipString(const char* at, const char* end) {
    for (++at; at < end && *at != '"'; ++at) {
        // Steps over the escaped character, so that \" doesn't end the string.
        if (*at == '\\') ++at;
    }
    // An unterminated string or a trailing backslash would lead past the end; cJSON then rejects
    // the text.
    return std::min(at + 1, end);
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

void appendParameterStart(std::string& json, const IParameter& parameter) {
    // Joined here and appended at once: a backup has some ten thousand of them.
    char buffer[160];
    char* at = buffer;
    auto put = [&at](const char* text, std::size_t length) {
        std::memcpy(at, text, length);
        at += length;
    };
    const char* type = parameter.typeName();
    const char* name = parameter.GetName();
    put("{\"type\":\"", 9);
    put(type, std::strlen(type));
    put("\",\"name\":\"", 10);
    std::size_t length = std::strlen(name);
    if (std::all_of(name, name + length, isPlain)) {
        put(name, length);
    } else {
        // What is joined so far must go out before the escaped name, and the buffer then starts
        // afresh for the rest.
        json.append(buffer, at);
        appendJsonText(json, name);
        at = buffer;
    }
    put("\",\"value\":", 10);
    json.append(buffer, at);
}

void appendJsonText(std::string& json, const std::string& text) {
    appendText(json, text, false);
}

void appendModelText(std::string& json, const std::string& text) {
    appendText(json, text, true);
}

// Walks the text once and rewrites only what it must. Strings are skipped whole, so digits inside
// them stay as they are.
cJSON* parseBattleJson(const std::string& text) {
    std::string quoted;
    const char *at = text.data(), *const end = at + text.size(), *copied = at;
    while (at < end) {
        if (*at == '"') {
            at = skipString(at, end);
        } else if (*at == '-' || (*at >= '0' && *at <= '9')) {
            const std::string_view rest(at, static_cast<std::size_t>(end - at));
            const std::string_view number = rest.substr(0, rest.find_first_not_of("-+.eE0123456789"));
            // 123456789012345 stays a number, 1234567890123456 gets quotes. A minus sign counts as
            // well, which merely quotes some numbers early. Anything with a point or an exponent
            // stays a number. A member that can be this long must be read with wholeNumber, since
            // memberInt gives 0 for a text.
            if (number.size() > kExactDigits && number.find_first_of("+.eE") == number.npos) {
                quoted.append(copied, at).append(1, '"').append(number).append(1, '"');
                copied = at + number.size();
            }
            at += number.size();
        } else {
            ++at;
        }
    }
    // Nothing was quoted, so the original is parsed without a copy.
    if (copied == text.data()) return cJSON_Parse(text.c_str());
    quoted.append(copied, end);
    return cJSON_Parse(quoted.c_str());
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
    if (cJSON_IsString(number)) return std::strtoll(number->valuestring, nullptr, 10);
    double value = number->valuedouble;
    // This is 2^63, one more than the largest long long; casting it would be undefined. The lower
    // limit, -2^63, still fits, hence the strict comparison there.
    if (value >= 9223372036854775808.0) return std::numeric_limits<long long>::max();
    if (value < -9223372036854775808.0) return std::numeric_limits<long long>::min();
    // NaN passes both comparisons above, so it is caught here.
    return std::isnan(value) ? 0 : static_cast<long long>(value);
}

// The pointers lead into the cJSON tree and die with it. A type or name that isn't a string stays
// null, which makes the entry incomplete. Of repeated members the last one counts.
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
