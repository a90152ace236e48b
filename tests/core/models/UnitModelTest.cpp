/*
 * Checks UnitModel from loading and saving through skills, abilities, tags and potentials to its
 * use as enhancement material. Units come from a folder row by seq, from a material stack, or from
 * the master data by id, and the tests compare what each source can supply. Several tests change
 * master rows, so the fixture loads the samples again and empties the user tables before each
 * test. Changes to a unit stay in memory until save(), which some tests use to tell the object
 * from its row.
 */
#include "Classes/models/Storage/Tables.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/UnitTag.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/Database.h"

namespace {

// The sample master data: fox 1 awakens into 2, and 11 is a material.
class UnitModelTest : public Database {
protected:
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables());
    }
    void SetUp() override {
        useSampleMasters();  // some change them
        for (const char* table : {"folders", "material_counter", "dictionary", "bugmax_units",
                                  "unit_accessors", "unit_current_skins", "max_rarity_cache"}) {
            run("DELETE FROM usr." + std::string(table));
        }
    }
    static void run(const std::string& sql) {
        // A failed ASSERT leaves only this helper. The calling test is marked as failed but goes
        // on with its next line.
        ASSERT_TRUE(db()->exec(sql)) << sql << ": " << db()->getLastErrMsg();
    }
    // In the folder at a level, with a bug count.
    static void own(int seq, int unitId, int level, int bug = 1) {
        // After seq, unit and level come experience 7, skill level 2 and the four plus values 2,
        // 3, 4 and 5, which make the plus count of 14. The bug count is the eleventh value.
        run("INSERT INTO usr.folders VALUES (" + std::to_string(seq) + ", " + std::to_string(unitId) + ", " +
            std::to_string(level) + ", 7, 2, 2, 3, 4, 5, 99, " + std::to_string(bug) + ", 0, 0, 1, 0)");
    }
};

// Builds what describe() returns for an active tag. The number is compared with tagTypes there, a
// set of bits for where the tag comes from, and not with a unit's level.
std::string tag(const std::string& key, int level) {
    return Quorvane::Localized::textOf("UnitTag", "UNIT_TAG_DESCRIPTION_" + key) + " " +
           std::to_string(level);
}
std::vector<std::string> describe(const engine::Vector<UnitModel::UnitTag*>& tags) {
    std::vector<std::string> texts;
    for (const auto* tag : tags) {
        texts.push_back(tag->description + " " + std::to_string(tag->tagTypes) +
                        (tag->active ? "" : " locked"));
    }
    return texts;
}

}  // namespace

TEST_F(UnitModelTest, IsReadFromTheFolderTheStacksOrTheMasterData) {
    own(5, 1, 20);
    run("INSERT INTO usr.material_counter VALUES (11, 30)");
    run("INSERT INTO usr.dictionary VALUES (1)");

    const UnitModel* unit = UnitModel::createFromSeq(5);
    ASSERT_TRUE(unit) << db()->getLastErrMsg();
    EXPECT_EQ(unit->getBaseName(), "Ember Fox");
    EXPECT_EQ(unit->getTypeName() + unit->getTribeName(), "AttackAnimal");
    EXPECT_EQ(unit->getColor(), UnitColor::Red);
    EXPECT_EQ(unit->getHp(), 900);
    EXPECT_EQ(unit->getPlusCount(), 14);
    EXPECT_EQ(unit->getCount(), 1);
    // Captured is told by the row in usr.dictionary, favorite by the folder row.
    EXPECT_TRUE(unit->isCaptured() && unit->isFavorite() && !unit->isAutoEnhanceEnabled());

    UnitModel* material = UnitModel::create();
    ASSERT_TRUE(material->selectMaterials(db(), 11));
    EXPECT_EQ(material->getCount(), 30);
    // A stack has a count but no place of its own in the folder, hence seq -1.
    EXPECT_EQ(material->getSeq(), -1);
    EXPECT_FALSE(material->isBugMaterial());

    EXPECT_EQ(UnitModel::createFromId(2)->getLevel(), 1);
    EXPECT_EQ(UnitModel::createFromId(2, 40)->getAttack(), 1150);

    EXPECT_FALSE(UnitModel::createFromSeq(6));
    EXPECT_FALSE(UnitModel::createFromSeq(-1));
    // Unit 2 ends at level 40. A level past the end gives null, as an unknown id or seq does, so
    // callers have to check the result.
    EXPECT_FALSE(UnitModel::createFromId(2, 41));
    EXPECT_FALSE(UnitModel::createFromId(9999));
}

