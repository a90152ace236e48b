/*
 * Turns values into JSON text in two ways and reads text back. The unformatted text is appended
 * piece by piece to one string by a Writer, while the formatted one goes through a tree of cJSON
 * items that is printed and then deleted. Both take the order of members from sortMembers and the
 * form of numbers from writeNumber, so a change to either of these for the readable text changes
 * the signed text too. Both leave out maps with numbers as keys, together with their names.
 */
#include "libs/Quorvane/Network/CCJSONConverter.h"

#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/Json.h"

#include <cJSON.h>

#include <charconv>
#include <limits>

namespace {

using Member = const ValueMap::value_type*;
using Type = Value::Type;

bool beginsWithDigit(const std::string& key) {
    return !key.empty() && key[0] >= '0' && key[0] <= '9';
}

bool bytesBefore(Member a, Member b) {
    return a->first < b->first;
}

// 9 before 10; what isn't all digits by its bytes.
bool numbersBefore(Member a, Member b) {
    const std::string &left = a->first, &right = b->first;
    // Keys that begin with a digit lie side by side in byte order, so they can be ordered anew
    // among themselves without upsetting their place among the others.
    if (!beginsWithDigit(left) || !beginsWithDigit(right)) return left < right;
    std::string_view x(left), y(right);
    // Without leading zeros the longer number is the greater one, so nothing is converted and
    // nothing can overflow. Of "0" nothing is left, which makes it the smallest. "007" and "7"
    // become equal here, and then the full keys decide: "007" comes first.
    x.remove_prefix(std::min(x.find_first_not_of('0'), x.size()));
    y.remove_prefix(std::min(y.find_first_not_of('0'), y.size()));
    if (x.size() != y.size()) return x.size() < y.size();
    return x != y ? x < y : left < right;
}

// A single key like "1a" puts the whole object in byte order: 9, 10 and 1a come out as 10, 1a, 9.
// Without that key 9 comes before 10.
void sortMembers(Member* first, Member* last) {
    bool hasNumbers = false;
    for (Member* member = first; member != last; ++member) {
        const std::string& key = (*member)->first;
        if (!beginsWithDigit(key)) continue;
        // Beside "1a", numbers have no order of their own.
        if (!(hasNumbers = Quorvane::String::isDigit(key))) break;
    }
    std::sort(first, last, hasNumbers ? numbersBefore : bytesBefore);
}

// As the server prints them: whole numbers in full, others with six digits.
void writeNumber(double number, std::string& text) {
    constexpr double epsilon = std::numeric_limits<double>::epsilon();
    constexpr auto lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    char buffer[80];
    char* const end = buffer + sizeof buffer;
    char* written = buffer;
    double size = std::fabs(number);
    if (!std::isfinite(number)) {
        text += "null";
        return;
    }
    // What is within epsilon of a whole number counts as one, so 1e-17 is written as 0, and so is
    // -0.0. The range is checked first because casting a double that doesn't fit an int is
    // undefined.
    if (number >= lowest && number <= highest && std::fabs(std::trunc(number) - number) <= epsilon) {
        written = std::to_chars(buffer, end, static_cast<int>(number)).ptr;
    } else if (std::fabs(std::floor(number) - number) <= epsilon && size < 1e60) {
        // Whole, but too big for an int: 3e9 becomes 3000000000. The limit of 1e60 keeps this to
        // 60 digits and a sign, which fit into the buffer.
        written = std::to_chars(buffer, end, number, std::chars_format::fixed, 0).ptr;
    } else if (size < 1e-6 || size > 1e9) {
        // 0.0000005 becomes 5.000000e-07.
        written = std::to_chars(buffer, end, number, std::chars_format::scientific, 6).ptr;
    } else {
        // Six significant digits, not six decimals: 0.1 + 0.2 gives 0.3, and 1234567.5 gives
        // 1.23457e+06.
        written = std::to_chars(buffer, end, number, std::chars_format::general, 6).ptr;
    }
    text.append(buffer, written);
}

void writeString(const std::string& value, std::string& text) {
    static const char digits[] = "0123456789abcdef";
    text += '"';
    // Start of the stretch that isn't copied yet. Stretches without escapes are appended in one
    // go, when an escape or the end is reached.
    const char* plain = value.data();
    const char* const end = plain + value.size();
    for (const char* at = plain; at != end; ++at) {
        // Unsigned, because bytes above 0x7f could otherwise be negative and pass for control
        // characters. The bytes of UTF-8 are copied as they are.
        auto character = static_cast<unsigned char>(*at);
        if (character >= 0x20 && character != '"' && character != '\\') continue;
        text.append(plain, at);
        plain = at + 1;
        text += '\\';
        switch (character) {
            case '"':
            case '\\':
                text += *at;
                break;
            case '\b':
                text += 'b';
                break;
            case '\f':
                text += 'f';
                break;
            case '\n':
                text += 'n';
                break;
            case '\r':
                text += 'r';
                break;
            case '\t':
                text += 't';
                break;
            default:
                // The byte 0x1f ends as a backslash and u001f, with the hex digits in lower case.
                text += "u00";
                text += digits[character >> 4];
                text += digits[character & 15];
        }
    }
    text.append(plain, end);
    text += '"';
}

// Writes straight from the values: a login answer has some ten thousand of them, each checked this way.
class Writer {
public:
    std::string text;

