/*
 * Ties a party unit to the turn states and to the skill, status and text nodes below it. Init
 * hooks the unit's handlers to the states, and InitWithChildren caches the skill nodes that the
 * invoke methods run. Taps, heal and the chosen skill live in the model; the cached pointers and
 * the attack data live in the node. Abilities wait, frame by frame, until the battle has left the
 * skill state. Texts and animation ids are looked up among the children on each call.
 */
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillSerifNode.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Status/Board/TapTimeLimitStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Battle {
namespace {

template <class Skill>
Skill* firstSkill(const UnitNode& unit) {
    const auto skills = unit.GetChildren<Skill>();
    return skills.empty() ? nullptr : skills.front();
}

template <class Skill>
std::vector<SkillSerifNode*> serifsOf(const UnitNode& unit) {
    const Skill* skill = firstSkill<Skill>(unit);
    return skill ? skill->template GetChildren<SkillSerifNode>() : std::vector<SkillSerifNode*>();
}

template <class Skill>
std::vector<std::string> animationIds(const UnitNode& unit) {
    std::vector<std::string> ids;
    for (const Skill* skill : unit.GetChildren<Skill>()) {
        const auto own = skill->getAnimationIds();
        // Each skill's ids go in front of those gathered so far: a skill with a and b followed by
        // one with c gives c, a, b.
        ids.insert(ids.begin(), own.begin(), own.end());
    }
    return ids;
}

UnitSkillNodeBase* lastSkillAt(const UnitNode& unit, int index) {
    UnitSkillNodeBase* found = nullptr;
    for (auto* skill : unit.GetChildren<UnitSkillNodeBase>()) {
        // No break here, so of two skills with the same index the later child wins, in line with
        // findSkillNode.
        if (skill->getSkillIndex() == index) found = skill;
    }
    return found;
}

bool isSkillShown() {
    BattleManager* battle = BattleManager::getInstance();
    return battle && battle->getCurrentState().isState(StateId::Skill);
}

// In the next frame, if the unit still takes part then.
void later(UnitNode* unit, std::function<void()> action) {
    engine::Director::getInstance()->getScheduler()->post([unit, action = std::move(action)] {
        // The unit may be gone by the time this runs, so ContainsNode is asked before action
        // touches it. If it has left, action is dropped without notice.
        BattleManager* battle = BattleManager::getInstance();
        if (battle && battle->ContainsNode(unit)) action();
    });
}

}  // namespace

void UnitNode::Init() {
    CharacterNode::Init();
    using Self = UnitNode;
    AddStateMessageFunc(StateId::PartyAttack, &Self::onPlayerAttack);
    AddStateEndFunc(StateId::PartyAttack, &Self::resetAttackData);
    AddStateMessageFunc(StateId::Puzzle, &Self::onBlockCracked);
    AddStateMessageFunc(StateId::Laser, &Self::onBlockCracked);
    AddStateBeginFunc(StateId::Fever, &Self::resetAttackData);
    AddStateEndFunc(StateId::PartyRotate, &Self::checkToleranceVirusStatus);
    AddStateEndFunc(StateId::PartyRotate, &Self::resetTapHackCount);
    AddStateBeginFunc(StateId::Continue, &Self::onContinueState);
}

void UnitNode::InitWithChildren() {
    CharacterNode::InitWithChildren();
    findSkillNode();
}

// Both loops run to the end and so keep the last child of each kind. The pointers are cleared
// first, so that a unit that has lost a skill doesn't keep the old one. After skill children
// change, this has to run again before anything is invoked.
void UnitNode::findSkillNode() {
    skillNode = nullptr;
    crashSkillNode = nullptr;
    for (auto* skill : GetChildren<UnitSkillNodeBase>()) skillNode = skill;
    for (auto* skill : GetChildren<BombSkillNodeBase>()) crashSkillNode = skill;
}

// The three parts are summed first, so the enhancement works on all of them. A limit of 0 or less,
// such as the model's initial -1, means no cap: an enhanced 1250 stays 1250 then, but becomes 1000
// with a limit of 1000.
long long UnitNode::getHeal() {
    long long value = getEnhancedVal(getHealBase() + getHealPlus() + getHealBuffByPotential(), "heal");
    int limit = getHealPointLimitValue();
    return limit > 0 ? std::min<long long>(value, limit) : value;
}

bool UnitNode::isAttackerUnit() const {
    return PartyNode::currentUnit() == this;
}

// --- Taps

int UnitNode::getMaxTapCount() const {
    int count = Settings::GetInstance()->Get("tap_count", number("max_tap_count"));
    for (auto* extra : activeStatuses<ExtraTapStatusNode>(this)) count += extra->getAdditionalTapCount();
    // A base of 3 with 4 extra taps gives 5, and a sum of 0 still gives 1.
    return std::clamp(count, 1, 5);
}

// Has the same upper bound as getMaxTapCount. The message goes out even if the number is
// unchanged; a unit without a manager just stores it.
void UnitNode::setTapCount(int count) {
    GetModel()->SetValue("current_tap_count", std::min(count, 5));
    if (GetManager()) GetManager()->PostMessage(new Message(MessageType::TapCountChanged));
}

int UnitNode::getTimeLimitCount() const {
    auto limits = GetChildren<TapTimeLimitStatusNode>();
    return limits.empty() ? -1 : limits.front()->getTimeLimit();
}

void UnitNode::checkToleranceVirusStatus() {
    for (auto* status : GetChildren<ToleranceStatusNode>()) status->checkToleranceVirus();
}

// --- Skills

SkillNodeBase* UnitNode::getSkillNode(int index) const {
    return isSkillMultiple() || isSkillChargeGrowth() ? lastSkillAt(*this, index) : nullptr;
}

void UnitNode::invokeSkill() {
    if (!isSkillMultiple() && !isSkillChargeGrowth()) {
        if (skillNode) skillNode->invoke(this);
        return;
    }
    SkillNodeBase* chosen = getSkillNode(number("invoke_skill_index"));
    if (!chosen) return;
    chosen->invoke(this);
    // The choice holds for one use. If no skill had the index, the method has returned above and
    // the choice stays.
    setInvokeSkillIndex(0);
}

void UnitNode::invokeCrashSkill(int count) {
    if (crashSkillNode) crashSkillNode->invokeCrash(this, count);
}

void UnitNode::invokeFeverSkill(int panels, int players, int units) {
    if (crashSkillNode) crashSkillNode->invokeFever(this, panels, players, units);
}

void UnitNode::invokeAbility() {
    if (!isSkillShown()) return CharacterNode::invokeAbility();
    // The posted call tests the state again, so this repeats until the skill is over.
    later(this, [this] { invokeAbility(); });
}

// The callback runs within this call if no skill is being shown, otherwise in a later frame, and
// not at all if the unit has left the battle by then. It must therefore own or copy what it uses.
void UnitNode::invokeAbilityWithCallback(std::function<void()> callback) {
    if (isSkillShown()) return later(this, [this, callback] { invokeAbilityWithCallback(callback); });
    // Calls the base directly: the override could put the abilities off until after the callback.
    CharacterNode::invokeAbility();
    if (callback) callback();
}

// --- Texts

std::string UnitNode::getSkillName() const {
    auto* skill = firstSkill<UnitSkillNodeBase>(*this);
    return skill ? skill->getSkillName() : "";
}

std::string UnitNode::getSkillComment() const {
    auto* skill = firstSkill<UnitSkillNodeBase>(*this);
    return skill ? skill->getSkillComment() : "";
}

// Unlike getSkillNode, this finds a skill by index for a plain unit too.
std::string UnitNode::getSkillName(int index) const {
    auto* skill = lastSkillAt(*this, index);
    return skill ? skill->getSkillName() : "";
}

std::string UnitNode::getSkillComment(int index) const {
    auto* skill = lastSkillAt(*this, index);
    return skill ? skill->getSkillComment() : "";
}

std::string UnitNode::getBombSkillName() const {
    auto* skill = firstSkill<BombSkillNodeBase>(*this);
    return skill ? skill->getSkillName() : "";
}

std::string UnitNode::getBombSkillComment() const {
    auto* skill = firstSkill<BombSkillNodeBase>(*this);
    return skill ? skill->getSkillComment() : "";
}

std::vector<SkillSerifNode*> UnitNode::getSkillSerifs() const {
    return serifsOf<UnitSkillNodeBase>(*this);
}

std::vector<SkillSerifNode*> UnitNode::getBombSkillSerifs() const {
    return serifsOf<BombSkillNodeBase>(*this);
}

std::vector<std::string> UnitNode::getNormalSkillAnimationIds() const {
    return animationIds<UnitSkillNodeBase>(*this);
}

std::vector<std::string> UnitNode::getCrashSkillAnimationIds() const {
    return animationIds<BombSkillNodeBase>(*this);
}

}  // namespace Battle
