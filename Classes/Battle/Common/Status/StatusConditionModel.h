#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"

#include <map>

namespace Battle {

// One condition of an ability. After the numbers that the battle keeps for it, it has the values of its block
// in the condition's text, as strings.
class StatusConditionModel : public Model {
public:
    static constexpr const char* kTypeName = "StatusConditionModel";
    StatusConditionModel() : Model(kTypeName) {}
    void SetParamFromJsonData(const cJSON* array) override;

    void initSettingConditionParams();  // first
    void init(std::map<std::string, std::string> block);
};

}  // namespace Battle
