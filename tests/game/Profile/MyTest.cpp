#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/ConfigModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/EggColor.h"
#include "Classes/models/Unit/UnitModel.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class MyTest : public QuestRows {
protected:
    void TearDown() override {
        My::player()->init();
        My::items().clear();
        My::quests().clear();
        My::configs().clear();
        My::latestCaptures().clear();
        QuestRows::TearDown();
    }
};

}  // namespace

TEST_F(MyTest, LatestCapturesComeBackWithoutThoseThatHaveGone) {
    for (int seq : {3, 99, 1}) {
        UnitModel* unit = UnitModel::createFromId(seq == 99 ? 2 : seq);
        unit->setSeq(seq);
        unit->save();
        My::latestCaptures().pushBack(unit);
    }
    My::saveLatestCaptures();
    EXPECT_EQ(TemporaryStoreModel::create("LATEST_CAPTURES")->getValue(),
              "{\n\t\"LATEST_CAPTURES\":\t[3, 99, 1]\n}");
    My::latestCaptures()[1]->deleteFromDB();
    My::loadLatestCaptures();
    ASSERT_EQ(My::latestCaptures().size(), 2u);
    EXPECT_EQ(My::latestCaptures()[0]->getSeq(), 3);
    EXPECT_EQ(My::latestCaptures()[1]->getSeq(), 1);
    UnitModel::deleteAllInFolder();
}

TEST_F(MyTest, ItemsOfATypeNameEachOneOnce) {
    ItemModel* owned = ItemModel::createFromCode("energy_drink50", false);
    owned->setCount(7);
    My::items().pushBack(owned);
    My::items().pushBack(ItemModel::createFromCode("garden_key", false));
    std::vector<std::string> found;
    for (ItemModel* item : My::itemsOf(ItemModel::AbilityType::HealEnergy))
        found.push_back(item->getCode() + " " + std::to_string(item->getCount()));
    EXPECT_THAT(found, ElementsAre("stamina_potion 0", "energy_drink50 7", "energy_drink100 0"));
    now("2980-01-01 00:00:00");
    EXPECT_FALSE(ItemModel::createFromCode("garden_key", false));
    ItemModel* expired = ItemModel::createFromCode("garden_key", true);
    ASSERT_TRUE(expired);
    EXPECT_EQ(expired->getName(), "Garden Key");
    EXPECT_EQ(expired->getEggColor(), EggColor::ItemSilver);
    EXPECT_EQ(expired->getGrantWeaponId(), -1);
    EXPECT_EQ(ItemModel::createFromId(12, true)->getGrantWeaponCategoryName(), "Workshop");
}

TEST_F(MyTest, QuestsWithLocksOpenByTheLowestRank) {
    EXPECT_EQ(My::lockQuestRank(), 2147483647);
    My::player()->setRank(20);
    My::player()->setCountOfFreeUnlockable(0);
    EXPECT_FALSE(My::isLockQuestRankAvailable());
    quest(1001, "lock");
    schedule(1001, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
    stage(1001, 1, "new");
    stage(1001, 2, "new");
    run("UPDATE mst.stages SET need_rank = 10 * stage_id WHERE quest_id = 1001");
    AreaModel* area = AreaModel::create(1001);
    ASSERT_TRUE(area && area->isVisible());
    My::quests().pushBack(area);
    EXPECT_EQ(My::questsOf(QuestType::Lock).size(), 1u);
    EXPECT_EQ(My::lockQuestRank(), 10);
    EXPECT_TRUE(My::isLockQuestRankAvailable());
    EXPECT_FALSE(My::isLockQuestFreeUnlockable());
    My::player()->setCountOfFreeUnlockable(1);
    EXPECT_TRUE(My::isLockQuestFreeUnlockable());
}

TEST_F(MyTest, TheCalendarSetsWhatEnhancementCosts) {
    run("DELETE FROM mst.enhance_bonuses");
    run("DELETE FROM mst.enhance_costs");
    insert("mst.enhance_bonuses", "1, '2016-01-01 00:00:00', '2037-12-31 23:59:59', 10, 4");
    EXPECT_FALSE(My::configOf(ConfigType::EnhanceBigSuccessBonus)) << "these are the everyday rates";
    insert("mst.enhance_bonuses", "2, '2020-06-01 00:00:00', '2020-06-03 13:00:00', 20, 4");
    insert("mst.enhance_costs", "1, 100, 5000, '2016-01-01 00:00:00', '2037-12-31 23:59:59', 1");
    insert("mst.enhance_costs", "2, 50, 2500, '2020-06-01 00:00:00', '2020-06-03 13:00:00', 2");
    My::configs().clear();
    ASSERT_TRUE(My::configOf(ConfigType::EnhanceBigSuccessBonus));
    EXPECT_EQ(My::configOf(ConfigType::EnhanceBigSuccessBonus)->getValue(), 2);
    EXPECT_FALSE(My::configOf(ConfigType::EnhanceSuperSuccessBonus));
    EXPECT_EQ(My::configOf(ConfigType::EnhanceMaxCost)->getValue(), 2500);
    now("2020-06-03 13:00:01");
    EXPECT_EQ(My::configOf(ConfigType::EnhanceMaxCost)->getValue(), 5000);
}
