#include "tests/game/World/WorldFixture.h"

#include <utility>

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

// The second time there is nothing left to do it with.
TEST_F(WorldGrowthTest, WhatIsSpentOrTakenIsGone) {
    player = 99;
    ask("auth/login");
    server->change([this](World& world) {
        Player& mira = world.players.at(player);
        mira.items = {{"paper_lantern", 50}, {"stamina_potion", 2}};
        mira.raid_chips = 1000;
        mira.polygons = {};
        mira.polygons.polygon = 30;
        mira.polygons.polygon_handout = 1;
    });
    const struct {
        const char* path;
        Json asked;
    } kPayments[] = {
        {"gacha/rare/draw", {{"gacha_id", 4}, {"gacha_pattern", "paid"}}},
        {"shop/expand_friend_size", Json::Map()},
        {"item/use_multiple", {{"item_code", "stamina_potion"}, {"item_count", 2}}},
        {"stores/trade", {{"product_id", 10}, {"trade_count", 3}}},  // of five
        {"stores/trade", {{"product_id", 3}, {"trade_count", 25}}},  // 75 seeds, beside her 50
        {"unit/enhance", {{"folder_unit_no", 19}, {"reinforced_material", Json{{"11", 125}}}}},
        {"giftbox/receive_gift", {{"gift_no", "1"}}},
        {"scratch/draw", {{"scratch_id", 1}}},
    };
    for (const auto& payment : kPayments) {
        ask(payment.path, payment.asked);
        EXPECT_NE(refusal(payment.path, payment.asked), 0) << payment.path;
    }
}

TEST_F(WorldGrowthTest, APlaceForAWeaponCostsItsItem) {
    constexpr int kOtter = 2, kBeltHook = 7;
    player = 99;
    ask("auth/login");
    const Json place{{"folder_unit_no", kOtter}, {"slot_no", 1}, {"item_id", kBeltHook}};
    const auto hold = [this](int hooks) {
        server->change([&](World& world) { world.players.at(player).items["belt_hook"] = hooks; });
    };
    hold(0);
    EXPECT_NE(refusal("accessor/unlock", place), 0);
    hold(1);
    ask("accessor/unlock", place);
    EXPECT_EQ(me().items["belt_hook"], 0);
}

TEST_F(WorldGrowthTest, EachPlusThatGoesBringsItsBitsOnce) {
    constexpr int kFull = 28;  // 25 hit points and 74 others
    player = 99;
    ask("auth/login");
    const std::int64_t before = me().bits;
    for (int time = 0; time < 2; ++time) {
        ask("unit/convert", {{"folder_unit_no", kFull}, {"hp_plus", 20}});
        EXPECT_EQ(me().bits, before + 79000);
    }
}

TEST_F(WorldGrowthTest, GiftsWithoutRoomWaitUntilTheirTimeIsOverAndNoneComesTwice) {
    player = 99;
    ask("auth/login");
    const auto take = [this](int room) {
        server->change([&](World& world) { world.players.at(player).folder_size = room; });
        const Json kinds{{"receive_gift_types", Json{{"unit", 1}}}};
        return ask("giftbox/receive_gifts_collectively", kinds)["success_gift_no"].list().size();
    };
    EXPECT_EQ(take(10), 0u);
    const std::time_t before = std::exchange(now, now + 3 * 86400);
    EXPECT_EQ(take(1000), 0u) << "too late";
    now = before;
    EXPECT_EQ(take(1000), 1u);
    EXPECT_EQ(take(1000), 0u);
}

TEST_F(WorldGrowthTest, AnAwakeningTakesTheWeakestCopies) {
    constexpr int kBefore = 7, kAfter = 14, kCopy = 42;
    player = 99;
    ask("auth/login");
    server->change([this](World& world) {
        Player& mira = world.players.at(player);
        for (world::Unit& unit : mira.units) {
            if (unit.folder_unit_no > 4) continue;
            unit.character_id = unit.folder_unit_no == 1 ? kBefore : kCopy;
            unit.level = unit.folder_unit_no < 3 ? 20 : 1;
        }
        mira.reinforced_material = {{15, 6}, {17, 1}};
        mira.bits = 3000;
    });
    const std::size_t before = me().units.size();
    const Json answer = ask("unit/awake", {{"base", 1}, {"awake", kAfter}});
    EXPECT_EQ(answer["materials"].text(), "[3,4]");
    EXPECT_EQ(answer["bits"].number(), 0);
    EXPECT_EQ(me().units.size(), before - 2);
}
