#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace world {

// A JSON value that is copied like any other:
//
//     Json answer{{"name", "Mira"}, {"units", Json::List{1, 2}}};
//     answer["rank"] = 5;
//     answer["units"][1].number();   // 2
//
// What isn't there, or is of another kind, reads as null, 0, "" or empty. A text counts as the number that it
// begins with.
class Json {
public:
    using List = std::vector<Json>;
    using Map = std::map<std::string, Json>;

    Json() = default;
    Json(bool flag) : value(flag) {}
    Json(int number) : value(std::int64_t{number}) {}
    Json(std::int64_t number) : value(number) {}
    Json(double number) : value(number) {}
    Json(const char* text) : value(std::string(text)) {}
    Json(std::string text) : value(std::move(text)) {}
    Json(List list) : value(std::move(list)) {}
    Json(Map members) : value(std::move(members)) {}
    Json(std::initializer_list<Map::value_type> members) : value(Map(members)) {}

    static Json parse(const std::string& text);  // null when it is none
    std::string text() const;
    // For people: the outer levels a line for each member, what lies deeper in one line.
    std::string pages(int levels) const;

    bool isNull() const { return value.index() == 0; }
    bool isNumber() const { return value.index() == 2 || value.index() == 3; }
    bool isMap() const { return std::holds_alternative<Map>(value); }
    bool isList() const { return std::holds_alternative<List>(value); }
    int number() const { return static_cast<int>(bigNumber()); }
    std::int64_t bigNumber() const;
    double real() const;
    bool flag() const { return real() != 0; }
    std::string string() const;
    // Of a passing value they are copies, so that a loop may go through them.
    const List& list() const&;
    List list() && { return std::as_const(*this).list(); }
    const Map& map() const&;
    Map map() && { return std::as_const(*this).map(); }

    const Json& operator[](const std::string& name) const&;
    Json operator[](const std::string& name) && { return std::as_const(*this)[name]; }
    const Json& operator[](int index) const&;
    const Json& operator[](int index) & { return std::as_const(*this)[index]; }
    Json operator[](int index) && { return std::as_const(*this)[index]; }
    bool has(const std::string& name) const { return map().count(name) != 0; }
    // These make a map or a list of the value.
    Json& operator[](const std::string& name) &;
    void add(Json element);

    bool operator==(const Json& other) const { return value == other.value; }
    bool operator!=(const Json& other) const { return value != other.value; }

private:
    void write(std::string& text, int levels, int depth) const;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Map> value;
};

}  // namespace world
