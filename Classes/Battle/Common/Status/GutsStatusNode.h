#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Keeps an enemy from falling below some of its hit points: "val", or that share of the maximum for "rate".
// It does so in "count" turns, or without end below 0.
class GutsStatusNode : public StatusNodeBase {
public:
    explicit GutsStatusNode(const char* type = "GutsStatusNode") : StatusNodeBase(type) {}

    // What a blow leaves; hp is what it would leave.
    virtual long long getApplyHP(long long hp, long long maxHp, long long damage);
    bool isSkillCancel() const { return number("transform_is_cancel") == 1; }  // skills can take it away
    int getInvokeGuts() const { return number("invoke_guts"); }                // 1: it has held in this turn
    void setInvokeGuts(int held) { GetModel()->SetValue("invoke_guts", held); }

    void updateTurn() override;
    std::string getIconName() const override { return "ico_Guts.png"; }
    std::string getDescription(bool showTurns, bool showCount) override;
};

}  // namespace Battle
