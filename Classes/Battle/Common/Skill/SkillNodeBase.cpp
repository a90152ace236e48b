/*
 * Runs a skill by invoking its effects one after the other for the same performer, then moves on
 * the number that ties their messages together. It also puts effects in order and collects the
 * animations they need.
 */
#include "Classes/Battle/Common/Skill/SkillNodeBase.h"

#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PlayerInformations.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace Battle {

std::int64_t SkillNodeBase::invokeId = 0;

void SkillNodeBase::addInvokeId() {
    // Starts again at 0 instead of overflowing, so it never becomes -1, which stands for no skill.
    invokeId = invokeId == std::numeric_limits<std::int64_t>::max() ? 0 : invokeId + 1;
}

std::string SkillNodeBase::getReplacedText(std::string text) const {
    return fillInPlayerInformations(std::move(text));
}

void SkillNodeBase::invoke(CharacterNode* performer) {
    for (SkillFactorNode* effect : GetChildren<SkillFactorNode>()) effect->invoke(performer);
    addInvokeId();
}

std::vector<NodeBase*> SkillNodeBase::sortSkillOrder(std::vector<NodeBase*> nodes) const {
    constexpr int kNone = -1;
    auto priority = [](NodeBase* node) {
        auto* effect = dynamic_cast<SkillFactorNode*>(node);
        return effect ? effect->getPriority() : kNone;
    };
    // Stable steps keep the given order among equals. Effects with priorities none, 2, 5 and a
    // status with none become 5, 2, the status, then the one with none.
    auto rest = std::stable_partition(nodes.begin(), nodes.end(),
                                      [&](NodeBase* node) { return priority(node) != kNone; });
    std::stable_sort(nodes.begin(), rest,
                     [&](NodeBase* one, NodeBase* other) { return priority(one) > priority(other); });
    std::stable_partition(rest, nodes.end(), [](NodeBase* node) {
        return dynamic_cast<EnchantSkillNodeBase*>(node) != nullptr;
    });
    return nodes;
}

std::vector<std::string> SkillNodeBase::getAnimationIds() const {
    std::vector<std::string> ids;
    for (SkillFactorNode* effect : GetChildren<SkillFactorNode>()) {
        std::string id = effect->getAnimationId("");
        if (id.empty()) continue;
        // One id can stand for several connected animations. Ids that effects share appear more
        // than once.
        for (std::string& connected : EffectResourceManager::getInstance()->getConnectAnimationIdList(id)) {
            ids.push_back(std::move(connected));
        }
    }
    return ids;
}

}  // namespace Battle
