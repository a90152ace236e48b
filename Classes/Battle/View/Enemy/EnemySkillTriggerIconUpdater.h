#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/View/Enemy/IconRow.h"

#include <string>
#include <vector>

namespace Battle {

class EnemyNode;
class EnemySkillNodeBase;

// What an enemy announces: the acts of the player that it will answer with a skill, and how near they are.
class EnemySkillTriggerIconUpdater : public IconRow {
public:
    enum Type : std::uint8_t {
        PanelBreak = 3,
        PanelRemain = 4,
        UnitSkill = 5,
        LockPanelUpper = 6,
        LockPanelLower = 7,
        LockPanelEqual = 8
    };
    enum State { New, Noticed, Met, Fires };
    struct TriggerModel {
        std::string textureName;
        std::uint8_t type = 0;
        BlockAttribute panelAttribute = BlockAttribute::None;  // any
        BlockType panelType = BlockType::None;
        std::string panelStatus;
        int panelCount = -1;  // that the icon tells; -1: none
        int attentionType = 0;
        int state = New;
    };

    explicit EnemySkillTriggerIconUpdater(engine::Node* anchor);

    void addOwner(EnemyNode* enemy) { owners.push_back(enemy); }
    virtual void updateStatus(bool reload);
    const std::vector<TriggerModel>& getTriggers() const { return triggers; }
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
