#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class Value;
using ValueMap = std::unordered_map<std::string, Value>;
using ValueVector = std::vector<Value>;
using ValueMapIntKey = std::unordered_map<int, Value>;

// One value of any kind: requests and answers, JSON, property lists, database binds. Copies are deep, moves
// are cheap. A getter of another kind converts; it never fails.
class Value {
public:
    enum class Type {
        none,
        byte,
        integer,
        longInteger,
        floating,
        doubleFloating,
        boolean,
        string,
        vector,
        map,
        intKeyMap
    };

    Value() = default;
    Value(bool v) : type(Type::boolean) { data.boolean = v; }
    Value(unsigned char v) : type(Type::byte) { data.byte = v; }
    Value(int v) : type(Type::integer) { data.integer = v; }
    Value(unsigned int v) : Value(static_cast<long long>(v)) {}
    Value(long v) : Value(static_cast<long long>(v)) {}
    Value(long long v) : type(Type::longInteger) { data.longInteger = v; }
    Value(float v) : type(Type::floating) { data.floating = v; }
    Value(double v) : type(Type::doubleFloating) { data.doubleFloating = v; }
    Value(const char* v) : Value(std::string(v ? v : "")) {}
    Value(char* v) : Value(static_cast<const char*>(v)) {}
    Value(std::string v);
    Value(ValueVector v);
    Value(ValueMap v);
    Value(ValueMapIntKey v);
    // Any other pointer would silently become a boolean.
    template <class T>
    Value(T*) = delete;

    Value(const Value& other);
    Value(Value&& other) noexcept : type(other.type), data(other.data) { other.type = Type::none; }
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value() { clear(); }

    Type getType() const { return type; }
    bool isNull() const { return type == Type::none; }

    unsigned char asByte() const;
    int asInt() const;
    long long asLong() const;
    float asFloat() const;
    double asDouble() const;
    bool asBool() const;
    std::string asString() const;

    // On another kind: a fresh, empty container that lives to the end of the frame. The value stays what it
    // was.
    ValueVector& asVector();
    const ValueVector& asVector() const;
    ValueMap& asMap();
    const ValueMap& asMap() const;
    ValueMapIntKey& asIntKeyMap();
    const ValueMapIntKey& asIntKeyMap() const;

    // Same kind, same content.
    bool operator==(const Value& other) const;
    bool operator!=(const Value& other) const { return !(*this == other); }

private:
    void clear();

    Type type = Type::none;
    union {
        unsigned char byte;
        int integer;
        long long longInteger;
        float floating;
        double doubleFloating;
        bool boolean;
        std::string* string;
        ValueVector* vector;
        ValueMap* map;
        ValueMapIntKey* intKeyMap;
    } data{};
};

// Reads without inserting, for maps that several threads read: a shared null when the key is missing.
const Value& lookup(const ValueMap& map, const std::string& key);

}  // namespace engine
