#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Battle/AutoPlaySettingDialogLayer.h"
#include "Classes/View/Battle/AutomaticallyLoopDialogLayer.h"
#include "Classes/View/Battle/AutomaticallyLoopPreparation.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

// A stage plays itself again and again.
class LoopTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        app = std::make_unique<WorldBox>();
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app->signIn();
        app->scene();
    }
    static void TearDownTestSuite() { app.reset(); }

    static void give(const char* code, int count) {
        ItemModel* item = My::itemOf(code);
        if (!item) {
            item = ItemModel::createFromCode(code, true);
            My::items().pushBack(item);
        }
        item->setCount(count);
    }
    static std::string plan(int missing) {
        std::string text;
        for (const auto& use : AutomaticallyLoopCalculator::calcNeedsHeal(missing))
            text += use.code.substr(12) + "x" + std::to_string(use.count) + " ";
        return text;
    }

    static inline std::unique_ptr<WorldBox> app;
};

TEST_F(LoopTest, DrinksBringTheEnergyBackOrAreKept) {
    AutoPlayModel::saveUsingEnrgyDrink50(true);
    AutoPlayModel::saveUsingEnrgyDrink100(false);
    give("energy_drink50", 3);
    EXPECT_EQ(plan(0), "");
    EXPECT_EQ(plan(30), "50x1 ");
    EXPECT_EQ(plan(130), "50x3 ");
    give("energy_drink50", 1);
    give("energy_drink100", 2);
    EXPECT_EQ(plan(130), "");
    AutoPlayModel::saveUsingEnrgyDrink100(true);
    EXPECT_EQ(plan(130), "50x1 100x1 ");
    EXPECT_EQ(plan(260), "");
}

TEST_F(LoopTest, TheEnergySaysHowOften) {
    RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
    battle->setArea(AreaModel::create(1));
    battle->setStage(StageModel::create(1, 1, nullptr));
    My::player()->setEnergy(battle->getStage()->getCost() * 3 + 1);
    int begun = 0;
    AutoPlaySettingDialogLayer* dialog =
        AutoPlaySettingDialogLayer::showDialog(battle, [&begun] { ++begun; });
    ASSERT_NE(dialog, nullptr);
    app->stepSeconds(1);
    const auto shown = [&](const char* name) {
        return dynamic_cast<engine::Label*>(AppBox::find(dialog, name))->getString();
    };
    EXPECT_EQ(shown("label_loop_count"), "3");
    EXPECT_EQ(shown("after_energy_label"), "1");
    app->tap("btn_decreaseOne");
    EXPECT_EQ(shown("label_loop_count"), "2");
    app->tap("check_box_gameover");
    app->tap("btn_left");
    app->stepSeconds(1);
    EXPECT_EQ(begun, 1);
    EXPECT_TRUE(AutoPlayModel::getAutomaticallyLoop());
    EXPECT_TRUE(AutoPlayModel::getGameOverStop());
    EXPECT_EQ(AutoPlayModel::getLoopTotalCount(), 2);
    EXPECT_NE(battle->getHelper(), nullptr) << "the player's own";
    AutoPlayModel::resetAutomaticallyLoop();
}

TEST_F(LoopTest, AsManyRunsAsEnergyTheDayAndKeysAllow) {
    constexpr int kBehindKeys = 2;
    const struct {
        const char* name;
        int quest, energy, limit, played, keys;
        const char* runs;
    } cases[] = {{"energy for two and a half", 1, 25, 0, 0, 0, "2"},
                 {"three of five plays are left", 1, 99, 5, 2, 0, "3"},
                 {"none is left: the start refuses it", 1, 99, 5, 5, 0, "1"},
                 {"two keys", kBehindKeys, 99, 0, 0, 2, "2"}};
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(row.quest));
        battle->setStage(StageModel::createForce(row.quest, 1, nullptr));
        StageModel* stage = battle->getStage();
        stage->setCost(10);
        stage->setLimitCount(row.limit);
        stage->setPlayCount(row.played);
        stage->setLocked(row.quest == kBehindKeys);
        if (ItemModel* key = stage->isLocked() ? stage->getPriorUnlockCost() : nullptr)
            give(key->getCode().c_str(), row.keys);
        My::player()->setEnergy(row.energy);
        auto* dialog = AutoPlaySettingDialogLayer::showDialog(battle, nullptr);
        app->stepSeconds(1);
        EXPECT_EQ(dynamic_cast<engine::Label*>(AppBox::find(dialog, "max_label"))->getString(), row.runs);
        app->tap("btn_right");
        app->stepSeconds(1);
    }
}

// What can't be paid for is refused, and switched off for good; the rest waits for OK.
TEST_F(LoopTest, OnlyWhatIsOwnedMayBeSpent) {
    give("energy_drink50", 0);
    give("energy_drink100", 1000);
    My::player()->setPolygonPurchased(0);
    My::player()->setPolygonAddition(9 - My::player()->getPolygon());
    ASSERT_EQ(My::player()->getPolygon(), 9);
    AutoPlayModel::saveUsingEnrgyDrink50(true);
    AutoPlayModel::saveUsingEnrgyDrink100(false);
    AutoPlayModel::resetAutomaticallyLoop();
    const auto open = [](bool showHelper) {
        auto* dialog = AutomaticallyLoopDialogLayer::showOKCancelDialog(nullptr, nullptr, showHelper);
        app->stepSeconds(1);
        return dialog;
    };
    AutomaticallyLoopDialogLayer* dialog = open(true);
    ASSERT_NE(dialog, nullptr);
    EXPECT_FALSE(AutoPlayModel::loadUsingEnrgyDrink50());
    EXPECT_EQ(dynamic_cast<engine::Label*>(AppBox::find(dialog, "txt_poss_drink100"))->getString(), "999+");
    app->tap("btn_polygon");
    app->stepSeconds(1);
    app->tapText("OK");  // the refusal's
    app->stepSeconds(1);
    app->tap("btn_drink100");
    app->tap("btn_auto");
    EXPECT_FALSE(AutoPlayModel::loadUsingEnrgyDrink100());
    app->tap("btnRight2");
    app->stepSeconds(1);
    EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop() || AutoPlayModel::loadUsingEnrgyDrink100());

    dialog = open(false);
    EXPECT_FALSE(AppBox::find(dialog, "btn_helper")->isVisible());
    app->tap("btn_drink100");
    app->tap("btn_auto");
    app->tap("btnLeft2");
    app->stepSeconds(1);
    EXPECT_TRUE(AutoPlayModel::getAutomaticallyLoop() && AutoPlayModel::loadUsingEnrgyDrink100());
    AutoPlayModel::resetAutomaticallyLoop();
}
