#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/BattleLogModel.h"
#include "Classes/Battle/Common/Record/BattleLogNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Director.h"
#include "platform/engine/base/Json.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace Battle {
namespace {

// One group of a fighter's values: "{base:hp:5000,atk:800,def:120,heal:300}".
struct UnitInfo {
    const char* name;
    long long hp, atk, def, heal;
};
struct EnemyInfo {
    const char* name;
    long long hp, atk, def;
};

std::string formatEnemyInfo(const EnemyInfo& info) {
    return std::string("{") + info.name + ":hp:" + std::to_string(info.hp) +
           ",atk:" + std::to_string(info.atk) + ",def:" + std::to_string(info.def) + "}";
}

std::string formatUnitInfo(const UnitInfo& info) {
    std::string text = formatEnemyInfo({info.name, info.hp, info.atk, info.def});
    text.back() = ',';
    return text + "heal:" + std::to_string(info.heal) + "}";
}

// Looking at a value uses nothing up.
std::string describe(UnitNode* unit) {
    const UnitInfo base{"base", unit->getMaxHpBase(), unit->getAttackBase(), unit->getDefenseBase(),
                        unit->getHealBase()};
    const UnitInfo plus{"plus", unit->getMaxHpPlus(), unit->getAttackPlus(), unit->getDefensePlus(),
                        unit->getHealPlus()};
    const UnitInfo potential{"potential", unit->getMaxHpBuffByPotential(), unit->getAttackBuffByPotential(),
                             unit->getDefenseBuffByPotential(), unit->getHealBuffByPotential()};
    const UnitInfo fix{"fix", unit->peek(&CharacterNode::getMaxHp), unit->peek(&CharacterNode::getAttack),
                       unit->peek(&CharacterNode::getDefense), unit->peek(&UnitNode::getHeal)};
    const UnitInfo buff{"buff", fix.hp - unit->getRootHp(), fix.atk - base.atk - plus.atk - potential.atk,
                        fix.def - base.def - plus.def - potential.def,
                        fix.heal - base.heal - plus.heal - potential.heal};
    return formatUnitInfo(base) + formatUnitInfo(plus) + formatUnitInfo(potential) + formatUnitInfo(buff) +
           formatUnitInfo(fix);
}

std::string describe(EnemyNode* enemy) {
    const EnemyInfo base{"base", enemy->getHp(), enemy->getAttackBase(), enemy->getDefenseBase()};
    const EnemyInfo fix{"fix", enemy->peek(&CharacterNode::getMaxHp), enemy->peek(&CharacterNode::getAttack),
                        enemy->peek(&CharacterNode::getDefense)};
    const EnemyInfo buff{"buff", 0, fix.atk - base.atk, fix.def - base.def};
    return formatEnemyInfo(base) + formatEnemyInfo(buff) + formatEnemyInfo(fix);
}

// Values that no reader of the log needs
bool isSkipped(const std::string& name) {
    return name == "PRAM_UNIQUE_NAME" || name == "priority" || name == "skill_kind_type";
}

std::string valueText(const std::string& type, const engine::Value& value) {
    if (type == "string") return value.asString();
    if (type == "int") return std::to_string(value.asInt());
    if (type != "float") return "";
    char text[32];
    std::snprintf(text, sizeof text, "%g", static_cast<double>(value.asFloat()));
    return text;
}

std::string textIn(const engine::Value& object, const char* key) {
    return engine::lookup(object.asMap(), key).asString();
}

template <class Skill>
const NodeBase* skillOf(const CharacterNode* character) {
    const auto& children = character->children();
    auto found = std::find_if(children.begin(), children.end(),
                              [](const NodeBase* child) { return dynamic_cast<const Skill*>(child); });
    return found == children.end() ? nullptr : *found;
}

struct ActionName {
    int state;
    const char* action;
};
constexpr ActionName kActionNames[] = {
    {StateId::AppearEnemy, "appear_enemy"},
    {StateId::AppearEnemyCompleted, "appear_enemy"},
    {StateId::PreemptiveEnemyAttack, "enemy_attack"},
    {StateId::EnemyStartAttack, "enemy_attack"},
    {StateId::EnemyAttack, "enemy_attack"},
    {StateId::EnemySkill, "enemy_attack"},
    {StateId::PlayerInput, "tap"},
    {StateId::Puzzle, "tap"},
    {StateId::Skill, "skill"},
    {StateId::PartyAttack, "attack"},
    {StateId::AdditionalHeal, "regenerate"},
    {StateId::NeighborDeadEnemySkill, "enemy_neighbor_dead"},
    {StateId::NeighborDeadEnemySkillJudge, "enemy_neighbor_dead"},
    {StateId::PartyRotate, "party_rotate"},
    {StateId::Fever, "fever"},
    {StateId::FeverAttack, "fever"},
    {StateId::EnemyAllDeadJudge, "dead_judge"},
    {StateId::TotalWarEnemyAllDeadJudge, "dead_judge"},
    {StateId::Continue, "continue"},
    {StateId::AbilitySkill, "floor_start"},
};

}  // namespace

