#include "tests/game/World/WorldFixture.h"

namespace {

class WorldGrowthTest : public WorldFixture {};

}  // namespace

// The game switches it off, too; else a login would switch it on again.
TEST_F(WorldGrowthTest, WhoHasAllBugsNoLongerGrowsByHimself) {
    constexpr int kFox = 19, kEmberFox = 1, kAllBugs = 4;
    player = 99;
    ask("auth/login");
    for (const auto& [bugs, relative] : {std::pair(2, 2), std::pair(3, 5)}) {
        server->change([&, relative = relative, bugs = bugs](World& world) {
            for (world::Unit& unit : world.players.at(player).units) {
                if (unit.folder_unit_no != kFox && unit.folder_unit_no != relative) continue;
                unit.character_id = kEmberFox;
                unit.bug = unit.folder_unit_no == kFox ? bugs : 1;
                unit.is_auto_stack = unit.folder_unit_no == kFox;
            }
        });
        const Json answer = ask("unit/enhance", {{"folder_unit_no", kFox}, {"units", Json::List{relative}}});
        EXPECT_EQ(answer["enhanced"]["bug"].number(), bugs + 1);
        EXPECT_EQ(answer["enhanced"]["is_auto_stack"].flag(), bugs + 1 < kAllBugs);
    }
}

// A free weapon waits for the leader at the next start.
TEST_F(WorldGrowthTest, TheLessonOnWeaponsBringsItsWeaponOnceAndWorn) {
    player = 99;
    ask("auth/login");
    server->change([this](World& world) { world.players.at(player).force_tutorials.clear(); });
    const auto free = ask("accessor/list")["action_required"].list().size();
    const Json gift = ask("accessor/tutorial_equip_accessor");
    ASSERT_EQ(gift["units"].list().size(), 1u);
    ASSERT_EQ(gift["accessors"].list().size(), 1u);
    EXPECT_EQ(gift["accessors"][0]["folder_unit_no"].number(), gift["units"][0]["folder_unit_no"].number());
    EXPECT_EQ(ask("accessor/list")["action_required"].list().size(), free);
    EXPECT_TRUE(ask("accessor/tutorial_equip_accessor")["units"].list().empty());
}