TEST_F(UnitModelTest, ComesBackAsItWasSaved) {
    own(5, 1, 20);
    UnitModel* unit = UnitModel::createFromSeq(5);
    unit->setLevel(12);
    unit->setBug(99);
    unit->setCaptured(true);
    // The skill's level is kept in the unit's folder row, so saving the unit saves it too.
    unit->getSkill()->setLevel(4);
    ASSERT_TRUE(unit->save());

    UnitModel* again = UnitModel::createFromSeq(5);
    EXPECT_EQ(again->getLevel(), 12);
    EXPECT_EQ(again->getSkill()->getLevel(), 4);
    EXPECT_EQ(again->getExperience(), 7);
    EXPECT_TRUE(again->isCaptured() && again->hasBugMaxed());

    again->setCaptured(false);  // as what a screen shows as new
    // Saving with captured set to false doesn't take the unit out of the dictionary. Deleting
    // removes only the folder row, so the catalogue still knows the unit.
    ASSERT_TRUE(again->save() && again->deleteFromDB());
    EXPECT_FALSE(UnitModel::createFromSeq(5));
    EXPECT_TRUE(UnitModel::createFromId(1)->isCaptured()) << "it stays in the catalogue";
    // A unit made from an id has no seq to delete by, so the call has to refuse.
    EXPECT_FALSE(UnitModel::createFromId(1)->deleteFromDB()) << "it would empty the folder";

    engine::ValueVector ids;
    for (int id = 1; id <= 205; ++id) ids.emplace_back(id);
    // Id 1 is in the dictionary already, and the count must still end at 205: a duplicate is
    // neither an error nor a second row. An empty list counts as success.
    ASSERT_TRUE(UnitModel::insertDictionary(ids) && UnitModel::insertDictionary({}));
    EXPECT_EQ(db()->getValuesForKeys("SELECT count(*) FROM usr.dictionary")[0][0], "205");
}

TEST_F(UnitModelTest, KnowsTheHighestRarityOfItsLine) {
    // The fixture has emptied the cache table, so this first answer is found without it. The 5
    // belongs to a later form of the line, as the fox itself is below rarity 4.
    EXPECT_EQ(UnitModel::createFromId(1)->getMaxRarity(), 5);
    ASSERT_TRUE(UnitModel::createMaxRarityCache());
    EXPECT_EQ(UnitModel::createFromId(1)->getValue<int>("maxRarity"), 5);
}

TEST_F(UnitModelTest, PotentialsRaiseItsFigures) {
    const char* const text =
        "{\"ver\":\"1.8.0\",\"effects\":\"[effect:enhance_unit,target:myself,status:attack,val:%s]\","
        "\"conditions\":\"[condition:%s]\"}";
    char first[200], second[200], third[200];
    std::snprintf(first, sizeof first, text, "0.1", "always");
    std::snprintf(second, sizeof second, text, "50,calc:add", "always");
    std::snprintf(third, sizeof third, text, "9", "hp_rate");
    const char* const texts[] = {first, second, third};
    // Each potential opens at its own number of points, 10, 11 and 12, and points to ability 70,
    // 71 or 72.
    for (int i = 0; i < 3; ++i) {
        run("INSERT INTO mst.abilities VALUES (" + std::to_string(70 + i) + ", '" + texts[i] + "', 3, 0, 1)");
        run("INSERT INTO mst.unit_potential_groups VALUES (8, " + std::to_string(10 + i) + ", " +
            std::to_string(i) + ", " + std::to_string(70 + i) + ")");
    }
    run("UPDATE mst.units SET unit_potential_group_id = 8 WHERE character_id = 1");
    UnitModel* unit = UnitModel::createFromId(1, 20);  // attack 520
    const struct {
        // At 10 points the attack is 520 * 1.1 = 572, and at 11 points 50 is added after that for
        // 622. Adding first would give 570 * 1.1 = 627. The potential at 12 points depends on
        // hp_rate, so it leaves this figure alone.
        int points;
        long long attack;
    } cases[] = {{9, 520}, {10, 572}, {11, 622}, {12, 622}};
    for (const auto& row : cases) {
        unit->setPotentialPoint(row.points);
        EXPECT_EQ(unit->getAttackTotal(), row.attack) << row.points << " points";
        EXPECT_EQ(unit->getHpTotal(), 900);
    }
    // The maximum takes in the conditional potential too.
    EXPECT_EQ(unit->getPotentialPointMax(), 12);
}

