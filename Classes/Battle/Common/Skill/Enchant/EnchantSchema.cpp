// What texts of lasting effects may contain.
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/Enchant/EnchantSkillNode.h"
#include "Classes/Battle/Common/Skill/Enchant/EnemyEnhanceSkillNode.h"

#include <cstdio>

namespace Battle {
namespace {

using namespace SkillDescription;
using Define = SkillParameterDefine;
using Words = std::vector<std::string>;

// An unscoped enum over bool converts to the plain required flag that the parameter constructors
// take, while the calls here can say Optional or Required instead of a bare true or false.
enum Need : bool { Optional = false, Required = true };

SelectableParameter choice(const char* key, Need need, Words words) {
    return {key, need, std::move(words)};
}
// Passes a fourth argument that choice() has no room for, so this function and reductionTarget()
// build the parameter themselves.
SelectableParameter target(Words words) {
    return {"target", Required, std::move(words), true};
}
SelectableParameter animation(Need need, Words words) {
    return choice("animation", need, std::move(words));
}
IntegerParameter turn() {
    return {"turn", Required, -1};
}
// The caller narrows the bounds: barriers use val(0, 1), viruses val(0.01f), and the other callers
// accept anything from 0 up. Weakening effects are written as positive amounts too, since
// makeWeaker() turns the sign when the skill is invoked.
FloatParameter val(float minimum = 0, float maximum = FloatParameter::kHighest) {
    return {"val", Required, minimum, maximum};
}
// Lowest and highest are both 1, so a text must state the rate and 1 is the one value in range.
FloatParameter rate() {
    return {"rate", Required, 1, 1};
}
SelectableParameter calc() {
    return choice("calc", Required, {"add", "mul"});
}
SelectableParameter calcType() {
    return choice("calc_type", Optional, {"target_all", "target_one"});
}
SelectableParameter damageType() {
    return choice("damage_type", Required, {"fix", "ratio"});
}
// May be left out: makeRegenerate() then takes heal_ratio for a unit and hp_ratio for any other
// performer.
SelectableParameter healType() {
    return choice("type", Optional, {"heal_ratio", "hp_ratio", "fix"});
}
SelectableParameter status() {
    return choice("status", Required, {"attack", "heal", "defense", "action", "hp"});
}
SelectableParameter field() {
    return choice("name", Required,
                  {"red_field", "blue_field", "yellow_field", "green_field", "ostrel_field"});
}
SelectableParameter fieldAnimation() {
    return animation(Optional, {"unit_field", "enemy_field", "ostrel_field"});
}

Words units() {
    return Define::getUnitTargetParam();
}
Words unitsAndEnemies() {
    Words words = units();
    // units() returns its own copy, so the enemy words are added without touching the list it came
    // from.
    words.insert(words.end(), {"enemy_one", "enemy_all"});
    return words;
}
Words everybody() {
    return Define::getAllTargetParam();
}
// Whose blows are weakened
SelectableParameter reductionTarget() {
    return {"reduction_target", Optional,
            Define::without(everybody(), {"myself", "unit_one", "unit_all", "enemy_one", "enemy_all"}), true};
}
// Leaving the colour out means the same as writing it, as makeBarrier() falls back to "all".
SelectableParameter reductionColor() {
    return choice("color", Optional, {"all"});
}

// name01, name02 ...
Words grades(const std::string& name, int count) {
    Words words;
    // The zero is fixed text, so count has to stay below 10: grades("heal", 4) ends with heal04,
    // but a tenth grade would come out as heal010.
    for (int i = 1; i <= count; ++i) words.push_back(name + "0" + std::to_string(i));
    return words;
}
Words enhancementAnimations() {
    Words party, all;
    for (const char* kind : {"attack", "defense", "heal"}) {
        for (std::string& word : grades("enhance_unit_all_" + std::string(kind), 5)) party.push_back(word);
    }
    // Copied before the action words come in, because the variants below are made from party
    // alone: there is an enhance_unit_all_heal05_unit02 but no enhance_unit_one_action01_unit01.
    // That makes 15 + 2 + 30 = 47 words.
    all = party;
    for (std::string& word : grades("enhance_unit_one_action", 2)) all.push_back(word);
    for (const char* variant : {"_unit01", "_unit02"}) {
        for (const std::string& word : party) all.push_back(word + variant);
    }
    return all;
}
Words healAnimations() {
    Words words = grades("heal", 4);
    // Walks a second, fresh list, as push_back() on the vector being walked could invalidate the
    // loop's iterators.
    for (const std::string& word : grades("heal", 4)) words.push_back(word + "_unit01");
    return words;
}
Words panelColors() {
    Words words = Define::getColorParam(false, false);
    words.emplace_back("heal");
    return words;
}

}  // namespace

// Tries one branch after another and returns the set of the first word that matches; a word
// without a branch gets an empty set. The makers read many of these keys by name through text()
// and real(), so a key has to be renamed in both places.
EnchantSkillNode::Parameters EnchantSkillNode::getParameters() const {
    const std::string word = getEffectName();
    if (word == "enhance_unit") {
        return parameters(target(units()), turn(), status(), val(), calc(),
                          animation(Optional, enhancementAnimations()));
    }
    if (word == "degrade_unit") {
        return parameters(target(units()), turn(), status(), val(), calc(),
                          animation(Optional, {"degrade_unit_all_heal", "enemy_tap_down"}));
    }
    if (word == "field_enhance") {
        return parameters(target(everybody()), turn(), status(), val(), calc(), field(), fieldAnimation());
    }
    if (word == "guard_break" || word == "attack_break") {
        // The effect word doubles as the stem of its animations, as in guard_break01 to
        // guard_break04. No status is asked for, since invoke() fixes it to "attack" or "defense".
        return parameters(target(everybody()), turn(), val(), calc(), animation(Optional, grades(word, 4)));
    }
    if (word == "reduction") {
        // A barrier on characters must name its animation; in the field forms below it is
        // optional.
        return parameters(target(everybody()), reductionColor(), reductionTarget(), turn(), val(0, 1),
                          animation(Required, grades("reduction_one", 4)));
    }
    if (word == "field_reduction" || word == "field_reduction_ostrel") {
        return parameters(target(everybody()), reductionColor(), reductionTarget(), turn(), val(0, 1),
                          field(), fieldAnimation());
    }
    if (word == "virus") {
        Words animations = grades("virus", 4);
        animations.emplace_back("enemy_virus");
        // The range starts at 0.01, so a virus with a value of zero does not fit.
        return parameters(target(unitsAndEnemies()), turn(), rate(), val(0.01f), damageType(), calcType(),
                          choice("option", Optional, {"stack", "overwrite"}),
                          animation(Optional, animations));
    }
    if (word == "field_virus") {
        return parameters(target(everybody()), turn(), rate(), val(0.01f), damageType(), calcType(), field(),
                          fieldAnimation());
    }
    if (word == "sleep") {
        return parameters(target(unitsAndEnemies()), turn(), rate(), calcType(),
                          animation(Optional, grades("sleep", 4)));
    }
    if (word == "hacking" || word == "hungup") {
        // Hacking has the single grade hacking01, while hungup runs from hungup01 to hungup04.
        return parameters(target(units()), turn(), rate(), calcType(),
                          animation(Required, grades(word, word == "hacking" ? 1 : 4)));
    }
    if (word == "hungup_fever") return parameters(turn(), animation(Required, {"fevergauge_lock"}));
    if (word == "change_panel_ratio") {
        return parameters(turn(), choice("block_type", Required, panelColors()), val(),
                          animation(Optional, {"block_incidence04"}));
    }
    if (word == "regenerate") {
        return parameters(target(units()), turn(), val(), healType(), animation(Required, healAnimations()));
    }
    if (word == "field_regenerate") {
        return parameters(target(everybody()), turn(), val(), healType(), field(), fieldAnimation());
    }
    if (word == "extra_damage") {
        // Here "type" names kinds of skills, not a way of healing, so healType() cannot be reused.
        return parameters(target(units()), turn(),
                          choice("type", Required, {"all", "skill", "crash_skill", "ability_skill"}), val(),
                          animation(Optional, {"vesmire_damage"}));
    }
    return {};
}

EnemyEnhanceSkillNode::Parameters EnemyEnhanceSkillNode::getParameters() const {
    const std::string word = getEffectName();
    const Words enemies = Define::getEnemyTargetParam();
    if (word == "freq_turn") {
        // A whole number from a text, which is why val() with its float is not used. If the option
        // is left out, invoke() hurries.
        return parameters(target(enemies), turn(), IntegerParameter("val", Required, 0),
                          animation(Optional, {"enemy_freq_turn"}),
                          choice("option", Optional, {"delay", "hurry"}));
    }
    if (word == "enhance_enemy") {
        // Unlike in calc(), the key is optional, because makeEnhance() fills in "mul".
        return parameters(target(enemies), turn(), choice("status", Required, {"attack", "defense"}), val(),
                          choice("calc", Optional, {"mul", "add"}),
                          animation(Required, {"enemy_enhance_attack", "enemy_enhance_defense"}));
    }
    return {};
}

}  // namespace Battle
