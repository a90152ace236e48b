/*
 * Declares the values of the board and restores them from a backup, with the panels handled apart
 * from the plain numbers.
 */
#include "Classes/Battle/Common/Model/PuzzleModel.h"

#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Puzzle/Block/BlockData.h"
#include "libs/framework/Battle/JsonText.h"

#include <cJSON.h>

namespace Battle {

void PuzzleModel::InitModelParams() {
    // The list of panels has a type of its own, so it can't go into the table of simple values
    // below.
    AddParam(new Parameter<std::vector<BlockData>>("blocks", {}));
    AddParams({
        {Float, "red_ratio", 0.2},  // how often new panels have this colour
        {Float, "blue_ratio", 0.2},
        {Float, "green_ratio", 0.2},
        {Float, "yellow_ratio", 0.2},
        {Float, "pink_ratio", 0.2},
        // panels in a chain that makes a crash panel
        {Int, "crash_panel_materials", Settings::GetInstance()->Get("block_crash_count", 6.0)},
    });
}

void PuzzleModel::SetParamFromJsonData(const cJSON* array) {
    Model::SetParamFromJsonData(array);
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        Drelm::Framework::Battle::JsonParameter entry(element);
        if (!entry.complete()) continue;
        auto* panels = Drelm::Framework::Battle::parameterAs<std::vector<BlockData>>(GetParam(entry.name));
        // Panels are parsed only if the entry's name leads to a list of panels and its stored type
        // matches; other entries are passed over.
        if (panels && std::strcmp(entry.type, panels->typeName()) == 0) panels->Parse(entry.value);
    }
}

}  // namespace Battle
