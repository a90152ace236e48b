/*
 * Drives UnitDetailKeeper through favourites and potential points, and checks what reaches the
 * folder, the tables, the teams and the server. A fixture signs a player in, looks up one fox in
 * the folder and hands the keeper a Screen that notes its answers. The first test lets the world's
 * server answer and waits for it; the others hold a SentRequests and answer by hand, so they
 * decide when and in what order answers come. Expectations read the unit anew from storage, so a
 * change made only in memory would not pass.
 */
#include "Classes/Keeper/Unit/UnitDetailKeeper.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

// One counter serves the three kinds of success, so tests compare it with a running total. Neither
// it nor lastCode is ever set back: a wait for a non-zero code works only for the first failure in
// a test.
struct Screen : Ref, UnitDetailKeeper::Delegate {
    void successSetFavorite() override { ++answers; }
    void failSetFavorite(int code) override { lastCode = code; }
    void successInquirePotentials() override { ++answers; }
    void failInquirePotentials(int code) override { lastCode = code; }
    void successSetPotentialPoint() override { ++answers; }
    void failSetPotentialPoint(int code) override { lastCode = code; }
    int answers = 0, lastCode = 0;
};

// Mira's second fox has opened none of its potentials, and leads no team.
class UnitDetailKeeperTest : public testing::Test {
protected:
    // kFox is the number of one unit in the folder, while kFoxes and kOtters are base character
    // ids. Potential points belong to the latter, so units of one line share them.
    static constexpr int kFox = 19, kFoxes = 1, kOtters = 3;

    // Signing in comes first, because the folder searched below is the signed-in player's. The fox
    // kept here is the folder's own object, not a copy.
    UnitDetailKeeperTest() {
        app.signIn(99);
        for (UnitModel* unit : My::folder()) {
            if (unit->getSeq() == kFox) fox = unit;
        }
        keeper = UnitDetailKeeper::create(fox);
        keeper->setDelegate(screen.get());
    }
    // Builds a new unit from the tables on each call, so it shows what was saved and shares no
    // state with the folder's object.
    static UnitModel* stored(int seq = kFox) { return UnitModel::createFromSeq(seq); }

    WorldBox app;
    RefPtr<UnitModel> fox;
    RefPtr<UnitDetailKeeper> keeper;
    RefPtr<Screen> screen = RefPtr<Screen>::adopt(new Screen);
};

}  // namespace

// Screens show copies, and teams have their own.
TEST_F(UnitDetailKeeperTest, WhatIsSpentCountsWhereverTheUnitIs) {
    TeamModel* team = My::teams().front();
    team->setLeader(stored());
    const RefPtr<UnitModel> shown = stored();
    const long long hp = shown->getHpTotal();
    keeper->setUnit(shown);
    // With -1 the whole list is asked for, not the points of one line.
    keeper->inquirePotentials(-1);
    ASSERT_TRUE(app.waitUntil([&] { return screen->answers == 1; }));
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 100);

    keeper->setPotentialPoint(20);  // "300 more HP"
    ASSERT_TRUE(app.waitUntil([&] { return screen->answers == 2; }));
    // Four separate objects stand for the same unit: the copy on show, the folder's own, the
    // leader's copy and one read just now. The 20 points must reach them all.
    for (UnitModel* unit : {shown.get(), fox.get(), team->getLeader(), stored()}) {
        EXPECT_EQ(unit->getHpTotal(), hp + 300);
    }
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 80);

    // 81 is one more than the 80 that are left, so the spending is refused and the 20 already
    // stored stay.
    keeper->setPotentialPoint(81);
    ASSERT_TRUE(app.waitUntil([&] { return screen->lastCode != 0; }));
    EXPECT_EQ(stored()->getPotentialPoint(), 20);

    const int marked = 29;  // the server remembers both
    keeper->setUnit(stored(marked));
    keeper->setFavorite(true);
    ASSERT_TRUE(app.waitUntil([&] { return screen->answers == 3; }));
    app.server.change([](world::World& world) {
        const world::Player& mira = world.players[99];
        EXPECT_EQ(mira.unit_potentials.at(kFoxes), 80);
        for (const world::Unit& unit : mira.units) {
            if (unit.folder_unit_no == marked) EXPECT_TRUE(unit.favorite_flg);
        }
    });
}

