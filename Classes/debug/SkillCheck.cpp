/*
 * Examines the effects of battle skills and collects what is wrong with their parameters as
 * findings, which are then put into localized words. The party and quest searches walk the nodes
 * of the running battle and hand each skill to findIn, which runs the same checks on every effect
 * it gets and gathers the results in one list. Skills with nothing to report are dropped on the
 * way, so an empty text means that nothing was found. The set of known keys is built on first use
 * and shared by all checks after that.
 */
#include "Classes/debug/SkillCheck.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/BombSkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillEffectRow.h"
#include "Classes/Battle/Common/Skill/SkillFactorModel.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/Battle/Model/Model.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <memory>
#include <regex>
#include <set>

using namespace Battle;
using Quorvane::Localized;
using Finding = SkillCheck::Finding;

namespace {

// The values go into one braced list, so a caller may pass strings or a number, as the headings of
// the report do.
template <class... Values>
std::string say(const char* key, const Values&... values) {
    return Quorvane::text::fill(Localized::textOf("SkillCheck", key), {values...});
}

// What the builders of descriptions throw is Japanese. Some of their texts hold words of the skill.
std::string translate(const std::string& error) {
    // Static, so the patterns are compiled once and not for every refusal.
    static const std::pair<const char*, std::regex> withWords[] = {
        {"WRONG_VALUE", std::regex(R"(エラー: 不適切なパラメータ値 \[(.*)\] を設定)")},
        {"WRONG_COUNT", std::regex("エラー: (.*)で利用する場合は、countに(.*)は設定しない")},
        {"WRONG_TARGET", std::regex("エラー: (.*)で利用する場合は、targetに(.*)は設定しない")}};
    std::smatch words;
    for (const auto& [key, pattern] : withWords) {
        // The whole message must fit the pattern, not just a part of it. WRONG_VALUE captures a
        // single word; asking for a second then gives an empty string, so one call serves all
        // three patterns.
        if (std::regex_match(error, words, pattern)) return say(key, words.str(1), words.str(2));
    }
    // A message without words of the skill is fixed, so the Japanese text itself serves as the
    // key.
    return Localized::textOf("SkillCheck", error);
}

// "val" for "val02"
std::string withoutNumber(const std::string& key) {
    // Only the character two places before the end is looked at. "val02" has five characters, so
    // end is 3, key[3] is '0' and "val" remains. In "val_1" that place holds '_', so the key stays
    // whole, which is why val_1 and val_2 are listed as they are among the known keys. Keys of one
    // or two characters are never cut.
    const std::size_t end = key.size() > 2 ? key.size() - 2 : 0;
    // The cast is needed because isdigit is undefined for negative values, which a plain char of a
    // UTF-8 text can have.
    return end && std::isdigit(static_cast<unsigned char>(key[end])) ? key.substr(0, end) : key;
}

// The keys that any effect reads, without their numbers. Effects tell most of them, but not all.
const std::set<std::string>& knownKeys() {
    // The lambda runs once, on the first call; later calls get the finished set.
    static const auto known = [] {
        std::set<std::string> keys = {// of every effect; the last is the model's own
                                      "effect", "priority", "skill_kind_type", "animation", "condition",
                                      "condition_logic", "no_effect_msg", "PRAM_UNIQUE_NAME",
                                      // of effects that don't tell them
                                      "attack_animation", "barrier_target", "check_type", "enhance_type",
                                      "group_id", "show_animation", "special", "story_id", "target_color",
                                      "val_1", "val_2"};
        for (const auto& rows : {attackEffects(), boardEffects(), enchantEffects(), gaugeEffects(),
                                 healEffects(), scriptEffects(), situationEffects(), stageEffects()}) {
            for (const SkillEffectRow& row : rows) {
                // One effect of each row is built just to ask it for its parameters. A block that
                // holds nothing but the effect's word is enough for that. The block is declared
                // before the effect, so it is destroyed after it and the bound pointer stays good.
                SkillFactorModel block;
                block.AddParam(new Drelm::Framework::Battle::Parameter<std::string>("effect", row.word));
                const std::unique_ptr<SkillFactorNode> effect(row.make(block));
                effect->bind(nullptr, &block);
                for (const auto& parameter : effect->getParameters())
                    keys.insert(withoutNumber(parameter->getKey()));
            }
        }
        return keys;
    }();
    return known;
}

// One of the effect's own, or any other of the battle.
bool isKnownAnimation(const SkillFactorNode& effect, const std::string& id) {
    static const std::set<std::string> kOthers = {
        "", "none", "BATTLE_DUMMY_EFFECT", "drop_poison", "drop_hacking", "drop_worm"};
    // These ids and the files known to the resource manager are accepted for every effect; only
    // other ids are held against the effect's own list.
    if (kOthers.count(id) || EffectResourceManager::getInstance()->isDefinedFileName(id)) return true;
    for (const auto& parameter : effect.getParameters()) {
        auto* choice = dynamic_cast<SkillDescription::SelectableParameter*>(parameter.get());
        if (!choice || choice->getKey() != "animation") continue;
        const std::vector<std::string> own = choice->getOptions();
        // The first selectable parameter called "animation" decides, whatever the answer. An
        // effect without one has no animations of its own, and the id counts as unknown.
        return std::find(own.begin(), own.end(), id) != own.end();
    }
    return false;
}

// Adds to the list without clearing it, so the findings of several effects gather in order. It
// first goes through the parameters the effect declares, then through those the skill really has,
// then the animations, and last tries the description. The effect must have its model, which is
// used without a test.
void checkEffect(std::vector<Finding>& findings, const SkillFactorNode& effect, SkillCategory category) {
    const std::string name = effect.getEffectName();
    bool isComplete = true;
    for (const auto& parameter : effect.getParameters()) {
        const std::string key = parameter->getKey();
        if (parameter->isRequired() && effect.getSerialSkillParams(key).empty()) {
            findings.push_back({Finding::Lacks, name, key});
            isComplete = false;
        }
        auto* number = dynamic_cast<SkillDescription::IntegerParameter*>(parameter.get());
        if (!number) continue;
        for (const std::string& value : effect.getSerialSkillParams(key)) {
            number->setValue(std::atoi(value.c_str()));
            // The number goes into the parameter so that its own rule can judge it. The finding
            // keeps the text as the skill has it, not the converted number. A key with several
            // values can give several findings.
            if (!number->isValid()) findings.push_back({Finding::OutOfRange, name, key, value});
        }
    }
    for (const auto* value : effect.GetModel()->getParameters()) {
        const std::string key = value->GetName();
        // The set covers all effects together, so a key that only some other effect reads is not
        // reported here.
        if (!knownKeys().count(withoutNumber(key))) findings.push_back({Finding::UnknownKey, name, key});
    }
    for (const std::string& animation : effect.getSerialSkillParams("animation")) {
        if (!isKnownAnimation(effect, animation))
            findings.push_back({Finding::UnknownAnimation, name, animation});
    }
    // A missing parameter has been reported already; a description built without it could only be
    // refused for the same lack.
    if (!isComplete) return;
    try {
        // The text is thrown away, as only a refusal matters. Builders refuse by throwing a
        // std::string; any other exception passes on to the caller.
        effect.getDescription(category);
    } catch (const std::string& error) {
        findings.push_back({Finding::Refused, name, error});
    }
}

std::string wordsOf(const std::vector<Finding>& findings) {
    // Indexed by Finding::Kind, so the order must follow that enum: UnknownKey is 2 and finds
    // "UNKNOWN_KEY". A new kind needs its entry at the same place.
    static constexpr const char* kKeys[] = {"LACKS", "OUT_OF_RANGE", "UNKNOWN_KEY", "UNKNOWN_ANIMATION",
                                            "REFUSED"};
    std::string lines;
    for (const Finding& one : findings) {
        // Only a refusal holds a Japanese message; the other details are keys or animation ids and
        // must appear just as the author wrote them.
        const std::string detail = one.kind == Finding::Refused ? translate(one.detail) : one.detail;
        lines += say(kKeys[one.kind], one.effect, detail, one.value) + "\n";
    }
    return lines;
}

std::string wordsOf(const std::vector<SkillCheck::Skill>& skills) {
    std::string report;
    for (const SkillCheck::Skill& skill : skills) {
        // An enemy skill's owner is its number kept as text, so it is turned back into a number
        // for the heading. Units are named as they are.
        const std::string heading = skill.category == SkillCategory::Enemy
                                        ? say("ENEMY_SKILL", std::atoll(skill.owner.c_str()))
                                    : skill.category == SkillCategory::Unit ? say("UNIT_SKILL", skill.owner)
                                                                            : say("CRASH_SKILL", skill.owner);
        // Each finding already ends its own line, so the last line break leaves a blank line
        // between skills.
        report += heading + "\n" + wordsOf(skill.findings) + "\n";
    }
    return report;
}

void add(std::vector<SkillCheck::Skill>& report, const std::string& owner, const SkillNodeBase& skill,
         SkillCategory category) {
    // Not const, as the list is moved into the report instead of being copied.
    auto findings = SkillCheck::findIn(skill, category);
    if (!findings.empty()) report.push_back({owner, category, std::move(findings)});
}

}  // namespace

