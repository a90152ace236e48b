/*
 * Works out a character's values, pictures and reactions from its model and its child nodes.
 * Attack, defense and maximum HP take the same path: base, plus and potential are summed,
 * getEnhancedVal applies the character's own statuses and then those of the field, and attack and
 * defense are capped at the end. Asking for a value can use up a "charge" status, unless it is
 * asked through peek, which sets a flag for the time of the call. Counters, reflections and
 * abilities are handed to the child nodes that carry them.
 */
#include "Classes/Battle/Common/Unit/CharacterNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillSerifNode.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"
#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Enhance/FieldEnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Look/ChangeAttributeStatusNode.h"
#include "Classes/Battle/Common/Unit/FlexibleDefines.h"
#include "Classes/models/Resource/ImageStore.h"

#include <cmath>

using Drelm::Framework::Battle::parameterAs;

namespace Battle {
namespace {

// Those of the field that act on the character. While the battle is being made there is no field yet.
std::vector<FieldEnhanceStatusNode*> fieldEnhancements(CharacterNode* character, const std::string& key) {
    BattleNode* battle = BattleNode::getInstance();
    std::vector<FieldEnhanceStatusNode*> found;
    for (auto* status : activeStatuses<FieldEnhanceStatusNode>(battle ? battle->getFieldNode() : nullptr)) {
        if (status->getStatus() == key && status->isTarget(character)) found.push_back(status);
    }
    return found;
}

// A limit of 0 or less, such as the model's default of -1, means no cap. A limit of 500 turns 800
// into 500 and leaves 300 alone.
long long capped(long long value, int limit) {
    return limit > 0 && limit < value ? limit : value;
}

}  // namespace

int CharacterNode::number(int& position, const char* name) const {
    const Model* model = GetModel();
    // The position is kept after the first successful lookup, so it holds only while the model's
    // parameters keep their order. A name that isn't found stays negative and is looked up again
    // at the next call.
    if (position < 0) position = model->GetParamIndex(name);
    auto* parameter = position < 0 ? nullptr : parameterAs<int>(model->GetParam(position));
    return parameter ? parameter->GetValue() : 0;
}

BlockAttribute CharacterNode::getAttribute() const {
    // A status that changes the attribute goes before the model's value.
    if (auto* change = GetChild<ChangeAttributeStatusNode>()) return change->getChangeAttribute();
    int attribute = number(attributePosition, "attribute");
    // The model can also hold 5 for pink, or 0. Both become None, because only 1 to 4 may be cast
    // to a colour here.
    return attribute >= 1 && attribute <= 4 ? static_cast<BlockAttribute>(attribute) : BlockAttribute::None;
}

std::string CharacterNode::getTribeMainId() const {
    return FlexibleDefines::getInstance().convertUnitTribeToNumber(text("tribe_main"));
}

std::string CharacterNode::getTribeSubId() const {
    return FlexibleDefines::getInstance().convertUnitTribeToNumber(text("tribe_sub"));
}

std::string CharacterNode::getType() const {
    return FlexibleDefines::getInstance().convertUnitTypeToNumber(text("type"));
}

long long CharacterNode::getRootHp() const {
    // The sum is raised to at least 1, so a model with no HP values still gives 1. Plus and
    // potential are in the sum that getMaxHp passes on, so shares of statuses count them too.
    return std::max(1LL, getMaxHpBase() + getMaxHpPlus() + getMaxHpBuffByPotential());
}

long long CharacterNode::getMaxHp() {
    return getEnhancedVal(getRootHp(), "hp");
}

long long CharacterNode::getAttack() {
    long long sum = getAttackBase() + getAttackPlus() + getAttackBuffByPotential();
    // The cap comes last, so no status can lift the attack above it.
    return capped(getEnhancedVal(sum, "attack"), getAttackPointLimitValue());
}

long long CharacterNode::getDefense() {
    long long sum = getDefenseBase() + getDefensePlus() + getDefenseBuffByPotential();
    return capped(getEnhancedVal(sum, "defense"), getDefensePointLimitValue());
}

// Shares are of the base value: they add up and don't compound.
void CharacterNode::enhance(long long& value, long long base, EnhanceStatusNode& status) const {
    const std::string calculation = status.getCalcType();
    if (calculation == "add") {
        // Fractions are rounded up for each status: 10.2 adds 11.
        value += Arithmetic::truncate<int>(std::ceil(status.getEnhanceVal()));
    } else if (calculation == "mul") {
        // With a base of 1000, a value already at 1100 and a share of 0.2, the result is 1300, not
        // 1320.
        value = Arithmetic::multiplyAdd(static_cast<float>(base), status.getEnhanceVal(),
                                        static_cast<float>(value));
    }
}

long long CharacterNode::getEnhancedVal(long long value, std::string key) {
    // Kept apart from the running value, so that each share below is taken from the value as it
    // came in.
    const long long base = value;
    for (auto* status : activeStatuses<EnhanceStatusNode>(this)) {
        if (status->getStatus() != key) continue;
        enhance(value, base, *status);
        // A "charge" goes once its share has been counted, and only when its key matches: asking
        // for the defense doesn't use up one for the attack.
        if (!peeking && status->getEffect() == "charge") status->deleteNode();
    }
    for (auto* status : fieldEnhancements(this, key)) enhance(value, base, *status);
    // Lowering statuses may push the sum below zero, and it stops at 0.
    value = std::max(0LL, value);

    // The limit is optional and named after the key, such as "buff_limit_attack". Unlike the point
    // limits, 0 is a real cap here, and only a negative or missing one means none.
    auto* limit = parameterAs<int>(GetModel()->GetParam(("buff_limit_" + key).c_str()));
    return limit && limit->GetValue() >= 0 ? std::min<long long>(value, limit->GetValue()) : value;
}

// Sums the same statuses as getEnhancedVal, but applies neither the floor at 0 nor the buff limit,
// and leaves each "charge" in place.
void CharacterNode::getEnhanceValue(const std::string& status, float& rate, int& add) {
    rate = 0;
    add = 0;
    auto sum = [&](EnhanceStatusNode* enhancement) {
        const std::string calculation = enhancement->getCalcType();
        if (calculation == "add") {
            add = Arithmetic::truncate<int>(static_cast<float>(add) + enhancement->getEnhanceVal());
        } else if (calculation == "mul") {
            rate += enhancement->getEnhanceVal();
        }
    };
    for (auto* own : activeStatuses<EnhanceStatusNode>(this)) {
        if (own->getStatus() == status) sum(own);
    }
    for (auto* field : fieldEnhancements(this, status)) sum(field);
}

bool CharacterNode::isBuffOffValue(std::string key) const {
    // Only the presence of the parameter counts, not its value: "attack_command" looks for
    // "buff_offvalue_attack_command".
    return GetModel()->GetParam(("buff_offvalue_" + key).c_str()) != nullptr;
}

float CharacterNode::getBuffOffValue(std::string key) const {
    return isBuffOffValue(key) ? GetModel()->GetValue<float>(("buff_offvalue_" + key).c_str()) : 1;
}

std::string CharacterNode::getSkillName() const {
    auto* skill = GetChild<SkillNodeBase>();
    return skill ? skill->getSkillName() : "";
}

std::string CharacterNode::getSkillComment() const {
    auto* skill = GetChild<SkillNodeBase>();
    return skill ? skill->getSkillComment() : "";
}

std::vector<SkillSerifNode*> CharacterNode::getSkillSerifs() const {
    auto* skill = GetChild<SkillNodeBase>();
    return skill ? skill->GetChildren<SkillSerifNode>() : std::vector<SkillSerifNode*>();
}

std::vector<std::string> CharacterNode::getSkillAnimationIds() const {
    std::vector<std::string> ids;
    for (auto* skill : GetChildren<SkillNodeBase>()) {
        std::vector<std::string> own = skill->getAnimationIds();
        // Each skill's ids go in front of those gathered so far, in their own order: skills with
        // [1, 2] and then [3] give [3, 1, 2].
        ids.insert(ids.begin(), own.begin(), own.end());
    }
    return ids;
}

std::vector<std::string> CharacterNode::getStatusIconNameList() const {
    std::vector<std::string> names;
    for (auto* status : GetChildren<StatusNodeBase>()) {
        std::string name = status->getIconName();
        if (!name.empty()) names.push_back(std::move(name));
    }
    return names;
}

std::string CharacterNode::getCutin() const {
    // Skin ids start at 1. A skin's picture is found by the skin alone, without the unit's id.
    int skin = getSkinId();
    return skin < 1 ? ImageStore::getUnitCutinImage(getUnitId()) : ImageStore::getSkinCutinImage(skin);
}

std::string CharacterNode::getThumbnail() const {
    int skin = getSkinId();
    return skin < 1 ? ImageStore::getUnitThumbImage(getUnitId()) : ImageStore::getSkinThumbImage(skin);
}

std::string CharacterNode::getFullImage() const {
    int skin = getSkinId();
    return skin < 1 ? ImageStore::getUnitImage(getUnitId()) : ImageStore::getSkinImage(skin);
}

void CharacterNode::applyImage(engine::Sprite* sprite, bool animated) const {
    applyImage(sprite, getUnitId(), animated);
}

void CharacterNode::applyImage(engine::Sprite* sprite, int unitId, bool animated) const {
    // A skin wins over the unit id that was passed, and `animated` matters only for pictures
    // without a skin.
    if (int skin = getSkinId(); skin < 1) {
        ImageStore::applyUnitImage(sprite, unitId, animated);
    } else {
        ImageStore::applySkinImage(sprite, skin);
    }
}

void CharacterNode::invokeCounter(CharacterNode* attacker) {
    CounterStatusNodeBase* chosen = nullptr;
    for (auto* counter : GetChildren<CounterStatusNodeBase>()) {
        int kind = counter->getSkillKindType();
        if (kind == StatusNodeBase::Skill) {
            // The first counter from a skill ends the search, without a look at its condition.
            chosen = counter;
            break;
        }
        // Those from abilities must have their condition met. The search goes on after a match, so
        // the last one is kept unless a skill's turns up.
        if (kind == StatusNodeBase::Ability && counter->isConditionActive()) chosen = counter;
    }
    if (chosen) chosen->invokeCounter(this, attacker);
}

void CharacterNode::invokeReflect(DamageInfo info) {
    for (auto* barrier : activeStatuses<AttackSkillBarrierBaseStatusNode>(this)) {
        if (barrier->isConditionActive()) barrier->invokeReflect(this, info);
    }
}

void CharacterNode::invokeAbility() {
    auto abilities = GetChildren<AbilitySkillNodeBase>();
    // Higher priorities run first, and the stable sort keeps equal ones in the order of the
    // children. The list is made before the first ability runs, so one added meanwhile waits for
    // the next call.
    std::stable_sort(abilities.begin(), abilities.end(),
                     [](auto* a, auto* b) { return a->getPriority() > b->getPriority(); });
    for (auto* ability : abilities) ability->invokeAbility(this);
}

}  // namespace Battle
