#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the party: its ability fills the fever's gauge, by points or by thousandths of what the gauge holds.
class EnhanceFeverStatusNode : public StatusNodeBase {
public:
    EnhanceFeverStatusNode() : StatusNodeBase("EnhanceFeverStatusNode") {}

    virtual int getFeverPoint() const { return number("count"); }
    bool isFixVal() const { return number("type") != 0; }
    std::string getAnimationId() const { return text("animation"); }
    void onInvokeAbility(NodeBase* owner, int count) override;
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
