#pragma once

#include "platform/engine/base/Value.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct JavaObject;
using JavaReference = std::shared_ptr<JavaObject>;

// What a Java reference points to. One plain structure serves the few classes that cross the border.
struct JavaObject {
    std::string className;                         // "java/lang/String", "[B", "[Ljava/lang/String;"
    std::string bytes;                             // texts (UTF-8, byte for byte) and byte arrays
    Value number;                                  // boxed numbers and booleans
    std::vector<JavaReference> elements;           // arrays of objects, lists
    std::map<std::string, JavaReference> entries;  // maps, bundles, fields
};

JavaReference javaText(std::string text);
JavaReference javaBytes(std::string bytes);
JavaReference javaNumber(const char* className, Value number);

// Null becomes a null value; texts and byte arrays become texts, lists become vectors, maps and fields maps.
Value toValue(const JavaReference& object);
// `type` is a type from a method's signature: it tells a text from a byte array. A null value gives null.
JavaReference fromValue(const Value& value, const std::string& type);

}  // namespace engine
