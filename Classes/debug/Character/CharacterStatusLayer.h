#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <string>
#include <vector>

namespace engine {
class EditBox;
}

namespace Battle {

// The values of one character, each in a field to type in. Nothing changes before `dataUpdate`.
class CharacterStatusLayer : public engine::ColorLayer {
public:
    // Names that the model lacks get no row.
    static CharacterStatusLayer* create(Model* model, const std::vector<const char*>& parameters) {
        return engine::make<CharacterStatusLayer>(model, parameters);
    }
    bool init(Model* model, const std::vector<const char*>& parameters);

    Model* getModel() const { return model; }
    engine::EditBox* getEditBox(const std::string& parameter) const;  // null without a row
    void dataUpdate();                                                // into the model

private:
    using IParameter = Drelm::Framework::Battle::IParameter;
    struct Row {
        IParameter* parameter;
        engine::EditBox* box;
    };

    void addRow(IParameter* parameter);

    Model* model = nullptr;
    std::vector<Row> rows;
};

}  // namespace Battle
