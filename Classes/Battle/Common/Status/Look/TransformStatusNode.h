#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include <functional>

namespace Battle {

struct DamageInfo;

// On a unit: it fights in another form. It doesn't end by itself: the display shows the way back first.
class TransformStatusNode : public StatusNodeBase {
public:
    static constexpr const char* kTypeName = "TransformStatusNode";
    TransformStatusNode() : StatusNodeBase(kTypeName) {}
    void reset();  // the unit's model, not its values: for the battle's end

    int getTransformUnitId() const { return number("transform_unit_id"); }         // in the total war
    bool isTransformCancel() const { return number("transform_is_cancel") == 1; }  // on its way back
    bool isInvokedNode() const { return number("transform_invoked") == 1; }        // has its form
    void setSkillBoost(int points) { GetModel()->SetValue("transform_sp_boost", points); }  // for that form
    // Once it has been shown, either way: the unit gets the figures, skills and abilities of the other one,
    // from the master data. Without such a unit there it stays as it is. `hpChanged` comes when the abilities
    // have worked, if the party's hit points are to be shown anew.
    void transform(const DamageInfo& record, const std::function<void()>& hpChanged = nullptr);
    void sendTranformCancel();  // asks for the way back
    void updateTurn() override;
    std::string getIconName() const override { return "ico_henshin.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("TRANSFORM", showTurns, showCount);
    }
};

}  // namespace Battle
