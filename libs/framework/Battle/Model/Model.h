#pragma once

#include "libs/framework/Battle/Parameter.h"
#include "platform/engine/base/Value.h"

#include <cstdint>
#include <string>
#include <vector>

struct cJSON;

namespace Drelm::Framework::Battle::Model {

// One part of what a battle is made of: named values in a fixed order, and child models. The tree under the
// root is a battle's input, its running state, its result and, as JSON, its backup.
//
// A class declares its values as a table; see AddParams. It names its type in a constant:
//
//     class FloorModel : public Model {
//     public:
//         static constexpr const char* kTypeName = "FloorModel";
//         FloorModel() : Model(kTypeName) {}
//         void InitModelParams() override;
//     };
class Model {
public:
    explicit Model(const char* type);
    virtual ~Model();
    Model(const Model&) = delete;
    Model& operator=(const Model&) = delete;

    // Declares the values. The factory calls both once, right after the constructor.
    virtual void InitModelParams() {}
    virtual void Init() {}
    virtual int GetCategory() const { return 0; }
    virtual void SetParamFromJsonData(const cJSON* array);

    const char* GetType() const { return type.c_str(); }

    // Names may repeat: the first is found. The model owns its parameters.
    void AddParam(IParameter* parameter);
    IParameter* GetParam(const char* name) const;
    IParameter* GetParam(int index) const { return parameters[static_cast<std::size_t>(index)]; }
    int GetParamIndex(const char* name) const;  // -1 without one
    const std::vector<IParameter*>& getParameters() const { return parameters; }

    // Of a parameter that is there and has this type: GetValue<int>("turn"), SetValue("name", text). A wrong
    // name or type is logged and changes nothing.
    template <class T>
    decltype(auto) GetValue(const char* name) const {
        return valueOf<T>(GetType(), name, GetParam(name));
    }
    template <class T>
    void SetValue(const char* name, T value) {
        IParameter* found = GetParam(name);
        if (auto* parameter = parameterAs<StoredValue<T>>(found)) {
            parameter->SetValue(storedValue(std::move(value)));
        } else {
            reportWrongParameter(GetType(), name, found);
        }
    }

    // A child belongs to the parent that it names.
    void AddChild(Model* child);
    void RemoveChild(Model* child);  // from now on the caller's
    Model* GetParent() const { return parent; }
    void RemoveFromParent();
    const std::vector<Model*>& children() const { return childModels; }
    // One walk at a time for each model; children() has no such limit.
    Model* GetFirstChild();
    Model* GetNextChild();

    // A new model of this type with these numbers and texts, without children. Null without a factory.
    Model* copyModel() const;
    // The numbers and texts that both have; children and all else stay.
    void takeValues(const Model& other);
    void SetParamValuesFromDictionary(const engine::ValueMap& values);  // nobody calls it yet

    // The backup text: one line, with the version of its form.
    std::string ConvToJsonStr() const;
    std::string ConvToJsonStrCore() const;       // nobody calls it yet
    std::string convToJsonStrModelData() const;  // nobody calls it yet
    static bool IsValidBackUpJsonString(const std::string& text);
    static bool IsValidBackUpJsonData(const cJSON* version);
    // Into a fresh model: children are appended. False, and nothing is changed, for a text of another
    // version.
    bool ReadFromJsonStr(const std::string& text);
    void ReadFromJsonData(const cJSON* object);
    void SetChildFromJsonData(const cJSON* array);

    // Models have no form in XML.
    const char* ConvToXML() const { return nullptr; }
    void ReadFromXML(const void* element) {}

protected:
    enum ParameterType { Int, LongLong, Time, Float, Double, String };

    // A row of a class's table: {Int, "turn", 1}, {String, "name", ""}.
    struct ParameterRow {
        constexpr ParameterRow(ParameterType type, const char* name, int number)
            : type(type), name(name), number(number) {}
        constexpr ParameterRow(ParameterType type, const char* name, double number)
            : type(type), name(name), number(number) {}
        constexpr ParameterRow(ParameterType type, const char* name, const char* text)
            : type(type), name(name), text(text) {}
        ParameterType type;
        const char* name;
        double number = 0;
        const char* text = "";
    };

    // Appends the table's parameters, each with its starting value.
    template <std::size_t N>
    void AddParams(const ParameterRow (&rows)[N]) {
        AddParams(rows, N);
    }

private:
    friend class Node::NodeBase;
    void AddParams(const ParameterRow* rows, std::size_t count);
    void appendData(std::string& json) const;
    std::size_t countParameters() const;  // with those of all below

    FixedText<32> type;
    std::vector<std::uint32_t> nameHashes;  // beside the parameters: a look-up touches only these
    std::vector<IParameter*> parameters;
    Model* parent = nullptr;
    std::vector<Model*> childModels;
    std::size_t childCursor = 0;
    Node::NodeBase* node = nullptr;  // the one made for this model: it learns when the model goes
};

}  // namespace Drelm::Framework::Battle::Model
