/*
 * Builds a condition's model from named parameters: ints for what the battle keeps, strings for
 * the block's values. Values saved later are added or overwritten by name through one template
 * that serves both types.
 */
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"

#include "Classes/Battle/Common/Model/StoredParameters.h"

namespace Battle {

void StatusConditionModel::initSettingConditionParams() {
    AddParams({
        {Int, "condition_type", 0},
        {Int, "invoker_index", 0},  // whose ability it is
        {Int, "invoker_type", 0},   // 1 a unit, 2 another character
        {Int, "previous_condition", 0},
    });
}

void StatusConditionModel::init(std::map<std::string, std::string> block) {
    // The map is this function's own copy, so its values can be moved out.
    for (auto& [key, value] : block) AddParam(new Parameter<std::string>(key.c_str(), std::move(value)));
}

void StatusConditionModel::SetParamFromJsonData(const cJSON* array) {
    readStoredParameters(*this, array);
}

template <class T>
void StatusConditionModel::store(const std::string& name, const T& value) {
    // Saving 3 and then 5 under one name leaves one parameter holding 5, not two.
    if (GetParam(name.c_str())) {
        SetValue(name.c_str(), value);
    } else {
        AddParam(new Parameter<T>(name.c_str(), value));
    }
}

void StatusConditionModel::addSaveParam(const std::string& name, int value) {
    store(name, value);
}
void StatusConditionModel::addSaveParam(const std::string& name, const std::string& text) {
    store(name, text);
}

}  // namespace Battle