    void write(const ValueMap& map) {
        // The members of all open maps lie one behind the other.
        std::size_t first = members.size();
        for (const auto& member : map) {
            if (member.second.getType() != Type::intKeyMap) members.push_back(&member);
        }
        std::size_t last = members.size();
        sortMembers(members.data() + first, members.data() + last);
        text += '{';
        // Goes by index, since a nested map may grow the vector and so move it. If this map has
        // places 0 to 2, one inside it uses those from 3 on and cuts the vector back to 3 before
        // the next member is read.
        for (std::size_t i = first; i < last; ++i) {
            if (i > first) text += ',';
            writeString(members[i]->first, text);
            text += ':';
            write(members[i]->second);
        }
        text += '}';
        members.resize(first);
    }

    void write(const ValueVector& vector) {
        text += '[';
        bool isFirst = true;
        for (const Value& element : vector) {
            if (element.getType() == Type::intKeyMap) continue;
            // A flag and not the index decides, or a first element that was skipped would leave a
            // comma behind the bracket.
            if (!isFirst) text += ',';
            isFirst = false;
            write(element);
        }
        text += ']';
    }

private:
    void write(const Value& value) {
        switch (value.getType()) {
            case Type::none:
            case Type::intKeyMap:
                text += "null";
                break;
            case Type::boolean:
                text += value.asBool() ? "true" : "false";
                break;
            case Type::string:
                writeString(value.asString(), text);
                break;
            case Type::vector:
                write(value.asVector());
                break;
            case Type::map:
                write(value.asMap());
                break;
            // Numbers of each kind go through double, so an int 5 and a double 5.0 both become 5.
            default:
                writeNumber(value.asDouble(), text);
        }
    }

    std::vector<Member> members;
};

template <class Container>
std::string unformatted(const Container& container) {
    Writer writer;
    writer.write(container);
    return std::move(writer.text);
}

// Takes over the item and deletes it, also when printing fails; the text is then empty.
std::string print(cJSON* item) {
    char* printed = cJSON_Print(item);
    std::string text = printed ? printed : "";
    cJSON_free(printed);
    cJSON_Delete(item);
    return text;
}

Value parse(const std::string& text) {
    Value value;
    engine::parseJson(text, value, engine::JsonNumbers::allDouble);
    return value;
}

}  // namespace

CCJSONConverter* CCJSONConverter::sharedConverter() {
    static CCJSONConverter converter;
    return &converter;
}

std::string CCJSONConverter::strUnformattedFrom(const ValueMap& map) {
    return unformatted(map);
}

std::string CCJSONConverter::strUnformattedFrom(const ValueVector& vector) {
    return unformatted(vector);
}

std::string CCJSONConverter::strFrom(const ValueMap& map) {
    return print(convertDictionaryToJson(map));
}

std::string CCJSONConverter::strFrom(const ValueVector& vector) {
    return print(convertArrayToJson(vector));
}

ValueMap CCJSONConverter::dictionaryFrom(const std::string& text) {
    Value value = parse(text);
    return value.getType() == Type::map ? std::move(value.asMap()) : ValueMap();
}

ValueVector CCJSONConverter::arrayFrom(const std::string& text) {
    Value value = parse(text);
    return value.getType() == Type::vector ? std::move(value.asVector()) : ValueVector();
}

cJSON* CCJSONConverter::getObjJson(const Value& value) {
    switch (value.getType()) {
        case Type::none:
            return cJSON_CreateNull();
        case Type::intKeyMap:
            // Tells both convert methods to leave the entry out, as the Writer does.
            return nullptr;
        case Type::boolean:
            return cJSON_CreateBool(value.asBool());
        case Type::string:
            return cJSON_CreateString(value.asString().c_str());
        case Type::vector:
            return convertArrayToJson(value.asVector());
        case Type::map:
            return convertDictionaryToJson(value.asMap());
        default: {
            // The library would write more digits.
            std::string number;
            writeNumber(value.asDouble(), number);
            return cJSON_CreateRaw(number.c_str());
        }
    }
}

cJSON* CCJSONConverter::convertDictionaryToJson(const ValueMap& map) {
    std::vector<Member> members;
    members.reserve(map.size());
    for (const auto& member : map) members.push_back(&member);
    // cJSON prints members in the order they were added, so they have to be sorted before the
    // loop.
    sortMembers(members.data(), members.data() + members.size());
    cJSON* object = cJSON_CreateObject();
    for (Member member : members) {
        if (cJSON* item = getObjJson(member->second)) {
            // The object owns the item from here on, so deleting the root in print frees the whole
            // tree.
            cJSON_AddItemToObject(object, member->first.c_str(), item);
        }
    }
    return object;
}

cJSON* CCJSONConverter::convertArrayToJson(const ValueVector& vector) {
    cJSON* array = cJSON_CreateArray();
    for (const Value& element : vector) {
        if (cJSON* item = getObjJson(element)) cJSON_AddItemToArray(array, item);
    }
    return array;
}
