#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace Quorvane {
class QuorSprite;
class SQLiteManager;
}  // namespace Quorvane
namespace engine {
class CustomEventListener;
class Sprite;
}  // namespace engine

class AbilityModel;
class CrashSkillModel;
class LeaderSkillModel;
class PotentialAbilityModel;
class SerifModel;
class SkillModel;
class StageModel;
class TraversalAreaModel;
class TraversalStageModel;
class UnitSkinModel;
class WeaponModel;

enum class EggColor;

enum class AwakeType { Normal, Super, ExAwake };

// What a limit-break material raises.
enum class LimitbreakTargetStatus { None, Hp, Attack, Defense, Heal, Skill, Limit };

// A unit: one of the player's folder, known by its folder number (seq); a stack of a material; or one as the
// master data describes it, with the folder number -1. It doesn't follow later changes of the tables.
//
// The files: UnitModel.cpp what it is made of, UnitRows.cpp the tables, UnitCatalogue.cpp lists,
// UnitGrowth.cpp and UnitPotentials.cpp its figures, UnitAwakes.cpp, UnitImages.cpp, UnitMaterials.cpp,
// UnitSkills.cpp, UnitSkins.cpp, UnitTags.cpp, UnitWeapons.cpp.
class UnitModel : public Quorvane::ModelBase {
public:
    // Which materials may raise the unit's bug count.
    enum class BugUpType { Free, OnlyBaseId, Invalid };
    enum class WeaponSlotType { Free, Lock, Invalid };
    class Awakeness;  // these two: UnitAwakeness.h
    class Material;
    class UnitTag;
    class WeaponSlot;

    // A condition that a bug material sets on those who take it.
    struct StatusComparer {
        std::string targetType, comparison, targetValue;

        bool compare(const UnitModel& unit) const;
        std::string getValue(const UnitModel& unit) const;
    };

    using Row = std::vector<std::string>;
    using Rows = std::vector<Row>;

    static UnitModel* create();
    // Null when there is none. Without a level the lowest one.
    static UnitModel* createFromSeq(int seq);
    static UnitModel* createFromId(int unitId);
    static UnitModel* createFromId(int unitId, int level);
    static UnitModel* createMaterial(int unitId);  // the player's stack of it; nobody calls it yet

    // In the current language; "" when there is none.
    static std::string toTypeName(const std::string& typeId);
    static std::string toTribeName(const std::string& tribeId);
    // Those of all units, sorted.
    static std::vector<std::string> getTypeNames();
    static std::vector<std::string> getTribeNames();
    static std::vector<std::string> getUnitNamesFromBaseId(int baseUnitId);  // of its line, each once

    static UnitColor toColor(const std::string& text);
    static std::string fromColor(UnitColor color);
    static AwakeType toAwakeType(const std::string& text);
    static std::string fromAwakeType(AwakeType type);
    static BugUpType toBugUpType(const std::string& text);
    static LimitbreakTargetStatus toLimitbreakTargetStatus(const std::string& text);
    static WeaponSlotType toWeaponSlotType(const std::string& text);

    // ---- What it is ----

