/*
 * Runs an ability: it makes the condition nodes from the text, lets the effects among its children
 * do their work, and from then on answers whether it is active. The answer joins three things: no
 * lock beside it, the draw saved in the model as "saved_invoke_rate", and the conditions. The last
 * answer is kept twice, in the model as "active_in_turn" for use while the party rotates, and in
 * wasActive to notice a change. createConditionNodes has to run before the first question, since
 * an ability without condition nodes counts as satisfied.
 */
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"

#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionModel.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/Director.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cstdio>

namespace Battle {
namespace {

constexpr float kAlways = 100;  // percent
enum ConditionLogic { AllHold = 1, OneHolds = 2, NoneHolds = 3 };

}  // namespace

// A transformation can take it away from its statuses.
AbilitySkillNodeBase::~AbilitySkillNodeBase() {
    // The statuses hold a plain pointer back to this node. Clearing it keeps them from asking a
    // deleted ability.
    for (StatusNodeBase* status : statuses) status->abilityNode = nullptr;
}

// Takes out every entry equal to the pointer, so a status remembered twice is gone after one call
// and an unknown one changes nothing.
void AbilitySkillNodeBase::forget(StatusNodeBase* status) {
    statuses.erase(std::remove(statuses.begin(), statuses.end(), status), statuses.end());
}

void AbilitySkillNodeBase::Awake() {
    // The draw is renewed as the rotation state ends, so the value saved then serves the turn that
    // follows.
    AddStateEndFunc(StateId::PartyRotate, &AbilitySkillNodeBase::updateProbability);
}

bool AbilitySkillNodeBase::isInState(int state) const {
    // A missing manager, or one that is no BattleManager, counts as not being in the state.
    const auto* battle = dynamic_cast<const BattleManager*>(GetManager());
    return battle && battle->getCurrentState().isState(state);
}

// Climbs from the parent upwards to the nearest character. Null if there is none, and then
// noteChange writes no log.
CharacterNode* AbilitySkillNodeBase::findOwner() const {
    for (NodeBase* node = GetParent(); node; node = node->GetParent()) {
        if (auto* character = dynamic_cast<CharacterNode*>(node)) return character;
    }
    return nullptr;
}

void AbilitySkillNodeBase::invokeAbility(CharacterNode* performer) {
    // An ability at 100 percent takes no draw here, only its old answer is cleared. Others draw at
    // once in the AbilitySkill state; in other states the draw saved earlier stays in force.
    if (real("probability") == kAlways) {
        GetModel()->SetValue("active_in_turn", 0);
    } else if (isInState(StateId::AbilitySkill)) {
        updateProbability();
    }
    // The conditions come first, because an effect below may already ask whether the ability is
    // active.
    createConditionNodes(performer);
    // The conditions are children too. The cast passes over whatever is no IAbilitySkillNode.
    for (NodeBase* effect : sortSkillOrder(children())) {
        if (auto* ability = dynamic_cast<IAbilitySkillNode*>(effect)) ability->invokeAbility(performer);
    }
    addInvokeId();
}

// --- Whether it works

void AbilitySkillNodeBase::updateProbability() {
    const double draw = RandomGenerator::getInstance(RandomKey::Battle)->getRandomDouble();
    // Saved in percent, to be compared with "probability": a draw of 0.37 becomes 37, which works
    // at a probability of 40 and fails at 30.
    GetModel()->SetValue("saved_invoke_rate", static_cast<float>(draw * 100));
    GetModel()->SetValue("active_in_turn", 0);
}

bool AbilitySkillNodeBase::isSatisfiesProbability() const {
    float draw = real("saved_invoke_rate");
    PartyNode* party = isBugmaxEffect() ? PartyNode::ofBattle() : nullptr;
    // For a bugmax effect the party has the last word on the draw. The saved one is handed in but
    // not overwritten, so asking again starts from the same number.
    if (party) draw = party->getBugmaxEffectInvokeRate(number("bugmax_effect_id"), draw);
    return draw <= real("probability");
}

// Looks at the draw and the conditions only. The lock, the log and "active_in_turn" are left to
// isConditionActive.
bool AbilitySkillNodeBase::checkConditionActive() const {
    if (!isSatisfiesProbability()) return false;
    const auto conditions = GetChildren<StatusConditionNodeBase>();
    auto holds = [](StatusConditionNodeBase* condition) { return condition->isConditionActive(); };
    // Needed before the switch: any_of over an empty list is false, so OneHolds would otherwise
    // switch off an ability that has no conditions.
    if (conditions.empty()) return true;
    switch (number("condition_logic")) {
        case AllHold:
            return std::all_of(conditions.begin(), conditions.end(), holds);
        case OneHolds:
            return std::any_of(conditions.begin(), conditions.end(), holds);
        case NoneHolds:
            return std::none_of(conditions.begin(), conditions.end(), holds);
        // With any other logic number the conditions are not asked, and the draw alone decides.
        default:
            return true;
    }
}

bool AbilitySkillNodeBase::isIgnoreAbilityLock() const {
    // all_of over an empty list is true, so an ability with no SkillFactorNode children ignores
    // the lock as well.
    const auto effects = GetChildren<SkillFactorNode>();
    return number("ignore_ability_lock") == 1 ||
           std::all_of(effects.begin(), effects.end(),
                       [](SkillFactorNode* effect) { return effect->isIgnoreAbilityLock(); });
}

bool AbilitySkillNodeBase::isLocked() const {
    // Spares the search through the siblings while no lock exists. The parent is used unchecked
    // below, so the caller must have made sure that there is one.
    if (!AbilityLockStatusNode::isThereAny()) return false;
    const auto& siblings = GetParent()->children();
    return std::any_of(siblings.begin(), siblings.end(),
                       [](NodeBase* node) { return quickCast<AbilityLockStatusNode>(node) != nullptr; }) &&
           !isIgnoreAbilityLock();
}

// wasActive is set even when there is no statistic or owner to log to, so the same change is not
// noted again.
void AbilitySkillNodeBase::noteChange(bool active) {
    wasActive = active;
    StatisticNode* statistic = StatisticNode::getInstance();
    CharacterNode* owner = findOwner();
    if (statistic && owner) statistic->recordAbilityLog(active, GetModel()->ConvToJsonStr(), owner);
}

bool AbilitySkillNodeBase::isConditionActive() {
    // Leaves early without touching wasActive or "active_in_turn", so a lock is neither shown nor
    // logged as a change.
    if (!GetParent() || isLocked()) return false;
    // While the party rotates, the draw and the conditions already are the next turn's.
    const bool isOfLastTurn = real("probability") < kAlways && isInState(StateId::PartyRotate);
    const bool active = isOfLastTurn ? number("active_in_turn") == 1 : checkConditionActive();
    auto* conditions = StatusConditionManager::getInstance();
    // Before the update has started a change is not noted and wasActive keeps its old value. If
    // the difference still stands at a later call, it is shown and logged then.
    if (active != wasActive && conditions->isConditionsUpdateStarted()) {
        if (active) {
            conditions->showInvokeAbility(findOwner(), isBugmaxEffect(), isLeaderSkillAbility(),
                                          isWeaponAbility());
        }
        noteChange(active);
    }
    // This is the answer that isOfLastTurn reads back during the rotation. In that case the value
    // read is simply written again.
    GetModel()->SetValue("active_in_turn", active ? 1 : 0);
    return active;
}

void AbilitySkillNodeBase::onDecreaseAbilityTurn() {
    // Counting down comes first, so that a condition running out now already shows in the check
    // below. The change goes to the log only, not to the display.
    for (auto* condition : GetChildren<StatusConditionNodeBase>()) condition->onDecreaseStatusConditionTurn();
    const bool active = checkConditionActive();
    if (active != wasActive) noteChange(active);
}

// --- Making its conditions

void AbilitySkillNodeBase::createConditionNodes(CharacterNode* performer) {
    // Keeps a second invokeAbility from doubling the conditions.
    if (!GetChildren<StatusConditionNodeBase>().empty()) return;
    for (const SkillParserBase::Block& block : SkillParserBase::parse(text("condition"))) {
        if (auto* condition = createStatusConditionNode(performer, GetModel(), block)) AddChild(condition);
    }
}

// Makes the node and the model of one condition and, by calling itself, those nested in it. The
// performer must not be null. The caller adds the returned node to its parent, while the model is
// hung under parentModel here.
StatusConditionNodeBase* AbilitySkillNodeBase::createStatusConditionNode(CharacterNode* performer,
                                                                         Model* parentModel,
                                                                         SkillParserBase::Block block) {
    Director* director = Director::GetInstance();
    auto* model = static_cast<StatusConditionModel*>(
        director->GetModelFactoryLibrary().Create(StatusConditionModel::kTypeName));
    model->initSettingConditionParams();
    model->init(block);
    auto* condition =
        dynamic_cast<StatusConditionNodeBase*>(director->CreateNodeWithModel(GetManager(), model));
    if (!condition) {
        engine::log(engine::LogPriority::warning, "battle", "Unknown condition \"%s\" of an ability",
                    block["condition"].c_str());
        // No parent has taken the model yet, so it has to be deleted here.
        delete model;
        return nullptr;
    }
    condition->addOptionalParam(model);
    model->SetValue("invoker_index", performer->getIndex());
    model->SetValue("invoker_type", dynamic_cast<UnitNode*>(performer) ? 1 : 2);
    char key[16] = "child00";
    // The number runs one ahead of the key: "child00" is read first, then n = 1 writes "child01"
    // for the next round. The first empty key ends the loop, so with "child00" and "child02" but
    // no "child01" the last one is never read.
    for (int n = 1; !block[key].empty(); ++n) {
        for (const SkillParserBase::Block& inner : SkillParserBase::parse(block[key])) {
            if (auto* child = createStatusConditionNode(performer, model, inner)) condition->AddChild(child);
        }
        std::snprintf(key, sizeof key, "child%02d", n);
    }
    parentModel->AddChild(model);
    return condition;
}

}  // namespace Battle
