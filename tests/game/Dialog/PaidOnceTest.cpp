// What is paid for is paid once, however many answers get lost: the device then shows what the next login
// brings.
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/Keeper/Gift/GiftKeeper.h"
#include "Classes/Keeper/Home/RewardKeeper.h"
#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "Classes/Keeper/Raid/AttackBoosterKeeper.h"
#include "Classes/Keeper/Raid/RaidBossListKeeper.h"
#include "Classes/Keeper/Raid/RaidTicketKeeper.h"
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/ReduceLimitbreaksKeeper.h"
#include "Classes/Keeper/Unit/UnitAwakeningKeeper.h"
#include "Classes/Keeper/Unit/UnitDetailKeeper.h"
#include "Classes/Keeper/Unit/UnitDisposalKeeper.h"
#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "Classes/Keeper/Unit/UnitSkinKeeper.h"
#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/Gift/GiftModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <utility>

namespace {

constexpr int kFox = 28, kEmber = 10, kBlaze = 2, kCub = 19;

template <class Keeper>
RefPtr<Keeper> raidKeeper() {
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(RaidAreaModel::getAvailableAreas().front());
    return RefPtr<Keeper>::adopt(new Keeper(battle));
}

// Requests of which nothing is wanted but that they are over.
class Probe : public Quorvane::KeeperBase {
public:
    void check(std::function<void()> done) {
        const auto end = [done](auto&&) { done(); };
        ask("bantoken/check", {{"text", "a"}}, end, end);
    }
};

class PaidOnceTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        app->server.change([](world::World& world) {
            world::Player& mira = world.players[99];
            for (const char* item : {"belt_hook", "paper_lantern"}) mira.items[item] = 99;
            mira.boosts = mira.tickets = 1;
            mira.missions["1"] = {};
            mira.missions["1"].completed_at = 1;
        });
        app->signIn(99);
        Quorvane::GameHooks::shared().askAgain = [](const std::function<void()>& again) {
            question = again;
            return true;
        };
    }
    static void TearDownTestSuite() {
        question = nullptr;
        Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
        app.reset();
    }

    static void waitForAnswers() {
        bool isOver = false;
        engine::make<Probe>()->check([&] { isOver = true; });
        ASSERT_TRUE(app->waitUntil([&] { return isOver; }));
    }
    static void login() {
        bool isOver = false;
        BackgroundCommunicator::getInstance()->login([&] { isOver = true; },
                                                     [](int code) { FAIL() << code; });
        ASSERT_TRUE(app->waitUntil([&] { return isOver; }, 30));
    }
    // By name, all that the player can count.
    using Shown = std::map<std::string, std::string>;
    static Shown whatTheDeviceShows() {
        Shown shown;
        const PlayerModel* player = My::player();
        const std::pair<const char*, long long> figures[] = {{"polygons", player->getPolygon()},
                                                             {"bits", player->getBit()},
                                                             {"links", player->getLink()},
                                                             {"ghosts", player->getGhosts()},
                                                             {"energy", player->getEnergy()},
                                                             {"folder", player->getFolderSize()},
                                                             {"friends", player->getFriendSlotSize()},
                                                             {"boosters", player->getRaidAttackBoosters()},
                                                             {"tickets", player->getRaidQuestTickets()}};
        for (const auto& [name, figure] : figures) shown[name] = std::to_string(figure);
        for (const ItemModel* item : My::items()) {
            if (item->getCount() > 0) shown[item->getCode()] = std::to_string(item->getCount());
        }
        for (const std::string table : {"folders", "material_counter", "unit_accessors",
                                        "unit_accessor_unlocks", "unit_skin_releases", "unit_potentials"}) {
            for (const auto& row :
                 Quorvane::SQLiteManager::getInstance()->getValuesForKeys("SELECT * FROM usr." + table)) {
                std::string text;
                for (const std::string& value : row) text += value + " ";
                shown[table + " " + text] = "there";
            }
        }
        return shown;
    }

    static std::string difference(const Shown& before, const Shown& after) {
        std::string text;
        for (const auto& [name, value] : before) {
            if (const auto now = after.find(name); now == after.end() || now->second != value)
                text += name + " was " + value + ", ";
        }
        for (const auto& [name, value] : after) {
            if (const auto then = before.find(name); then == before.end() || then->second != value)
                text += name + " is " + value + ", ";
        }
        return text;
    }

    static inline std::unique_ptr<WorldBox> app;
    static inline std::function<void()> question;
};

}  // namespace