TEST_F(UnitDetailKeeperTest, EachFavouriteIsAnsweredForItself) {
    // From here on nothing is answered until the test does it, so several requests can be open at
    // once.
    SentRequests requests;
    const RefPtr<UnitModel> other = stored(30);
    keeper->setFavorite(true);
    keeper->setFavorite(false);
    keeper->setUnit(other);  // the player pages on
    keeper->setFavorite(true);
    // Asking changes nothing yet: the mark is set when the answer comes, so a refusal has nothing
    // to undo.
    EXPECT_FALSE(fox->isFavorite());
    // The answer carries no value of its own. What is stored is what this request asked for, true,
    // though false has been asked for since and the keeper now shows unit 30.
    requests.at(0).answer(R"({"code": 0, "value": {}})");
    EXPECT_TRUE(stored()->isFavorite());
    requests.at(1).answer(R"({"code": 2001, "value": {}})");
    EXPECT_EQ(screen->lastCode, 2001);
    EXPECT_TRUE(stored()->isFavorite());
    EXPECT_FALSE(stored(30)->isFavorite());

    // The screen has gone, and everybody with it.
    screen = nullptr;
    // The third request is still open at this point. Its answer must manage without keeper and
    // delegate, and still store the mark for unit 30.
    keeper = nullptr;
    requests.at(2).answer(R"({"code": 0, "value": {}})");
    EXPECT_TRUE(stored(30)->isFavorite());
}

TEST_F(UnitDetailKeeperTest, TheListIsAskedForUntilItHasCome) {
    SentRequests requests;
    UnitModel::insertPotentialPoints({{kFoxes, 3}, {kOtters, 9}});
    keeper->inquirePotentials(-1);
    EXPECT_EQ(requests.last().path, "unit/potential_list");
    // For the whole list the parameter is left out, rather than sent as -1.
    EXPECT_EQ(requests.last().parameters.count("base_character_id"), 0u);
    requests.last().answer(R"({"code": 2001, "value": {}})");
    EXPECT_EQ(screen->lastCode, 2001);
    // A refusal leaves the old points in place, and does not count as having the list: the next
    // inquiry sends a request again.
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 3);

    // A full disk
    auto* storage = Quorvane::SQLiteManager::getInstance();
    // Taking the present size as the limit keeps the user database from growing, so the 19,999
    // lines below cannot all be written.
    const std::string pages = storage->getValuesForKeys("PRAGMA usr.page_count").at(0).at(0);
    storage->exec("PRAGMA usr.max_page_count = " + pages);
    std::string many = R"({"base_character_id": 1, "potential_points": 7})";
    for (int line = 2; line < 20000; ++line)
        many += R"(, {"potential_points": 1, "base_character_id": )" + std::to_string(line) + "}";
    keeper->inquirePotentials(-1);
    requests.last().answer(R"({"code": 0, "value": {"unit_potentials": [)" + many + "]}}");
    EXPECT_EQ(screen->lastCode, -9999);
    // The first line of that answer says 7. Still reading 3 shows that a write that fails halfway
    // is undone as a whole.
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 3);
    storage->exec("PRAGMA usr.max_page_count = 1000000");

    keeper->inquirePotentials(-1);
    requests.last().answer(R"({"code": 0, "value": {"unit_potentials": [
        {"base_character_id": 1, "potential_points": 7}]}})");
    EXPECT_EQ(screen->answers, 1);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 7);
    // The whole list replaces what was stored: the otters had 9, are not named in it, and so have
    // none.
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kOtters), 0);
    // The whole list has come, so this is answered at once from what is stored, and the count of
    // requests stays at 3.
    keeper->inquirePotentials(kFoxes);
    EXPECT_EQ(screen->answers, 2);
    EXPECT_EQ(requests.count(), 3u);

    // An answer about one line tells nothing of the others.
    keeper = UnitDetailKeeper::create(fox);
    // A new keeper does not know of the list fetched before and asks again, this time for one
    // line. Its answer is merged: the otters get 4 and the foxes keep their 7.
    keeper->inquirePotentials(kOtters);
    requests.last().answer(R"({"code": 0, "value": {"unit_potentials": [
        {"base_character_id": 3, "potential_points": 4}]}})");
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 7);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kOtters), 4);
}

TEST_F(UnitDetailKeeperTest, PointsSpentChangeAllThatTheAnswerNames) {
    SentRequests requests;
    UnitModel::insertPotentialPoints({{kFoxes, 7}, {kOtters, 9}});
    keeper->setPotentialPoint(5);
    EXPECT_EQ(requests.last().parameters.at("potential_points").asInt(), 5);
    requests.last().answer(R"({"code": 0, "value": {
        "unit": {"level": 4, "limit_plus": 3, "bug": 2, "potential_points": 5, "skill_level": 2},
        "unit_potentials": [{"base_character_id": 1, "potential_points": 2}]}})");
    EXPECT_EQ(stored()->getLevel(), 4);
    // The plus limit is 99 and the limit_plus of the answer: 99 + 3 = 102.
    EXPECT_EQ(stored()->getPlusLimit(), 102);
    EXPECT_EQ(stored()->getPotentialPoint(), 5);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kFoxes), 2);
    // The answer to a spending names only the foxes, so the otters' 9 must outlast it, unlike with
    // a whole list.
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(kOtters), 9);
}
