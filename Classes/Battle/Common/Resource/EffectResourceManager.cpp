/*
 * Answers which animation, file or layout belongs to a skill, a blow, a status or a kind of
 * damage. Questions about an effect id go to the skill effect table; the others are settled here
 * by small tables and by names put together from numbers. Ids and files are separate steps: a
 * method that returns an animation id leaves it to getSkillFileName to find the file. These
 * lookups change nothing in the manager, and mostly answer input they don't know with an empty
 * string.
 */
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"

#include "libs/Quorvane/Text/Number.h"

#include <algorithm>

namespace {

// The files number the colours in another order than the battle.
std::string attackLayout(int color, int kind) {
    // Indexed by the battle's colour. Colour 2 with kind 1 gives 3 * 100 + 1, so
    // "CCBFXAttack_0301.ccbi". Colours outside 0 to 4 take group 1, as 0 and 1 do.
    static constexpr int kGroups[] = {1, 1, 3, 2, 4};
    const int group = color >= 0 && color <= 4 ? kGroups[color] : 1;
    return Quorvane::Number::format(group * 100 + kind, "asset/interface/effect/CCBFXAttack_%04d.ccbi");
}

}  // namespace

EffectResourceManager* EffectResourceManager::getInstance() {
    static EffectResourceManager instance;
    return &instance;
}

std::string EffectResourceManager::getSkillFileName(std::string id) const {
    return fileOfSkillEffect(id);
}

bool EffectResourceManager::isDefinedFileName(std::string id) const {
    return !fileOfSkillEffect(id).empty();
}

SkillEffectPlace EffectResourceManager::getEffectPlace(std::string id) const {
    return findSkillEffect(id).place;
}

std::vector<std::string> EffectResourceManager::getConnectAnimationIdList(std::string id) const {
    return chainOfSkillEffect(std::move(id));
}

std::string EffectResourceManager::getLastAnimationId(std::string id) const {
    // Relies on the list holding at least the id itself, since back() needs an element.
    return getConnectAnimationIdList(std::move(id)).back();
}

std::string EffectResourceManager::getSingleAttackSkillAnimationId(int color, int rarity) const {
    // Eight rarities share four grades, the upper four all the last. Colour 3 with rarity 5 gives
    // "damage_one_blue04".
    static constexpr int kGrades[] = {1, 1, 2, 3, 4, 4, 4, 4};
    static constexpr const char* kColors[] = {"red", "green", "blue", "yellow"};
    // Checked before the colour, so a rarity out of range gives the red animation even when there
    // is no colour.
    if (rarity < 1 || rarity > 8) return "damage_one_red01";
    if (color < 1 || color > 4) return "";
    return std::string("damage_one_") + kColors[color - 1] + "0" + std::to_string(kGrades[rarity - 1]);
}

std::string EffectResourceManager::getStatusEffectFileName(const std::string& effect,
                                                           const std::string& status) const {
    if (effect == "sleep") return getSkillFileName("sleep_effect");
    if (effect == "hungup") return getSkillFileName("bind_effect");
    // The only effect here for which the status matters; the two above play whatever it is.
    return effect == "enhance_unit" && status == "action" ? getSkillFileName("action_effect") : "";
}

std::string EffectResourceManager::getUnitAttackEffectName(int color) const {
    return attackLayout(color, 1);
}
std::string EffectResourceManager::getUnitAttackHitEffectName(int color) const {
    return attackLayout(color, 2);
}
std::string EffectResourceManager::getUnitAttackBigHitEffectName(int color) const {
    return attackLayout(color, 3);
}
std::string EffectResourceManager::getUnitAttackHugeHitEffectName(int color) const {
    return attackLayout(color, 4);
}
// Kinds 5 and 6 belong with kind 1, the attack itself; 2 to 4 are its hits. The numbers are part
// of the file names and can't be put in order here alone.
std::string EffectResourceManager::getUnitAttackBigEffectName(int color) const {
    return attackLayout(color, 5);
}
std::string EffectResourceManager::getUnitAttackHugeEffectName(int color) const {
    return attackLayout(color, 6);
}
std::string EffectResourceManager::getEnemyAttackEffectName(int color) const {
    // Without this case colour 0 would get 1101, the layout of colour 1. Colours 1 to 4 lead to
    // 1101, 1301, 1201 and 1401.
    return color == 0 ? "asset/interface/effect/CCBFXAttack_1501.ccbi" : attackLayout(color, 1001);
}

std::vector<std::pair<std::string, std::string>> EffectResourceManager::getDefinedList() const {
    std::vector<std::pair<std::string, std::string>> list;
    for (const auto& [name, effect] : skillEffects()) {
        const std::string id(name);
        // Tests the first character, so an effect without a file needs an empty string in the
        // table, not null.
        if (*effect.file != 0) list.emplace_back(id, getSkillFileName(id));
    }
    return list;
}

std::string EffectResourceManager::getSingleAttackSkillFileName(int color, int rarity) const {
    return getSkillFileName(getSingleAttackSkillAnimationId(color, rarity));
}

std::string EffectResourceManager::getAngerHpEffectAnimationId(int color) const {
    // Two animations serve four colours: 1 and 2 share the red one, 3 and 4 the blue one.
    static constexpr const char* kIds[] = {"", "damage_anger_hp_red", "damage_anger_hp_red",
                                           "damage_anger_hp_blue", "damage_anger_hp_blue"};
    return color >= 0 && color <= 4 ? kIds[color] : "";
}

std::string EffectResourceManager::getPartyDamageAnimationId(const std::string& kind) const {
    static const std::map<std::string, const char*> ids{{"virus", "party_virus_effect"},
                                                        {"poison", "party_poison_effect"},
                                                        {"time_bomb", "enemy_spread"},
                                                        {"damage_panel", "enemy_spread"},
                                                        {"field_damage", "field_damage_effect"}};
    const auto found = ids.find(kind);
    return found == ids.end() ? "" : found->second;
}

std::string EffectResourceManager::getEnemyToUnitDebufBallEffectFileName(const std::string& kind) const {
    // The names in the files differ from the battle's: "enemy_hungup" leads to
    // "pfx_skl_ball_hangup.plist", and "poison" has no prefix.
    static const std::map<std::string, const char*> balls{
        {"enemy_virus", "virus"}, {"poison", "poison"}, {"enemy_hungup", "hangup"}, {"enemy_sleep", "sleep"}};
    const auto found = balls.find(kind);
    return found == balls.end() ? ""
                                : std::string("asset/images/effect/pfx_skl_ball_") + found->second + ".plist";
}
