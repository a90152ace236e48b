/*
 * Checks what unit models make of the tables: awakenings, folder lists, weapon slots, bug effects,
 * lent units and egg colours. The tests write rows into the master tables (mst) and the player's
 * tables (usr), build models from them and compare. Models read their rows when they are created
 * or first asked, so a test usually builds a new one after changing a table. One test loads units
 * on another thread and then checks that events still reach them.
 */
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/HelpUnitStatusModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "platform/engine/event/Event.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The sample's units, and a folder that each test fills.
class UnitFormsTest : public QuestRows {
protected:
    // The base class sets up the sample first; only then can the player's tables be emptied, so
    // that the lists hold just what a test puts in.
    void SetUp() override {
        QuestRows::SetUp();
        for (const char* table : {"folders", "material_counter", "unit_accessors", "dictionary"})
            run(std::string("DELETE FROM usr.") + table);
    }
    // The values go in by position, without column names, so they must follow the order of the
    // columns in usr.folders. The last one is the mark for automatic enhancement.
    static void own(int seq, int character, bool isAutoEnhanced = false) {
        run("INSERT INTO usr.folders VALUES (" + std::to_string(seq) + ", " + std::to_string(character) +
            ", 3, 0, 1, 0, 0, 0, 0, 99, 1, 0, 0, 0, " + (isAutoEnhanced ? "1)" : "0)"));
    }
    // Keeps the order of the awakenings, because the tests compare it as well.
    static std::vector<int> targets(const engine::Vector<UnitModel::Awakeness*>& awakes) {
        std::vector<int> ids;
        for (const auto* awake : awakes) ids.push_back(awake->awakeId);
        return ids;
    }
    static std::vector<int> ids(const engine::Vector<UnitModel*>& units) {
        std::vector<int> found;
        for (const UnitModel* unit : units) found.push_back(unit->getId());
        return found;
    }
};

}  // namespace

// 1 and 2 awaken into each other, 2 and its EX form 13 as well.
TEST_F(UnitFormsTest, AwakeningsLeadOnOrToAndFro) {
    // The sample's own ways for these two would mix with the ones below.
    run("DELETE FROM mst.fork_awake_units WHERE character_id IN (1, 2)");
    run("INSERT INTO mst.fork_awake_units VALUES (1, 2, 10, 'normal'), (2, 1, 10, 'normal'), "
        "(2, 13, 10, 'ex_awake'), (13, 2, 10, 'ex_awake')");
    run("REPLACE INTO mst.fork_awake_materials VALUES (1, 2, 15, 0, 3, 1), (1, 2, 33, 1, 1, 2), "
        "(2, 1, 15, 0, 1, 1), (13, 2, 15, 0, 1, 1)");
    UnitModel* first = UnitModel::createFromId(1);
    // The way is followed until it comes round: 1 leads to 2, and 2 back to 1. The EX form is not
    // part of it.
    EXPECT_THAT(targets(first->getAwakesWithLoops()), ElementsAre(2, 1));
    ASSERT_EQ(first->getAwaked(2)->materials.size(), 2u);
    // The last column ranks the materials, so 33 with its 2 comes before 15 with its 1, although
    // it was inserted later.
    EXPECT_EQ(first->getAwaked(2)->materials[0]->characterId, 33) << "the highest priority first";
    // No row leads straight from 1 to 13, and getAwaked() doesn't go by way of 2.
    EXPECT_FALSE(first->getAwaked(13));
    UnitModel* second = UnitModel::createFromId(2);
    // The two lists divide the ways by their kind: 'normal' ones here, 'ex_awake' ones in the
    // next.
    EXPECT_THAT(targets(second->getAwakesWithoutExceed()), ElementsAre(1));
    EXPECT_THAT(targets(second->getAwakesWithExceed()), ElementsAre(13));
    EXPECT_EQ(second->getAncestor()->getId(), 1);
    // Here the search does go on through 2 to 13. As 13 leads back to 2, it must notice where it
    // has been, or it would never end.
    EXPECT_EQ(UnitModel::getMaxRarityAwaked(1)->getId(), 13);
    EXPECT_EQ(UnitModel::getMaxRarityAwaked(11)->getId(), 11) << "there is no way on";
    EXPECT_FALSE(UnitModel::getMaxRarityAwaked(-1));
}

