/*
 * Covers strengthening a unit: choosing materials, foreseeing the result, warning of waste, and
 * taking over the server's answer. The fixture signs in, loads a UnitEnhanceKeeper and sets a base
 * unit; tests then add materials by hand or let the keeper select them, and compare codes, costs
 * and the foreseen unit. Some tests invent the answers through SentRequests, others let the
 * world's server reckon. The tutorial's keeper and the weapon keeper, which also change the
 * player's folders, are checked here too.
 */
#include "Classes/Keeper/Unit/TutorialEnhanceKeepers.h"
#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

using Type = SelectMaterialType;

namespace {

// The 78,000 are what selection works towards: 39 seeds fill them.
constexpr int kFox = 19;  // at level 1, with 78,000 to the highest
constexpr int kSeed = 11, kCharm = 12;

// Ordinary and fatal failures are kept apart, because the keeper reports them through different
// calls. The counters run on through a whole test.
struct Screen : Ref, UnitEnhanceKeeper::Delegate {
    void successEnhance() override { ++enhanced; }
    void failEnhance(int code) override { lastCode = code; }
    void failFatally(int code) override { lastFatal = code; }
    void successSkipTutorial() override { ++skipped; }
    int enhanced = 0, skipped = 0, lastCode = 0, lastFatal = 0;
};

// Mira's units: each test begins with all of them, and a world of its own.
class UnitEnhanceKeeperTest : public testing::Test {
protected:
    // The keeper is a member and so is created before this body runs, when nobody is signed in
    // yet. Its load() must therefore come after signIn(), and the base unit after that. The large
    // sum keeps money from limiting a test that doesn't set its own.
    UnitEnhanceKeeperTest() {
        app.signIn(99);
        My::player()->setBit(9000000);
        keeper->setDelegate(screen.get());
        keeper->load();
        choose(kFox);
    }
    // The running tutorial is global state that outlives the fixture. Left on, it would make the
    // next test's create() return the lesson's keeper.
    ~UnitEnhanceKeeperTest() override { TutorialModel::run(TutorialModel::Function::None); }

    void choose(int seq) { keeper->setBaseUnit(findInFolder(seq)); }
    // Makes a stack that is not taken from the player's folder, so a test can offer any count,
    // even more than she has.
    static UnitModel* stack(int id, int count) {
        UnitModel* unit = UnitModel::createFromId(id);
        unit->setCount(count);
        return unit;
    }
    // How many there are of a material, all in all
    static int held(int id) {
        int count = 0;
        for (UnitModel* unit : My::materialFolder()) count += unit->getId() == id ? unit->getCount() : 0;
        return count;
    }
    // Turns one type into the eight flags, whose order must match the parameters of
    // selectMaterialsToMax. The result maps each type asked for to a code, where 0 means that the
    // aim was reached.
    int selectOne(Type type) {
        const auto results = keeper->selectMaterialsToMax(
            type == Type::Full, type == Type::Half, type == Type::Attack, type == Type::Hp,
            type == Type::Heal, type == Type::Skill, type == Type::Rainbow, type == Type::Bug);
        EXPECT_EQ(results.size(), 1u);
        return results.at(type);
    }

    WorldBox app;
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
    RefPtr<UnitEnhanceKeeper> keeper = UnitEnhanceKeeper::create();
};

}  // namespace

TEST_F(UnitEnhanceKeeperTest, MaterialsAreChosenUpToTheAim) {
    EXPECT_EQ(selectOne(Type::Full), 0);
    ASSERT_EQ(keeper->getMaterials().size(), 1u);
    // The price is 100 for each material, hence 3900 for 39.
    EXPECT_EQ(keeper->getMaterials()[0]->getCount(), 39);
    EXPECT_EQ(keeper->getEnhanceCost(), 3900);
    EXPECT_EQ(keeper->getEnhanced()->getLevel(), 40);

    EXPECT_EQ(selectOne(Type::Half), 0);
    // Half of the way would take 19.5 seeds, so it is rounded up to 20. That it isn't 59 shows
    // that a new selection replaces the one before.
    EXPECT_EQ(keeper->getMaterials()[0]->getCount(), 20);
    EXPECT_EQ(keeper->getEnhanced()->getLevel(), 28);
    EXPECT_EQ(keeper->getEnhanced()->getExperience(), 2200);

    // 1006 says that the materials ran out before the aim. Those there were are chosen
    // nevertheless, and each charm adds one plus.
    EXPECT_EQ(selectOne(Type::Attack), 1006) << "there is room for more than she has";
    EXPECT_EQ(keeper->getEnhanced()->getAttackPlusCount(), held(kCharm));

    // 250 bits pay for two materials at 100 each, so the selection stops at a cost of 200 and
    // reports 1005 for the lack of money.
    My::player()->setBit(250);
    EXPECT_EQ(selectOne(Type::Full), 1005);
    EXPECT_EQ(keeper->getEnhanceCost(), 200);
    // With no type asked for there is no code to return, and the earlier selection is cleared.
    EXPECT_TRUE(keeper->selectMaterialsToMax(false, false, false, false, false, false, false, false).empty());
    EXPECT_TRUE(keeper->getMaterials().empty());
}

