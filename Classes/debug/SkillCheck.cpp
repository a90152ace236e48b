#include "Classes/debug/SkillCheck.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

using namespace Battle;

namespace {

std::string checkEffect(const SkillFactorNode& effect, SkillCategory category) {
    std::string findings;
    for (const auto& parameter : effect.getParameters()) {
        if (parameter->isRequired() && effect.getSerialSkillParams(parameter->getKey()).empty()) {
            findings += effect.getEffectName() + " : " + parameter->getKey() + "が未設定\n";
        }
    }
    if (!findings.empty()) return findings;
    try {
        effect.getDescription(category);
    } catch (const std::string& error) {
        findings = effect.getEffectName() + " : \n" + error + "\n";
    }
    return findings;
}

template <class Skill>
void checkUnit(std::string& report, const UnitNode& unit, SkillCategory category, const char* kind) {
    for (const auto* skill : unit.GetChildren<Skill>()) {
        const std::string findings = SkillCheck::checkSkill(*skill, category);
        if (!findings.empty()) report += "ユニット名:" + unit.getName() + kind + "\n" + findings + "\n\n";
    }
}

}  // namespace

std::string SkillCheck::checkSkill(const SkillNodeBase& skill, SkillCategory category) {
    std::string findings;
    for (const auto* effect : skill.GetChildren<SkillFactorNode>())
        findings += checkEffect(*effect, category);
    return findings;
}

std::string SkillCheck::checkParty() {
    std::string report;
    const PartyNode* party = PartyNode::ofBattle();
    for (const UnitNode* unit : party ? party->getUnitList() : std::vector<UnitNode*>()) {
        checkUnit<UnitSkillNodeBase>(report, *unit, SkillCategory::Unit, "(通常スキル)");
        checkUnit<BombSkillNodeBase>(report, *unit, SkillCategory::Crash, "(クラッシュスキル)");
    }
    return report;
}

std::string SkillCheck::checkQuest() {
    std::string report;
    const BattleNode* battle = BattleNode::getInstance();
    const AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    for (const FloorNode* floor : area ? area->getFloors() : std::vector<FloorNode*>()) {
        for (const EnemyNode* enemy : floor->getEnemies()) {
            for (const auto* form : enemy->GetChildren<EnemyStateDataNode>()) {
                for (const auto* skill : form->GetChildren<EnemySkillNodeBase>()) {
                    const std::string findings = checkSkill(*skill, SkillCategory::Enemy);
                    if (findings.empty()) continue;
                    report += "enemy_skill_id:" + std::to_string(skill->getInvokeSkillId()) + "\n" +
                              findings + "\n\n";
                }
            }
        }
    }
    return report;
}
