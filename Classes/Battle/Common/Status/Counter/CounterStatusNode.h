#pragma once

#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"

namespace Battle {

// "counter": strikes back at each attacker, or at those of the colour that "target" names.
class CounterStatusNode : public CounterStatusNodeBase {
public:
    CounterStatusNode() : CounterStatusNodeBase("CounterStatusNode") {}

    void invokeCounter(CharacterNode* owner, CharacterNode* attacker) override;
    std::string getTargetStr() const { return text("target"); }
    int getTargetAttribute() const;  // 0: any
};

}  // namespace Battle
