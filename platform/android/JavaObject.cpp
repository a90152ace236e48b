#include "platform/android/JavaObject.h"

namespace engine {
namespace {

JavaReference make(std::string className) {
    auto object = std::make_shared<JavaObject>();
    object->className = std::move(className);
    return object;
}

// For elements of untyped containers.
JavaReference fromElement(const Value& value) {
    switch (value.getType()) {
        case Value::Type::none:
            return nullptr;
        case Value::Type::string:
            return javaText(value.asString());
        case Value::Type::boolean:
            return javaNumber("java/lang/Boolean", value);
        case Value::Type::integer:
            return javaNumber("java/lang/Integer", value);
        case Value::Type::vector:
            return fromValue(value, "Ljava/util/ArrayList;");
        case Value::Type::map:
            return fromValue(value, "Ljava/util/HashMap;");
        default:
            return javaNumber("java/lang/Double", value.asDouble());
    }
}

}  // namespace

JavaReference javaText(std::string text) {
    JavaReference object = make("java/lang/String");
    object->bytes = std::move(text);
    return object;
}

JavaReference javaBytes(std::string bytes) {
    JavaReference object = make("[B");
    object->bytes = std::move(bytes);
    return object;
}

JavaReference javaNumber(const char* className, Value number) {
    JavaReference object = make(className);
    object->number = std::move(number);
    return object;
}

Value toValue(const JavaReference& object) {
    if (!object) return {};
    const std::string& name = object->className;
    if (name == "java/lang/String" || name == "[B") return object->bytes;
    if (!object->number.isNull()) return object->number;
    if (name[0] == '[' || name == "java/util/ArrayList") {
        ValueVector list;
        list.reserve(object->elements.size());
        for (const JavaReference& element : object->elements) list.push_back(toValue(element));
        return list;
    }
    ValueMap map;
    for (const auto& entry : object->entries) map[entry.first] = toValue(entry.second);
    return map;
}

JavaReference fromValue(const Value& value, const std::string& type) {
    if (value.isNull()) return nullptr;
    if (type == "[B") return javaBytes(value.asString());
    if (type == "Ljava/lang/String;") return javaText(value.asString());
    JavaReference object = make(type[0] == 'L' ? type.substr(1, type.size() - 2) : type);
    if (value.getType() == Value::Type::vector) {
        for (const Value& element : value.asVector()) object->elements.push_back(fromElement(element));
    } else if (value.getType() == Value::Type::map) {
        for (const auto& entry : value.asMap()) object->entries[entry.first] = fromElement(entry.second);
    } else {
        return fromElement(value);
    }
    return object;
}

}  // namespace engine
