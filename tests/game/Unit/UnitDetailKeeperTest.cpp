#include "Classes/Keeper/Unit/UnitDetailKeeper.h"
#include "Classes/models/Player/My.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

struct Screen : Ref, UnitDetailKeeper::Delegate {
    void successSetFavorite() override { ++answers; }
    void failSetFavorite(int code) override { lastCode = code; }
    void successInquirePotentials() override { ++answers; }
    void failInquirePotentials(int code) override { lastCode = code; }
    void successSetPotentialPoint() override { ++answers; }
    int answers = 0, lastCode = 0;
};

}  // namespace

TEST(UnitDetailKeeperTest, NothingChangesBeforeTheServerHasAnswered) {
    WorldBox app;
    app.signIn();
    const RefPtr<UnitModel> unit = My::folder().front();
    const int seq = unit->getSeq(), line = unit->getBaseUnitId();
    const auto screen = RefPtr<Screen>::adopt(new Screen);
    const RefPtr<UnitDetailKeeper> keeper = UnitDetailKeeper::create(unit);
    keeper->setDelegate(screen.get());

    // The built-in server knows both.
    const bool wasFavorite = unit->isFavorite();
    keeper->setFavorite(!wasFavorite);
    EXPECT_EQ(unit->isFavorite(), wasFavorite);
    ASSERT_TRUE(app.waitUntil([&] { return screen->answers == 1; }));
    EXPECT_EQ(UnitModel::createFromSeq(seq)->isFavorite(), !wasFavorite);

    SentRequests requests;
    UnitModel::insertPotentialPoints({{line, 3}, {line + 1, 9}});
    keeper->inquirePotentials(-1);
    EXPECT_EQ(requests.last().path, "unit/potential_list");
    EXPECT_EQ(requests.last().parameters.count("base_character_id"), 0u);
    requests.last().answer(R"({"code": 2001, "value": {}})");
    EXPECT_EQ(screen->lastCode, 2001);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(line), 3);

    keeper->inquirePotentials(-1);  // a refusal doesn't count as asked
    requests.last().answer(R"({"code": 0, "value": {"unit_potentials": [
        {"base_character_id": )" + std::to_string(line) + R"(, "potential_points": 7}]}})");
    EXPECT_EQ(screen->answers, 2);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(line), 7);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(line + 1), 0);
    const std::size_t sent = requests.count();
    keeper->inquirePotentials(line);
    EXPECT_EQ(screen->answers, 3);
    EXPECT_EQ(requests.count(), sent);

    keeper->setPotentialPoint(5);
    EXPECT_EQ(requests.last().parameters.at("potential_points").asInt(), 5);
    requests.last().answer(R"({"code": 0, "value": {
        "unit": {"level": 4, "limit_plus": 3, "bug": 2, "potential_points": 5, "skill_level": 2},
        "unit_potentials": [{"base_character_id": )" + std::to_string(line) + R"(, "potential_points": 2}]}})");
    EXPECT_EQ(screen->answers, 4);
    const UnitModel* stored = UnitModel::createFromSeq(seq);
    EXPECT_EQ(stored->getPlusLimit(), 102);
    EXPECT_EQ(stored->getPotentialPoint(), 5);
    EXPECT_EQ(UnitModel::getAvailablePotentialPoint(line), 2);
}