// Only fresh ones of its own line, whom nobody uses.
TEST_F(UnitEnhanceKeeperTest, CopiesForBugs) {
    EXPECT_EQ(selectOne(Type::Bug), 1006);
    // A set, because the order in which the copies are chosen doesn't matter.
    std::set<int> seqs;
    for (UnitModel* unit : keeper->getMaterials()) seqs.insert(unit->getSeq());
    EXPECT_EQ(seqs, (std::set<int>{1, 2}));
    EXPECT_EQ(keeper->getEnhanced()->getBug(), 3);
}

// 8 and 3 for a room of 10: the 8 fits, then the 3 is more than enough.
TEST_F(UnitEnhanceKeeperTest, HowManyFit) {
    // Three things bound the count: the room, the number available and the bits at 100 apiece.
    // With 9000 bits 90 could be paid for, so money decides only in the case with 199. Overshoot
    // allows one more piece when the room isn't filled exactly: 250 at 100 each gives 2 without it
    // and 3 with it.
    const struct {
        const char* what;
        long long each, room;
        int available, bits;
        bool overshoot;
        int fit;
    } cases[] = {
        {"two fit", 100, 250, 5, 9000, false, 2},
        {"the third crosses the line", 100, 250, 5, 9000, true, 3},
        {"exactly full", 100, 200, 5, 9000, false, 2},
        {"all, if there is room for more", 100, 900, 5, 9000, true, 5},
        {"one is paid for", 100, 250, 5, 199, true, 1},
        {"none fits", 8, 5, 1, 9000, false, 0},
        {"but one is enough", 8, 5, 1, 9000, true, 1},
        {"a stack of a million", 1, 900000, 1000000, 9000000, false, 90000},
    };
    for (const auto& one : cases) {
        My::player()->setBit(one.bits);
        EXPECT_EQ(keeper->countToLimit(one.each, one.room, one.available, one.overshoot, {}), one.fit)
            << one.what;
    }
}

TEST_F(UnitEnhanceKeeperTest, WhatWouldBeWasted) {
    // An enhancement without materials is refused with 1006, before money is looked at.
    EXPECT_EQ(keeper->canEnhance(), 1006);
    keeper->addMaterial(stack(kSeed, 1));
    EXPECT_EQ(keeper->canEnhance(), 0);
    // One bit short of the price of a single seed.
    My::player()->setBit(99);
    EXPECT_EQ(keeper->canEnhance(), 1005);

    keeper->resetMaterials();
    keeper->addMaterial(stack(kCharm, 99));
    EXPECT_EQ(keeper->isWastedLimitbreak(), 0);
    // The two stacks add up to 100, one above the limit of 99. The foreseen unit stops at 99, and
    // 1008 warns that a charm would be lost.
    keeper->addMaterial(stack(kCharm, 1));
    EXPECT_EQ(keeper->isWastedLimitbreak(), 1008);
    EXPECT_EQ(keeper->getEnhanced()->getPlusCount(), 99);
    EXPECT_EQ(keeper->isWastedBugup(), 0);
    keeper->resetMaterials();
    for (int seq : {10, 11, 27}) keeper->addMaterial(findInFolder(seq));
    // The codes differ by cause: 1012 for what these three units would waste on the fox, 1011 for
    // a base that has nothing left to gain.
    EXPECT_EQ(keeper->isWastedBugup(), 1012);
    choose(28);  // at its highest in everything
    EXPECT_EQ(keeper->isWastedBugup(), 1011);
}

