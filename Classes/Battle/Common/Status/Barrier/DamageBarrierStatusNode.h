#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// Takes the hits on its unit until it breaks; the one that breaks it, too.
class DamageBarrierStatusNode : public StatusNodeBase {
public:
    explicit DamageBarrierStatusNode(const char* type = "DamageBarrierStatusNode") : StatusNodeBase(type) {}

    // The one that takes the unit's next hit; null without one
    static DamageBarrierStatusNode* of(const NodeBase* unit);

    int getBarrierHP() const { return number("count"); }
    void setBarrierHP(int points) { GetModel()->SetValue("count", points); }
    int getIsBarrierBreak() const { return number("index"); }
    void setIsBarrierBreak(int broken) { GetModel()->SetValue("index", broken); }
    int getDefaultMaxHp() const { return static_cast<int>(real("default_max_hp")); }

    // What the display still shows of it: hits are taken off as they are shown.
    int getWallValue() const;
    void setWallValue(int points) { GetModel()->SetValue("val", static_cast<float>(points)); }
    void damaged(long long points);

    // When it works: 1 for yes
    int getIsAlwaysActivation() const { return number("alwaysActivation"); }  // whatever its condition
    void setIsAlwaysActivation(int on) { GetModel()->SetValue("alwaysActivation", on); }
    int getIsFloorStart() const { return number("floorStart"); }
    void setIsFloorStart(int on) { GetModel()->SetValue("floorStart", on); }
    int getIsBattleStart() const { return number("battleStart"); }
    void setIsBattleStart(int on) { GetModel()->SetValue("battleStart", on); }
    int getIsBarrierResurrection() const { return number("resurrection"); }
    void setIsBarrierResurrection(int on) { GetModel()->SetValue("resurrection", on); }
    int getIsBarrierResurrectionEnabled() const { return number("barrierResurrectionEnabled"); }
    void setIsBarrierResurrectionEnabled(int on);

    bool checkConditionActive() override;
    std::string getIconName() const override { return ""; }

private:
    bool reportedActive = false;
};

}  // namespace Battle
