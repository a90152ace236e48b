#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <map>
#include <vector>

namespace Battle {

class ChangeFeverUiStatusNode;
class UnitNode;

// The party: its children are the units and what acts on all of them.
class PartyNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "PartyNode";
    explicit PartyNode(const char* type = kTypeName) : NodeBase(type) {}

    // The party of the battle that goes on, and its unit in front; null without one.
    static PartyNode* ofBattle();
    static UnitNode* currentUnit();

    UnitNode* getCurrent() const;  // whose turn it is
    std::vector<UnitNode*> getUnitList() const;
    std::vector<UnitNode*> getMineUnitList() const;  // this player's
    std::vector<UnitNode*> getSamePeerIdUnitList(
        const std::string& peerId) const;       // all, outside a co-op battle
    UnitNode* getUnitAtIndex(int index) const;  // from 1; null without one
    int getUnitIndexByViewIndex(int viewIndex) const;
    int getActiveUnitId() const;  // nobody calls it yet
    int getActiveBaseUnitId() const;
    bool isMineUnit(int index) const { return getUnitAtIndex(index) != nullptr; }
    int getPartyCost() const;  // of all units

    // One pool of hit points for all. Over-healed it may stand above the maximum, up to twice; it stays there
    // only while the flag is set.
    long long getCurrentHp() const { return GetModel()->GetValue<long long>("hp"); }
    bool isAlive() const { return getCurrentHp() > 0; }
    long long getRootHp() const;  // without statuses
    long long getMaxHp() const;
    long long getMaxHpWithoutRecalculation() const { return lastMaxHp; }  // when it was last asked for
    long long getEnhancedHp() const { return getMaxHp() - getRootHp(); }
    long long getOverHealMaxHp() const;
    bool isStayOverHealed() const { return GetModel()->GetValue<int>("over_heal") == 1; }
    void setStayOverHealed(bool stays) { GetModel()->SetValue("over_heal", stays ? 1 : 0); }
    void setCurrentHp(long long points);
    void setCurrentOverHealHp(long long points);
    void setHealHp(long long points);
    void setOverHealed(long long points);
    void initHp() { setCurrentHp(getMaxHp()); }
    virtual void damaged(long long points);
    virtual void rateDamaged(float rate);  // a share of the maximum
    void regenerate();

    void rotate();        // the next unit's turn
    void onTeamRotate();  // another team has come
    void additionalSpBoost();
    void cureAllDebuffStatus();
    // All abilities with one bugmax effect share the turn's first roll.
    float getBugmaxEffectInvokeRate(int effectId, float rate);

    // Statuses may change whose fever it is, and how it looks.
    void prepareFever();
    int getFeverType() const { return feverType; }  // 1: the collaboration's
    UnitNode* getFeverOwner() const { return feverOwner; }

    void Init() override;
    void InitWithChildren() override;

    // State handlers
    void updatePartyStatus();
    void onPartyRotate();
    void onContinuePlayer();
    void onPlayerInput() { hadFirstInput = true; }
    void updateProbability() { bugmaxRates.clear(); }
    void onPartyDamageUpdate(Message* message);
    void onUpdatePartyStatus(Message* message);

private:
    mutable long long lastMaxHp = 0;
    std::map<int, float> bugmaxRates;
    bool hadFirstInput = false;  // until then what raises the maximum fills the hit points too
    int feverType = 0;
    UnitNode* feverOwner = nullptr;
};

}  // namespace Battle