TEST_F(UnitFormsTest, ListsKnowWhatThePlayerHas) {
    // The numbers in the folder differ from the character ids, so mixing them up would show. The
    // expected order, 3 before 1, is that of the numbers 5 and 7.
    own(5, 3);
    own(7, 1);
    // A row with a count of 0 remains in the table, but the list must leave it out.
    run("INSERT INTO usr.material_counter VALUES (15, 4), (11, 0)");
    insert("usr.unit_accessors (unit_accessor_id, accessor_id, folder_unit_no, slot)", "1, 1, 7, 0");
    EXPECT_THAT(ids(UnitModel::getUnitsInFolder()), ElementsAre(3, 1));
    EXPECT_THAT(ids(UnitModel::getUnitsInEquipWeapon()), ElementsAre(1));
    EXPECT_THAT(ids(UnitModel::getUnitsInMaterialFolder()), ElementsAre(15));
    EXPECT_EQ(UnitModel::getUnitIdFromSeq(5), 3);
    EXPECT_EQ(UnitModel::getUnitIdFromSeq(6), -1) << "sold: not its neighbour";

    const auto catalogue = UnitModel::getUnitsInDictionary();
    // List and count are asked for separately and must leave out the same units.
    EXPECT_EQ(static_cast<int>(catalogue.size()), UnitModel::getUnitsCountInDictionary());
    EXPECT_LT(catalogue.size(), UnitModel::getAllIds().size()) << "some stay out of it";
    EXPECT_THAT(ids(UnitModel::getUnitsFromBaseId(3)), ElementsAre(3, 4));
    // Both ends are included: levels 2, 3 and 4.
    EXPECT_EQ(UnitModel::getUnitLevels(1, 2, 4).size(), 3u);

    UnitModel* stack = UnitModel::createMaterial(15);
    ASSERT_TRUE(stack);
    EXPECT_EQ(stack->getCount(), 4);
    EXPECT_TRUE(stack->isAwakeMaterial());
    ASSERT_FALSE(stack->getHabitats().empty());
    EXPECT_EQ(stack->getHabitats()[0]->getAreaId(), 2);
    // No such unit, and one that isn't a material: neither gives a stack.
    for (int nobody : {-1, 3}) EXPECT_FALSE(UnitModel::createMaterial(nobody)) << nobody;
    EXPECT_FALSE(UnitModel::createFromId(-1));
}

// A login loads the folder on a thread of its own.
TEST_F(UnitFormsTest, UnitsLoadedByAWorkerHearOnTheMainThread) {
    own(1, 1, true);
    engine::Vector<UnitModel*> loaded;
    // The first function runs on the worker and the second gets its result on the main thread, so
    // loaded is touched by one thread only. It is captured by reference and must live until the
    // wait is over.
    Quorvane::computeThen(
        "UnitFormsTest", [] { return UnitModel::getUnitsInFolder(); },
        [&](engine::Vector<UnitModel*> units) { loaded = std::move(units); });
    ASSERT_TRUE(app->waitUntil([&] { return !loaded.empty(); }));
    app->step(2);
    // Checked before the event is sent, so that the false below can only come from the event.
    EXPECT_TRUE(loaded[0]->isAutoEnhanceEnabled());
    // The event names unit 2, which the loaded unit 1 must recognise as one of its own line.
    Quorvane::ModelBase::dispatchCustomEvent("EVENT_RESET_AUTO_ENHANCE_ENABLED", UnitModel::createFromId(2));
    app->step(2);
    EXPECT_FALSE(loaded[0]->isAutoEnhanceEnabled()) << "another unit of its line has taken over";
}

TEST_F(UnitFormsTest, SavingKeepsWhatTheMasterDataLackJustNow) {
    own(1, 1);
    run("UPDATE usr.folders SET skill_level = 4");
    // No skill has the id 999, so the unit is built without one and has no skill level of its own
    // to save.
    run("UPDATE mst.units SET unit_skill_id = 999 WHERE character_id = 1");
    UnitModel* unit = UnitModel::createFromSeq(1);
    ASSERT_TRUE(unit->save());
    // save() must leave the column as it was; writing a default would cost the player her 4 for
    // good.
    EXPECT_EQ(db()->getValuesForKeys("SELECT skill_level FROM usr.folders")[0][0], "4");

    // The weapon is put in after the unit was built and is found all the same: slots are read when
    // they are first asked for.
    insert("usr.unit_accessors (unit_accessor_id, accessor_id, folder_unit_no, slot)", "1, 1, 1, 0");
    auto* slot = unit->getWeaponSlots()[0];
    ASSERT_TRUE(slot->getWeapon());
    slot->setWeapon(nullptr);
    // An emptied slot must stay empty, and not fetch its weapon again at the next call.
    EXPECT_FALSE(slot->getWeapon());
}