TEST_F(PaidOnceTest, WhateverIsPaidForIsThereAfterAnAnswerWasLost) {
    RefPtr<ItemStoreKeeper> stores = ItemStoreKeeper::create();
    stores->inquire();
    RefPtr<GiftKeeper> gifts = GiftKeeper::create();
    gifts->getGifts();
    const auto bosses = raidKeeper<RaidBossListKeeper>();
    bosses->bossList();
    waitForAnswers();
    const struct {
        const char* path;
        std::function<void()> pay;
    } payments[] = {
        {"shop/heal_energy", [] { ShopKeeper::create()->charge(); }},
        {"shop/expand_folder_size", [] { ShopKeeper::create()->expandFolder(10); }},
        {"shop/expand_friend_size", [] { ShopKeeper::create()->expandFriendSlot(); }},
        {"shop/continue", [] { ShopKeeper::create()->doContinue(1, 1, 1, {}); }},
        {"item/use_multiple",
         [] {
             const auto drinks = My::itemsOf(ItemAbilityType::HealEnergy);
             ShopKeeper::create()->chargeByItemMultiple(drinks.front()->getCode(), 2);
         }},
        {"shop/recharge_boosts", [] { AttackBoosterKeeper::create()->sendRechargeBooster(); }},
        {"shop/recharge_tickets", [] { RaidTicketKeeper::create()->sendRechargeTicket(); }},
        {"raid/boost",
         [&] {
             AttackBoosterKeeper::create()->sendUseBooster(
                 bosses->getActiveBossList().front()->getRaidDiscoveryId());
         }},
        {"stores/trade",
         [&] { stores->trade(My::stores().front()->getProducts().front()->addExchangeQuantity(1)); }},
        {"gacha/rare/draw",
         [] {
             GachaModel* gacha = My::gachaOf(2);
             RareGachaKeeper::create(gacha)->draw(gacha->getElements().front());
         }},
        {"giftbox/receive_gift", [&] { gifts->receive(My::gifts().front()); }},
        {"mission/receive_achievement",
         [] {
             for (MissionModel* mission : My::missions().of(MissionType::Normal)) {
                 if (mission->getMissionId() == 1) return MissionKeeper::create()->receive(mission);
             }
         }},
        {"scratch/draw", [] { RewardKeeper::create()->recieveScratchReward(1, 100); }},
        {"traversal/challenge",
         [] {
             RefPtr<TraversalKeeper> boards = TraversalKeeper::create(TraversalModel::createFromId(1));
             boards->selectDifficulty(1);
             boards->challenge(boards->getAreaOf(TraversalAreaModel::TraversalLineType::Three));
         }},
        {"unit/sell",
         [] {
             UnitDisposalKeeper::create()->disposal({findInFolder(1), findInFolder(2)});
         }},
        {"unit/enhance",
         [] {
             RefPtr<UnitEnhanceKeeper> growth = UnitEnhanceKeeper::create();
             growth->load();
             growth->setBaseUnit(findInFolder(kCub));
             growth->selectExperience(true);
             growth->enhance();
         }},
        {"unit/awake",
         [] {
             RefPtr<UnitAwakeningKeeper> awakening = UnitAwakeningKeeper::create();
             awakening->load();
             awakening->setBaseUnit(findInFolder(kEmber));
             awakening->setAwakeId(kBlaze);
             awakening->awake();
         }},
        {"unit/convert",
         [] {
             RefPtr<ReduceLimitbreaksKeeper> values = ReduceLimitbreaksKeeper::create();
             values->setBaseUnit(findInFolder(kFox));
             values->reduce(1, 2, 3, 4);
         }},
        {"unit/set_potential_points",
         [] { UnitDetailKeeper::create(findInFolder(kCub))->setPotentialPoint(20); }},
        {"unit/skin_release",
         [] {
             RefPtr<UnitSkinKeeper> skins = UnitSkinKeeper::create();
             skins->setBaseUnit(findInFolder(kFox));
             skins->setSkinId(1);
             skins->setItemId(8);
             skins->skinRelease();
         }},
        {"accessor/unlock",
         [] {
             WeaponEditKeeper::create()->unlock(findInFolder(kFox), 1, ItemModel::createFromId(7, false));
         }},
        {"accessor/use_item",
         [] {
             RefPtr<WeaponEditKeeper> weapons = WeaponEditKeeper::create();
             weapons->setBaseUnit(findInFolder(9));
             weapons->itemId = 12;
             weapons->editByItem();
         }},
    };
    for (const auto& payment : payments) {
        SCOPED_TRACE(payment.path);
        const Shown before = whatTheDeviceShows();
        app->server.disturb(GameServer::Fault::noAnswer, 9);
        payment.pay();
        ASSERT_TRUE(app->waitUntil([] { return question != nullptr; }));
        EXPECT_EQ(difference(before, whatTheDeviceShows()), "") << "while the player is asked";
        std::exchange(question, nullptr)();
        waitForAnswers();
        EXPECT_EQ(question, nullptr);
        const Shown after = whatTheDeviceShows();
        EXPECT_NE(difference(before, after), "");
        EXPECT_EQ(app->server.countOf(payment.path), 1);
        login();
        EXPECT_EQ(difference(after, whatTheDeviceShows()), "") << "after the next login";
    }
}