std::vector<Finding> SkillCheck::findIn(const SkillNodeBase& skill, SkillCategory category) {
    std::vector<Finding> findings;
    for (const auto* effect : skill.GetChildren<SkillFactorNode>()) checkEffect(findings, *effect, category);
    return findings;
}

std::vector<SkillCheck::Skill> SkillCheck::findInParty() {
    std::vector<Skill> report;
    const PartyNode* party = PartyNode::ofBattle();
    // Without a party the loop runs over an empty list and the report stays empty.
    for (const UnitNode* unit : party ? party->getUnitList() : std::vector<UnitNode*>()) {
        for (const auto* skill : unit->GetChildren<UnitSkillNodeBase>())
            add(report, unit->getName(), *skill, SkillCategory::Unit);
        // A unit's crash skills follow its other skills under the same name; the category tells
        // them apart in the headings.
        for (const auto* skill : unit->GetChildren<BombSkillNodeBase>())
            add(report, unit->getName(), *skill, SkillCategory::Crash);
    }
    return report;
}

std::vector<SkillCheck::Skill> SkillCheck::findInQuest() {
    std::vector<Skill> report;
    const BattleNode* battle = BattleNode::getInstance();
    const AreaNode* area = battle ? battle->getAreaNode() : nullptr;
    // Either the battle or its area may be absent; both cases end in an empty list and so in an
    // empty report.
    for (const FloorNode* floor : area ? area->getFloors() : std::vector<FloorNode*>()) {
        for (const EnemyNode* enemy : floor->getEnemies()) {
            for (const auto* form : enemy->GetChildren<EnemyStateDataNode>()) {
                // Skills are not compared with each other, so one that appears in several forms of
                // an enemy is listed for each form.
                for (const auto* skill : form->GetChildren<EnemySkillNodeBase>())
                    add(report, std::to_string(skill->getInvokeSkillId()), *skill, SkillCategory::Enemy);
            }
        }
    }
    return report;
}

std::string SkillCheck::checkSkill(const SkillNodeBase& skill, SkillCategory category) {
    // A single skill gets no heading, since the caller knows which one was asked for.
    return wordsOf(findIn(skill, category));
}
std::string SkillCheck::checkParty() {
    return wordsOf(findInParty());
}
std::string SkillCheck::checkQuest() {
    return wordsOf(findInQuest());
}