// What lists ask of each unit is kept in memory, but never older than the tables.
TEST_F(UnitFormsTest, SkinsAndPointsAreAsNewAsTheTables) {
    EXPECT_TRUE(UnitModel::isPotentialActivated());
    for (int points : {5, 7}) {
        UnitModel::insertPotentialPoints({{1, points}, {3, points + 1}});
        // Repeated reads go through the values kept in memory, and the second round of points
        // shows that a new insert replaces them.
        for (int again = 0; again < 3; ++again) {
            EXPECT_EQ(UnitModel::getAvailablePotentialPoint(1), points);
            EXPECT_EQ(UnitModel::getAvailablePotentialPoint(3), points + 1);
            // A line without a row has 0 points, rather than an error or a neighbour's value.
            EXPECT_EQ(UnitModel::getAvailablePotentialPoint(4), 0);
        }
    }
}

// Effect 1 has levels at 10 and 30 units, effect 2 one at 20.
TEST_F(UnitFormsTest, EffectsComeWithTheNumberOfUnitsFullOfBugs) {
    const auto levels = [](const engine::Vector<BugmaxEffectModel*>& effects) {
        std::vector<std::pair<int, int>> found;
        for (const auto* effect : effects) found.emplace_back(effect->getEffectId(), effect->getLevel());
        return found;
    };
    using Levels = std::vector<std::pair<int, int>>;
    // Counts a level as an entry of its own: two of effect 1 and one of effect 2.
    EXPECT_EQ(BugmaxEffectModel::getAllEffects().size(), 3u);
    EXPECT_EQ(levels(BugmaxEffectModel::getAvailableEffects(9)), Levels());
    EXPECT_EQ(levels(BugmaxEffectModel::getAvailableEffects(20)), (Levels{{1, 1}, {2, 1}}));
    // The number needed is included, so 30 is enough. The higher level takes the place of the
    // lower: effect 1 appears once, at level 2.
    EXPECT_EQ(levels(BugmaxEffectModel::getAvailableEffects(30)), (Levels{{1, 2}, {2, 1}}));
    // At 10 units effect 1 was there already, so only effect 2 is new at 20. From 30 to 40 no
    // further level begins.
    EXPECT_EQ(levels(BugmaxEffectModel::getNewGetEffects(10, 20)), (Levels{{2, 1}}));
    EXPECT_EQ(levels(BugmaxEffectModel::getNewGetEffects(30, 40)), Levels());
    EXPECT_TRUE(BugmaxEffectModel::create(1, 2)->getAbility());
    EXPECT_FALSE(BugmaxEffectModel::create(3, 1));

    // Units 1 and 2 are both character 1, and unit 3 is character 2, whose bugs stay as they were.
    for (int seq = 1; seq <= 3; ++seq) own(seq, seq < 3 ? 1 : 2);
    run("UPDATE usr.folders SET bug = 99 WHERE character_id = 1");
    EXPECT_EQ(UnitModel::getBugmaxCount(), 1) << "two of a kind count once";
}

TEST_F(UnitFormsTest, StagesLendUnits) {
    const char* columns =
        "mst.help_unit_status (help_unit_status_id, character_id, level, skill_level, limit_plus, hp_plus, "
        "attack_plus, defense_plus, heal_plus, bug)";
    insert(columns, "900, 8, 20, 3, 10, 20, 20, 5, 5, 12");
    UnitModel* guest = HelpUnitStatusModel::loadUnitFromId(900);
    ASSERT_TRUE(guest);
    EXPECT_EQ(guest->getId(), 8);
    EXPECT_EQ(guest->getLevel(), 20);
    // Again 99 and the limit_plus of the row: 99 + 10.
    EXPECT_EQ(guest->getPlusLimit(), 109);
    // The sum of the four kinds: 20 + 20 + 5 + 5.
    EXPECT_EQ(guest->getPlusCount(), 50);
    EXPECT_EQ(guest->getBug(), 12);
    EXPECT_EQ(guest->getSkill()->getLevel(), 3);
    // A guest has no place in the folder, which -1 stands for.
    EXPECT_EQ(guest->getSeq(), -1);
    EXPECT_FALSE(HelpUnitStatusModel::loadUnitFromId(901));
    // Level 41 is not lowered to the highest there is; the whole guest is refused.
    insert(columns, "900, 8, 41, 3, 10, 20, 20, 5, 5, 12");
    EXPECT_FALSE(HelpUnitStatusModel::loadUnitFromId(900)) << "it has no such level";
}