    int getCount() const { return getValue<int>("count"); }
    void setCount(int value) { setValue("count", value); }
    int getSeq() const { return getValue<int>("seq"); }
    void setSeq(int value) { setValue("seq", value); }
    int getId() const { return getValue<int>("unitId"); }
    void setId(int value) { setValue("unitId", value); }
    int getBaseUnitId() const { return getValue<int>("baseUnitId"); }
    void setBaseUnitId(int value) { setValue("baseUnitId", value); }
    // That of the skin it wears.
    std::string getName();
    std::string getBaseName() const { return getValue<std::string>("name"); }
    void setName(const std::string& value) { setValue("name", value); }
    std::string getFlavorText() const { return getValue<std::string>("flavorText"); }
    void setFlavorText(const std::string& value) { setValue("flavorText", value); }
    std::string getHabitatText() const { return getValue<std::string>("habitatText"); }
    void setHabitatText(const std::string& value) { setValue("habitatText", value); }
    UnitColor getColor() const { return getValue<UnitColor>("color"); }
    void setColor(UnitColor value) { setValue("color", value); }
    std::string getType() const { return getValue<std::string>("type"); }
    void setType(const std::string& value) { setValue("type", value); }
    std::string getTypeName() const { return getValue<std::string>("typeName"); }
    void setTypeName(const std::string& value) { setValue("typeName", value); }
    std::string getTribe() const { return getValue<std::string>("tribe"); }
    void setTribe(const std::string& value) { setValue("tribe", value); }
    std::string getTribeName() const { return getValue<std::string>("tribeName"); }
    void setTribeName(const std::string& value) { setValue("tribeName", value); }
    std::string getSubTribe() const { return getValue<std::string>("subTribe"); }
    void setSubTribe(const std::string& value) { setValue("subTribe", value); }
    std::string getSubTribeName() const { return getValue<std::string>("subTribeName"); }
    void setSubTribeName(const std::string& value) { setValue("subTribeName", value); }
    int getRarity() const { return getValue<int>("rarity"); }
    void setRarity(int value) { setValue("rarity", value); }
    int getMaxRarity();  // of its line
    void setMaxRarity(int value) { setValue("maxRarity", value); }
    int getCost() const { return getValue<int>("cost"); }
    void setCost(int value) { setValue("cost", value); }
    std::string getDropLabel() const { return getValue<std::string>("dropLabel"); }
    void setDropLabel(const std::string& value) { setValue("dropLabel", value); }
    bool isEXAwake() const { return getValue<bool>("isExAwake"); }
    void setIsEXAwake(bool value) { setValue("isExAwake", value); }
    // Left out of the catalogue.
    bool isIgnoreDictionary() const { return getValue<std::string>("category") == "ignore_dictionary"; }
    bool isMaterial() const;
    bool isEnhanceMaterial() const { return isStackOf("reinforced"); }
    bool isAwakeMaterial() const { return isStackOf("awaken"); }
    // The same for what isn't in a stack yet.
    bool isEnhanceMaterialForStore() const;
    bool isAwakeMaterialForStore() const;
    bool selectHabitats(Quorvane::SQLiteManager* db);
    engine::Vector<StageModel*>& getHabitats();  // where it drops

    // ---- How the player stands to it ----

    bool isCaptured() const { return getValue<bool>("captured"); }
    void setCaptured(bool value) { setValue("captured", value); }
    bool isFavorite() const { return getValue<bool>("favorite"); }
    void setFavorite(bool value) { setValue("favorite", value); }
    // One unit of a line at most: the event "EVENT_RESET_AUTO_ENHANCE_ENABLED" with another of them turns it
    // off.
    bool isAutoEnhanceEnabled() const { return getValue<bool>("autoEnhance"); }
    void setAutoEnhanceEnabled(bool value);
    void setResetAutoEnhanceEnabledListener();
    bool isValidAutoEnhance() const;
    // Stacked at once onto a unit with auto-enhance, so that it never came into the folder.
    bool isConsumed() const { return consumed; }
    void setConsumed(bool value) { consumed = value; }
    int getSellGhosts() const { return getValue<int>("ghosts"); }
    void setSellGhosts(int value) { setValue("ghosts", value); }
    int getGhosts() const;  // with what its bugs add
    int getPrice() const { return getValue<int>("price"); }
    void setPrice(int value) { setValue("price", value); }

    // ---- Levels and figures ----

    int getLevel() const { return getValue<int>("level"); }
    void setLevel(int value) { setValue("level", value); }
    int getLevelMax() const { return getValue<int>("levelMax"); }
    void setLevelMax(int value) { setValue("levelMax", value); }
    int getExperience() const { return getValue<int>("experience"); }
    void setExperience(int value) { setValue("experience", value); }
    int getNeedExperience() const { return getValue<int>("needExperience"); }
    void setNeedExperience(int value) { setValue("needExperience", value); }
    int getGainExperience() const { return getValue<int>("gainExperience"); }
    void setGainExperience(int value) { setValue("gainExperience", value); }
    long long getNeedExperienceToMax() const;
    UnitModel* getNextLevel();  // null at the highest

