#pragma once

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "platform/engine/node/Layer.h"

#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// The damage that a unit takes: a growing stack of plates over its panel, one for each hit.
class DamagePointList : public engine::Layer {
public:
    static DamagePointList* create();

    void addDamageLabel(long long damage, int attribute, CharacterUtility::AttributeAffinity affinity);
    void clearLabels();

private:
    std::vector<Drelm::Framework::UI::UILayer*> labels;  // children, used again
    std::size_t nextIndex = 0;
};
