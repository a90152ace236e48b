#pragma once

#include "Classes/Battle/View/Enemy/IconRow.h"
#include "Classes/Battle/View/Enemy/TriggerModel.h"

#include <string>
#include <vector>

namespace Battle {

class EnemyNode;
class EnemySkillNodeBase;

// What an enemy announces: the acts of the player that it will answer with a skill, and how near they are.
class EnemySkillTriggerIconUpdater : public IconRow {
public:
    explicit EnemySkillTriggerIconUpdater(engine::Node* anchor);

    void addOwner(EnemyNode* enemy) { owners.push_back(enemy); }
    virtual void updateStatus(bool reload);
    const std::vector<TriggerModel>& getTriggers() const { return triggers; }
    // What lets this skill off, as it stands now. None of them is `Noticed`.
    static std::vector<TriggerModel> triggersOf(const EnemyNode& enemy, EnemySkillNodeBase* skill);
    static std::string getTriggerIconTextureName(const TriggerModel& trigger);

private:
    long countIcons() const override { return static_cast<long>(triggers.size()); }
    void showIcon(UILayer* layer, long icon) const override;
    std::string timelineOf(long icon, bool takesTurns) const override;
    void addTriggers(const EnemyNode& enemy, EnemySkillNodeBase* skill);

    std::vector<EnemyNode*> owners;
    std::vector<TriggerModel> triggers;
    std::vector<EnemySkillNodeBase*> noticedSkills;  // of the last update; only compared
};

}  // namespace Battle
