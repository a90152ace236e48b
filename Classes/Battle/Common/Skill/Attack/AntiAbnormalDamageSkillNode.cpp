#include "Classes/Battle/Common/Skill/Attack/AntiAbnormalDamageSkillNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/StatusUtility.h"
#include "Classes/Battle/Common/Status/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

bool AntiAbnormalDamageSkillNode::isKillerTarget(CharacterNode* target) {
    std::vector<NodeBase*> holders = {target};
    if (dynamic_cast<UnitNode*>(target)) {
        // What lies on the party or on the board is on every unit.
        holders.push_back(PartyNode::ofBattle());
        holders.push_back(BattleNode::getInstance()->getPuzzleNode());
    }
    const auto words = getSerialSkillParams("target_effect");
    return std::any_of(holders.begin(), holders.end(),
                       [&](NodeBase* holder) { return holder && hasTargetEffect(holder, words); });
}

bool AntiAbnormalDamageSkillNode::hasTargetEffect(NodeBase* holder, std::vector<std::string> words) {
    for (auto* status : holder->GetChildren<StatusNodeBase>()) {
        if (isContinue(status)) continue;
        for (const std::string& word : words) {
            const std::size_t slash = word.find('/');
            const std::string kind = slash == std::string::npos ? "" : word.substr(slash + 1);
            if (StatusUtility::isMatchTargetEffect(status, word.substr(0, slash), kind) &&
                !hasVirusCompiler(holder, word)) {
                return true;
            }
        }
    }
    return false;
}

bool AntiAbnormalDamageSkillNode::isContinue(StatusNodeBase* status) {
    enum { OfSkills = 0, Active = 1, ActiveOfAbilities = 2 };
    switch (whole("option")) {
        case OfSkills:
            return status->isAbility();
        case Active:
            return !status->isConditionActive();
        case ActiveOfAbilities:
            return !status->isAbility() || !status->isConditionActive();
        default:
            return false;
    }
}

bool AntiAbnormalDamageSkillNode::hasVirusCompiler(NodeBase* holder, const std::string& word) const {
    return word == "virus" && dynamic_cast<UnitNode*>(holder) &&
           !holder->GetChildren<VirusCompilerStatusNode>().empty();
}

}  // namespace Battle
