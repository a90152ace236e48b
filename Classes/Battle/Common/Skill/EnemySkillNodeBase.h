#pragma once

#include "Classes/Battle/Common/Skill/SkillNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

namespace Battle {

// A skill of an enemy, with the rules of when it may be used. EnemyNode chooses by them.
class EnemySkillNodeBase : public SkillNodeBase {
public:
    static constexpr const char* kTypeName = "EnemySkillNodeBase";
    explicit EnemySkillNodeBase(const char* type = kTypeName) : SkillNodeBase(type) {}

    void invoke(CharacterNode* performer) override;         // one use less, if they are limited
    virtual bool canInvokeSkill(CharacterNode* performer);  // every effect can do something

    int getLevelupValue() const override { return 0; }
    std::string getSkillTitle() const { return getReplacedText(text("skill_title")); }
    long long getInvokeSkillId() const { return GetModel()->GetValue<long long>("invoke_skill_id"); }
    float getSkillNameTime() const { return real("skill_name_time"); }  // seconds; below 0: the usual time
    float getSkillDescriptionTime() const { return real("skill_description_time"); }
    int getAttentionType() const { return number("attention_type"); }  // 0 none, 2 a warning, else caution

    float getInvokeRate() const { return real("invoke_rate"); }  // percent
    int getInvokePriority() const { return number("invoke_priority"); }
    int getInvokeTimes() const { return number("invoke_times"); }  // left; below 0: no limit
    bool isInvokeTimesLimited() const { return getInvokeTimes() >= 0; }
    bool isUsedUp() const { return getInvokeTimes() == 0; }

    // Percent of the maximum; -1: no bound
    int getInvokeUpperHpRate() const { return number("invoke_upper_hp_rate"); }
    int getInvokeLowerHpRate() const { return number("invoke_lower_hp_rate"); }
    bool isInvokeHpLimited() const { return getInvokeUpperHpRate() >= 0 || getInvokeLowerHpRate() >= 0; }

    // Moments. Where an id is above 0, a unit or enemy of that id must be there.
    bool isInvokeFirstTime() const { return number("invoke_first_time") == 1; }
    int getInvokeFirstTargetId() const { return number("invoke_first_target_id"); }
    int getInvokeOwnDeadTargetId() const { return number("invoke_own_dead_target_id"); }
    bool isInvokeOwnDeadTime() const { return getInvokeOwnDeadTargetId() >= 0; }
    int getInvokeNeighborDeadId() const { return number("invoke_neighbor_dead_id"); }
    int getInvokeEveryTimeCount() const { return number("invoke_every_time_count"); }
    int getInvokeAntiTargetId() const { return number("invoke_anti_target_id"); }

    // Triggers
    bool isInvokeUnitSkillTrigger() const { return number("invoke_unit_skill_trigger") == 1; }
    bool isInvokePanelBreakCount() const { return number("invoke_panel_break_count") == 1; }
    bool isInvokePanelRemainCount() const { return number("invoke_panel_remain_count") == 1; }
    BlockAttribute getInvokePanelAttribute() const;  // None: any
    BlockType getInvokePanelType() const;            // None: any
    std::string getInvokePanelStatus() const { return text("invoke_panel_status"); }
    int getInvokePanelCount() const { return number("invoke_panel_count"); }
    int getInvokeUpperLockPanelCount() const { return number("invoke_upper_lock_panel_count"); }
    int getInvokeLowerLockPanelCount() const { return number("invoke_lower_lock_panel_count"); }
    bool isInvokeLockPanelTrigger() const {
        return getInvokeUpperLockPanelCount() != -1 || getInvokeLowerLockPanelCount() != -1;
    }
};

}  // namespace Battle
