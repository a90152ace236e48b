#pragma once

#include "Classes/models/Unit/UnitTag.h"
#include "platform/engine/node/Layer.h"

namespace Drelm::Framework::UI {
class UILayer;
}

// A plate with a word on what a unit does. The colours of its edge tell where the unit has it from.
class UnitTagLayer : public engine::Layer {
public:
    // The small one has no icon. Null without its layout.
    static UnitTagLayer* create(UnitModel::UnitTag* tag, bool isSmall);
    bool init(UnitModel::UnitTag* tag, bool isSmall);
    void set(UnitModel::UnitTag* tag);

private:
    bool init() override { return Layer::init(); }

    Drelm::Framework::UI::UILayer* layout = nullptr;
    bool isSmall = false;
};