    long long getHp() const { return getValue<long long>("hp"); }
    void setHp(long long value) { setValue("hp", value); }
    long long getAttack() const { return getValue<long long>("attack"); }
    void setAttack(long long value) { setValue("attack", value); }
    long long getDefense() const { return getValue<long long>("defense"); }
    void setDefense(long long value) { setValue("defense", value); }
    long long getHeal() const { return getValue<long long>("heal"); }
    void setHeal(long long value) { setValue("heal", value); }

    int getHpPlusCount() const { return getValue<int>("hpPlusCount"); }
    void setHpPlusCount(int value) { setValue("hpPlusCount", value); }
    int getAttackPlusCount() const { return getValue<int>("attackPlusCount"); }
    void setAttackPlusCount(int value) { setValue("attackPlusCount", value); }
    int getDefensePlusCount() const { return getValue<int>("defensePlusCount"); }
    void setDefensePlusCount(int value) { setValue("defensePlusCount", value); }
    int getHealPlusCount() const { return getValue<int>("healPlusCount"); }
    void setHealPlusCount(int value) { setValue("healPlusCount", value); }
    int getPlusCount() const;
    int getPlusLimit() const { return getValue<int>("plusLimit"); }
    void setPlusLimit(int value) { setValue("plusLimit", value); }
    bool isPlusLimit() const { return getPlusCount() >= getPlusLimit(); }
    bool isPlusMax() const;  // and no limit-break can raise the limit further

    int getHpPlusValue() const { return getHpPlusCount() * 30; }
    int getAttackPlusValue() const { return getAttackPlusCount() * 10; }
    int getHealPlusValue() const { return getHealPlusCount() * 7; }
    int getDefensePlusValue() const { return getDefensePlusCount(); }

    // With the plus values and the potentials.
    long long getHpTotal() { return getHp() + getHpPlusValue() + getHpBuffByPotential(); }
    long long getAttackTotal() { return getAttack() + getAttackPlusValue() + getAttackBuffByPotential(); }
    long long getHealTotal() { return getHeal() + getHealPlusValue() + getHealBuffByPotential(); }
    long long getDefenseTotal() { return getDefense() + getDefensePlusValue() + getDefenseBuffByPotential(); }

    // ---- Bugs and materials ----

    int getBug() const { return getValue<int>("bug"); }
    void setBug(int value) { setValue("bug", value); }
    int getBugMax() const { return getValue<int>("bugMax"); }
    void setBugMax(int value) { setValue("bugMax", value); }
    bool isBugMax() const { return getBug() > 98; }
    bool isBugLimit() const { return !isBugMax() && getBug() >= getBugMax(); }
    bool isBugShortage() const { return !isBugMax() && !isBugLimit(); }
    // Some unit of this id once was.
    bool hasBugMaxed() const { return getValue<bool>("hasBugMaxed"); }
    void setBugMaxed(bool value) { setValue("hasBugMaxed", value); }
    BugUpType getBugUpType() const { return getValue<BugUpType>("bugUpType"); }
    void setBugUpType(BugUpType value) { setValue("bugUpType", value); }
    float getBugupProbability() const { return getValue<float>("bugupProbability"); }
    void setBugupProbability(float value) { setValue("bugupProbability", value); }
    bool isBugMaterial() const { return getBugupProbability() > 0; }
    bool selectBugMaterialConditions(Quorvane::SQLiteManager* db);
    bool isMatchBugMaterialCondition(UnitModel* target);
    bool isBugMaterialOf(UnitModel* target);
    bool isBugUpEnabledBy(UnitModel* material);

