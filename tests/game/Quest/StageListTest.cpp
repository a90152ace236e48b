#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/View/Quest/Stage/MissionCount.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using Feature = UnlockContentsModel::Function;
using State = UnlockContentsModel::State;

namespace {

class StageListTest : public QuestRows {
protected:
    template <class View>
    struct Open : View {
        using View::rows;
        using View::scoreAttackHeader;
        using View::stageTable;
    };

    StageListTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    void SetUp() override {
        QuestRows::SetUp();
        run("DELETE FROM mst.stage_pays WHERE quest_id >= 1000");
        run("DELETE FROM mst.stage_schedules WHERE quest_id >= 1000");
        quest(1001, "event");
        schedule(1001, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
        My::player()->setRank(10);
    }
    void TearDown() override {
        app->scene()->removeAllChildren();
        My::items().clear();
        QuestRows::TearDown();
    }
    // With a difficulty that everybody has.
    static void stage(int id, const std::string& progress, const std::string& more = "") {
        QuestRows::stage(1001, id, progress);
        run("UPDATE mst.stages SET stage_difficulty_id = 9" + more +
            " WHERE quest_id = 1001 AND stage_id = " + std::to_string(id));
    }
    static StageListKeeper* keeper() {
        auto* battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(1001));
        return StageListKeeper::create(battle);
    }
    static Open<EventStageListView>* show() {
        auto* list = engine::make<Open<EventStageListView>>(keeper());
        app->scene()->addChild(list);
        app->stepSeconds(1);
        return list;
    }
    static std::vector<int> idsOf(const Open<EventStageListView>* list) {
        std::vector<int> ids;
        for (const StageModel* stage : list->rows) ids.push_back(stage->getStageId());
        return ids;
    }
    // The text of the dialog that a tap on the first stage brings.
    static std::string refusal() {
        auto* list = show();
        dynamic_cast<engine::TableViewDelegate*>(list)->tableCellTouched(list->stageTable,
                                                                         list->stageTable->cellAtIndex(0));
        const std::string text = OnScreen::dialogText();
        app->pressBack();
        app->stepSeconds(1);
        app->scene()->removeAllChildren();
        return text;
    }
};

}  // namespace

TEST_F(StageListTest, TheStageToBePlayedStandsInTheMiddle) {
    stage(1, "clear");
    stage(2, "unclear");
    stage(3, "new");
    stage(4, "");
    stage(5, "", ", completable_time = 'once'");
    stage(6, "new");
    insert("mst.stage_schedules (quest_id, stage_id, view_type, close_start_date, close_end_date)",
           "1001, 6, 2, '2020-06-01 00:00:00', '2020-06-10 00:00:00'");
    insert("mst.event_quests (quest_id, stage_sort)", "1001, 'desc'");
    auto* list = show();
    EXPECT_THAT(idsOf(list), ElementsAre(4, 3, 2, 1, 6)) << "closed ones come last";
    EXPECT_EQ(list->stageTable->getGLContentOffset().y, 2 * 150);
    run("UPDATE mst.event_quests SET stage_sort = 'asc' WHERE quest_id = 1001");
    list = show();
    EXPECT_THAT(idsOf(list), ElementsAre(1, 2, 3, 4, 6));
    EXPECT_EQ(list->stageTable->getGLContentOffset().y, 1 * 150);
    run("UPDATE usr.player_quests SET completed = 'clear' WHERE quest_id = 1001");
    EXPECT_EQ(show()->stageTable->getGLContentOffset().y, 4 * 150) << "the last one, when all are cleared";
}

