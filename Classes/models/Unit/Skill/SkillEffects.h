#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Where on the battle screen an animation plays.
enum class SkillEffectPlace : int {
    Usual = 0,  // on the enemy that it strikes; over the battle for all else
    Field = 1,  // once for everybody
    Enemy = 2,  // on its upper body
    EnemyMiddle = 3,
    EnemyFeet = 4,
    EnemyAsItStands = 5,
    AllEnemies = 6,
    AllEnemiesLow = 7,
    Unit = 8,
    UnitLow = 9,
    Party = 11,
    PartyEdge = 12,
    HpGauge = 13,
    Board = 14,
    FeverGauge = 15,
    AllEnemiesBottom = 16,
};

// One animation for all that are struck.
constexpr bool isForAllEnemies(SkillEffectPlace place) {
    return place == SkillEffectPlace::Field || place == SkillEffectPlace::AllEnemies ||
           place == SkillEffectPlace::AllEnemiesLow || place == SkillEffectPlace::AllEnemiesBottom;
}

// An animation that skills, statuses and enemies name by its id.
struct SkillEffect {
    // A movie (".lwf") among the downloads, or a layout (".ccbi"); without a folder, it lies in
    // "asset/interface/effect/".
    const char* file;
    SkillEffectPlace place = SkillEffectPlace::Usual;
    const char* next = "";                        // follows at the animation's event "CONNECT"
    std::vector<const char*> extraTextures = {};  // sheets beside the movie's own, without their ending
};

const std::map<std::string_view, SkillEffect>& skillEffects();
// The id of the effect that a skill text names: some have a second name there.
std::string_view idOfSkillEffect(std::string_view name);
SkillEffect findSkillEffect(const std::string& id);  // without a file when there is none of that id
std::string fileOfSkillEffect(const std::string& id);
// The id, then what follows it, one after the other.
std::vector<std::string> chainOfSkillEffect(std::string id);
