#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace engine::realtime {

using Bytes = std::vector<std::uint8_t>;

// What an event or a room's description carries: a typed value for each text key.
class Hashtable {
public:
    using Value = std::variant<Bytes, std::int16_t, std::int32_t, double, std::string>;

    void put(const std::string& key, Bytes value) { values[key] = std::move(value); }
    void put(const std::string& key, const void* data, std::size_t size) {
        auto* first = static_cast<const std::uint8_t*>(data);
        values[key] = Bytes(first, first + size);
    }
    void put(const std::string& key, std::int16_t value) { values[key] = value; }
    void put(const std::string& key, std::int32_t value) { values[key] = value; }
    void put(const std::string& key, double value) { values[key] = value; }
    void put(const std::string& key, std::string value) { values[key] = std::move(value); }
    void put(const std::string& key, const char* value) { values[key] = std::string(value); }
    // Takes over another table's value, if it has the key.
    void copy(const std::string& key, const Hashtable& from) {
        auto found = from.values.find(key);
        if (found != from.values.end()) values[key] = found->second;
    }

    bool contains(const std::string& key) const { return values.count(key) != 0; }
    // Null when the key is missing or holds another type; `contains` tells which.
    template <class T>
    const T* get(const std::string& key) const {
        auto found = values.find(key);
        return found == values.end() ? nullptr : std::get_if<T>(&found->second);
    }

    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }
    std::size_t size() const { return values.size(); }
    // Roughly what it takes on its way.
    std::size_t byteCount() const;

private:
    std::map<std::string, Value> values;
};

}  // namespace engine::realtime
