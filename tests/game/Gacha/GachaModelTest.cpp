#include "Classes/models/Gacha/GachaBadgeModel.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gacha/GachaVoiceModel.h"
#include "Classes/models/Guide/GuidancePageModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

const std::string kNow = "'2020-06-01 00:00:00', '2020-06-30 00:00:00'";

class GachaModelTest : public QuestRows {};

}  // namespace

TEST_F(GachaModelTest, TheScheduleOfTheHighestPriorityCounts) {
    run("INSERT INTO mst.gacha_schedules (gacha_schedule_id, priority, start_date, end_date) VALUES "
        "(50, 900, " +
        kNow + "), (51, 901, '2020-07-01 00:00:00', '2020-07-30 00:00:00')");
    run("INSERT INTO mst.gacha_layouts (gacha_schedule_id, gacha_id) VALUES (50, 70), (50, 71), (51, 70)");
    run("INSERT INTO mst.gacha_badges VALUES (9, 50, 'free', 99, 0), (10, 50, 'event', 98, 1)");
    GachaModel* gacha = GachaModel::create();
    gacha->setId(70);
    EXPECT_EQ(gacha->getScheduleId(), 50);
    EXPECT_EQ(gacha->getEndDate(), date("2020-06-30 00:00:00"));
    gacha->setId(72);
    EXPECT_TRUE(gacha->getEndDate().isUnlimited());

    std::vector<int> marked;
    for (const auto* badge : GachaBadgeModel::getAvailableGachaBadges()) {
        if (badge->getScheduleId() == 50) marked.push_back(badge->getGachaId());
    }
    EXPECT_THAT(marked, ElementsAre(70, 71)) << "one for each draw, none that was deleted";

    run("DELETE FROM mst.gacha_voices");
    run("INSERT INTO mst.gacha_voices VALUES (1, NULL, 1, 'all.ogg'), (2, 71, 1, 'other.ogg'), "
        "(3, 70, 2, 'somebody.ogg')");
    const auto voices = GachaVoiceModel::getAvailableGachaVoices(70, 1);
    ASSERT_EQ(voices.size(), 1u);
    EXPECT_EQ(voices[0]->getFilename(), "all.ogg");
}

TEST_F(GachaModelTest, RatesDecideWhatIsShownBeforeTheResult) {
    run("DELETE FROM mst.gacha_rarity_bump");
    EXPECT_EQ(GachaModel::getFakeRarity(5), 5);
    run("INSERT INTO mst.gacha_rarity_bump (rare, category, start_date, end_date, rate) VALUES "
        "(5, 'roulette', " +
        kNow + ", 100), (6, 'other', " + kNow +
        ", 100), "
        "(1, 'step-1', " +
        kNow + ", 0), (1, 'step-A', " + kNow + ", 70), (1, 'step-10', " + kNow + ", 99)");
    EXPECT_EQ(GachaModel::getFakeRarity(5), 4);
    EXPECT_EQ(GachaModel::getFakeRarity(6), 6);
    EXPECT_EQ(GachaModel::decideRarityBump("step"), "step-A");
    EXPECT_EQ(GachaModel::decideRarityBump("step-A"), "");
}

TEST_F(GachaModelTest, AStoreKnowsWhichOfItsPricesTeamsEarnNow) {
    run("INSERT INTO mst.unit_formation_bonuses (unit_formation_bonus_id, bonus_type, bonus_value, "
        "start_date, "
        "end_date) VALUES (900, 'item', 41, " +
        kNow + "), (901, 'unit', 42, " + kNow + ")");
    ItemStoreModel* store = ItemStoreModel::create();
    for (int item : {41, 41, 42, 43}) {
        auto* product = ItemStoreProductModel::create();
        product->setCurrency(ItemStoreProductModel::toCurrency("items"));
        product->setCurrencyId(item);
        store->getProducts().pushBack(product);
    }
    EXPECT_THAT(store->getFormationBonusItems(), ElementsAre(41));
    EXPECT_TRUE(ItemStoreModel::create()->getFormationBonusItems().empty());
}

TEST_F(GachaModelTest, AScreenHasItsHelp) {
    My::player()->setTutorialProgress(0);
    run("INSERT INTO mst.guidances (guidance_id, guidance_group_id, priority, display_place, rank, "
        "start_date, "
        "end_date, is_deleted, valid_flg) VALUES (90, 0, 1, 'EventStageListView::7', 10, " +
        kNow +
        ", 0, 3), "
        "(91, 90, 2, 'EventStageListView::7', NULL, " +
        kNow + ", 0, 3)");
    run("INSERT INTO mst.guidances_i18n VALUES (90, 'en', NULL, 0, 3), (91, 'en', 'help', 0, 3)");
    run("INSERT INTO mst.guidance_details VALUES (90, 2, 1, 0, 3), (90, 1, 2, 0, 3)");
    run("INSERT INTO mst.guidance_details_i18n (guidance_id, guidance_detail_id, language, title, "
        "is_deleted, "
        "valid_flg) VALUES (90, 1, 'en', 'last', 0, 3), (90, 2, 'en', 'first', 0, 3)");
    run("INSERT INTO mst.unit_formation_bonuses (unit_formation_bonus_id, bonus_type, bonus_value, "
        "start_date, "
        "end_date) VALUES (902, 'unit', 42, " +
        kNow + ")");
    run("INSERT INTO mst.unit_formation_bonus_stage_groups VALUES (902, 7, 1)");
    EXPECT_EQ(GuidanceModel::createFromDisplayPlace("EventStageListView::7", 9).size(), 1u);
    const auto help = GuidanceModel::createFromDisplayPlace("EventStageListView::7", 10);
    ASSERT_EQ(help.size(), 2u);
    EXPECT_EQ(help[0]->getHelpUrl(), "help");
    EXPECT_EQ(help[1]->getHelpUrl(), "") << "no page, no button";
    ASSERT_EQ(help[1]->getPageModels().size(), 2u);
    EXPECT_EQ(help[1]->getPageModels()[0]->getTitle(), "first");
    EXPECT_TRUE(help[1]->isTransitionButtonVisible());
    My::player()->setTutorialProgress(3);
    EXPECT_TRUE(GuidanceModel::createFromDisplayPlace("EventStageListView::7", 10).empty());
}
