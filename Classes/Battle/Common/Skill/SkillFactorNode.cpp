/*
 * Gives effects their common tools: reading the block's strings as numbers, finding performer and
 * targets, posting messages and putting statuses on characters. Values come from the model at each
 * call, so a change to the model counts at once. The performer and the skill are found by walking
 * up the parents, so outside them these calls give null, 0 or -1. A status goes through
 * giveStatus, which fills a model, lets createStatusNode note its origin and make the node, and
 * then attaches that node.
 */
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/StatusModelBase.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "platform/engine/base/Log.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <limits>

namespace Battle {
namespace {

using Drelm::Framework::Battle::parameterAs;

// Null when there is no model or no string of that name. The pointer leads into the model, so it
// must not be kept beyond a change of the value. Numbers such as "priority" are not strings and
// need findNumber.
const std::string* findText(const Model* model, const char* key) {
    const auto* parameter = model ? parameterAs<std::string>(model->GetParam(key)) : nullptr;
    return parameter ? &parameter->GetValue() : nullptr;
}

int findNumber(const Model* model, const char* name, int usual) {
    const auto* parameter = model ? parameterAs<int>(model->GetParam(name)) : nullptr;
    return parameter ? parameter->GetValue() : usual;
}

}  // namespace

// --- Values

bool SkillFactorNode::has(const char* key) const {
    return findText(GetModel(), key);
}

std::string SkillFactorNode::text(const char* key, const std::string& usual) const {
    const std::string* value = findText(GetModel(), key);
    return value ? *value : usual;
}

int SkillFactorNode::whole(const char* key, int usual) const {
    const std::string* value = findText(GetModel(), key);
    // The usual value stands in only for a missing key. A text that is there is read as far as its
    // digits go: "12x" gives 12, "x" gives 0.
    return value ? std::atoi(value->c_str()) : usual;
}

long long SkillFactorNode::bigWhole(const char* key, long long usual) const {
    const std::string* value = findText(GetModel(), key);
    return value ? std::atoll(value->c_str()) : usual;
}

float SkillFactorNode::real(const char* key, float usual) const {
    return static_cast<float>(preciseReal(key, usual));
}

double SkillFactorNode::preciseReal(const char* key, double usual) const {
    const std::string* value = findText(GetModel(), key);
    const double number = value ? std::atof(value->c_str()) : usual;
    // Comparing with a NaN is false, so it ends at the usual value too. The limit is that of float
    // even for a double, because real() narrows the result and must not overflow.
    return std::abs(number) <= std::numeric_limits<float>::max() ? number : usual;  // "nan", "inf", "1e39"
}

std::vector<std::string> SkillFactorNode::getSerialSkillParams(const std::string& key) const {
    std::vector<std::string> values;
    // A missing bare key doesn't end the list, only a missing number does. With "key", "key01" and
    // "key03" the result has two values.
    if (const std::string* value = findText(GetModel(), key.c_str())) values.push_back(*value);
    for (int number = 1;; ++number) {
        char digits[16];
        std::snprintf(digits, sizeof digits, "%02d", number);
        const std::string* value = findText(GetModel(), (key + digits).c_str());
        if (!value) return values;
        values.push_back(*value);
    }
}

int SkillFactorNode::findAttribute() const {
    // The position in this list is the attribute's number, so the order must stay: "blue" gives 3.
    static constexpr const char* kColors[] = {"none", "red", "green", "blue", "yellow"};
    const std::string color = text("color");
    for (std::size_t i = 0; i < std::size(kColors); ++i) {
        if (color == kColors[i]) return static_cast<int>(i);
    }
    return 0;
}

std::string SkillFactorNode::getAnimationId(std::string usual) {
    std::string own = text("animation");
    // The block's own id counts only if the resource manager knows it. An unknown one is replaced
    // by the usual id.
    return EffectResourceManager::getInstance()->isDefinedFileName(own) ? own : usual;
}

int SkillFactorNode::getPriority() const {
    return findNumber(GetModel(), "priority", -1);
}

int SkillFactorNode::getSkillKindType() const {
    return findNumber(GetModel(), "skill_kind_type", StatusNodeBase::Skill);
}

SkillFactorNode::Parameters SkillFactorNode::getParameters() const {
    return {};
}

// --- The effect's place

int SkillFactorNode::getLevelupValue() const {
    // The nearest skill above this node decides. An effect that hangs under no skill gets no
    // bonus.
    const auto* skill = findAncestor<SkillNodeBase>();
    return skill ? skill->getLevelupValue() : 0;
}

CharacterNode* SkillFactorNode::findPerformer(bool enemy) const {
    if (enemy) return findAncestor<EnemyNode>();
    return findAncestor<UnitNode>();
}

CharacterNode* SkillFactorNode::findPerformer() const {
    return findAncestor<CharacterNode>();
}

long long SkillFactorNode::getInvokeId() const {
    // This is the running counter as it stands now. SkillNodeBase::invoke raises it after the last
    // effect, so messages must be published within invoke to share the number.
    return findAncestor<SkillNodeBase>() ? SkillNodeBase::invokeId : -1;
}

std::vector<NodeBase*> SkillFactorNode::findTargets(CharacterNode* performer,
                                                    const std::string& usual) const {
    return TargetingStrategy::findSkillTargets(performer, text("target", usual), false, false, false);
}

std::vector<CharacterNode*> SkillFactorNode::findTargetList(bool enemy) const {
    const std::string target = text("target");
    // Here the flag names the side of the targets, while in findPerformer it names the side of the
    // performer.
    if (enemy) {
        const auto enemies = TargetingStrategy::findTargetEnemyNodes(target, isAttack);
        return {enemies.begin(), enemies.end()};
    }
    const auto units = TargetingStrategy::findTargetUnitNodes(target, isAttack);
    return {units.begin(), units.end()};
}

// --- Messages

void SkillFactorNode::publishMessage(Message* message) {
    // Everything has to be written before PostMessage, as the message belongs to the manager
    // afterwards.
    message->SetValue("invoke_id", getInvokeId());
    message->SetValue(MessageParameter::NoEffectMessage, getNoEffectMessage());
    GetManager()->PostMessage(message);
}

void SkillFactorNode::publishMessage(Message* message, float delay) {
    message->SetValue("delay_time", delay);
    publishMessage(message);
}

void SkillFactorNode::playSkillEffectAnimation(CharacterNode*, std::vector<DamageInfo>& records,
                                               std::string) {
    const std::string id = getAnimationId("");
    // The records are the caller's own and keep the id after the call. It is empty if the block
    // names no known animation.
    for (DamageInfo& record : records) record.animationId = id;
    auto* message = new Message(MessageType::SkillEffectAnimation);
    message->SetValue(MessageParameter::DamageInfos, records);
    publishMessage(message);
}

void SkillFactorNode::showOn(const std::vector<NodeBase*>& targets, int messageType,
                             const std::string& effect, const std::string& status, float delay,
                             bool alsoForNobody) {
    // With alsoForNobody the message goes out even with an empty list of records.
    if (targets.empty() && !alsoForNobody) return;
    DamageInfo record;
    record.invoker = findPerformer();
    record.animationId = getAnimationId("");
    std::vector<DamageInfo> records;
    for (NodeBase* target : targets) {
        // A target that isn't a character still gets a record, with a null target, so there are as
        // many records as targets.
        record.target = dynamic_cast<CharacterNode*>(target);
        records.push_back(record);
    }
    auto* message = new Message(messageType);
    message->SetValue(MessageParameter::Effect, effect);
    message->SetValue(MessageParameter::Status, status);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    // Without a positive delay, "delay_time" is not written at all.
    if (delay > 0) {
        publishMessage(message, delay);
    } else {
        publishMessage(message);
    }
}

// --- Statuses

StatusNodeBase* SkillFactorNode::giveStatus(CharacterNode* performer, NodeBase* holder,
                                            const std::function<void(Model& status)>& fill, bool replaces,
                                            bool notify) {
    if (!holder) return nullptr;
    auto* model = dynamic_cast<StatusModelBase*>(
        Director::GetInstance()->GetModelFactoryLibrary().Create(StatusModelBase::kTypeName));
    if (!model) {
        engine::log(engine::LogPriority::error, "battle", "A factory for %s was not found.",
                    StatusModelBase::kTypeName);
        return nullptr;
    }
    model->SetValue("effect", getEffectName());
    // Without "turn" in the block, the model keeps the turns it was created with.
    if (has("turn")) model->SetValue("turn", whole("turn"));
    // Runs after the word and the turns, so it can overwrite them, and before the node is made, so
    // the node is created from a complete model.
    fill(*model);
    auto* status = dynamic_cast<StatusNodeBase*>(createStatusNode(performer, model));
    if (!status) {
        // No node took the model over, so it is still ours to delete.
        delete model;
        return nullptr;
    }
    // With notify, addTo is left to its own default for the third argument; only the silent case
    // passes one.
    if (notify ? status->addTo(holder, replaces) : status->addTo(holder, replaces, false)) return status;
    // A refused status hangs under no holder that could remove it later, so it has to end itself
    // here.
    status->SuicideAlone();
    return nullptr;
}

NodeBase* SkillFactorNode::createStatusNode(CharacterNode* performer, StatusModelBase* model) {
    constexpr int kUnit = 1, kOther = 2;
    if (performer) model->SetValue("invoker_index", performer->getIndex());
    // Without a performer the cast gives null as well, so the type is kOther, and "invoker_index"
    // stays as the model has it.
    model->SetValue("invoker_type", dynamic_cast<UnitNode*>(performer) ? kUnit : kOther);
    if (const auto* skill = findAncestor<SkillNodeBase>()) {
        model->SetValue("skill_index", skill->getSkillIndex());
        if (dynamic_cast<const AbilitySkillNodeBase*>(skill)) {
            // Only an ability passes this id on; -1 if its model has none. For other skills the
            // status model is left as it was.
            model->SetValue("bugmax_effect_id", findNumber(skill->GetModel(), "bugmax_effect_id", -1));
        }
    }
    model->SetValue("skill_kind_type", getSkillKindType());
    if (const auto* statistic = StatisticNode::getInstance()) {
        model->SetValue("skill_serial", statistic->getSkillTotal());
    }
    // The model must have all its values by now, since the node is created from it.
    return Director::GetInstance()->CreateNodeWithModel(GetManager(), model);
}

}  // namespace Battle
