// How a model tree is written into a battle's backup and read from it.
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/JsonText.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Log.h"

#include <cJSON.h>

#include <cstring>
#include <memory>

namespace Drelm::Framework::Battle::Model {
namespace {

constexpr const char* kVersionKey = "BATTLE_MODEL_FORMAT_VERSION";
// Compared to the letter when a backup is read: a new text here makes all backups written before
// it unreadable.
constexpr const char* kVersion = "7.10.0";

constexpr std::size_t kBytesPerParameter = 96;  // rather too many: what isn't written costs nothing

using JsonTree = std::unique_ptr<cJSON, void (*)(cJSON*)>;

JsonTree parse(const std::string& text) {
    // The tree owns its names and texts, so pointers into it hold only as long as the JsonTree
    // lives.
    return {parseBattleJson(text), cJSON_Delete};
}

}  // namespace

std::string Model::ConvToJsonStr() const {
    std::string json;
    json.reserve(kBytesPerParameter * countParameters());
    // The version is a member beside the root's own data, and appendData writes no braces, so both
    // fit into one object: {"version":{...},"type":"StatusModel","params":[...]}.
    json += "{\"version\":{\"";
    json += kVersionKey;
    json += "\":\"";
    json += kVersion;
    json += "\"},";
    appendData(json);
    json += '}';
    return json;
}

std::string Model::ConvToJsonStrCore() const {
    std::string json = "{";
    // Has no version, so ReadFromJsonStr refuses this text.
    appendData(json);
    json += '}';
    return json;
}

std::string Model::convToJsonStrModelData() const {
    std::string json;
    appendData(json);
    return json;
}

std::size_t Model::countParameters() const {
    std::size_t count = parameters.size();
    for (const Model* child : childModels) count += child->countParameters();
    return count;
}

void Model::appendData(std::string& json) const {
    // The type name goes in as it is and must hold no quotes or backslashes.
    json += "\"type\":\"";
    json += GetType();
    json += "\",\"params\":[";
    const char* separator = "";
    for (const IParameter* parameter : parameters) {
        json += separator;
        separator = ",";
        appendParameterStart(json, *parameter);
        if (auto* text = parameterAs<std::string>(const_cast<IParameter*>(parameter))) {
            json += '"';
            appendModelText(json, text->GetValue());
            json += '"';
        } else if (*parameter->typeName()) {
            parameter->appendValue(json);
        } else {
            json += "\"\"";
        }
        json += '}';
    }
    // This first separator closes the params and opens the models, so it is written only if there
    // is a child. Without one, the bracket after the loop closes the params and the object has no
    // "models" at all; with two, the text runs "params":[...],"models":[{...},{...}].
    separator = "],\"models\":[";
    for (const Model* child : childModels) {
        json += separator;
        separator = ",";
        json += '{';
        child->appendData(json);
        json += '}';
    }
    json += ']';
}

bool Model::IsValidBackUpJsonData(const cJSON* version) {
    const cJSON* text = version ? cJSON_GetObjectItem(version, kVersionKey) : nullptr;
    return cJSON_IsString(text) && std::strcmp(text->valuestring, kVersion) == 0;
}

bool Model::IsValidBackUpJsonString(const std::string& text) {
    // Parses the whole text for the answer. ReadFromJsonStr makes the same check itself, so asking
    // here first costs a second parse.
    JsonTree root = parse(text);
    return IsValidBackUpJsonData(cJSON_GetObjectItem(root.get(), "version"));
}

bool Model::ReadFromJsonStr(const std::string& text) {
    JsonTree root = parse(text);
    // Stands before the first change to the model, so a refused text leaves it as it was. A text
    // without a version is refused too.
    if (!IsValidBackUpJsonData(cJSON_GetObjectItem(root.get(), "version"))) return false;
    ReadFromJsonData(root.get());
    return true;
}

void Model::ReadFromJsonData(const cJSON* object) {
    if (!object) return;
    // The object's own "type" isn't looked at here: a child was already made from it, and for the
    // root the caller must bring a model of the right class.
    SetParamFromJsonData(cJSON_GetObjectItem(object, "params"));
    SetChildFromJsonData(cJSON_GetObjectItem(object, "models"));
}

void Model::SetChildFromJsonData(const cJSON* array) {
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        const cJSON* typeNode = cJSON_GetObjectItem(element, "type");
        const char* childType = cJSON_IsString(typeNode) ? typeNode->valuestring : "UnknownType";
        Model* child = Director::GetInstance()->GetModelFactoryLibrary().Create(childType);
        if (!child) {
            engine::log(engine::LogPriority::warning, "Battle", "a stored battle holds an unknown %s",
                        childType);
            // Everything below the unknown model is dropped with it, while its siblings are still
            // read.
            continue;
        }
        // The factory has already declared the child's parameters, which this needs, as it only
        // fills those that exist.
        child->ReadFromJsonData(element);
        AddChild(child);
    }
}

void Model::SetParamFromJsonData(const cJSON* array) {
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        JsonParameter entry(element);
        if (!entry.complete()) continue;
        IParameter* parameter = GetParam(entry.name);
        // Entries are matched by name and type, not by position, so a table's rows may change
        // places between writing and reading. A parameter that is new or has changed its type
        // keeps its starting value.
        if (!parameter || std::strcmp(parameter->typeName(), entry.type) != 0) continue;
        // Times, points, nodes and lists stay as they are.
        if (auto* big = parameterAs<long long>(parameter)) {
            if (cJSON_IsNumber(entry.value) || cJSON_IsString(entry.value))
                big->SetValue(wholeNumber(entry.value));
        } else if (cJSON_IsNumber(entry.value)) {
            if (auto* whole = parameterAs<int>(parameter)) whole->SetValue(entry.value->valueint);
            if (auto* real = parameterAs<float>(parameter))
                real->SetValue(static_cast<float>(entry.value->valuedouble));
            if (auto* fine = parameterAs<double>(parameter)) fine->SetValue(entry.value->valuedouble);
        } else if (cJSON_IsString(entry.value)) {
            if (auto* text = parameterAs<std::string>(parameter)) text->SetValue(entry.value->valuestring);
        }
    }
}

}  // namespace Drelm::Framework::Battle::Model
