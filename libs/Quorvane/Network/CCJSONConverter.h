#pragma once

#include "platform/engine/Names.h"

#include <string>

struct cJSON;

// Values as JSON text and back. Any thread.
//
// The unformatted text is signed by us and by the server, which builds it again from what it has read: order
// of members, escapes and numbers must stay as they are, to the byte.
class CCJSONConverter {
public:
    static CCJSONConverter* sharedConverter();  // nobody calls it yet

    static std::string strUnformattedFrom(const ValueMap& map);
    static std::string strUnformattedFrom(const ValueVector& vector);
    // The same for people: a member a line.
    static std::string strFrom(const ValueMap& map);
    static std::string strFrom(const ValueVector& vector);

    // Empty unless the text is an object, or a list. All numbers arrive as doubles.
    static ValueMap dictionaryFrom(const std::string& text);
    static ValueVector arrayFrom(const std::string& text);

private:
    // The caller deletes the items. None for a map with numbers as keys.
    static cJSON* getObjJson(const Value& value);
    static cJSON* convertDictionaryToJson(const ValueMap& map);
    static cJSON* convertArrayToJson(const ValueVector& vector);
};