void StatisticNode::onMessageReceived(Message* message) {
    logCharaId = logIndex = -1;
    logAction = getActionNameFromCurrentState();
    logCategory.clear();
    auto record = [this](const char* category) {
        logCategory = category;
        recordLog("");
    };
    switch (message->GetType()) {
        case MessageType::NextState:
            return recordDamageLog();
        case MessageType::PartyAttackSequence:
            return recordCrashSkillLog(message);
        case MessageType::FeverAttackSequence:
            return recordFeverBreakLog(message);
        case MessageType::BlockBurstEnd:
            return recordTapLog(message);
        case MessageType::FeverPointChanged:
            return recordFeverGaugeLog();
        case MessageType::InvokeSkill:
            return recordUnitSkillLog(message);
        case MessageType::Skip:
            return record("skip");
        case MessageType::EnemyChangeForm:
            return recordChangeFormLog(message);
        case MessageType::EnemyInvokeSkill:
        case MessageType::EnemyInvokeChangeForm:
            return recordEnemySkillLog(message);
        case MessageType::PartyDead:
            return record("party_dead");
        case MessageType::EnemyAllDead:
            return record("enemy_all_dead");
        case MessageType::ContinueGranted:
            logAction = "continue";
            return record("continue");
        case MessageType::PartyDamage:
            return addPartyDamageLog(message);
        case MessageType::EnemyDamage:
            return addEnemyDamageLog(message);
        case MessageType::AttackHeal:
        case MessageType::Heal:
            return recordHealLog(message);
        default:
            return;
    }
}

void StatisticNode::recordLog(const std::string& detail) {
    if (logCharaId < 0 || logIndex < 0) {
        const UnitNode* unit = PartyNode::currentUnit();
        if (unit && logCharaId < 0) logCharaId = unit->getUnitId();
        if (unit && logIndex < 0) logIndex = unit->getIndex();
    }
    auto* director = Director::GetInstance();
    Model* model = director->GetModelFactoryLibrary().Create(BattleLogModel::kTypeName);
    auto* entry = static_cast<BattleLogNode*>(director->CreateNodeWithModel(GetManager(), model));
    const FloorNode* floor = currentFloor();
    entry->setFloorNo(floor ? floor->getIndex() : 0);
    entry->setTurn(getFloorTurn());
    entry->setSeqNo(GetModel()->GetValue<int>("seq"));
    entry->setAction(logAction);
    entry->setCategory(logCategory);
    entry->setCharacterIndex(logIndex);
    entry->setCharacterId(logCharaId);
    entry->setDetail(detail);
    AddChild(entry);
    GetModel()->AddChild(model);
    add("seq", 1);
}

std::string StatisticNode::getActionNameFromCurrentState() const {
    const StateSnapshot state = static_cast<BattleManager*>(GetManager())->getCurrentState();
    for (const ActionName& row : kActionNames) {
        if (state.isState(row.state)) return row.action;
    }
    return "";
}

std::string StatisticNode::removeUnuseDataFromJsonStr(const std::string& json) {
    engine::Value root;
    if (json.empty() || !engine::parseJson(json, root, engine::JsonNumbers::wholeAsInteger)) return "[]";
    const engine::Value& models = engine::lookup(root.asMap(), "models");
    if (models.getType() != engine::Value::Type::vector) return "[]";
    std::string text;
    for (const engine::Value& factor : models.asVector()) {
        if (textIn(factor, "type") != "SkillFactorModel") continue;
        if (!text.empty()) text += ',';
        text += '[';
        const char* separator = "";
        for (const engine::Value& parameter : engine::lookup(factor.asMap(), "params").asVector()) {
            const std::string name = textIn(parameter, "name");
            if (isSkipped(name)) continue;
            text += separator + name + ':' +
                    valueText(textIn(parameter, "type"), engine::lookup(parameter.asMap(), "value"));
            separator = ",";
        }
        text += ']';
    }
    return text;
}

