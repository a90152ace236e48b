/*
 * Applies what lasting statuses do at fixed steps of a turn and works out whom status panels
 * reach. The party step nets damage against healing, while the enemy step strikes in two rounds.
 * Both change hit points before they post the message that reports the amount, and finish by
 * moving the battle manager on to its next state. Colour gain heals enemies and posts a message
 * but leaves the state alone. The status panel query posts nothing itself: it reads the panels
 * gathered in breakInfoGroup and returns a table of hits.
 */
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/FieldTurnDamageStatusNode.h"
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <algorithm>

namespace Battle {
namespace {

using DamageList = DamageController::DamageList;

// What a turn's statuses do to the whole party. Damage and healing meet before they reach its hit points.
struct PartyTurn {
    // Unrounded sums over the whole party, so rounding happens once per total and not once per
    // status.
    double damage = 0, heal = 0;
    float fieldDamage = 0;
    bool isPoisoned = false, isCompiled = false;

    // Called once for each unit. The field's statuses are fetched once by the caller, because they
    // hang on the field and not on the unit.
    void add(UnitNode* unit, const std::vector<FieldTurnDamageStatusNode*>& ofField) {
        const auto viruses = activeStatuses<TurnDamageStatusNode>(unit);
        const auto compilers = activeStatuses<VirusCompilerStatusNode>(unit);
        // Stays true once one unit has both kinds, so that the healing is reported even if it nets
        // to zero.
        isCompiled |= !viruses.empty() && !compilers.empty();
        for (auto* virus : viruses) {
            // One compiler is enough to cancel the unit's virus damage, and several add up.
            // Viruses of 100 and 50 with compilers of 0.5 and 1 heal 50 + 100 + 25 + 50 = 225 and
            // hurt nothing. Poison below is not converted.
            if (compilers.empty()) damage += virus->getDamage();
            for (auto* compiler : compilers) heal += virus->getDamage() * compiler->getValue();
        }
        for (auto* poison : activeStatuses<PoisonStatusNode>(unit)) {
            damage += poison->getDamageValue();
            isPoisoned = true;
        }
        for (auto* status : ofField) {
            // Counted once per targeted unit: a status of 40 that targets three units costs the
            // party 120.
            if (status->isTarget(unit)) fieldDamage += status->getDamage();
        }
    }
};

// Names no target and no animation; the party needs neither, and onEnemyColorGain fills them in
// afterwards.
DamageInfo plainRecord(long long damage) {
    DamageInfo record;
    record.value = damage;
    return record;
}

// Each status is rounded up before it is added; the last one with an animation is shown.
DamageInfo turnDamage(EnemyNode* enemy, const std::vector<TurnDamageStatusNode*>& statuses, bool isGuarded) {
    // A guarded enemy keeps the value 0 but may still get an animation. The caller drops records
    // without damage, so such a record is not shown.
    DamageInfo record;
    record.target = enemy;
    for (auto* status : statuses) {
        if (!isGuarded) {
            // Damages of 10.2 and 5.1 give 11 + 6 = 17, where rounding the sum would give 16.
            record.value =
                Arithmetic::truncate(static_cast<float>(record.value) + std::ceil(status->getDamage()));
        }
        if (status->GetModel()->GetParam("animation")) {
            record.animationId = status->GetModel()->GetValue<std::string>("animation");
        }
    }
    return record;
}

}  // namespace

void DamageController::onBadStatusDamage() {
    FloorNode* floor = currentFloor();
    PartyNode* party = PartyNode::ofBattle();
    // On a boss floor whose enemies are all dead the party is spared. Without a current floor the
    // statuses still act.
    if (party && !(floor && floor->isBossFloor() && floor->isEnemyAllDead())) {
        PartyTurn turn;
        const auto ofField = activeStatuses<FieldTurnDamageStatusNode>(battleField());
        for (UnitNode* unit : party->getUnitList()) turn.add(unit, ofField);

        // The two sides are rounded separately, so the comparison below is between whole numbers
        // and equality is a real case.
        const long long damage = Arithmetic::round(turn.damage), heal = Arithmetic::round(turn.heal);
        // Damage of 300 against healing of 120 costs 180 hit points, and the record shows that
        // difference. One poisoned unit is enough to label the whole amount as poison.
        if (damage > heal) {
            party->damaged(damage - heal);
            postPartyDamage(turn.isPoisoned ? "poison" : "virus", {plainRecord(damage - heal)});
        } else if (damage < heal || turn.isCompiled) {
            party->setHealHp(heal - damage);
            auto* message = new Message(MessageType::Heal);
            message->SetValue(MessageParameter::Heal, heal - damage);
            message->SetValue(MessageParameter::Type, "heal_party");
            message->SetValue("damage_heal_type", "virus_compiler_heal");
            manager->PostMessage(message);
        }
        // Field damage stays out of the netting, so compiler healing can't offset it, and it goes
        // out as a message of its own type.
        if (turn.fieldDamage > 0) {
            const long long fieldDamage = Arithmetic::truncate(turn.fieldDamage);
            party->damaged(fieldDamage);
            postPartyDamage("field_damage", {plainRecord(fieldDamage)});
        }
        // Judged after both kinds of damage, so the verdict takes in the field damage too.
        judgeParty();
    }
    // Outside the condition: the turn has to go on even when the party was spared or there is
    // none.
    manager->goToNextState();
}

// Hits enemies first with their own statuses, then with those of the field, and reports the two
// rounds separately. The second round checks again who is alive, so an enemy that fell in the
// first takes no field damage.
void DamageController::onEnemyBadStatusDamage() {
    // Damage lands here at once; the lists only serve the messages posted later. The cast holds
    // because turnDamage puts an enemy in as the target.
    auto hurt = [this](DamageInfo record, DamageList& records) {
        if (record.value <= 0) return;
        checkAttackBoosterDamage(record.value);
        static_cast<EnemyNode*>(record.target)->damaged(record.value, false);
        records.push_back(std::move(record));
    };
    DamageList own, ofField;
    for (EnemyNode* enemy : currentEnemies()) {
        if (!enemy->isAlive()) continue;
        // Guts guards against the enemy's own statuses only: the field round below passes false.
        hurt(turnDamage(enemy, activeStatuses<TurnDamageStatusNode>(enemy),
                        hasActiveStatus<GutsStatusNode>(enemy)),
             own);
    }
    for (EnemyNode* enemy : currentEnemies()) {
        if (!enemy->isAlive()) continue;
        std::vector<TurnDamageStatusNode*> statuses;
        for (auto* status : activeStatuses<FieldTurnDamageStatusNode>(battleField())) {
            // A status with extra turns left sits this round out.
            const bool waits = status->GetModel()->GetValue<int>("extra_turn") > 0;
            if (!waits && status->isTarget(enemy)) statuses.push_back(status);
        }
        hurt(turnDamage(enemy, statuses, false), ofField);
    }
    // Posted ahead of the damage messages, once both rounds have been applied.
    if (isFloorCleared()) manager->PostMessage(new Message(MessageType::EnemyDead));
    for (const DamageList* records : {&own, &ofField}) {
        if (records->empty()) continue;
        auto* message = new Message(MessageType::EnemyDamage);
        message->SetValue(MessageParameter::DamageType, "virus");
        message->SetValue(MessageParameter::DamageInfos, *records);
        // The field's message is delayed only if the enemies' own statuses have one before it,
        // which keeps the two apart.
        if (records == &ofField && !own.empty()) message->SetValue("delay_time", 0.5f);
        manager->PostMessage(message);
    }
    manager->goToNextStateAfter(0.1f);
}

void DamageController::onEnemyColorGain() {
    // A single fully charged panel calls off the gain for all enemies.
    for (auto* panel : PuzzleNode::getInstance()->GetChildren<ChargePanelStatusNode>()) {
        if (panel->getChargedRate() >= 1) return;
    }
    long long actual = 0;
    DamageList records;
    for (EnemyNode* enemy : currentEnemies()) {
        const auto gains = activeStatuses<ColorGainStatusNode>(enemy);
        if (gains.empty() || enemy->getHp() <= 0) continue;
        float points = 0;
        for (auto* gain : gains) points += gain->getHealValue();
        if (points <= 0) continue;
        // A fallen maximum may lie below the hit points.
        const auto missing = static_cast<float>(std::max(0LL, enemy->getMaxHp() - enemy->getHp()));
        // Counts what fits below the maximum, while the record carries the full points. An enemy
        // at 900 of 1000 that gains 300 adds 100 here and shows 300.
        actual = Arithmetic::truncate(static_cast<float>(actual) + std::min(points, missing));
        DamageInfo record = plainRecord(Arithmetic::round(points));
        record.target = enemy;
        record.animationId = "enemy_heal";
        enemy->heal(record.value);
        records.push_back(std::move(record));
    }
    if (records.empty()) return;
    const StateSnapshot state = manager->getCurrentState();
    auto* message = new Message(MessageType::EnemyColorGain);
    message->SetValue(MessageParameter::DamageType, state.isBeginning(StateId::PuzzleEnd) ? "color_gain"
                                                    : state.isEnding(StateId::FeverEnd)   ? "color_gain_fever"
                                                                                          : "");
    message->SetValue(MessageParameter::DamageInfos, records);
    message->SetValue(MessageParameter::EnemyHealActual, actual);
    manager->PostMessage(message);
}

DamageController::StatusPanelTargets DamageController::getStatusPanelTargetList() {
    constexpr int kFiresCrashSkill = 0x10;
    StatusPanelTargets targets;
    UnitNode* unit = PartyNode::currentUnit();
    const auto statuses = activeStatuses<StatusPanelStatusNode>(unit);
    if (statuses.empty()) return targets;

    // Six entries let colours 1 to 5 index directly; entry 0 stays false. The board is asked once
    // per colour and not for every panel.
    bool panelsSealed[6] = {}, bombsSealed[6] = {};  // by colour
    for (int color = 1; color <= 5; ++color) {
        panelsSealed[color] =
            PuzzleNode::getInstance()->isDisPanelAttribute(static_cast<BlockAttribute>(color));
        bombsSealed[color] =
            PuzzleNode::getInstance()->isDisBombAttribute(static_cast<BlockAttribute>(color));
    }
    // Decides whether a panel may trigger statuses. A plain bomb depends on its status bit alone,
    // and attributes outside the tables pass before they could index them. A crack bomb is stopped
    // by either seal on its colour, a normal or resonance panel only by the panel seal, and other
    // types by neither.
    auto counts = [&](const BurstBlockInfo& panel) {
        const auto color = static_cast<std::uint32_t>(panel.attribute);
        const bool isCrackBomb = panel.blockType == BlockType::CrackBomb;
        if (panel.blockType == BlockType::Bomb) return (panel.burstStatus & kFiresCrashSkill) != 0;
        if (color >= 6) return true;
        const bool hasColor =
            isCrackBomb || panel.blockType == BlockType::Resonance || panel.blockType == BlockType::Normal;
        return !(panelsSealed[color] && hasColor) && !(bombsSealed[color] && isCrackBomb);
    };
    for (const auto& tap : breakInfoGroup) {
        for (const BurstBlockInfo& panel : tap) {
            if (!counts(panel)) continue;
            for (auto* status : statuses) {
                if (!status->isTargetBlock(panel.blockType, panel.attribute)) continue;
                for (DamageInfo& record : status->invokeEnhanceEffect(unit)) {
                    // Keyed by status, value and target, so the same hit set off by several panels
                    // is kept once, and the latest record replaces the earlier one.
                    targets[status->getStatus()][record.value][record.target] = record;
                }
            }
        }
    }
    return targets;
}

}  // namespace Battle