// The colours were divided anew on 2021-11-19 at three.
TEST_F(UnitFormsTest, EggsAreColouredByTheDropLabel) {
    const struct {
        const char* label;
        EggColor before, now;
        int rarityNow;  // of a unit that has 4 stars
    } cases[] = {
        {"Pre_60", EggColor::Rainbow, EggColor::Rainbow, 5},
        {"Pre_65", EggColor::Rainbow, EggColor::Diamond, 5},
        {"Pre_50", EggColor::Rainbow, EggColor::Gold, 4},
        {"Pre_40", EggColor::Silver, EggColor::Silver, 3},
        {"Pre_Collab_65", EggColor::CollaboRainbow, EggColor::Diamond, 5},
        {"Pre_rank_12", EggColor::RankRainbow, EggColor::Gold, 4},
        {"Nullpon", EggColor::None, EggColor::None, 1},
        {"", EggColor::White, EggColor::White, 2},
    };
    // One unit serves for all the cases, so its colour must be worked out from label and clock at
    // each call and not be remembered.
    UnitModel* unit = UnitModel::create();
    unit->setRarity(4);
    for (const auto& expected : cases) {
        unit->setDropLabel(expected.label);
        // The two times are a second apart, which fixes the change to the exact second: at the
        // hour itself the new colours already hold.
        now("2021-11-19 14:59:59");
        EXPECT_EQ(unit->getEggColor(), expected.before) << expected.label;
        now("2021-11-19 15:00:00");
        EXPECT_EQ(unit->getEggColor(), expected.now) << expected.label;
        // The rarity shown follows the new colour: 5 for rainbow and diamond, 4 for gold, 3 for
        // silver, 2 for white and 1 for none.
        EXPECT_EQ(unit->getEggRarity(), expected.rarityNow) << expected.label;
    }
}

TEST_F(UnitFormsTest, SlotsOpenByAKeyOrByAWeapon) {
    own(5, 1);
    // Writes the type of each slot as one digit, in order, from a unit built anew so that it sees
    // the latest rows.
    const auto slotsNow = [] {
        std::string kinds;
        for (auto* slot : UnitModel::createFromSeq(5)->getWeaponSlots())
            kinds += std::to_string(static_cast<int>(slot->getType()));
        return kinds;
    };
    EXPECT_EQ(slotsNow(), "012") << "three at least";
    // Slot 1 is still locked and stands before slot 2. Asked about slot 1 itself, there is no
    // other to name.
    EXPECT_EQ(UnitModel::createFromSeq(5)->getAnotherLockWeaponSlot(2)->getSlot(), 1);
    EXPECT_FALSE(UnitModel::createFromSeq(5)->getAnotherLockWeaponSlot(1));
    ASSERT_TRUE(UnitModel::saveSlotInfo(5, 1));
    EXPECT_EQ(slotsNow(), "002");
    // Counts slots opened by a saved entry. Further down a weapon opens the same slot without one,
    // and the count is 0.
    EXPECT_EQ(UnitModel::createFromSeq(5)->getUnlockedSlotCount(), 1);
    // Takes the entry away again, so that the weapon alone must account for the open slot.
    ASSERT_TRUE(UnitModel::deleteWeaponSlotValuesFromDB(5, 1));
    insert("usr.unit_accessors (unit_accessor_id, accessor_id, folder_unit_no, slot)", "1, 1, 5, 1");
    EXPECT_EQ(slotsNow(), "002");
    EXPECT_EQ(UnitModel::createFromSeq(5)->getUnlockedSlotCount(), 0);
    EXPECT_EQ(UnitModel::createFromSeq(5)->getWeapons().size(), 1u);
    // A unit outside the folder has the number -1 too, so a plain comparison of numbers would give
    // it this weapon.
    insert("usr.unit_accessors (unit_accessor_id, accessor_id, folder_unit_no, slot)", "2, 1, -1, 0");
    EXPECT_TRUE(UnitModel::createFromId(1)->getWeapons().empty()) << "what nobody wears";
}