// Beside other stages they have a list of their own. Above them stands which units raise the score.
TEST_F(StageListTest, ScoredStagesHaveTheirOwnList) {
    stage(1, "new");
    stage(2, "new", ", stage_type = 'score_attack'");
    for (const char* bonus : {"1001, 1001, 2, 'color', 'red', 0.3", "1002, 1001, 2, 'base_id', '1', 0.25",
                              "1003, 1001, 2, 'cost', '20', 0.1"}) {
        insert(
            "mst.score_attack_unit_bonus_conditions (score_attack_unit_bonus_condition_id, quest_id, "
            "stage_id, bonus_type, condition, param, start_date, end_date)",
            std::string(bonus) + ", '2020-06-01 00:00:00', '2020-06-30 00:00:00'");
    }
    for (const char* run : {"1, 9100", "2, 6500"}) {
        insert("usr.score_attack_quests (quest_id, stage_id, score_attack_quest_no, total_score)",
               std::string("1001, 2, ") + run);
    }
    const auto lines = 2 + UnitModel::getUnitNamesFromBaseId(1).size();
    auto* list = show();
    EXPECT_THAT(idsOf(list), ElementsAre(1));
    auto touch = [list](const char* button) {
        list->OnTouchEnded(nullptr, list->scoreAttackHeader->GetUIComponent(button));
    };
    touch("toScoreAttack");
    EXPECT_THAT(idsOf(list), ElementsAre(0, 2));
    app->stepSeconds(1);
    auto* score = dynamic_cast<engine::Label*>(AppBox::find(list->stageTable, "bestScore"));
    ASSERT_TRUE(score);
    EXPECT_EQ(score->getString(), "9,100") << "of the best run";
    const Size first =
        dynamic_cast<engine::TableViewDataSource*>(list)->tableCellSizeForIndex(list->stageTable, 0);
    EXPECT_FLOAT_EQ(first.height, 86.3f + 33.7f * static_cast<float>(lines));
    list->onCenterCellChanged(0);  // the bonuses have nobody to show
    touch("toEventQuest");
    EXPECT_THAT(idsOf(list), ElementsAre(1));
}

TEST_F(StageListTest, SaysWhyAStageCantBePlayed) {
    stage(1, "new");
    const char* closing =
        "mst.stage_schedules (quest_id, stage_id, view_type, close_start_date, close_end_date)";
    insert(closing, "1001, 1, 2, '2020-06-01 00:00:00', '2020-06-10 10:59:59'");
    EXPECT_THAT(refusal(), HasSubstr("11:00"));
    run("DELETE FROM mst.stage_schedules WHERE quest_id = 1001");

    insert("mst.stage_pays (quest_id, stage_id, pay_target, pay_type, pay_cost, priority)",
           "1001, 1, 'player', 'polygon', 10, 2");
    insert("mst.stage_pays (quest_id, stage_id, pay_target, pay_type, pay_cost, priority)",
           "1001, 1, 'player', 'garden_key', 1, 1");
    My::player()->setPolygonPurchased(5);
    My::items().pushBack(ItemModel::createFromCode("garden_key", true));
    My::items().back()->setCount(2);
    EXPECT_THAT(refusal(), HasSubstr("10 polygons")) << "the shop is offered though a key would do";
    run("DELETE FROM mst.stage_pays WHERE quest_id = 1001");

    run("UPDATE usr.player_quests SET limit_count = 3, is_reach_limit = 1 WHERE quest_id = 1001");
    EXPECT_THAT(refusal(), HasSubstr("at 02:00."));
    run("UPDATE usr.player_quests SET limit_count = 0 WHERE quest_id = 1001");
    run("UPDATE mst.stages SET stamina = 30 WHERE quest_id = 1001");
    My::player()->setEnergyMax(20);
    EXPECT_FALSE(refusal().empty()) << "more than the player can ever have";

    // A drink that can't be had before tomorrow is no way out.
    run("UPDATE mst.stages SET stamina = 15 WHERE quest_id = 1001");
    My::player()->setEnergy(10);
    ItemModel* drink = ItemModel::createFromCode("energy_drink50", true);
    drink->setCount(1);
    drink->setStart(date("2020-06-04 00:00:00"));
    My::items().pushBack(drink);
    EXPECT_THAT(refusal(), HasSubstr("polygon"));
    drink->setStart(date("2020-06-03 00:00:00"));
    EXPECT_THAT(refusal(), Not(HasSubstr("polygon")));
    EXPECT_FALSE(LoadingLayer::isShowing());
}

