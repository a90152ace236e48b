/*
 * Runs the keepers that change a player's units against the built-in server: awakening, sale,
 * reduced values, automatic growth, weapon slots and skins. A test sets up a keeper, makes one
 * Screen its delegate, starts the change and waits in answered() for the outcome. It then compares
 * the places where a unit lives: the folder in memory, the teams, the database and, after another
 * sign-in, the server. These hold separate objects for the same unit, so a change has to reach all
 * of them.
 */
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/ReduceLimitbreaksKeeper.h"
#include "Classes/Keeper/Unit/TutorialUnitAwakeningKeeper.h"
#include "Classes/Keeper/Unit/UnitAutoEnhanceKeeper.h"
#include "Classes/Keeper/Unit/UnitAwakeningKeeper.h"
#include "Classes/Keeper/Unit/UnitDisposalKeeper.h"
#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Storage/Transaction.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

constexpr int kPetal = 15;

// One delegate for six keepers. Whatever succeeds raises the same counter and whatever fails
// leaves its code, so a test should have one request under way at a time.
struct Screen : Ref,
                UnitAwakeningKeeper::Delegate,
                UnitDisposalKeeper::Delegate,
                ReduceLimitbreaksKeeper::Delegate,
                UnitAutoEnhanceKeeper::Delegate,
                UnitSkinKeeper::Delegate,
                WeaponEditKeeper::Delegate {
    // Loading isn't counted, or it would end a wait in answered() that is meant for a change.
    void successLoad() override {}
    void failLoad(int) override {}
    void failFatally(int code) override { lastCode = code; }
    void successAwake() override { ++answers; }
    void failAwake(int code) override { lastCode = code; }
    void successDisposal() override { ++answers; }
    void failDisposal(int code) override { lastCode = code; }
    void successReduce() override { ++answers; }
    void failReduce(int code) override { lastCode = code; }
    void successSetAutoEnhance() override { ++answers; }
    void failSetAutoEnhance(int code) override { lastCode = code; }
    void successInquireList() override { ++answers; }
    void successRelease() override { ++answers; }
    void failRelease(int code) override { lastCode = code; }
    void successPutOn() override { ++answers; }
    void failPutOn(int code) override { lastCode = code; }
    void successUnlock() override { ++answers; }
    void failUnlock(int code) override { lastCode = code; }
    int answers = 0, lastCode = 0;
};

// Mira's units and the built-in server, new for each test.
class UnitChangesTest : public testing::Test {
protected:
    UnitChangesTest() {
        app.signIn(99);
        // The folders in memory are read again after the sign-in, so that no test starts with the
        // units of the one before.
        reloadFolder();
        reloadMaterialFolder();
    }

    // Once the server has answered: the refusal's code, or 0
    int answered() {
        // A success raises the counter and a refusal leaves a code other than 0; either one ends
        // the wait.
        EXPECT_TRUE(app.waitUntil([&] { return screen->answers > 0 || screen->lastCode != 0; }));
        // Both are set back, so the next call waits for a new answer and isn't satisfied by this
        // one.
        screen->answers = 0;
        return std::exchange(screen->lastCode, 0);
    }
    // No entry in the material folder means that there are none left.
    static int petals() {
        return My::materialFolderOf(kPetal) ? My::materialFolderOf(kPetal)->getCount() : 0;
    }
    // Reads the unit from the database into an object of its own, while findInFolder() gives the
    // one held in memory.
    static UnitModel* stored(int seq) { return UnitModel::createFromSeq(seq); }

    WorldBox app;
    // The keepers get this as a bare pointer. As a member of the fixture it outlives those made in
    // a test's body.
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
};

}  // namespace

