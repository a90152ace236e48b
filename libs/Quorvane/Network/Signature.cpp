/*
 * Signs a map or a list by writing it as unformatted JSON, escaping the angle brackets in it and
 * taking the HMAC-SHA256 of the result. Both sides must build the same text to the byte, or the
 * signatures differ.
 */
#include "libs/Quorvane/Network/Signature.h"

#include "libs/Quorvane/Internal/CryptoWrapper.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"

namespace Quorvane {
namespace {

// The server escapes these two in what it signs, though not in what it sends.
std::string withEscapes(const std::string& text) {
    std::string escaped;
    escaped.reserve(text.size() + text.size() / 16);
    std::size_t begin = 0, end;
    while ((end = text.find_first_of("<>", begin)) != std::string::npos) {
        escaped.append(text, begin, end - begin);
        escaped += text[end] == '<' ? "\\u003C" : "\\u003E";
        begin = end + 1;
    }
    return escaped.append(text, begin);
}

std::string sign(const std::string& key, const std::string& text) {
    return Internal::CryptoWrapper::encryptHMACSHA256(withEscapes(text), key);
}

}  // namespace

std::string computeHash(const std::string& key, const ValueMap& parameters) {
    return sign(key, CCJSONConverter::strUnformattedFrom(parameters));
}

std::string computeHash(const std::string& key, const Value& value) {
    switch (value.getType()) {
        case Value::Type::map:
            return computeHash(key, value.asMap());
        case Value::Type::vector:
            return sign(key, CCJSONConverter::strUnformattedFrom(value.asVector()));
        default:
            // The signed text is the two quote characters, also for a number or a text that isn't
            // empty.
            return sign(key, "\"\"");
    }
}

}  // namespace Quorvane
