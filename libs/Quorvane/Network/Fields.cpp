/*
 * Finds parts of an answer by name and hands them out as further Fields. Every lookup goes through
 * at, which gives a reference into the answer or to one shared null value, so a missing name needs
 * no special case in the callers. The parts point into the same answer and share its ownership.
 */
#include "libs/Quorvane/Network/Fields.h"

#include <algorithm>
#include <charconv>

using engine::Value;

namespace Quorvane {
namespace {

std::optional<long long> numberIn(const std::string& name) {
    long long number = 0;
    const char* end = name.data() + name.size();
    auto result = std::from_chars(name.data(), end, number);
    // The whole name must be a number that fits: "12" and "-3" do, while "12a", "+5" and an empty
    // name don't.
    if (result.ec != std::errc() || result.ptr != end) return std::nullopt;
    return number;
}

}  // namespace

const Value& Fields::at(const std::string& name) const {
    // Never deleted, so references to it stay good until the program ends.
    static const Value* const missing = new Value;
    if (name.empty()) return *value;
    return value->getType() == Value::Type::map ? engine::lookup(value->asMap(), name) : *missing;
}

std::optional<DateTime> Fields::date(const std::string& name) const {
    constexpr std::size_t kLength = 19;
    const Value& found = at(name);
    if (found.getType() != Value::Type::string) return std::nullopt;
    std::string text = found.asString();
    // The form has 10 characters for the day, a space and 8 for the time. A day alone is turned
    // away here.
    if (text.size() != kLength) return std::nullopt;
    return DateTime::fromString(text);
}

std::vector<Fields> Fields::list(const std::string& name) const {
    std::vector<Fields> elements;
    const Value& found = at(name);
    if (found.getType() == Value::Type::vector) {
        // Shares ownership of the whole answer but points at the element, which thus outlives this
        // Fields.
        for (const Value& element : found.asVector()) elements.push_back(Fields(value, &element));
        return elements;
    }
    // Names that aren't numbers are dropped: "10", "x" and "2" give the elements of "2" and "10".
    for (auto& member : members(name)) {
        if (numberIn(member.first)) elements.push_back(std::move(member.second));
    }
    return elements;
}

std::vector<std::pair<std::string, Fields>> Fields::members(const std::string& name) const {
    std::vector<std::pair<std::string, Fields>> members;
    const Value& found = at(name);
    if (found.getType() != Value::Type::map) return members;
    for (const auto& member : found.asMap())
        members.emplace_back(member.first, Fields(value, &member.second));
    std::sort(members.begin(), members.end(), [](const auto& a, const auto& b) {
        std::optional<long long> first = numberIn(a.first), second = numberIn(b.first);
        // Equal numbers such as "07" and "7" fall through to their names, which keeps the order
        // definite.
        if (first && second && *first != *second) return *first < *second;
        return first.has_value() != second.has_value() ? first.has_value() : a.first < b.first;
    });
    return members;
}

}  // namespace Quorvane