TEST_F(UnitModelTest, SkillsFollowTheSkinAndAbilitiesTheLevel) {
    run("INSERT INTO mst.unit_skins VALUES (30, '2016-01-01 00:00:00', 1, 5)");
    run("INSERT INTO mst.unit_skins_i18n VALUES (30, 'en', 'Snow Fox', 'Snowball', 'Avalanche')");
    run("INSERT INTO mst.unit_skin_characters VALUES (30, 1)");
    own(5, 2, 9);
    // Equips seq 5 with a weapon. The last value, 25, is the probability found again on the
    // ability it brings.
    run("INSERT INTO usr.unit_accessors VALUES (1, 5, 1, 1, 0, 25)");

    UnitModel* unit = UnitModel::createFromSeq(5);
    EXPECT_EQ(unit->getSkill()->getName(), "Nine Fires");
    EXPECT_EQ(unit->getSkill()->getLevel(), 2);
    unit->getSkill()->setLevel(5);
    // The pair is seq and skin id. The unit loaded earlier has to notice the new skin without
    // being read again.
    ASSERT_TRUE(UnitSkinModel::insertCurrentSkins({{5, 30}}));
    EXPECT_EQ(unit->getName(), "Snow Fox");
    EXPECT_EQ(unit->getBaseName(), "Blaze Fox");
    EXPECT_EQ(unit->getSkill()->getName(), "Snowball");
    EXPECT_EQ(unit->getSkill()->getLevel(), 5) << "a new skin keeps the level";
    EXPECT_EQ(unit->getSkill()->getLevelupValue(), 20);
    EXPECT_EQ(unit->getCrashSkill()->getName(), "Avalanche");
    EXPECT_EQ(unit->getLeaderSkill()->getLeaderSkillName(), "Pack of Red");

    ASSERT_EQ(unit->getAbilities().size(), 2u);
    EXPECT_EQ(unit->getAbilities()[1]->probability, 25) << "the weapon's comes last";
    // One of the two abilities opens only at level 10, so at level 9 it is listed but not valid.
    EXPECT_EQ(unit->getValidAbilities().size(), 1u);
    // A tag met in several places appears once with its bits joined: DAMAGE is 2 from the skill
    // plus 4 from the crash skill, which makes 6.
    EXPECT_EQ(describe(unit->getUnitTags()),
              (std::vector<std::string>{tag("STATUS_UP", 25), tag("DAMAGE", 6), tag("ATTACK_COMMAND", 2)}));
    EXPECT_EQ(describe(unit->getUnitTagsForCSkill(true)), (std::vector<std::string>{tag("DAMAGE", 4)}));
    unit->setLevel(10);
    EXPECT_EQ(unit->getValidAbilities().size(), 2u);
    // The search reads the folder rows, and level 10 was set only on the object.
    EXPECT_EQ(UnitModel::getSeqsFromAbility("attack"), std::set<int>()) << "level 9 in the folder";
}