TEST_F(UnitEnhanceKeeperTest, AnEnhancementTakesAndGives) {
    // The answers below are invented, so the server's world doesn't follow what they write. This
    // transaction is opened before them and never committed here.
    Quorvane::Transaction takenBack;
    SentRequests requests;
    const int seeds = held(kSeed);
    keeper->addMaterial(stack(kSeed, 2));
    keeper->addMaterial(findInFolder(1));
    // The mark is set on the folder's own object, which is the one added as material. The keeper
    // must still know of it after the unit is gone.
    findInFolder(1)->setAutoEnhanceEnabled(true);
    keeper->enhance();
    auto& request = requests.last();
    EXPECT_EQ(request.path, "unit/enhance");
    // Units are sent as a list, but stacked materials as a map from their id, written as a string,
    // to a count.
    EXPECT_EQ(request.parameters["units"].asVector().size(), 1u);
    EXPECT_EQ(request.parameters["reinforced_material"].asMap().at("11").asInt(), 2);
    request.answer(R"({"code": 1005, "value": {}})");
    EXPECT_EQ(screen->lastCode, 1005);
    // A refusal takes nothing, neither seeds nor the unit. The chosen materials stay chosen too,
    // so the next enhance() needs no new selection.
    EXPECT_EQ(held(kSeed), seeds);
    EXPECT_TRUE(UnitModel::createFromSeq(1));

    keeper->enhance();
    // The base changes while the request is open. The answer must still go to the fox that was
    // sent, and must not switch the base back from 20.
    choose(20);  // the player has gone on
    requests.last().answer(R"({"code": 0, "value": {"bits": 70, "effect": ["big_success"],
        "enhanced": {"level": 3, "experience": 5, "hp_plus": 6, "bug": 2, "skill_level": 1, "limit_plus": 0},
        "accessor_exchanged": {"reinforced_material": {"11": 3}, "bits": 3, "items": {"anvil_token": 4}},
        "accessor_exchanged_items": {"anvil_token": 4}}})");
    EXPECT_EQ(screen->enhanced, 1);
    // The bits of the answer are the new balance, not a difference, and the 3 bits of the exchange
    // are not added to it.
    EXPECT_EQ(My::player()->getBit(), 70);
    EXPECT_EQ(keeper->getEnhanceResult(), 2);
    EXPECT_EQ(keeper->getBaseUnit()->getSeq(), 20);
    ASSERT_EQ(keeper->getEnhancedLevels().size(), 4u) << "levels 1, 2, 3 and what it is now";
    EXPECT_EQ(findInFolder(kFox)->getHpPlusCount(), 6);
    EXPECT_EQ(UnitModel::createFromSeq(kFox)->getExperience(), 5);
    EXPECT_FALSE(findInFolder(1));
    EXPECT_FALSE(UnitModel::createFromSeq(1));
    EXPECT_TRUE(keeper->isContainedAutoEnhanceMaterial());
    // Three come, and three are shown.
    EXPECT_EQ(held(kSeed), seeds + 1);
    ASSERT_EQ(keeper->exchange.units.size(), 1u);
    EXPECT_EQ(keeper->exchange.units[0]->getCount(), 3);
    ASSERT_EQ(keeper->exchange.items.size(), 1u);
    EXPECT_EQ(keeper->exchange.items[0]->getCount(), 4);

    // A level that the master data lack
    keeper->enhance();
    requests.last().answer(R"({"code": 0, "value": {"bits": 1, "enhanced": {"level": 400}}})");
    EXPECT_EQ(screen->lastFatal, -9999);
    // The answer would have set the bits to 1. They stay at 70, because an answer that can't be
    // taken over in full changes nothing.
    EXPECT_EQ(My::player()->getBit(), 70);
}

