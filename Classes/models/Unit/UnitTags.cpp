/*
 * Turns the effects of a unit's abilities, leader skill, skills, crash skill and weapons into a
 * short list of badges. A source hands its parameter text to addUnitTagsFromParam, which parses it
 * into effects; addTagsOfEffect matches an effect with a table of rows, and add either appends a
 * tag or merges it into one with the same description. The full list and the lists for a single
 * source are built in the same member, unitTags, and a filled list is returned as it stands. The
 * getters for one source therefore take a reload flag that empties it first.
 */
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/Skill/SkillValue.h"
#include "Classes/models/Unit/UnitTag.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"

#include <algorithm>
#include <cstdio>

using engine::lookup;
using engine::Value;
using engine::ValueMap;
using engine::ValueVector;
using engine::Vector;
using Quorvane::Localized;
using UnitTag = UnitModel::UnitTag;

namespace {

// Which tag an effect gives. `key` names a further value of the effect, and `value` what it must be: null for
// any, "" for none.
struct TagRow {
    // Compared with the effect's word after addTagsOfEffect has replaced two aliases by
    // enhance_unit, so a row for an alias would never match.
    const char* effect;
    // With a null key the row fits any effect of that word, except for panel_break, where the
    // value is compared with the effect's panel types instead.
    const char* key;
    // Must not be null where key is set or the effect is panel_break, because it is compared with
    // a std::string, and a null pointer there is undefined behaviour.
    const char* value;
    // A key into the localized texts, not the text itself. Rows whose keys give the same text end
    // up as one tag.
    const char* description;
    // Also a text key; null leaves the tag's icon empty.
    const char* icon;
    // The section of the localized texts in which both keys are looked up.
    const char* section = "UnitTag";
};

constexpr const char* kStatusUp = "UNIT_TAG_DESCRIPTION_STATUS_UP";
constexpr const char* kHeal = "UNIT_TAG_DESCRIPTION_HEAL";
constexpr const char* kHealIcon = "UNIT_TAG_ICO_HEAL";
constexpr const char* kDamage = "UNIT_TAG_DESCRIPTION_DAMAGE";
constexpr const char* kChangeBlock = "UNIT_TAG_DESCRIPTION_CHANGE_BLOCK";
constexpr const char* kOverseas = "UnitTagKaigai";

// An effect gives the tags of all rows that fit.
constexpr TagRow kTags[] = {
    {"enhance_unit", "status", "attack", kStatusUp, nullptr},
    {"enhance_unit", "status", "heal", kStatusUp, nullptr},
    {"enhance_unit", "status", "defense", kStatusUp, nullptr},
    {"enhance_unit", "status", "hp", kStatusUp, nullptr},
    {"enhance_unit", "status", "action", "UNIT_TAG_DESCRIPTION_TAP_UP", "UNIT_TAG_ICO_TAP_UP"},
    {"tolerance", "tolerance_effect", "virus", "UNIT_TAG_DESCRIPTION_TOLERANCE_VIRUS",
     "UNIT_TAG_ICO_TOLERANCE_VIRUS"},
    {"tolerance", "tolerance_effect", "virus", "UNIT_TAG_DESCRIPTION_TOLERANCE_POISON",
     "UNIT_TAG_ICO_TOLERANCE_POISON"},
    {"tolerance", "tolerance_effect", "hacking", "UNIT_TAG_DESCRIPTION_TOLERANCE_HACKING",
     "UNIT_TAG_ICO_TOLERANCE_HACKING"},
    {"regenerate", nullptr, nullptr, kHeal, kHealIcon},
    {"heal_fix", nullptr, nullptr, kHeal, kHealIcon},
    {"heal_ratio", nullptr, nullptr, kHeal, kHealIcon},
    {"break_heal_fix", nullptr, nullptr, kHeal, kHealIcon},
    {"break_heal_ratio", nullptr, nullptr, kHeal, kHealIcon},
    {"over_heal", nullptr, nullptr, kHeal, kHealIcon},
    {"field_regenerate", nullptr, nullptr, kHeal, kHealIcon},
    {"crash_condition", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CRASH_CONDITION",
     "UNIT_TAG_ICO_CRASH_CONDITION"},
    {"enhance_sp_boost", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_SP_BOOST", nullptr},
    {"sp_boost", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_SP_BOOST", nullptr},
    {"attack_command", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_ATTACK_COMMAND",
     "UNIT_TAG_ICO_ATTACK_COMMAND"},
    {"enhance_attack_command", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_ATTACK_COMMAND",
     "UNIT_TAG_ICO_ATTACK_COMMAND"},
    {"damage_up", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_DAMAGE_UP", nullptr},
    {"field_damage_up", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_DAMAGE_UP", nullptr},
    {"provocation", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_PROVOCATION", "UNIT_TAG_ICO_PROVOCATION"},
    {"damage_barrier", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_DAMAGE_BARRIER", nullptr},
    {"change_bomb_range", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CHANGE_BOMB_RANGE",
     "UNIT_TAG_ICO_CHANGE_BOMB_RANGE"},
    {"drop_block", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_DROP_BLOCK", nullptr},
    {"change_panel_ratio", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CHANGE_PANEL_RATIO", nullptr},
    {"damage", nullptr, nullptr, kDamage, nullptr},
    {"damage_absorb", nullptr, nullptr, kDamage, nullptr},
    {"damage_fix", nullptr, nullptr, kDamage, nullptr},
    {"damage_fix_pierce", nullptr, nullptr, kDamage, nullptr},
    {"break_attack_fix", nullptr, nullptr, kDamage, nullptr},
    {"counter_new", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_COUNTER", "UNIT_TAG_ICO_COUNTER"},
    {"guard_break", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_GUARD_BREAK", nullptr},
    {"play_bgm", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_PLAY_BGM", nullptr},
    {"set_background", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_SET_BACKGROUND", nullptr},
    {"virus", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_VIRUS", "UNIT_TAG_ICO_VIRUS"},
    {"field_virus", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_VIRUS", "UNIT_TAG_ICO_VIRUS"},
    {"crash_growth", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CRASH_GROWTH", nullptr},
    {"change_block", nullptr, nullptr, kChangeBlock, nullptr},
    {"force_change_block", nullptr, nullptr, kChangeBlock, nullptr},
    {"special_block", nullptr, nullptr, kChangeBlock, nullptr},
    {"change_range_block", nullptr, nullptr, kChangeBlock, nullptr},
    {"force_change_magnet", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CHANGE_MAGNET", nullptr},
    {"hp_spend", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_HP_SPEND", nullptr},
    {"laser", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_LASER", nullptr},
    {"force_change_paint", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CHANGE_PAINT", nullptr},
    {"enhance_block", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_ENHANCE_BLOCK", nullptr},
    {"charge_panel", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_CHARGE_PANEL", nullptr},
    {"status_panel", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_STATUS_PANEL", nullptr, kOverseas},
    {"panel_max", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_PANEL_MAX", nullptr, kOverseas},
    {"tolerance_skill_turn_delay", nullptr, nullptr, "UNIT_TAG_TOLERANCE_SKILL_TURN_DELAY",
     "UNIT_TAG_ICO_TOLERANCE_SKILL_TURN_DELAY", kOverseas},
    {"extra_damage", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_EXTRA_DAMAGE", "UNIT_TAG_ICO_EXTRA_DAMAGE"},
    // Of one kind of panels each
    {"panel_break", nullptr, "jammer", "UNIT_TAG_DESCRIPTION_PANEL_BREAK_JAMMER",
     "UNIT_TAG_ICO_PANEL_BREAK_JAMMER"},
    {"panel_break", nullptr, "damage", "UNIT_TAG_DESCRIPTION_PANEL_BREAK_DAMAGE",
     "UNIT_TAG_ICO_PANEL_BREAK_DAMAGE"},
    {"panel_break", nullptr, "freeze", "UNIT_TAG_DESCRIPTION_PANEL_BREAK_FREEZE",
     "UNIT_TAG_ICO_PANEL_BREAK_FREEZE"},
    {"panel_break", nullptr, "worm", "UNIT_TAG_DESCRIPTION_PANEL_BREAK_WORM",
     "UNIT_TAG_ICO_PANEL_BREAK_WORM"},
};

// Not part of kTags: it shares its effect word with kAccelChain, so addTagsOfEffect picks one of
// the two by whether starting_block is empty.
constexpr TagRow kMultiChain = {"multicolor_chain", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_MULTI_CHAIN",
                                "UNIT_TAG_ICO_MULTI_CHAIN"};
constexpr TagRow kAccelChain = {"multicolor_chain", nullptr, nullptr, "UNIT_TAG_DESCRIPTION_ACCEL_CHAIN",
                                "UNIT_TAG_ICO_ACCEL_CHAIN"};

// Keeps one tag per localized description. A tag that is already there gains the new kind as a
// flag but keeps its place and icon, so the first source to give a description fixes both.
void add(const TagRow& row, int kind, Vector<UnitTag*>& tags, bool active) {
    const std::string description = Localized::textOf(row.section, row.description);
    for (UnitTag* tag : tags) {
        if (tag->description != description) continue;
        // A locked ability gives tagTypes 8 and active false. When a skill then gives the same
        // description, 8 | 2 is 10, and 10 & ~8 is 2, so the tag becomes active.
        tag->tagTypes |= kind;
        // A further ability changes nothing.
        if (tag->tagTypes & ~UnitTag::Ability) tag->active = true;
        return;
    }
    tags.pushBack(
        UnitTag::create(kind, description, row.icon ? Localized::textOf(row.section, row.icon) : "", active));
}

// "block_type", then "block_type01" and so on up to the first that is missing.
std::vector<std::string> brokenPanels(const ValueMap& effect) {
    std::vector<std::string> types;
    const std::string first = lookup(effect, "block_type").asString();
    // A missing unnumbered key doesn't end the search; the numbered ones are still read.
    if (!first.empty()) types.push_back(first);
    // The number is padded to two digits: i = 1 asks for block_type01, i = 12 for block_type12. A
    // gap ends the search, so with 01 and 03 present but 02 missing, 03 isn't read.
    for (int i = 1;; ++i) {
        // Ten characters of name, at most ten digits and the terminator make 21, so any positive
        // int fits.
        char key[24];
        std::snprintf(key, sizeof key, "block_type%02d", i);
        const std::string type = lookup(effect, key).asString();
        if (type.empty()) return types;
        types.push_back(type);
    }
}

void addTagsOfEffect(const ValueMap& effect, int kind, Vector<UnitTag*>& tags, bool active) {
    std::string word = lookup(effect, "effect").asString();
    if (word == "multicolor_chain") {
        add(lookup(effect, "starting_block").asString().empty() ? kMultiChain : kAccelChain, kind, tags,
            active);
        return;
    }
    // These words share the enhance_unit rows and are told apart by status: field_enhance with the
    // status "action" gives the tag UNIT_TAG_DESCRIPTION_TAP_UP.
    if (word == "break_enchance_unit" || word == "field_enhance") word = "enhance_unit";
    // One such effect can name several kinds of panels, and each is matched on its own: jammer and
    // freeze give two tags. The general loop below can't do this, since these rows have no key and
    // would all fit.
    if (word == "panel_break") {
        for (const std::string& panel : brokenPanels(effect)) {
            for (const TagRow& row : kTags) {
                if (word == row.effect && panel == row.value) add(row, kind, tags, active);
            }
        }
        return;
    }
    for (const TagRow& row : kTags) {
        // The key is tested first, so the value of a row without one is never read.
        if (word == row.effect && (!row.key || lookup(effect, row.key).asString() == row.value)) {
            add(row, kind, tags, active);
        }
    }
}

// The parameter text has two shapes: for skills and crash skills the effects are the top-level
// list, for the other kinds they sit under "effects" in a map. The kind must be a single flag; a
// combination such as Skill | CrashSkill, which is 6, falls to the default and gives no effects.
ValueVector effectsOf(const std::string& text, int kind) {
    const Battle::SkillValue parsed(text);
    switch (kind) {
        case UnitTag::Skill:
        case UnitTag::CrashSkill:
            return parsed.asValueVector();
        case UnitTag::LeaderSkill:
        case UnitTag::Ability:
        case UnitTag::Weapon:
            return lookup(parsed.asValueMap(), "effects").asVector();
        default:
            return {};
    }
}

}  // namespace

UnitTag* UnitTag::create(int kind, const std::string& description, const std::string& icon, bool active) {
    auto* tag = new UnitTag;
    tag->tagTypes = kind;
    tag->description = description;
    tag->icon = icon;
    tag->active = active;
    tag->autorelease();
    return tag;
}

// Appends to the given list instead of replacing it, which lets getUnitTags gather several sources
// in one. The `active` value goes to every effect of the text.
void UnitModel::addUnitTagsFromParam(const std::string& text, int kind, Vector<UnitTag*>& tags, bool active) {
    for (const Value& effect : effectsOf(text, kind)) {
        // Entries that aren't maps have no effect word to look up and are passed over.
        if (effect.getType() == Value::Type::map) addTagsOfEffect(effect.asMap(), kind, tags, active);
    }
}

// Goes through the sources in a fixed order: abilities, leader skill, skills, crash skill,
// weapons. The order shows in the result, since add leaves a tag where its description first came
// up.
Vector<UnitTag*> UnitModel::getUnitTags() {
    // Any filled list is returned, also one that a getter for a single source left here. An empty
    // result isn't remembered, so the sources are read again at the next call.
    if (!unitTags.empty()) return unitTags;
    for (AbilityModel* ability : getAbilities()) {
        // selectWeaponAbilities puts the abilities of weapons into the same list, with this mark.
        // They are skipped here and come in through getWeapons below, where they get the Weapon
        // flag instead of Ability.
        if (ability->weaponMarker) continue;
        // A locked ability still gives its tags, but new ones start as inactive.
        addUnitTagsFromParam(ability->getParameter(), UnitTag::Ability, unitTags, isUnlocked(*ability));
    }
    if (LeaderSkillModel* leader = getLeaderSkill()) {
        for (const std::string& text : leader->getLeaderSkillAbilities()) {
            addUnitTagsFromParam(text, UnitTag::LeaderSkill, unitTags, true);
        }
    }
    const auto addSkills = [this](const std::vector<SkillModel*>& skills) {
        for (SkillModel* skill : skills) {
            addUnitTagsFromParam(skill->getEffectParameter(), UnitTag::Skill, unitTags, true);
        }
    };
    const std::vector<SkillModel*> choices = getMultipleSkill(), growing = getChargeGrowthSkill();
    if (choices.size() > 1) addSkills(choices);
    // The plain skill is the fallback for the growing ones only. With three choices and no growing
    // skill, the choices are added and then getSkill() as well; descriptions that they share merge
    // in add.
    if (growing.size() > 1)
        addSkills(growing);
    else if (SkillModel* skill = getSkill())
        addSkills({skill});
    if (CrashSkillModel* skill = getCrashSkill()) {
        addUnitTagsFromParam(skill->getEffectParameter(), UnitTag::CrashSkill, unitTags, true);
    }
    // Slots without a weapon are already left out by getWeapons, but the ability of a weapon can
    // still be null.
    for (WeaponModel* weapon : getWeapons()) {
        if (AbilityModel* ability = weapon->getWeaponAbility()) {
            addUnitTagsFromParam(ability->getParameter(), UnitTag::Weapon, unitTags, true);
        }
    }
    return unitTags;
}

// The shared body of the getters for one source. The callable runs only when the list has to be
// built, and returns a pointer to the parameter text, or null for none. That text must live until
// addUnitTagsFromParam is done with it.
template <class Source>
Vector<UnitTag*> UnitModel::tagsOf(bool reload, int kind, Source source) {
    // Without reload, a list built for another source would be returned, so a caller that switches
    // between sources must pass true.
    if (reload) unitTags.clear();
    if (!unitTags.empty()) return unitTags;
    if (const std::string* text = source()) addUnitTagsFromParam(*text, kind, unitTags, true);
    return unitTags;
}

Vector<UnitTag*> UnitModel::getUnitTagsForSkill(bool reload) {
    return tagsOf(reload, UnitTag::Skill, [this] {
        SkillModel* skill = getSkill();
        return skill ? &skill->getEffectParameter() : nullptr;
    });
}

Vector<UnitTag*> UnitModel::getUnitTagsForCSkill(bool reload) {
    return tagsOf(reload, UnitTag::CrashSkill, [this] {
        CrashSkillModel* skill = getCrashSkill();
        return skill ? &skill->getEffectParameter() : nullptr;
    });
}

// The index counts within getValidAbilities, not getAbilities. One that is out of range adds
// nothing, so the list is empty unless an earlier one is kept because reload is false.
Vector<UnitTag*> UnitModel::getUnitTagsForAbility(int index, bool reload) {
    const Vector<AbilityModel*> valid = getValidAbilities();
    // The return type is spelled out because the two returns, nullptr and a pointer to a string,
    // would deduce different types.
    return tagsOf(reload, UnitTag::Ability, [&]() -> const std::string* {
        if (index < 0 || index >= static_cast<int>(valid.size())) return nullptr;
        return &valid[static_cast<std::size_t>(index)]->getParameter();
    });
}
