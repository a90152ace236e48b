#pragma once

#include "Classes/Battle/Common/Resource/SkillEffects.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Texture;
}

// Knows the animations of a battle by their ids ("damage_one_red02"): see SkillEffects. An unknown id has no
// file, no place and nothing that follows.
class EffectResourceManager {
public:
    static EffectResourceManager* getInstance();
    virtual ~EffectResourceManager() = default;

    // Pictures and movies of a battle. Each calls back once, whether or not there was a file.
    using Done = std::function<void()>;
    engine::Texture* addUnitCutinTexture(int unitId, Done done = {});
    engine::Texture* addUnitTumbTexture(int unitId, Done done = {});  // the portrait
    engine::Texture* addUnitCrashEffectTexture(int unitId, Done done);
    engine::Texture* addSkinCutinTexture(int skinId, Done done = {});
    engine::Texture* addSkinTumbTexture(int skinId, Done done = {});
    engine::Texture* addSkinCrashEffectTexture(int skinId, Done done);
    void preloadLwf(const std::string& effectId, Done done) { done(); }
    void preloadCrashSkillTexture(const std::string& effectId) {}
    bool isLoadedCrashSkillTexture(const std::string& effectId) const { return true; }
    void addEffectTextureCash(const std::string& effectId, bool keep) {}
    void removeEffectTextureCash(const std::string& effectId) {}

    std::string getSkillFileName(std::string id) const;
    bool isDefinedFileName(std::string id) const;
    SkillEffectPlace getEffectPlace(std::string id) const;
    // The id, then what follows it, one after the other.
    std::vector<std::string> getConnectAnimationIdList(std::string id) const;
    std::string getLastAnimationId(std::string id) const;
    // A unit's blow on one enemy, by its colour (1 to 4) and rarity. Empty without a colour.
    std::string getSingleAttackSkillAnimationId(int color, int rarity) const;
    // What plays over somebody as long as a status lies on them. Empty for most.
    std::string getStatusEffectFileName(const std::string& effect, const std::string& status) const;

    // Layouts of plain attacks, by colour (1 to 4): what flies, and how it hits. Other colours look like red.
    std::string getUnitAttackEffectName(int color) const;
    std::string getUnitAttackBigEffectName(int color) const;
    std::string getUnitAttackHugeEffectName(int color) const;
    std::string getUnitAttackHitEffectName(int color) const;
    std::string getUnitAttackBigHitEffectName(int color) const;
    std::string getUnitAttackHugeHitEffectName(int color) const;
    std::string getEnemyAttackEffectName(int color) const;  // 0 has its own
};
