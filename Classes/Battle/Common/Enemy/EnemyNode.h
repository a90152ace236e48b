#pragma once

#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"

namespace Battle {

class EnemySkillNodeBase;
class SkillNodeBase;

// An enemy. It may have several forms, each with a gauge of its own: its first children. All its values are
// those of the current form. Skills lie below the forms; drops and statuses are its own children.
class EnemyNode : public CharacterNode {
public:
    enum EnemyActionState {
        Waiting = 0,
        SkillDecided = 2,
        ChangingForm = 3,  // until the display has shown it
        ChangeFormSkillDecided = 4,
        DeadBody = 5,
        Soul = 6,  // dead for longer
    };
    enum EnemyDeadType { Destroyed = 0, Escaped = 1 };

    static constexpr const char* kTypeName = "EnemyNode";
    explicit EnemyNode(const char* type = kTypeName) : CharacterNode(type) {}
    ~EnemyNode() override;
    void InitWithChildren() override;

    // Forms
    EnemyStateDataNode* getCurrentStateData() const { return formAt(getCurrentGaugeIndex()); }
    std::vector<EnemyStateDataNode*> getAllStateData() const { return GetChildren<EnemyStateDataNode>(); }
    EnemyStateDataNode* getAfterStateData() const;  // the next one; null when there is none to come
    int getAfterUnitId() const;
    int getCurrentGaugeIndex() const { return number("state_index"); }
    void setCurrentGaugeIndex(int index) { GetModel()->SetValue("state_index", index); }
    int getGaugeMax() const { return number("state_max"); }
    bool hasMultipleGauge() const { return getGaugeMax() > 1; }
    void countUpCurrentGauge();
    bool isRevivable() const;  // another form follows
    bool isCurrentStateHpEmpty() const;
    bool isAlive() const { return !isCurrentStateHpEmpty() || isRevivable(); }

    // Values of the form. Tribes and types are words already.
    int getUnitId() const override;
    int getBaseUnitId() const override;
    std::string getName() const override;
    BlockAttribute getAttribute() const override;
    int getRarity() const override;
    virtual int getSize() const;
    std::string getTribeMainId() const override;
    std::string getTribeMainName() const override;
    std::string getTribeSubId() const override;
    std::string getTribeSubName() const override;
    std::string getType() const override;
    std::string getTypeName() const override;
    long long getHp() const override;
    int getMaxHpPlus() const override;
    long long getMaxHp() override;
    long long getAttackBase() const override;
    int getAttackPlus() const override;
    long long getAttack() override;
    long long getDefenseBase() const override;
    int getDefensePlus() const override;
    long long getDefense() override;
    bool isGravityDamageCut() const { return number("gravity_damage_cut") == 1; }

    // Hit points, death and return
    void setHp(long long points);
    virtual void damaged(long long damage, bool uncounted);  // uncounted: by the statistics
    virtual void damaged(long long damage, EnemyDeadType type);
    virtual long long heal(long long points);  // answers by how much it has risen
    void regenerate();                         // by statuses of the field
    EnemyActionState getActionState() const { return static_cast<EnemyActionState>(number("action_state")); }
    void setActionState(EnemyActionState state) {
        GetModel()->SetValue("action_state", static_cast<int>(state));
    }
    void setWaitState() { setActionState(Waiting); }
    void setChangeFormState() { setActionState(ChangingForm); }
    void setDeadBodyState() { setActionState(DeadBody); }
    void setSoulState() { setActionState(Soul); }
    bool isDeadBodyState() const { return getActionState() == DeadBody; }
    bool isSoulEnemyLayer() const { return getActionState() == Soul; }
    virtual EnemyDeadType getDeadType() const { return static_cast<EnemyDeadType>(number("dead_type")); }
    virtual void setDeadType(EnemyDeadType type) {
        GetModel()->SetValue("dead_type", static_cast<int>(type));
    }
    void updateDeadState();
    bool hasDiedCurrentTurn() const;
    void changeForm();
    bool isJustAfterChangeForm() const { return justChangedForm; }
    void resurrection();
    void removeAllStatusNode();

