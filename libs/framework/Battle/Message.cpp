/*
 * Turns messages into JSON and back, and manages the parameters they own. Each parameter is
 * written with its type's name, and readParameter uses that name to choose the class to build.
 * Basic types are built in; the game adds its own through addReadableType, which must happen
 * before a text with them is read.
 */
#include "libs/framework/Battle/Message.h"

#include "libs/framework/Battle/JsonText.h"
#include "platform/engine/base/Log.h"

#include <cJSON.h>

#include <cstring>
#include <map>

namespace Drelm::Framework::Battle {
namespace {

using Creator = IParameter* (*)(const char* name);

std::map<std::string, Creator>& gameTypes() {
    // Made on first use, so types can be registered even while other static objects are being
    // initialized.
    static std::map<std::string, Creator> types;
    return types;
}

IParameter* readParameter(const JsonParameter& entry) {
    auto is = [&](const char* type) { return std::strcmp(entry.type, type) == 0; };
    const char* name = entry.name;
    const cJSON* value = entry.value;
    // The built-in names are tested first, so a registered type can't replace them.
    if (is("int")) return new Parameter<int>(name, value->valueint);
    // The value may be a number or, when it is long, a quoted text from parseBattleJson.
    if (is("long long")) return new Parameter<long long>(name, wholeNumber(value));
    if (is("float")) return new Parameter<float>(name, static_cast<float>(value->valuedouble));
    if (is("double")) return new Parameter<double>(name, value->valuedouble);
    if (is("string")) return new Parameter<std::string>(name, value->valuestring ? value->valuestring : "");

    IParameter* parameter = nullptr;
    if (is("Vec2")) {
        parameter = new Parameter<engine::Vec2>(name, {});
    } else if (auto found = gameTypes().find(entry.type); found != gameTypes().end()) {
        parameter = found->second(name);
    }
    // These types start out without their value and read it from the node themselves.
    if (parameter) parameter->Parse(value);
    return parameter;
}

}  // namespace

Message::~Message() {
    for (IParameter* parameter : parameters) delete parameter;
}

IParameter* Message::GetParamaer(const std::string& name) const {
    // With several of the same name the first one is found.
    for (IParameter* parameter : parameters) {
        if (name == parameter->GetName()) return parameter;
    }
    return nullptr;
}

Message* Message::createDeepCopy() const {
    auto* copy = new Message(type);
    for (IParameter* parameter : parameters) copy->AddParameter(parameter->copyParameter());
    return copy;
}

std::string Message::ToString() const {
    std::string json = "{\"type\":";
    appendWhole(json, type);
    // The first parameter also opens the array, so a message without any has no "params" at all:
    // {"type":3}.
    const char* separator = ",\"params\":[";
    for (const IParameter* parameter : parameters) {
        json += separator;
        separator = ",";
        appendParameterStart(json, *parameter);
        std::size_t start = json.size();
        // Strings need quotes and escapes, so they don't go through appendValue.
        if (auto* text = parameterAs<std::string>(const_cast<IParameter*>(parameter))) {
            json += '"';
            appendJsonText(json, text->GetValue());
            json += '"';
        } else {
            parameter->appendValue(json);
        }
        // An unchanged length means that the parameter wrote nothing, and a bare "value": would
        // make the whole message malformed.
        if (json.size() == start) json += "\"\"";  // lives in memory only, yet the others shall be readable
        json += '}';
    }
    if (!parameters.empty()) json += ']';
    json += '}';
    return json;
}

Message* Message::FromString(const char* text) {
    cJSON* root = text ? parseBattleJson(text) : nullptr;
    if (!root) {
        engine::log(engine::LogPriority::warning, "Battle", "a message isn't JSON");
        return nullptr;
    }
    auto* message = new Message(memberInt(root, "type", 0));
    message->SetParamFromJsonData(cJSON_GetObjectItem(root, "params"));
    // Frees the names and values as well, so a registered type must not keep pointers into them.
    cJSON_Delete(root);
    return message;
}

void Message::SetParamFromJsonData(const cJSON* array) {
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        JsonParameter entry(element);
        if (!entry.complete()) continue;
        // Unknown types give null and are left out, while the rest of the message is still read.
        if (IParameter* parameter = readParameter(entry)) AddParameter(parameter);
    }
}

bool Message::addReadableType(const char* type, IParameter* (*create)(const char* name)) {
    // The first registration of a name stays; a second one changes nothing and returns false.
    return gameTypes().emplace(type, create).second;
}

}  // namespace Drelm::Framework::Battle
