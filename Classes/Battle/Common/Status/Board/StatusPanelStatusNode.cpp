#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/Director.h"

namespace Battle {

bool StatusPanelStatusNode::isTargetBlock(BlockType type, BlockAttribute attribute) const {
    const BlockType target = getTargetType();
    const bool sameColor = getBlockAttribute() == attribute;
    if (type == target) return type == BlockType::Jammer || sameColor;
    return target == BlockType::Normal && type == BlockType::Resonance && sameColor;
}

void StatusPanelStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* older : target->GetChildren<StatusPanelStatusNode>()) {
        if (!older->isAbility() && older->getStatus() == getStatus() &&
            older->getTargetType() == getTargetType() && older->getBlockAttribute() == getBlockAttribute()) {
            older->deleteNode();
        }
    }
}

std::vector<DamageInfo> StatusPanelStatusNode::invokeEnhanceEffect(CharacterNode* breaker) {
    std::vector<DamageInfo> records;
    const std::string target = text("target");
    CharacterNode* performer = breaker;
    if (target == "myself") performer = PartyNode::ofBattle()->getUnitAtIndex(number("add_index"));
    if (!performer) return records;
    constexpr int kUnit = 1, kOther = 2;
    for (NodeBase* node : TargetingStrategy::findSkillTargets(performer, target, false, false, false)) {
        Model* model = Director::GetInstance()->GetModelFactoryLibrary().Create(StatusModelBase::kTypeName);
        model->SetValue("effect", dynamic_cast<EnemyNode*>(breaker) ? "enemy_enhance" : "enhance");
        model->SetValue("turn", number("count"));
        model->SetValue("status", getStatus());
        model->SetValue("val", getEnhanceBlockValue());
        model->SetValue("calc", getCalcType());
        model->SetValue("animation", text("animation"));
        model->SetValue("invoker_index", performer->getIndex());
        model->SetValue("invoker_type", dynamic_cast<UnitNode*>(performer) ? kUnit : kOther);
        model->SetValue("skill_index", 0);
        auto* change =
            static_cast<StatusNodeBase*>(Director::GetInstance()->CreateNodeWithModel(GetManager(), model));
        if (!change->addTo(node, false)) change->SuicideAlone();

        DamageInfo record;
        record.invoker = performer;
        record.target = dynamic_cast<CharacterNode*>(node);
        record.value = getEnhanceBlockValue() < 0 ? -1 : 1;
        record.animationId = text("animation");
        records.push_back(record);
    }
    return records;
}

std::string StatusPanelStatusNode::getIconName() const {
    const std::string status = getStatus();
    const char* kind = status == "attack"    ? "atk"
                       : status == "defense" ? "def"
                       : status == "heal"    ? "rep"
                                             : "";
    if (!*kind) return "";
    return std::string("ico_stp_") + kind + (getStatusType() == Debuff ? "_down.png" : "_up.png");
}

}  // namespace Battle
