/*
 * Ties a condition to the battle for as long as it lives: construction enters it with the manager
 * and destruction takes it out. In between, subclasses read their block's strings, and keep ints
 * or strings of their own, in the same model. The character concerned is not stored but looked up
 * through the parents at each call.
 */
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"

#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

#include <cstdlib>

using Drelm::Framework::Battle::parameterAs;

namespace Battle {

StatusConditionNodeBase::StatusConditionNodeBase(const char* type) : NodeBase(type) {
    StatusConditionManager::getInstance()->addConditionNode(this);
}

StatusConditionNodeBase::~StatusConditionNodeBase() {
    StatusConditionManager::getInstance()->removeConditionNode(this);
}

void StatusConditionNodeBase::onContinueBattle() {
    // The subclass's own handling comes first, so it still sees the state that the reset may
    // clear.
    continueBattle();
    conditionReset();
}

CharacterNode* StatusConditionNodeBase::getParentCharacterNode() const {
    // The walk goes on past other conditions, so one nested in a group finds the same character as
    // the group does.
    for (NodeBase* node = GetParent(); node; node = node->GetParent()) {
        if (auto* character = quickCast<CharacterNode>(node)) return character;
    }
    return nullptr;
}

bool StatusConditionNodeBase::isAbilityLocked() const {
    const CharacterNode* owner = getParentCharacterNode();
    // A condition without a character counts as not locked.
    return owner && !owner->GetChildren<AbilityLockStatusNode>().empty();
}

bool StatusConditionNodeBase::has(const char* key) const {
    return GetModel() && GetModel()->GetParam(key);
}

std::string StatusConditionNodeBase::text(const char* key, const char* missing) const {
    auto* parameter = GetModel() ? parameterAs<std::string>(GetModel()->GetParam(key)) : nullptr;
    return parameter ? parameter->GetValue() : missing;
}

int StatusConditionNodeBase::number(const char* key, int missing) const {
    // The fallback serves only a key that is absent. "12" gives 12, while a text that doesn't
    // begin with a number gives 0, not the fallback.
    return has(key) ? std::atoi(text(key).c_str()) : missing;
}

int StatusConditionNodeBase::saved(const char* key) const {
    auto* parameter = GetModel() ? parameterAs<int>(GetModel()->GetParam(key)) : nullptr;
    return parameter ? parameter->GetValue() : 0;
}

void StatusConditionNodeBase::save(const char* key, int value) {
    // With no model, or one of another class, the value is dropped silently.
    if (auto* model = dynamic_cast<StatusConditionModel*>(GetModel())) model->addSaveParam(key, value);
}

void StatusConditionNodeBase::save(const char* key, const std::string& value) {
    if (auto* model = dynamic_cast<StatusConditionModel*>(GetModel())) model->addSaveParam(key, value);
}

}  // namespace Battle