    // Turns
    int getTurn() const;
    void setTurn(int turn, bool notify);
    void setMaxTurn(int turns);
    void updateTurn();
    void resetTurn(bool notify);
    int getActedTurn() const;
    void updateActedTurn();
    bool canUseSkill() const;
    bool isAttackable() const;

    // Drops
    int getDropEggID() const;
    int getDropBit() const;
    int getDropEggColor() const;
    bool isExistenceDrop() const { return getDropEggID() != 0; }
    void registEnemyDrop();

    // The skill that it has decided on; "" and nothing without one
    std::string getSkillName() const override;
    std::string getSkillComment() const override;
    virtual std::string getSkillTitle() const;
    std::vector<std::string> getSkillAnimationIds() const override;  // of all forms
    EnemySkillNodeBase* getDecidedSkill() const { return decidedSkill; }
    // Of those that it holds on to; null: none has come in its place
    virtual void onSkillReplaced(SkillNodeBase* old, EnemySkillNodeBase* skill);
    void invokeSkill();
    void invokeChargePanelSkill();  // the one that lies right below the enemy

    // Deciding. Previews draw from another generator than the battle's, and what they ask draws nothing.
    bool isPreviewingSkill() const { return previewsSkill; }
    virtual void decideInvokeSkill();
    virtual bool decideEveryTurnCountSkill();
    bool canInvokeFirstSkill();
    bool isInvokeChangeFormSkill() const;
    bool isChangeFormAttackable() const { return isInvokeChangeFormSkill(); }
    void decideInvokeChangeFormSkill();
    bool canInvokeNeighborDeadSkill(int deadUnitId);
    bool canInvokeOwnDeadSkill();

    using SkillList = std::vector<EnemySkillNodeBase*>;
    EnemySkillNodeBase* selectInvokeSkill(bool preview);
    EnemySkillNodeBase* selectEveryTurnCountSkill(int turnOffset, bool preview);
    EnemySkillNodeBase* selectInvokeSkill(const SkillList& candidates, bool preview);
    SkillList selectNoticeTriggerSkill(bool checkHpRate);  // those that the display announces
    SkillList excludeUnusableAntiSkill(SkillList candidates) const;
    virtual std::vector<SkillList> getSkillPriorityLists(SkillList candidates) const;
    bool hasEveryTurnCountSkill() const;  // nobody calls it yet
    virtual bool checkInvokeSkillHpRate(EnemySkillNodeBase* skill);
    bool checkInvokeUnitSkillTrigger(EnemySkillNodeBase* skill) const;
    bool checkInvokePanelBreakCount(EnemySkillNodeBase* skill) const;
    bool checkInvokePanelRemainCount(EnemySkillNodeBase* skill) const;
    bool checkInvokeLockPanelCount(EnemySkillNodeBase* skill) const;

    // State handlers
    void onAddNode(Message* message);
    void onEnemyDrop();
    void onEnemyAllDeadJudgeEnd() { justChangedForm = false; }
    void updateBreakBlocks();
    void clearBreakBLocks();

protected:
    SkillList formSkills() const;
    void decide(EnemySkillNodeBase* skill, int messageType, EnemyActionState state);
    void subscribeTurnStates();  // those in which the dead don't listen

    EnemySkillNodeBase* decidedSkill = nullptr;  // of the current form

private:
    EnemyStateDataNode* formAt(int index) const;
    template <class T>
    T ofForm(T (EnemyStateDataNode::*value)() const) const;
    bool canBeCandidate(EnemySkillNodeBase* skill);
    void spendFirstTime(EnemySkillNodeBase* chosen);

    bool recordedDead = false;
    bool justChangedForm = false;
    bool previewsSkill = false;
    std::vector<MinimumBlockInfo> breakBlocks;   // of this turn's taps
    std::vector<MinimumBlockInfo> frozenCracks;  // frozen panels cracked in this turn
};

}  // namespace Battle