TEST_F(UnitModelTest, TagsTellWhatAnEffectDoes) {
    // All texts are passed as coming from a skill, so each expected tag carries that one bit, 2.
    // Two effects with the same meaning give a single tag, virus tolerance covers poison as well,
    // and a starting block turns the chain tag into another one. Effects without a tag are left
    // out quietly.
    const struct {
        const char* text;
        std::vector<std::string> tags;
    } cases[] = {
        {"[effect:heal_ratio,val:1],[effect:regenerate,val:1]", {tag("HEAL", 2)}},
        {"[effect:tolerance,tolerance_effect:virus]",
         {tag("TOLERANCE_VIRUS", 2), tag("TOLERANCE_POISON", 2)}},
        {"[effect:panel_break,block_type:jammer,block_type01:damage,block_type03:worm]",
         {tag("PANEL_BREAK_JAMMER", 2), tag("PANEL_BREAK_DAMAGE", 2)}},
        {"[effect:multicolor_chain,starting_block:block_red]", {tag("ACCEL_CHAIN", 2)}},
        {"[effect:multicolor_chain]", {tag("MULTI_CHAIN", 2)}},
        {"[effect:enhance_unit,status:speed],[effect:unknown]", {}},
        {"{\"ver\":\"1.8.0\",\"effects\":\"[effect:damage]\",\"conditions\":\"\"}", {}},
    };
    for (const auto& row : cases) {
        engine::Vector<UnitModel::UnitTag*> tags;
        UnitModel::addUnitTagsFromParam(row.text, UnitModel::UnitTag::Skill, tags, true);
        EXPECT_EQ(describe(tags), row.tags) << row.text;
    }
}

TEST_F(UnitModelTest, OneUnitOfALineIsEnhancedByItself) {
    UnitModel *fox = UnitModel::createFromId(1), *blaze = UnitModel::createFromId(2),
              *otter = UnitModel::createFromId(3);
    for (UnitModel* unit : {fox, blaze, otter}) unit->setAutoEnhanceEnabled(true);
    // The event names blaze, and every unit of its line switches itself off, blaze included. The
    // otter belongs to another line and keeps its setting.
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(
        "EVENT_RESET_AUTO_ENHANCE_ENABLED", blaze);
    EXPECT_FALSE(fox->isAutoEnhanceEnabled() || blaze->isAutoEnhanceEnabled());
    EXPECT_TRUE(otter->isAutoEnhanceEnabled());
}

TEST_F(UnitModelTest, BugMaterialsChooseWhomTheyServe) {
    run("INSERT INTO mst.enhance_bug_materials VALUES (11, 12.5)");
    // Both conditions must hold. The fox is red but below rarity 4, the blaze meets both, and unit
    // 4 fails on its color.
    run("INSERT INTO mst.enhance_bug_material_targets VALUES (91, 11, 'color', '=', 'red'), "
        "(92, 11, 'rare', '>=', '4')");
    UnitModel *material = UnitModel::createFromId(11), *fox = UnitModel::createFromId(1),
              *blaze = UnitModel::createFromId(2), *otter = UnitModel::createFromId(4);
    EXPECT_FLOAT_EQ(material->getBugupProbability(), 12.5f);
    // A unit of the same line serves as well, with no target rows of its own.
    EXPECT_TRUE(blaze->isBugUpEnabledBy(material) && blaze->isBugUpEnabledBy(fox));
    EXPECT_FALSE(fox->isBugUpEnabledBy(material)) << "too common";
    EXPECT_FALSE(otter->isBugUpEnabledBy(material)) << "not red";
    // The restriction belongs to the unit being raised: isBugUpEnabledBy heeds it, while
    // isBugMaterialOf doesn't.
    blaze->setBugUpType(UnitModel::BugUpType::OnlyBaseId);
    EXPECT_FALSE(blaze->isBugUpEnabledBy(material));
    EXPECT_TRUE(material->isBugMaterialOf(blaze)) << "asks only what the material wants";
}

TEST_F(UnitModelTest, ThePreviewOfTheNextLevelKeepsWhatIsItsOwn) {
    own(5, 1, 19);
    // The preview is a unit at level 20. Plus values and skill level are carried over, but
    // experience starts again at 0 instead of the row's 7.
    UnitModel* next = UnitModel::createFromSeq(5)->getNextLevel();
    ASSERT_TRUE(next);
    EXPECT_EQ(next->getHp(), 900);
    EXPECT_EQ(next->getPlusCount(), 14);
    EXPECT_EQ(next->getExperience(), 0);
    EXPECT_EQ(next->getSkill()->getLevel(), 2);
    // Level 20 is the fox's last, so null marks the end and has to be checked before the preview
    // is used.
    EXPECT_FALSE(next->getNextLevel());
}