// Each stage says with whom it is played.
TEST_F(StageListTest, AStageLeadsOnTowardsItsBattle) {
    using Invitation = BattleInformationModel::InvitationMode;
    struct {
        const char *target, *next;
        Invitation invitation = Invitation::Public;
    } cases[] = {{"singleonly", "HelperListView"},
                 {"multionly", "CoopConnectionModeView"},
                 {"publiconly", "TeamPickerView"},
                 {"lineonly", "TeamPickerView", Invitation::Line},
                 {"everyone", "CoopRoleSelectionView"}};
    stage(1, "new");
    for (const auto& expected : cases) {
        run(std::string("UPDATE mst.stages SET stage_target = '") + expected.target +
            "' WHERE quest_id = 1001");
        const RefPtr<StageListKeeper> stages = keeper();
        auto* list = EventStageListView::create(stages);
        engine::Director::getInstance()->replaceScene(MainScene::scene(list));
        app->stepSeconds(1.5f);
        app->tap("titleLbl_t");
        app->stepSeconds(1.5f);
        EXPECT_EQ(OnScreen::topScreen(), expected.next) << expected.target;
        EXPECT_EQ(stages->getBattleInformationModel()->getInvitationMode(), expected.invitation);
    }
    engine::Director::getInstance()->replaceScene(engine::Scene::create());
    app->step(2);
}

// The lock bursts once, and gives touches back whatever the player does.
TEST_F(StageListTest, ADifficultyOpensOnce) {
    for (int id = 1; id <= 8; ++id) stage(id, "new", ", stage_difficulty_id = 2");
    for (float seconds : {0.1f, 0.3f, 1.0f, 3.0f}) {
        UnlockContentsModel* expert = UnlockContentsModel::createFrom(Feature::Expert);
        expert->setState(State::Pending);
        expert->save();
        auto* list = engine::make<Open<EventStageListView>>(keeper());
        app->scene()->addChild(list);
        app->stepSeconds(0.2f);
        EXPECT_TRUE(TouchInterceptor::isIntercepted());
        list->stageTable->setIndex(0, true);
        app->stepSeconds(seconds);
        if (seconds > 2) {
            EXPECT_FALSE(AppBox::find(list, "lock4")->isVisible());
        }
        app->scene()->removeAllChildren();
        app->stepSeconds(1);
        EXPECT_FALSE(TouchInterceptor::isIntercepted()) << seconds << TouchInterceptor::describeOwners();
        EXPECT_EQ(UnlockContentsModel::getState(Feature::Expert), State::Unlocked) << seconds;
    }
}

// The last mission of a panel waits for the others there, and the next panel for it.
TEST_F(StageListTest, MissionsAreCountedPanelByPanel) {
    const auto before = date("2020-06-01 00:00:00");
    auto mission = [&](bool isDone, bool isReceived) {
        MissionModel* made = MissionModel::create();
        made->setBeginDate(before);
        if (isDone) made->setCompletedDate(before);
        if (isReceived) made->setReceivedDate(before);
        return made;
    };
    PanelMissionModel::Levels panels = {
        {1, {mission(true, true), mission(true, true), mission(true, true)}},
        {2, {mission(true, true), mission(true, false), mission(false, false)}}};
    MissionCount count = MissionCount::of(panels);
    EXPECT_THAT((std::vector<int>{count.achieved, count.claimable, count.total}), ElementsAre(5, 1, 6));
    panels[1].erase(2);
    panels[1].pushBack(mission(true, false));
    count = MissionCount::of(panels);
    EXPECT_THAT((std::vector<int>{count.achieved, count.claimable, count.total}), ElementsAre(3, 1, 6));
}