    LimitbreakTargetStatus getLimitbreakTarget() const {
        return getValue<LimitbreakTargetStatus>("limitbreakTarget");
    }
    void setLimitbreakTarget(LimitbreakTargetStatus value) { setValue("limitbreakTarget", value); }
    int getLimitbreakValue() const { return getValue<int>("limitbreakValue"); }
    void setLimitbreakValue(int value) { setValue("limitbreakValue", value); }

    // ---- The egg in which it drops or is drawn ----

    EggColor getEggColor() const;
    EggColor getEggColorOld() const;  // until November 2021
    EggColor getEggColorNew() const;
    int getEggRarity() const;

    // ---- Awakening: other forms of it ----

    // Normal ones first, then super and EX awakenings.
    virtual engine::Vector<Awakeness*>& getAwakes();
    // With the ways back from forms that lead here again.
    virtual engine::Vector<Awakeness*> getAwakesWithLoops();
    virtual Awakeness* getAwaked(int awakeId);            // null when it leads to no such form
    engine::Vector<Awakeness*> getAwakesWithExceed();     // those that lead on,
    engine::Vector<Awakeness*> getAwakesWithoutExceed();  // and those to and fro
    bool selectAwakes(Quorvane::SQLiteManager* db);
    UnitModel* getAncestor();  // the form before it, or null
    bool selectAncestor(Quorvane::SQLiteManager* db);
    static UnitModel* getMaxRarityAwaked(int unitId);  // the last form that it can become

    // ---- Potentials: abilities that points unlock ----

    int getPotentialPoint() const { return getValue<int>("potentialPoint"); }
    void setPotentialPoint(int value);
    int getPotentialBug() const { return getValue<int>("potentialBug"); }
    void setPotentialBug(int value) { setValue("potentialBug", value); }
    int getGainPotentialPoint() const { return getValue<int>("gainPotentialPoint"); }
    void setGainPotentialPoint(int value) { setValue("gainPotentialPoint", value); }
    bool selectPotentials(Quorvane::SQLiteManager* db);
    engine::Vector<PotentialAbilityModel*>& getPotentials();
    engine::Vector<PotentialAbilityModel*> getValidPotentials();  // the unlocked ones
    // Those that do something in a battle.
    engine::Vector<PotentialAbilityModel*> getPotentialAbilities();       // nobody calls it yet
    engine::Vector<PotentialAbilityModel*> getValidPotentialAbilities();  // nobody calls it yet
    int getPotentialBugMax();
    int getPotentialPointMax();
    int getHpBuffByPotential();
    int getAttackBuffByPotential();
    int getDefenseBuffByPotential();
    int getHealBuffByPotential();
    static bool isPotentialActivated();  // the game has potentials at all
    bool isPotentialTarget() const { return !isMaterial() && !isEnhanceMaterial() && !isAwakeMaterial(); }
    // The player's points that aren't spent yet, by line.
    static int getAvailablePotentialPoint(int baseUnitId);
    static bool insertPotentialPoints(const std::map<int, int>& points);
    static bool deletePotentialPoints();

    // ---- Skills and abilities; made at the first question, those of the skin it wears ----

    void setSkillId(long long value) { setValue("skillId", value); }
    void setSkillLevel(int value);  // of all its skills; makes none
    void setCrashSkillId(int value) { setValue("crashSkillId", value); }
    SkillModel* getSkill();
    void setSkill(SkillModel* skill);
    CrashSkillModel* getCrashSkill();
    void setCrashSkill(CrashSkillModel* skill);
    LeaderSkillModel* getLeaderSkill();
    void setLeaderSkill(LeaderSkillModel* skill);
    // The skills to choose from, and those that grow while they charge.
    std::vector<SkillModel*> getMultipleSkill();
    std::vector<SkillModel*> getChargeGrowthSkill();
    engine::Vector<AbilityModel*>& getAbilities();
    void setAbilities(const engine::Vector<AbilityModel*>& list);
    bool selectAbilities(Quorvane::SQLiteManager* db);
    engine::Vector<AbilityModel*> getValidAbilities();  // the unlocked ones
    // Folder numbers of the units with an unlocked ability of the category.
    static std::set<int> getSeqsFromAbility(const std::string& category);

