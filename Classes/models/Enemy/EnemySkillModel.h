/*
 * Carries one enemy skill as plain values, from its id and texts to the conditions of its use.
 * `createFromRow` fills the private fields straight from a database row, while the setters store
 * what they get unchecked. Rules between fields, such as one target out of four or not both panel
 * flags, therefore hold for a loaded skill but not by themselves for one put together through
 * setters. A model from the plain `create` starts without conditions and with a rate of 0.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A skill of an enemy's form: what it does, what is said about it, and when the enemy uses it. -1 stands for
// a condition that there isn't.
class EnemySkillModel : public Quorvane::ModelBase {
public:
    enum class AttentionType { None, Danger, Warning };

    // The model is autoreleased: who wants it beyond the current pool has to retain it.
    static EnemySkillModel* create();
    // Reads the new text tables alone, so its title stays empty; `getSkills` can fall back on the
    // old ones.
    static EnemySkillModel* create(long long skillId);  // null when there is none
    // Those of a skill set, by their ids.
    static engine::Vector<EnemySkillModel*> getSkills(long long skillSetId);
    // The words it looks up are "danger" and "warning"; `None` goes along as the value for other
    // text.
    static AttentionType toAttentionType(const std::string& text);

    long long getId() const { return id; }
    void setId(long long value) { id = value; }
    const std::string& getName() const { return name; }  // the line that is shown when it is used
    void setName(const std::string& text) { name = text; }
    const std::string& getEffectParameter() const { return effectParameter; }
    void setEffectParameter(const std::string& text) { effectParameter = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    // Filled from the old texts; with the new tables it is empty.
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    // How many seconds both lines stay; -1 leaves it to the battle.
    float getNameTime() const { return nameTime; }
    void setNameTime(float seconds) { nameTime = seconds; }
    // Also -1 for a skill with the old texts, which have no times.
    float getDescriptionTime() const { return descriptionTime; }
    void setDescriptionTime(float seconds) { descriptionTime = seconds; }
    AttentionType getAttentionType() const { return attentionType; }
    void setAttentionType(AttentionType value) { attentionType = value; }

    // ---- When it is used ----

    float getInvokeRate() const { return invokeRate; }
    void setInvokeRate(float value) { invokeRate = value; }
    // 0 has a meaning of its own when a row is read: it marks a skill of the enemy's own death and
    // sends the target to `invokeOwnDeadTargetId`.
    int getInvokeTimes() const { return invokeTimes; }
    void setInvokeTimes(int value) { invokeTimes = value; }
    int getInvokePriority() const { return invokePriority; }
    void setInvokePriority(int value) { invokePriority = value; }
    int getInvokeEveryTimeCount() const { return invokeEveryTimeCount; }
    void setInvokeEveryTimeCount(int value) { invokeEveryTimeCount = value; }
    // Comes from `hp_threshold`, the lower one from `hp_termination`; -1 when the trigger sets
    // none.
    int getInvokeUpperHpRate() const { return invokeUpperHpRate; }
    void setInvokeUpperHpRate(int value) { invokeUpperHpRate = value; }
    int getInvokeLowerHpRate() const { return invokeLowerHpRate; }
    void setInvokeLowerHpRate(int value) { invokeLowerHpRate = value; }
    bool isInvokeUnitSkillTrigger() const { return invokeUnitSkillTrigger; }
    void setInvokeUnitSKillTrigger(bool value) { invokeUnitSkillTrigger = value; }

    // One of the four targets is set: for a skill of the first turn, of its own death, against somebody who
    // is there, or of a neighbour's death.
    bool isInvokeFirstTime() const { return invokeFirstTime; }
    // True for a `first_time` of 1 and not for 2, which stands for `invokeAntiTarget`. It can be
    // true while `invokeFirstTargetId` is -1, since an `invoke_times` of 0 takes the target away
    // from it.
    void setInvokeFirstTime(bool value) { invokeFirstTime = value; }
    int getInvokeFirstTargetId() const { return invokeFirstTargetId; }
    void setInvokeFirstTargetId(int value) { invokeFirstTargetId = value; }
    int getInvokeOwnDeadTargetId() const { return invokeOwnDeadTargetId; }
    void setInvokeOwnDeadTargetId(int value) { invokeOwnDeadTargetId = value; }
    int getInvokeAntiTarget() const { return invokeAntiTarget; }
    void setInvokeAntiTarget(int value) { invokeAntiTarget = value; }
    int getInvokeNeighborDeadId() const { return invokeNeighborDeadId; }
    void setInvokeNeighborDeadId(int value) { invokeNeighborDeadId = value; }

    // So many panels broken, or left.
    bool isInvokePanelBreakCount() const { return invokePanelBreakCount; }
    // Setting one flag doesn't clear the other.
    void setInvokePanelBreakCount(bool value) { invokePanelBreakCount = value; }
    bool isInvokePanelRemainCount() const { return invokePanelRemainCount; }
    void setInvokePanelRemainCount(bool value) { invokePanelRemainCount = value; }
    const std::string& getInvokePanelAttribute() const { return invokePanelAttribute; }
    void setInvokePanelAttribute(const std::string& text) { invokePanelAttribute = text; }
    const std::string& getInvokePanelType() const { return invokePanelType; }
    void setInvokePanelType(const std::string& text) { invokePanelType = text; }
    const std::string& getInvokePanelStatus() const { return invokePanelStatus; }
    void setInvokePanelStatus(const std::string& text) { invokePanelStatus = text; }
    // Counts panels broken or left, depending on which of the two flags is true.
    int getInvokePanelCount() const { return invokePanelCount; }
    void setInvokePanelCount(int value) { invokePanelCount = value; }
    int getInvokeUpperLockPanelCount() const { return invokeUpperLockPanelCount; }
    void setInvokeUpperLockPanelCount(int value) { invokeUpperLockPanelCount = value; }
    int getInvokeLowerLockPanelCount() const { return invokeLowerLockPanelCount; }
    void setInvokeLowerLockPanelCount(int value) { invokeLowerLockPanelCount = value; }

private:
    // Expects the 24 columns of the queries in the .cpp, in their order.
    static EnemySkillModel* createFromRow(const std::vector<std::string>& row);

    long long id = 0;
    std::string name, effectParameter, description, title;
    float nameTime = -1, descriptionTime = -1;
    AttentionType attentionType = AttentionType::None;

    // A new model has 0 here and not -1, the same as a row without a trigger.
    float invokeRate = 0;
    int invokeTimes = -1, invokePriority = -1, invokeEveryTimeCount = -1;
    int invokeUpperHpRate = -1, invokeLowerHpRate = -1;
    bool invokeUnitSkillTrigger = false, invokeFirstTime = false;
    // After loading, at most one of these differs from -1.
    int invokeFirstTargetId = -1, invokeOwnDeadTargetId = -1, invokeAntiTarget = -1,
        invokeNeighborDeadId = -1;
    bool invokePanelBreakCount = false, invokePanelRemainCount = false;
    std::string invokePanelAttribute, invokePanelType, invokePanelStatus;
    int invokePanelCount = -1, invokeUpperLockPanelCount = -1, invokeLowerLockPanelCount = -1;
};
