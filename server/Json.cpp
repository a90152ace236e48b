#include "server/Json.h"

#include <cJSON.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <string_view>

namespace world {

namespace {

constexpr double kMostExact = 9007199254740992;  // 2^53

Json copyOf(const cJSON* item) {
    if (cJSON_IsBool(item)) return cJSON_IsTrue(item) != 0;
    if (cJSON_IsString(item)) return item->valuestring;
    if (cJSON_IsNumber(item)) {
        double number = item->valuedouble;
        bool isWhole = std::floor(number) == number && std::fabs(number) <= kMostExact;
        return isWhole ? Json(static_cast<std::int64_t>(number)) : Json(number);
    }
    if (cJSON_IsArray(item)) {
        Json::List list;
        for (const cJSON* child = item->child; child; child = child->next) list.push_back(copyOf(child));
        return list;
    }
    if (cJSON_IsObject(item)) {
        Json::Map members;
        for (const cJSON* child = item->child; child; child = child->next) {
            members[child->string] = copyOf(child);
        }
        return members;
    }
    return {};
}

void quote(std::string& text, const std::string& content) {
    text += '"';
    for (char character : content) {
        constexpr std::string_view kPlain = "\"\\\b\f\n\r\t", kEscaped = "\"\\bfnrt";
        const std::size_t index = kPlain.find(character);
        if (index != std::string_view::npos) {
            text += '\\';
            text += kEscaped[index];
        } else if (static_cast<unsigned char>(character) < ' ') {
            char code[8];
            std::snprintf(code, sizeof code, "\\u%04x", character);
            text += code;
        } else {
            text += character;
        }
    }
    text += '"';
}

}  // namespace

Json Json::parse(const std::string& text) {
    std::unique_ptr<cJSON, decltype(&cJSON_Delete)> tree(cJSON_ParseWithLength(text.data(), text.size()),
                                                         cJSON_Delete);
    return copyOf(tree.get());
}

std::string Json::text() const {
    return pages(0);
}

std::string Json::pages(int levels) const {
    std::string text;
    write(text, levels, 0);
    return text;
}

void Json::write(std::string& text, int levels, int depth) const {
    const auto beginLine = [&](int indentation) {
        if (depth < levels) text.append(1, '\n').append(static_cast<std::size_t>(indentation), ' ');
    };
    if (const Map* members = std::get_if<Map>(&value)) {
        text += '{';
        for (const auto& member : *members) {
            if (&member != &*members->begin()) text += ',';
            beginLine(depth + 1);
            quote(text, member.first);
            text += ':';
            member.second.write(text, levels, depth + 1);
        }
        if (!members->empty()) beginLine(depth);
        text += '}';
    } else if (const List* elements = std::get_if<List>(&value)) {
        text += '[';
        for (const Json& element : *elements) {
            if (&element != &elements->front()) text += ',';
            beginLine(depth + 1);
            element.write(text, levels, depth + 1);
        }
        if (!elements->empty()) beginLine(depth);
        text += ']';
    } else if (const std::string* content = std::get_if<std::string>(&value)) {
        quote(text, *content);
    } else if (const double* number = std::get_if<double>(&value)) {
        char digits[40];
        std::snprintf(digits, sizeof digits, "%.17g", std::isfinite(*number) ? *number : 0);
        text += digits;
    } else if (const std::int64_t* whole = std::get_if<std::int64_t>(&value)) {
        text += std::to_string(*whole);
    } else {
        text += isNull() ? "null" : std::get<bool>(value) ? "true" : "false";
    }
}

std::int64_t Json::bigNumber() const {
    if (const std::int64_t* whole = std::get_if<std::int64_t>(&value)) return *whole;
    if (const std::string* text = std::get_if<std::string>(&value)) return std::atoll(text->c_str());
    double number = real();
    return std::fabs(number) < 9e18 ? static_cast<std::int64_t>(number) : 0;
}

double Json::real() const {
    if (const double* number = std::get_if<double>(&value)) return *number;
    if (const std::int64_t* whole = std::get_if<std::int64_t>(&value)) return static_cast<double>(*whole);
    if (const bool* flag = std::get_if<bool>(&value)) return *flag;
    if (const std::string* text = std::get_if<std::string>(&value)) return std::atof(text->c_str());
    return 0;
}

std::string Json::string() const {
    if (const std::string* text = std::get_if<std::string>(&value)) return *text;
    return isNull() || isMap() || isList() ? "" : text();
}

const Json::List& Json::list() const& {
    static const List none;
    const List* elements = std::get_if<List>(&value);
    return elements ? *elements : none;
}

const Json::Map& Json::map() const& {
    static const Map none;
    const Map* members = std::get_if<Map>(&value);
    return members ? *members : none;
}

const Json& Json::operator[](const std::string& name) const& {
    static const Json none;
    auto found = map().find(name);
    return found == map().end() ? none : found->second;
}

const Json& Json::operator[](int index) const& {
    static const Json none;
    return index >= 0 && static_cast<std::size_t>(index) < list().size()
               ? list()[static_cast<std::size_t>(index)]
               : none;
}

Json& Json::operator[](const std::string& name) & {
    if (!isMap()) value = Map();
    return std::get<Map>(value)[name];
}

void Json::add(Json element) {
    if (!isList()) value = List();
    std::get<List>(value).push_back(std::move(element));
}

}  // namespace world
