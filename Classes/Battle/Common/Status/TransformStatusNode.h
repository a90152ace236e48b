#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On a unit: it fights in another form. It doesn't end by itself: the display shows the way back first.
class TransformStatusNode : public StatusNodeBase {
public:
    static constexpr const char* kTypeName = "TransformStatusNode";
    TransformStatusNode() : StatusNodeBase(kTypeName) {}
    void reset() {}  // back to its own form

    bool isTransformCancel() const { return number("transform_is_cancel") == 1; }           // on its way back
    bool isInvokedNode() const { return number("transform_invoked") == 1; }                 // has its form
    void setSkillBoost(int points) { GetModel()->SetValue("transform_sp_boost", points); }  // for that form
    void sendTranformCancel();  // asks for the way back
    void updateTurn() override;
};

}  // namespace Battle