// A fox that isn't hers grows by a sprite and two seeds that aren't hers, either.
TEST_F(UnitEnhanceKeeperTest, ALessonCostsNothing) {
    const int seeds = held(kSeed), units = static_cast<int>(My::folder().size());
    My::player()->setBit(0);
    // Must come before create(), which picks the kind of keeper by the tutorial that is running.
    TutorialModel::run(TutorialModel::Function::Enhance);
    keeper = UnitEnhanceKeeper::create();
    auto* lesson = dynamic_cast<TutorialUnitEnhanceKeeper*>(keeper.get());
    ASSERT_TRUE(lesson);
    keeper->setDelegate(screen.get());
    keeper->load();
    lesson->prepare1st();
    lesson->prepare2nd();
    EXPECT_EQ(held(kSeed), seeds + 2);
    // The lent units have negative numbers, which keeps them apart from the player's own.
    choose(-10);
    keeper->addMaterial(findInFolder(-11));
    // The purse is empty, yet this is allowed: in the lesson the cost is not held against her.
    EXPECT_EQ(keeper->canEnhance(), 0);
    const int level = keeper->getBaseUnit()->getLevel();
    lesson->fakeEnhance();
    EXPECT_FALSE(findInFolder(-11));

    app.server.change([](world::World& world) { world.players[99].force_tutorials["enhance"] = false; });
    keeper->resetMaterials();
    keeper->addMaterial(stack(kSeed, 2));
    keeper->enhance();
    // Two, because fakeEnhance() has already reported one success.
    ASSERT_TRUE(app.waitUntil([&] { return screen->enhanced == 2; }));
    EXPECT_GT(keeper->getBaseUnit()->getLevel(), level);
    // The two seeds spent are the two that were lent, so her own are untouched.
    EXPECT_EQ(held(kSeed), seeds);
    TutorialUnitEnhanceKeeper::cleanup();
    // Cleaning up removes the lent fox from the folder. The keeper still holds it, so its id can
    // be compared with that of the gift below.
    EXPECT_FALSE(findInFolder(-10));
    EXPECT_EQ(My::folder().size(), units + 1u) << "with what the lesson gives";
    EXPECT_EQ(My::folder().back()->getId(), keeper->getBaseUnit()->getId());
    lesson->skipTutorial();
    ASSERT_TRUE(app.waitUntil([&] { return screen->skipped == 1; }));
    EXPECT_EQ(My::folder().size(), units + 1u) << "once";
}

TEST_F(UnitEnhanceKeeperTest, WeaponsGivenUpBringWhatCame) {
    Quorvane::Transaction takenBack;
    SentRequests requests;
    const int seeds = held(kSeed);
    RefPtr<WeaponEditKeeper> weapons = WeaponEditKeeper::create();
    weapons->setBaseUnit(findInFolder(kFox));
    weapons->edit();
    requests.last().answer(R"({"code": 0, "value": {"units": {"reinforced_material": {"11": 3}}}})");
    // The exchange is added to the seeds she has, while the keeper lists only what came.
    EXPECT_EQ(held(kSeed), seeds + 3);
    ASSERT_EQ(weapons->getExchangedUnits().size(), 1u);
    EXPECT_EQ(weapons->getExchangedUnits()[0]->getCount(), 3);
}

// What the game has shown beforehand is what the server makes of it.
TEST_F(UnitEnhanceKeeperTest, TheServerCountsAlike) {
    app.server.change([](world::World& world) { world.chances = 123456789; });  // an ordinary success
    choose(20);
    // Asks for half the levels, attack, skill and bugs at once, so that the foreseen unit differs
    // from the base in several ways.
    keeper->selectMaterialsToMax(false, true, true, false, false, true, false, true);
    keeper->addMaterial(findInFolder(29));  // somebody else's line
    // Kept in a RefPtr, with cost and balance read beforehand, since the enhancement changes what
    // the keeper and the player return.
    const RefPtr<UnitModel> preview = keeper->getEnhanced();
    const int cost = keeper->getEnhanceCost(), bits = My::player()->getBit();
    keeper->enhance();
    // The sum ends the wait on a failure as well, so that the next line shows its code instead of
    // a mere timeout.
    ASSERT_TRUE(app.waitUntil([&] { return screen->enhanced + screen->lastCode != 0; }));
    ASSERT_EQ(screen->lastCode, 0);
    // The comparison holds for an ordinary success, 1. A big one, 2, is not what was foreseen.
    ASSERT_EQ(keeper->getEnhanceResult(), 1);
    const UnitModel* grown = keeper->getBaseUnit();
    EXPECT_EQ(My::player()->getBit(), bits - cost);
    EXPECT_EQ(grown->getLevel(), preview->getLevel());
    EXPECT_EQ(grown->getExperience(), preview->getExperience());
    EXPECT_EQ(grown->getPlusCount(), preview->getPlusCount());
    EXPECT_EQ(grown->getBug(), preview->getBug());
    EXPECT_EQ(keeper->getBaseUnit()->getSkill()->getLevel(), preview->getSkill()->getLevel());
}
