#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <map>
#include <string>

namespace Battle {

// One condition of an ability. After the numbers that the battle keeps for it, it has the values of its block
// in the condition's text, as strings, and then what the condition remembers.
class StatusConditionModel : public Model {
public:
    static constexpr const char* kTypeName = "StatusConditionModel";
    StatusConditionModel() : Model(kTypeName) {}
    void SetParamFromJsonData(const cJSON* array) override;

    void initSettingConditionParams();  // first
    void init(std::map<std::string, std::string> block);

    // Added when it's new.
    void addSaveParam(const std::string& name, int value);
    void addSaveParam(const std::string& name, const std::string& text);

private:
    template <class T>
    void store(const std::string& name, const T& value);
};

}  // namespace Battle
