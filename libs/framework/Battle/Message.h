#pragma once

#include "libs/framework/Battle/Parameter.h"

#include <string>
#include <vector>

struct cJSON;

namespace Drelm::Framework::Battle {

// What the parts of a battle tell each other: a number that says what happened, and named values. Made with
// new, handed to DefaultManager::PostMessage, deleted after everybody has heard it.
class Message {
public:
    // Those that the framework handles itself; all others belong to the battle.
    enum SystemType { kDestroyNode = 0, kAddChild = 1, kChangeState = 2 };

    explicit Message(int type) : type(type) {}
    ~Message();
    Message(const Message&) = delete;
    Message& operator=(const Message&) = delete;

    int GetType() const { return type; }

    // The first of that name, null without one.
    IParameter* GetParamaer(const std::string& name) const;
    const std::vector<IParameter*>& getParameters() const { return parameters; }

    // Of a parameter that is there and has this type: GetValue<int>("state").
    template <class T>
    decltype(auto) GetValue(const std::string& name) const {
        return valueOf<T>("message", name.c_str(), GetParamaer(name));
    }

    // Appends, whatever is there already: the first of a name stays in force. The type of the value is the
    // one to ask for later, to the letter: SetValue<CharacterNode*>("target", unit).
    template <class T>
    void SetValue(const std::string& name, T value) {
        AddParameter(new Parameter<StoredValue<T>>(name.c_str(), storedValue(std::move(value))));
    }
    // The same without a name.
    template <class T>
    void AddValue(T value) {
        SetValue("", std::move(value));
    }
    void AddParameter(IParameter* parameter) { parameters.push_back(parameter); }

    Message* createDeepCopy() const;

    std::string ToString() const;  // nobody calls it yet
    // Null when the text isn't JSON.
    static Message* FromString(const char* text);  // nobody calls it yet
    void SetParamFromJsonData(const cJSON* array);

    // Lets messages be read with values of a type that the framework doesn't know.
    static bool addReadableType(const char* type, IParameter* (*create)(const char* name));

private:
    int type;
    std::vector<IParameter*> parameters;
};

}  // namespace Drelm::Framework::Battle
