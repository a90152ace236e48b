#include "Classes/Battle/View/Enemy/EnemySkillTriggerIconUpdater.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <optional>

namespace Battle {
namespace {

std::string colorName(BlockAttribute color) {
    static constexpr const char* kNames[] = {"all", "red", "green", "blue", "yellow", "pink"};
    const auto index = static_cast<std::size_t>(color);
    return index < std::size(kNames) ? kNames[index] : kNames[0];
}

TriggerModel panelTrigger(const EnemySkillNodeBase& skill, TriggerModel::Type type) {
    TriggerModel trigger;
    trigger.type = type;
    trigger.panelAttribute = skill.getInvokePanelAttribute();
    trigger.panelType = trigger.ownPanelType = skill.getInvokePanelType();
    if (trigger.panelType == BlockType::ColorJammer) trigger.panelType = BlockType::Jammer;
    if (trigger.panelType == BlockType::FixTimeBomb) trigger.panelType = BlockType::TimeBomb;
    trigger.panelStatus = skill.getInvokePanelStatus();
    trigger.panelCount = skill.getInvokePanelCount();
    return trigger;
}

// What its icon tells; none for a skill that any skill of a unit lets off.
std::optional<int> numberOf(const TriggerModel& trigger) {
    if (trigger.isPanelBreakCount || trigger.isPanelRemainCount) return trigger.panelCount;
    if (!trigger.isLockPanelTrigger) return std::nullopt;
    return trigger.type == TriggerModel::LockPanelUpper ? trigger.upperLockPanelCount
                                                        : trigger.lowerLockPanelCount;
}

}  // namespace

EnemySkillTriggerIconUpdater::EnemySkillTriggerIconUpdater(engine::Node* anchor)
    : IconRow(anchor, {"asset/interface/ui/duv_EnemyTrigger_Icon.ccbi", {40, 40}, 0.8695652f}) {}

void EnemySkillTriggerIconUpdater::updateStatus(bool reload) {
    if (!hasPlace()) return;
    triggers.clear();
    std::vector<EnemySkillNodeBase*> collected;
    for (EnemyNode* enemy : owners) {
        for (EnemySkillNodeBase* skill : enemy->selectNoticeTriggerSkill(true)) {
            collected.push_back(skill);
            addTriggers(*enemy, skill);
        }
    }
    noticedSkills = std::move(collected);
    if (reload) this->reload();
}

void EnemySkillTriggerIconUpdater::addTriggers(const EnemyNode& enemy, EnemySkillNodeBase* skill) {
    const bool wasNoticed =
        std::find(noticedSkills.begin(), noticedSkills.end(), skill) != noticedSkills.end();
    for (TriggerModel& trigger : triggersOf(enemy, skill)) {
        if (wasNoticed && trigger.state == TriggerModel::New) trigger.state = TriggerModel::Noticed;
        triggers.push_back(std::move(trigger));
    }
}

std::vector<TriggerModel> EnemySkillTriggerIconUpdater::triggersOf(const EnemyNode& enemy,
                                                                   EnemySkillNodeBase* skill) {
    std::vector<TriggerModel> found;
    const bool firesNow = enemy.getDecidedSkill() == skill && enemy.getTurn() == 0;
    auto add = [&](TriggerModel trigger, bool isMet) {
        trigger.textureName = getTriggerIconTextureName(trigger);
        trigger.attentionType = skill->getAttentionType();
        trigger.state = isMet ? (firesNow ? TriggerModel::Fires : TriggerModel::Met) : TriggerModel::New;
        found.push_back(std::move(trigger));
    };
    if (skill->isInvokeUnitSkillTrigger()) {
        TriggerModel trigger;
        trigger.type = TriggerModel::UnitSkill;
        trigger.isUnitSkillTrigger = true;
        add(trigger, enemy.checkInvokeUnitSkillTrigger(skill));
    }
    if (skill->isInvokePanelBreakCount()) {
        TriggerModel trigger = panelTrigger(*skill, TriggerModel::PanelBreak);
        trigger.isPanelBreakCount = true;
        add(trigger, enemy.checkInvokePanelBreakCount(skill));
    }
    if (skill->isInvokePanelRemainCount()) {
        TriggerModel trigger = panelTrigger(*skill, TriggerModel::PanelRemain);
        trigger.isPanelRemainCount = true;
        add(trigger, enemy.checkInvokePanelRemainCount(skill));
    }
    if (!skill->isInvokeLockPanelTrigger()) return found;
    const int upper = skill->getInvokeUpperLockPanelCount(), lower = skill->getInvokeLowerLockPanelCount();
    const bool isMet = enemy.checkInvokeLockPanelCount(skill);
    TriggerModel trigger;
    trigger.isLockPanelTrigger = true;
    if (upper != -1 && upper != lower) {
        TriggerModel most = trigger;
        most.type = TriggerModel::LockPanelUpper;
        most.upperLockPanelCount = upper;
        add(most, isMet);
    }
    if (lower == -1) return found;
    trigger.type = lower == upper ? TriggerModel::LockPanelEqual : TriggerModel::LockPanelLower;
    trigger.lowerLockPanelCount = lower;
    add(trigger, isMet);
    return found;
}

std::string EnemySkillTriggerIconUpdater::getTriggerIconTextureName(const TriggerModel& trigger) {
    const std::string color = colorName(trigger.panelAttribute);
    switch (trigger.type) {
        case TriggerModel::PanelBreak:
        case TriggerModel::PanelRemain:
            if (trigger.panelStatus == "protect" || trigger.panelStatus == "freeze") {
                return "icon_TP_protect_all.png";
            }
            return (trigger.type == TriggerModel::PanelBreak ? "icon_TD_" : "icon_TP_") +
                   BlockUtility::getBlockName(trigger.panelType) + "_" + color + ".png";
        case TriggerModel::UnitSkill:
            return "icon_T_skill_all.png";
        case TriggerModel::LockPanelUpper:
            return "icon_TP_durable_" + color + "_upper.png";
        case TriggerModel::LockPanelLower:
            return "icon_TP_durable_" + color + "_lower.png";
        case TriggerModel::LockPanelEqual:
            return "icon_TP_durable_" + color + "_equal.png";
        default:
            return "";
    }
}

void EnemySkillTriggerIconUpdater::showIcon(UILayer* layer, long icon) const {
    const TriggerModel& trigger = triggers[static_cast<std::size_t>(icon)];
    engine::SpriteFrame* frame =
        engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(trigger.textureName);
    for (const char* part : {"icon", "icon_02"}) {
        auto* sprite = layer->GetUIComponent<engine::Sprite>(part);
        if (sprite && frame) sprite->setSpriteFrame(frame);
    }
    const std::optional<int> number = numberOf(trigger);
    if (Node* count = layer->GetUIComponent("count")) count->setVisible(number.has_value());
    if (!number) return;
    for (const char* part : {"turnCount", "turnCount_02"}) {
        auto* label = layer->GetUIComponent<engine::Label>(part);
        if (label) label->setString(std::to_string(*number));
    }
}

std::string EnemySkillTriggerIconUpdater::timelineOf(long icon, bool) const {
    const TriggerModel& trigger = triggers[static_cast<std::size_t>(icon)];
    if (trigger.state == TriggerModel::New || trigger.attentionType < 0 || trigger.attentionType > 2)
        return "upper";
    if (trigger.state == TriggerModel::Noticed) return "default";
    const std::string kind = trigger.attentionType == 0 ? "buff" : "debuff";
    return trigger.state == TriggerModel::Fires ? kind : kind + "_repeat";
}

}  // namespace Battle
