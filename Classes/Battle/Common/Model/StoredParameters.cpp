/*
 * Rebuilds a model's values from a backup in two passes over the same array: the first declares
 * each number or text with an empty default, the second fills them in.
 */
#include "Classes/Battle/Common/Model/StoredParameters.h"

#include "libs/framework/Battle/JsonText.h"
#include "libs/framework/Battle/Model/Model.h"

#include <cJSON.h>

namespace Battle {

using namespace Drelm::Framework::Battle;

void readStoredParameters(Model::Model& model, const cJSON* array) {
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        JsonParameter found(element);
        std::string type = found.type ? found.type : "", name = found.name ? found.name : "";
        if (name == "PRAM_UNIQUE_NAME") continue;
        if (type == "string") {
            model.AddParam(new Parameter<std::string>(name.c_str(), ""));
        } else if (type == "int") {
            model.AddParam(new Parameter<int>(name.c_str(), 0));
        } else if (type == "float") {
            model.AddParam(new Parameter<float>(name.c_str(), 0));
        }
    }
    // Naming the base class bypasses any override, so a model may call this function from its own
    // SetParamFromJsonData without endless recursion.
    model.Model::Model::SetParamFromJsonData(array);
}

}  // namespace Battle
