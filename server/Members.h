#pragma once

#include "server/Json.h"

#include <map>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

namespace world {

// A struct names its members once; that writes it into the state file and into answers, and reads it from
// both:
//
//     struct Gift {
//         std::string title;
//         Reward reward;
//         MEMBERS(title, reward)
//     };
//     Json json = toJson(gift);   fromJson(gift, json);   // what `json` lacks stays as it is
//
// Members are numbers, texts, bools, Json, such structs, and vectors, sets and maps of them.
#define MEMBERS(...)                                                       \
    static const std::vector<std::string>& memberNames() {                 \
        static const auto names = world::members::split(#__VA_ARGS__);     \
        return names;                                                      \
    }                                                                      \
    template <class Visitor>                                               \
    void visitMembers(const Visitor& visitor) {                            \
        world::members::visit(visitor, memberNames().data(), __VA_ARGS__); \
    }                                                                      \
    template <class Visitor>                                               \
    void visitMembers(const Visitor& visitor) const {                      \
        world::members::visit(visitor, memberNames().data(), __VA_ARGS__); \
    }

namespace members {

std::vector<std::string> split(const std::string& names);

template <class Visitor, class... Types>
void visit(const Visitor& visitor, const std::string* names, Types&... values) {
    (visitor(*names++, values), ...);
}

inline int keyOf(const std::string& text, int) {
    return std::atoi(text.c_str());
}
inline std::string keyOf(const std::string& text, const std::string&) {
    return text;
}
inline std::string keyText(int key) {
    return std::to_string(key);
}
inline std::string keyText(const std::string& key) {
    return key;
}

}  // namespace members

// All of them first, so that they find one another.
template <class T>
Json toJson(const T& value);
template <class T>
Json toJson(const std::vector<T>& values);
template <class T>
Json toJson(const std::set<T>& values);
template <class Key, class T>
Json toJson(const std::map<Key, T>& values);
template <class T>
void fromJson(T& value, const Json& json);
template <class T>
void fromJson(std::vector<T>& values, const Json& json);
template <class T>
void fromJson(std::set<T>& values, const Json& json);
template <class Key, class T>
void fromJson(std::map<Key, T>& values, const Json& json);

template <class T>
Json toJson(const T& value) {
    if constexpr (std::is_convertible_v<T, Json>) {
        return value;
    } else {
        Json::Map map;
        value.visitMembers([&](const std::string& name, const auto& member) { map[name] = toJson(member); });
        return map;
    }
}
template <class T>
Json toJson(const std::vector<T>& values) {
    Json::List list;
    for (const T& value : values) list.push_back(toJson(value));
    return list;
}
template <class T>
Json toJson(const std::set<T>& values) {
    return Json::List(values.begin(), values.end());
}
template <class Key, class T>
Json toJson(const std::map<Key, T>& values) {
    Json::Map map;
    for (const auto& entry : values) map[members::keyText(entry.first)] = toJson(entry.second);
    return map;
}

template <class T>
void fromJson(T& value, const Json& json) {
    if constexpr (std::is_same_v<T, Json>) {
        value = json;
    } else if constexpr (std::is_same_v<T, bool>) {
        value = json.flag();
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = json.string();
    } else if constexpr (std::is_floating_point_v<T>) {
        value = static_cast<T>(json.real());
    } else if constexpr (std::is_integral_v<T>) {
        value = static_cast<T>(json.bigNumber());
    } else {
        value.visitMembers([&](const std::string& name, auto& member) {
            if (json.has(name)) fromJson(member, json[name]);
        });
    }
}
template <class T>
void fromJson(std::vector<T>& values, const Json& json) {
    values.clear();
    for (const Json& element : json.list()) fromJson(values.emplace_back(), element);
}
template <class T>
void fromJson(std::set<T>& values, const Json& json) {
    values.clear();
    for (const Json& element : json.list()) {
        T value{};
        fromJson(value, element);
        values.insert(value);
    }
}
template <class Key, class T>
void fromJson(std::map<Key, T>& values, const Json& json) {
    values.clear();
    for (const auto& entry : json.map()) {
        fromJson(values[members::keyOf(entry.first, Key())], entry.second);
    }
}

}  // namespace world
