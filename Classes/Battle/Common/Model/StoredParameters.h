#pragma once

struct cJSON;

namespace Drelm::Framework::Battle::Model {
class Model;
}

namespace Battle {

// For models that don't declare their values because they come from a skill text: declares the numbers and
// texts that a "params" array of the backup holds, and reads them.
void readStoredParameters(Drelm::Framework::Battle::Model::Model& model, const cJSON* array);

}  // namespace Battle
