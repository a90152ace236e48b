#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include <limits>

namespace Battle {

std::int64_t SkillNodeBase::invokeId = 0;

void SkillNodeBase::addInvokeId() {
    invokeId = invokeId == std::numeric_limits<std::int64_t>::max() ? 0 : invokeId + 1;
}

void SkillNodeBase::invoke(CharacterNode* performer) {
    for (SkillFactorNode* effect : GetChildren<SkillFactorNode>()) effect->invoke(performer);
    addInvokeId();
}

std::vector<std::string> SkillNodeBase::getAnimationIds() const {
    std::vector<std::string> ids;
    for (SkillFactorNode* effect : GetChildren<SkillFactorNode>()) {
        std::string id = effect->getAnimationId("");
        if (id.empty()) continue;
        for (std::string& connected : EffectResourceManager::getInstance()->getConnectAnimationIdList(id)) {
            ids.push_back(std::move(connected));
        }
    }
    return ids;
}

}  // namespace Battle