// Unit 10 is an Ember Fox at its highest level; 3 petals make a Blaze Fox of it.
TEST_F(UnitChangesTest, AnAwakeningTakesAndGives) {
    constexpr int kEmber = 10, kBlaze = 2;
    RefPtr<UnitAwakeningKeeper> keeper = UnitAwakeningKeeper::create();
    keeper->setDelegate(screen.get());
    // 0 means that nothing stands in the way. With nothing chosen the code is 1001, and with a
    // unit that isn't ready it is 1002.
    EXPECT_EQ(keeper->canAwakening(), 1001);
    keeper->setAwakeId(kBlaze);
    keeper->setBaseUnit(findInFolder(1));
    EXPECT_EQ(keeper->canAwakening(), 1002);
    keeper->setBaseUnit(findInFolder(kEmber));
    EXPECT_EQ(keeper->canAwakening(), 0);
    EXPECT_EQ(keeper->countInFolder(kPetal, 0), 8);
    {
        // Requests are caught here and answered by hand, and the transaction takes the changes to
        // the database back at the end of the block.
        SentRequests requests;
        Quorvane::Transaction takenBack;
        keeper->awake();
        requests.last().answer(R"({"code": 1006, "value": {}})");
        EXPECT_EQ(std::exchange(screen->lastCode, 0), 1006);
        // A refusal costs nothing.
        EXPECT_EQ(petals(), 8);
        keeper->awake();
        requests.last().answer(R"({"code": 0, "value": {"bits": 5, "materials": [3],
            "awaked": {"character_id": 2, "level": 1, "folder_unit_no": 10, "bug": 4, "skill_level": 9},
            "reinforced_material": {"15": 3}, "accessor_exchanged": {"reinforced_material": {"15": 1}}}})");
        EXPECT_EQ(screen->answers, 1);
        // 8 less the 3 used, plus the 1 that comes back in exchange.
        EXPECT_EQ(petals(), 6);
        ASSERT_EQ(keeper->exchange.units.size(), 1u);
        EXPECT_EQ(keeper->exchange.units[0]->getCount(), 1);
        EXPECT_EQ(findInFolder(kEmber)->getId(), kBlaze);
        // The answer says 9, more than the skill has, so the level stops at 5.
        EXPECT_EQ(findInFolder(kEmber)->getSkill()->getLevel(), 5) << "as many as the skill has";
        // Unit 3 was among the materials of the answer.
        EXPECT_FALSE(findInFolder(3));
        EXPECT_TRUE(keeper->isAlreadyAwaked());
        ASSERT_EQ(My::latestCaptures().size(), 1u);
        screen->answers = 0;
    }
    // The transaction has restored the database but not the folders in memory, so these are read
    // again, and the base unit has to be looked up anew.
    reloadFolder();
    reloadMaterialFolder();
    keeper->setBaseUnit(findInFolder(kEmber));
    // Taken before the request, to see that what the player is promised is what the server then
    // gives.
    const RefPtr<UnitModel> preview = keeper->getAwaked();
    keeper->awake();
    ASSERT_EQ(answered(), 0);
    const RefPtr<UnitModel> awaked = stored(kEmber);
    EXPECT_EQ(awaked->getId(), kBlaze);
    EXPECT_EQ(awaked->getBug(), preview->getBug());
    EXPECT_EQ(awaked->getPlusCount(), preview->getPlusCount());
    // This time the built-in server answers: 8 less 3, and nothing in exchange.
    EXPECT_EQ(petals(), 5);
}

// An otter that isn't hers awakens by three petals that aren't hers, either; its new form comes to stay.
TEST_F(UnitChangesTest, ALessonOnAwakening) {
    const int own = petals();
    // Which keeper create() makes depends on the lesson running at that moment. It can be switched
    // off right after, as the keeper made stays one for the lesson.
    TutorialModel::run(TutorialModel::Function::Awake);
    RefPtr<UnitAwakeningKeeper> keeper = UnitAwakeningKeeper::create();
    TutorialModel::run(TutorialModel::Function::None);
    auto* lesson = dynamic_cast<TutorialUnitAwakeningKeeper*>(keeper.get());
    ASSERT_TRUE(lesson);
    keeper->setDelegate(screen.get());
    keeper->load();
    UnitModel* otter = lesson->getBaseUnitForTutorial();
    // The otter is lent, so it is put into the folder by hand, and cleanup() has to take it out
    // again.
    My::folder().pushBack(otter);
    lesson->prepare1st();
    keeper->setBaseUnit(otter);
    keeper->setAwakeId(otter->getAwakes()[0]->awakeId);
    const int bits = My::player()->getBit();
    // Without a single bit the awakening is still allowed, so the lesson is free. The real sum is
    // put back before the request.
    My::player()->setBit(0);
    EXPECT_EQ(keeper->canAwakening(), 0);
    My::player()->setBit(bits);
    // The server has to see the lesson as still open when the request arrives.
    app.server.change([](world::World& world) { world.players[99].force_tutorials["awake"] = false; });
    keeper->awake();
    ASSERT_EQ(answered(), 0);
    ASSERT_TRUE(lesson->getTutorialAwaked());
    EXPECT_EQ(lesson->getTutorialAwaked()->getId(), keeper->getAwakeId());
    // The new form is in the database too, so it remains when the lent units go.
    EXPECT_TRUE(stored(lesson->getTutorialAwaked()->getSeq()));
    lesson->cleanup();
    // What the lesson lent is gone again: the folder in memory is as long as the stored one, and
    // the petals are back at their first number.
    EXPECT_EQ(My::materialFolder().size(), UnitModel::getUnitsInMaterialFolder().size());
    EXPECT_EQ(petals(), own);
    EXPECT_FALSE(findInFolder(otter->getSeq()));
}

