#pragma once

#include "Classes/models/Unit/Skill/SkillEffects.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class EffectLayer;
namespace engine {
class Texture;
}

// Knows the animations of a battle by their ids ("damage_one_red02"): see SkillEffects. An unknown id has no
// file, no place and nothing that follows.
class EffectResourceManager {
public:
    static EffectResourceManager* getInstance();
    virtual ~EffectResourceManager();

    // ---- Playing them (View/Resource/EffectLayers.cpp) ----

    // Ready to be placed and added; null for an id without a file, or one that can't be read.
    EffectLayer* createEffectLayer(const std::string& effectId);
    // Before the battle begins. Calls back once: at once, or when what is missing has been fetched.
    using Done = std::function<void()>;
    void preloadLwf(const std::string& effectId, Done done = {});

    // ---- Pictures of the battle under way; `releaseBattle` lets go of them ----

    // Units by their id, or by their skin's. The picture, or null while it is being fetched. Calls back once,
    // also when it can't be had.
    engine::Texture* addUnitCutinTexture(int unitId, Done done = {});
    engine::Texture* addUnitTumbTexture(int unitId, Done done = {});  // the portrait
    engine::Texture* addUnitCrashEffectTexture(int unitId, Done done);
    engine::Texture* addSkinCutinTexture(int skinId, Done done = {});
    engine::Texture* addSkinTumbTexture(int skinId, Done done = {});
    engine::Texture* addSkinCrashEffectTexture(int skinId, Done done);
    // The sheets of an effect's movie.
    void addEffectTextureCash(const std::string& effectId, bool inBackground);
    void removeEffectTextureCash(const std::string& effectId);
    void addChashLWFTexture(const std::string& path);
    void addChashAsyncLWFTexture(const std::string& path);
    void removeChashLWFTexture(const std::string& path);
    // Of a crash skill, which may come at any time: they stay.
    void preloadCrashSkillTexture(const std::string& effectId);
    bool isLoadedCrashSkillTexture(const std::string& effectId) const;
    std::string getSkillTextureInfo() const;  // a line for each sheet, for debug screens; nobody calls it yet
    // Who still waits for a picture isn't called any more.
    void releaseBattle();

    // ---- What the table says ----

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

    // All effects with a file: id and file, by their ids.
    std::vector<std::pair<std::string, std::string>> getDefinedList() const;
    // A unit's blow as a file; see getSingleAttackSkillAnimationId.
    std::string getSingleAttackSkillFileName(int color, int rarity) const;  // nobody calls it yet
    std::string getAngerHpEffectAnimationId(int color) const;
    // What the party's gauge shows at a damage of this kind ("poison"). Empty for most.
    std::string getPartyDamageAnimationId(const std::string& kind) const;
    // The particles that fly to a unit on which an enemy puts a status ("enemy_sleep"). Empty for most.
    std::string getEnemyToUnitDebufBallEffectFileName(const std::string& kind) const;

private:
    EffectResourceManager();
    std::vector<std::string> texturePaths(const std::string& effectId) const;
    engine::Texture* addPicture(std::string (*pathOf)(int), int id, const Done& done);
    void whenDownloaded(const std::string& path, std::function<void()> action);

    struct Battle;
    std::unique_ptr<Battle> battle;
};
