#pragma once

#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Value.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Quorvane {

// What a server has answered, or a part of it, read by name. Without a name a part reads itself: an element
// of a list of numbers is `element.number()`. What is missing or of another kind is 0, "", false or empty.
// Copies are cheap, and each keeps the whole answer.
class Fields {
public:
    Fields() : Fields(engine::Value()) {}
    explicit Fields(engine::Value value) : value(std::make_shared<engine::Value>(std::move(value))) {}

    // False also for null.
    bool has(const std::string& name) const { return !at(name).isNull(); }
    int number(const std::string& name = "") const { return at(name).asInt(); }
    long long bigNumber(const std::string& name = "") const { return at(name).asLong(); }
    float real(const std::string& name = "") const { return at(name).asFloat(); }
    bool flag(const std::string& name = "") const { return at(name).asBool(); }
    std::string text(const std::string& name = "") const { return at(name).asString(); }
    // None for what isn't written as "2020-01-10 12:00:00": the old date then stays.
    std::optional<DateTime> date(const std::string& name = "") const;

    // As it came, for what is stored whole; empty for what is no list.
    const engine::ValueVector& values(const std::string& name = "") const { return at(name).asVector(); }

    // For who stores it as it came.
    const engine::Value& raw(const std::string& name = "") const { return at(name); }
    Fields part(const std::string& name) const { return Fields(value, &at(name)); }
    // The elements of a list, or of a map whose names are numbers, in their order.
    std::vector<Fields> list(const std::string& name = "") const;
    // The members of a map with their names: the numbers in their order, then the others in theirs.
    std::vector<std::pair<std::string, Fields>> members(const std::string& name = "") const;
    // An object, empty or not, and not a list.
    bool isMap(const std::string& name = "") const { return at(name).getType() == engine::Value::Type::map; }
    bool isList(const std::string& name = "") const {
        return at(name).getType() == engine::Value::Type::vector;
    }

private:
    Fields(const std::shared_ptr<const engine::Value>& whole, const engine::Value* part)
        : value(whole, part) {}
    const engine::Value& at(const std::string& name) const;

    std::shared_ptr<const engine::Value> value;
};

}  // namespace Quorvane