    // ---- Tags: what it does, in a word each ----

    // Those of one source replace the others where asked to reload.
    engine::Vector<UnitTag*> getUnitTags();
    engine::Vector<UnitTag*> getUnitTagsForSkill(bool reload);
    engine::Vector<UnitTag*> getUnitTagsForCSkill(bool reload);
    engine::Vector<UnitTag*> getUnitTagsForAbility(int index, bool reload);
    // `kind`: one of UnitTag::TagTypeFlag.
    static void addUnitTagsFromParam(const std::string& text, int kind, engine::Vector<UnitTag*>& tags,
                                     bool active);

    // ---- Skins ----

    bool selectSkins(Quorvane::SQLiteManager* db);
    bool reloadSkins();
    engine::Vector<UnitSkinModel*>& getSkins();                 // of its line
    void setSkins(const engine::Vector<UnitSkinModel*>& list);  // nobody calls it yet
    engine::Vector<UnitSkinModel*> getValidSkins();             // those already shown
    engine::Vector<UnitSkinModel*> getSkinReleases();
    UnitSkinModel* getCurrentSkin();
    void setCurrentSkin(UnitSkinModel* skin);  // only here, not in the table

    // ---- Pictures: of the skin it wears; a stand-in's path until the file has come ----

    std::string getThumbnail() { return picture("thumbnail"); }
    std::string getCutin() { return picture("cutin"); }
    std::string getFullImage() { return picture("fullImage"); }
    Quorvane::QuorSprite* getSprite(bool animate);
    void applyImage(engine::Sprite* sprite, bool animate);

    // ---- What it says: the skin's lines where it wears one ----

    // Without a type all of them.
    engine::Vector<SerifModel*> getCharacterSerifs(Quorvane::SQLiteManager* db, const std::string& language,
                                                   const std::string& type);
    engine::Vector<SerifModel*> getCharacterSerifsByNormal(Quorvane::SQLiteManager* db,
                                                           const std::string& language,
                                                           const std::string& type);
    engine::Vector<SerifModel*> getCharacterSerifsBySkin(Quorvane::SQLiteManager* db,
                                                         const std::string& language, const std::string& type,
                                                         int skinId);

    // ---- Teams and traversal boards ----

    bool isTeamMember();  // in a deck, at the first question; nobody calls it yet
    bool selectTeams(Quorvane::SQLiteManager* db);
    // Each number may be -1 for any.
    bool isUsedTraversal(int scheduleId, int questId, int stageId) const;
    TraversalStageModel* getUsedTraversalStage(int scheduleId, int questId) const;  // null: not used there
    TraversalStageModel* getUsedTraversalStage(TraversalAreaModel* area) const;
    engine::Vector<TraversalAreaModel*> getUsedTraversalAreas() const;  // nobody calls it yet

    // ---- Weapons ----

    engine::Vector<WeaponSlot*>& getWeaponSlots();  // three at least
    void setWeaponSlots(const engine::Vector<WeaponSlot*>& list);
    engine::Vector<WeaponModel*> getWeapons();
    bool hasEmptySlot();
    bool hasValidSlot();
    int getUnlockedSlotCount();
    WeaponSlot* getAnotherLockWeaponSlot(int index);  // the nearest before
    bool selectWeaponAbilities();
    static bool saveSlotInfo(int folderUnitNo, int slot);
    // -1 stands for all.
    static bool deleteWeaponSlotValuesFromDB(int folderUnitNo, int slot);
    static bool deleteAllWeaponSlotsFromDB() { return deleteWeaponSlotValuesFromDB(-1, -1); }

    // ---- The tables ----