// --- Who can do what

void StatisticNode::chooseCharacter(const CharacterNode* character) {
    logIndex = character ? character->getIndex() : -1;
    logCharaId = character ? character->getUnitId() : -1;
}

void StatisticNode::recordPartyInfoLog(int index) {
    const PartyNode* party = PartyNode::ofBattle();
    if (!party) return;
    logCategory = "unit_info";
    for (UnitNode* unit : party->getUnitList()) {
        if (index >= 1 && unit->getIndex() != index) continue;
        chooseCharacter(unit);
        recordLog(describe(unit));
    }
}

void StatisticNode::recordEnemyInfoLog(int index) {
    logCategory = "enemy_info";
    for (EnemyNode* enemy : currentEnemies()) {
        if (index >= 1 && enemy->getIndex() != index) continue;
        chooseCharacter(enemy);
        recordLog(describe(enemy));
    }
}

// --- Skills

void StatisticNode::recordSkillLog(CharacterNode* user, const NodeBase* skill, const std::string& prefix) {
    chooseCharacter(user);
    recordLog(prefix + removeUnuseDataFromJsonStr(
                           skill && skill->GetModel() ? skill->GetModel()->ConvToJsonStr() : ""));
}

void StatisticNode::recordUnitSkillLog(Message* message) {
    auto* unit = nodeIn<UnitNode>(*message, MessageParameter::SkillUser);
    if (!unit) return;
    logCategory = "unit_skill";
    recordSkillLog(unit, skillOf<UnitSkillNodeBase>(unit));
}

void StatisticNode::recordEnemySkillLog(Message* message) {
    auto* enemy = nodeIn<EnemyNode>(*message, MessageParameter::SkillUser);
    if (!enemy) return;
    logCategory = "enemy_skill";
    recordSkillLog(enemy, enemy->getDecidedSkill());
}

void StatisticNode::recordCrashSkillLog(Message* message) {
    using Invokers = std::vector<DamageController::CrashSkillUserInfo>;
    if (!message->GetParamaer(MessageParameter::InvokerList)) return;
    logCategory = "crash_skill";
    for (const auto& invoker : message->GetValue<Invokers>(MessageParameter::InvokerList)) {
        if (!invoker.unit) continue;
        recordSkillLog(invoker.unit, skillOf<BombSkillNodeBase>(invoker.unit),
                       "count:" + std::to_string(invoker.count) + ",");
    }
}

void StatisticNode::recordAbilityLog(bool start, const std::string& json, CharacterNode* owner) {
    if (!owner) return;
    chooseCharacter(owner);
    logAction = getActionNameFromCurrentState();
    logCategory = start ? "ability_start" : "ability_end";
    recordLog(removeUnuseDataFromJsonStr(json));
}

// --- Fever and forms

void StatisticNode::recordFeverGaugeLog() {
    logCategory = "fever_gauge";
    recordLog(std::to_string(BattleNode::getInstance()->getFeverPoint()) + "pt");
}

void StatisticNode::recordFeverBreakLog(Message* message) {
    if (!message->GetParamaer(MessageParameter::DamageInfos)) return;
    for (const DamageInfo& record :
         message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos)) {
        auto* unit = dynamic_cast<UnitNode*>(record.invoker);
        if (!unit) continue;
        recordPartyInfoLog(unit->getIndex());
        chooseCharacter(unit);
        logCategory = "panel_break";
        recordLog("[count]attack:" + std::to_string(record.attackCount) +
                  ",heal:" + std::to_string(unit->getTotalFeverHealCount()) +
                  ",crash:" + std::to_string(unit->getTotalFeverSkillBlockCount()));
    }
}

void StatisticNode::recordChangeFormLog(Message* message) {
    logAction = "change_form";
    auto* enemy = nodeIn<EnemyNode>(*message, MessageParameter::Invoker);
    if (enemy) recordEnemyInfoLog(enemy->getIndex());
}

}  // namespace Battle