// Each step adds one more obstacle and leaves the earlier ones in place, so the codes also tell
// which reason is named when several apply.
TEST_F(UnitChangesTest, WhyMaterialsAreMissing) {
    RefPtr<UnitAwakeningKeeper> keeper = UnitAwakeningKeeper::create();
    UnitModel::Material* wanted = UnitModel::Material::create();
    wanted->characterId = 99;
    wanted->count = 1;
    EXPECT_EQ(keeper->validateMaterialCounts(nullptr, wanted), 1004);
    UnitModel* only = UnitModel::create();
    only->setId(99);
    only->setSeq(5000);
    // 2 bugs are enough as long as the material asks for none; at the end it asks for 3, and that
    // reason wins over the rest.
    only->setBug(2);
    only->setPlusLimit(99);
    My::folder().pushBack(only);
    EXPECT_EQ(keeper->validateMaterialCounts(nullptr, wanted), 0);
    EXPECT_EQ(keeper->validateMaterialCounts(only, wanted), 1004) << "the unit itself";
    only->setPlusLimit(104);
    EXPECT_EQ(keeper->validateMaterialCounts(nullptr, wanted), 1008);
    only->setFavorite(true);
    EXPECT_EQ(keeper->validateMaterialCounts(nullptr, wanted), 1005);
    // Borrows the number of a team's leader, since membership of a team goes by number and not by
    // object.
    only->setSeq(My::teams().front()->getLeader()->getSeq());
    EXPECT_EQ(keeper->validateMaterialCounts(nullptr, wanted), 1006) << "in a team, and a favourite";
    wanted->bug = 3;
    EXPECT_EQ(keeper->validateMaterialCounts(nullptr, wanted), 1007);
}

TEST_F(UnitChangesTest, SoldIsSold) {
    RefPtr<UnitDisposalKeeper> keeper = UnitDisposalKeeper::create();
    keeper->setDelegate(screen.get());
    // These objects are older than the reload that follows, so the keeper has to recognise the
    // units by number and not by pointer.
    const engine::Vector<UnitModel*> chosen{findInFolder(1), findInFolder(2)};
    reloadFolder();  // after a look at a skin it holds others
    const int bits = My::player()->getBit(), ghosts = My::player()->getGhosts();
    keeper->disposal(chosen);
    ASSERT_EQ(answered(), 0);
    // The sum and the ghosts below are for both units together.
    EXPECT_EQ(My::player()->getBit(), bits + 400);
    EXPECT_EQ(My::player()->getGhosts(), ghosts + 4);
    EXPECT_FALSE(findInFolder(1) || findInFolder(2) || stored(1) || stored(2));
    keeper->disposal({findInFolder(28)});  // he leads a team
    EXPECT_EQ(answered(), -9999);
    // A refused sale leaves the unit in memory and in the database.
    EXPECT_TRUE(findInFolder(28) && stored(28));

    // A new sign-in brings the server's view: the units are gone there too, not just on the
    // device.
    app.signIn(99);
    EXPECT_EQ(My::player()->getBit(), bits + 400);
    EXPECT_FALSE(stored(1) || stored(2));
}