    // Rows that `copyValues` reads: of owned units, stacked materials and the master data. -1 stands for all.
    static Rows selectValuesInternal(Quorvane::SQLiteManager* db, int seq);
    static Rows selectMaterialsInternal(Quorvane::SQLiteManager* db, int unitId);
    static Rows selectMastersInternal(Quorvane::SQLiteManager* db, int unitId, int minLevel, int maxLevel,
                                      const std::string& excludedCategory);
    static void copyValues(const Row& row, UnitModel* unit);
    // The same from a unit that has just been read, many times as quick. `unit` loses what it had.
    static void copyValues(const UnitModel& fresh, UnitModel* unit);
    // False when there is no such unit; the record then stays as it was.
    bool selectValues(Quorvane::SQLiteManager* db, int seq);
    bool selectMaterials(Quorvane::SQLiteManager* db, int unitId);
    bool selectMasters(Quorvane::SQLiteManager* db, int unitId, int minLevel, int maxLevel);
    bool load(int seq);
    bool loadMasters(int unitId, int level);

    bool replaceValues(Quorvane::SQLiteManager* db);
    bool save();
    bool deleteFromDB();
    static bool deleteValuesInFolder(Quorvane::SQLiteManager* db, int seq);
    static bool deleteAllInFolder();
    static bool deleteAllInMaterialFolder();
    static bool deleteValuesInDictionary(Quorvane::SQLiteManager* db, int unitId);
    static bool deleteAllInDictionary();
    static bool insertDictionary(const engine::ValueVector& unitIds);
    static bool insertBugMaxUnits(const engine::ValueVector& unitIds);  // of which one was at 99 bugs
    static int getBugmaxCount();                                        // of how many one in the folder is
    // After each update of the master data.
    static bool createMaxRarityCache();

    // ---- Lists ----

    static engine::Vector<UnitModel*> getUnitsInFolder();
    // The same, held by the release pool only.
    static std::vector<UnitModel*> getUnitsInFolderByVector();     // nobody calls it yet
    static engine::Vector<UnitModel*> getUnitsInMaterialFolder();  // stacks
    static engine::Vector<UnitModel*> getUnitsInEquipWeapon();     // those of the folder that carry weapons
    static int getUnitIdFromSeq(int seq);                          // -1: not in the folder
    // As the master data describe them, at their first level: what the catalogue shows, a line's forms, and
    // those that the player hasn't and that the item of a skin could dress.
    static engine::Vector<UnitModel*> getUnitsInDictionary();
    static int getUnitsCountInDictionary();
    static engine::Vector<UnitModel*> getUnitsFromBaseId(int baseUnitId);
    static engine::Vector<UnitModel*> getUnitsBySkinInDictionary(int itemId);
    static engine::Vector<UnitModel*> getUnitLevels(int unitId, int minLevel, int maxLevel);
    static std::vector<int> getAllIds();

protected:
    UnitModel();
    ~UnitModel() override;

private:
    bool isStackOf(const char* category) const;
    bool isUnlocked(const AbilityModel& ability) const;
    int skinId();  // of the skin it wears; 0 for none
    std::string picture(const char* kind);
    std::vector<SkillModel*> skillsOf(const std::string& table, const std::string& order, int skin);
    int buffByPotential(const char* key, float base, const char* status);
    // The one kept under a key: a getter's rule for values that are worked out at the first question.
    template <class T>
    T* held(const char* key) const {
        return getValue<engine::RefPtr<T>>(key).get();
    }
    template <class T>
    void hold(const char* key, T* model) {
        setValue(key, engine::RefPtr<T>(model));
    }
    template <class Source>
    engine::Vector<UnitTag*> tagsOf(bool reload, int kind, Source source);

    engine::Vector<AbilityModel*> abilities;
    bool abilitiesLoaded = false;
    engine::Vector<PotentialAbilityModel*> potentials;
    bool potentialsLoaded = false;
    engine::Vector<Awakeness*> awakes;
    engine::Vector<StageModel*> habitats;
    engine::Vector<WeaponSlot*> weaponSlots;
    std::vector<StatusComparer> bugMaterialConditions;
    engine::Vector<UnitTag*> unitTags;
    bool consumed = false;
    engine::RefPtr<engine::CustomEventListener> autoEnhanceListener;
    engine::Vector<UnitSkinModel*> skins;
    bool skinsLoaded = false;
};
