/*
 * Takes its status type, icon and description from one factor, "val", always with the same test,
 * so the three agree. Below 1, such as 0.5, is a debuff; exactly 1 still counts as a buff.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Bombs reach farther, or less far.
class ChangeBombRangeStatusNode : public StatusNodeBase {
public:
    ChangeBombRangeStatusNode() : StatusNodeBase("ChangeBombRangeStatusNode") {}

    float getBombRate() const { return real("val"); }
    int getStatusType() const override { return getBombRate() < 1 ? Debuff : Buff; }
    std::string getIconName() const override {
        return getBombRate() < 1 ? "ico_bombBlastDown.png" : "ico_bombBlastUp.png";
    }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getBombRate() < 1 ? "BOMB_SMALL" : "BOMB_BIG", showTurns, showCount);
    }
};

}  // namespace Battle