TEST_F(UnitChangesTest, AllCopiesLearnWhatHasChanged) {
    constexpr int kLeader = 28;
    TeamModel* team = My::teams().front();
    ASSERT_EQ(team->getLeader()->getSeq(), kLeader);
    const RefPtr<UnitModel> shown = stored(kLeader);
    // Collected anew at each call, because the last one is read from the database and would
    // otherwise show an old state.
    const auto copies = [&] {
        return std::vector<UnitModel*>{shown, findInFolder(kLeader), team->getLeader(), stored(kLeader)};
    };

    RefPtr<ReduceLimitbreaksKeeper> values = ReduceLimitbreaksKeeper::create();
    values->setDelegate(screen.get());
    // Without a base unit nothing may come back; a refusal would turn up as a code in the next
    // answered().
    values->reduce(0, 0, 0, 0);  // nobody is chosen
    values->setBaseUnit(shown);
    const int bits = My::player()->getBit(), attack = shown->getAttackPlusCount();
    // The arguments are the values to be left, not the amounts to take away: attack goes down by
    // 2, the rest stays as it is.
    values->reduce(shown->getHpPlusCount(), attack - 2, shown->getDefensePlusCount(),
                   shown->getHealPlusCount());
    ASSERT_EQ(answered(), 0);
    EXPECT_GT(My::player()->getBit(), bits);
    for (const UnitModel* unit : copies()) EXPECT_EQ(unit->getAttackPlusCount(), attack - 2);

    RefPtr<UnitAutoEnhanceKeeper> growth = UnitAutoEnhanceKeeper::create(findInFolder(11));
    growth->setDelegate(screen.get());
    growth->setAutoEnhance(true);
    ASSERT_EQ(answered(), 0);
    EXPECT_TRUE(stored(11)->isAutoEnhanceEnabled());
    growth->setUnit(shown);  // one of another line, then
    growth->setAutoEnhance(true);
    ASSERT_EQ(answered(), 0);
    for (const UnitModel* unit : copies()) EXPECT_TRUE(unit->isAutoEnhanceEnabled());
    // A line has room for one growing unit. If 11 belongs to the line of the leader it has just
    // been switched off, otherwise it stays on.
    EXPECT_EQ(stored(11)->isAutoEnhanceEnabled(), stored(11)->getBaseUnitId() != shown->getBaseUnitId());
    growth->setAutoEnhance(false);
    ASSERT_EQ(answered(), 0);
    for (const UnitModel* unit : copies()) EXPECT_FALSE(unit->isAutoEnhanceEnabled());

    constexpr int kHook = 7, kSecond = 1;
    // The hook is given on the server's side, which has to find it when the slot is unlocked.
    app.server.change([](world::World& world) { world.players[99].items["belt_hook"] = 1; });
    const auto second = [](UnitModel* unit) { return unit->getWeaponSlots()[kSecond]->getType(); };
    // Locked in every copy beforehand, so that a free slot below can only come from the unlocking.
    for (UnitModel* unit : copies()) ASSERT_EQ(second(unit), UnitModel::WeaponSlotType::Lock);
    RefPtr<WeaponEditKeeper> places = WeaponEditKeeper::create();
    places->setDelegate(screen.get());
    places->unlock(shown, kSecond, ItemModel::createFromId(kHook, false));
    ASSERT_EQ(answered(), 0);
    for (UnitModel* unit : copies()) EXPECT_EQ(second(unit), UnitModel::WeaponSlotType::Free);
}

// The Festival Fox is released for a paper lantern.
TEST_F(UnitChangesTest, ASkinIsReleasedAndWorn) {
    constexpr int kFox = 28, kFestival = 1, kLantern = 8;
    app.server.change([](world::World& world) { world.players[99].items["paper_lantern"] = 1; });
    // The lantern was added on the server, and the player learns of it by signing in again.
    app.signIn(99);
    RefPtr<UnitSkinKeeper> keeper = UnitSkinKeeper::create();
    keeper->setDelegate(screen.get());
    const RefPtr<UnitModel> shown = stored(kFox);
    keeper->setBaseUnit(shown);
    // A base unit alone isn't enough; skin and item have to be chosen as well.
    EXPECT_FALSE(keeper->canSkinRelease());
    keeper->setSkinId(kFestival);
    keeper->setItemId(kLantern);
    EXPECT_TRUE(keeper->canSkinRelease());
    keeper->skinPutOn(kFestival);
    EXPECT_EQ(answered(), -9999) << "not released yet";
    keeper->skinRelease();
    ASSERT_EQ(answered(), 0);
    // A skin can be released once; after that it can just be worn.
    EXPECT_FALSE(keeper->canSkinRelease());
    keeper->skinPutOn(kFestival);
    ASSERT_EQ(answered(), 0);
    // The copy on show, the one in the folder and the stored one all wear the skin, and a unit in
    // a skin goes by its name.
    for (UnitModel* unit : {shown.get(), findInFolder(kFox), stored(kFox)}) {
        ASSERT_TRUE(unit->getCurrentSkin());
        EXPECT_EQ(unit->getName(), "Festival Fox");
    }
    app.signIn(99);
    EXPECT_EQ(stored(kFox)->getName(), "Festival Fox");
    // 0 takes the skin off, and the unit has its own name back.
    keeper->skinPutOn(0);
    ASSERT_EQ(answered(), 0);
    EXPECT_EQ(shown->getName(), "Blaze Fox");
    EXPECT_EQ(stored(kFox)->getName(), "Blaze Fox");
    keeper->inquireList();
    ASSERT_EQ(answered(), 0);
    // Taking the skin off doesn't lock it again.
    EXPECT_TRUE(UnitSkinModel::createFromId(kFestival, 1)->isUnlocked());
}
