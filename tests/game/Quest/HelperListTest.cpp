#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Helper/HelperListView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Quest/QuestRows.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr const char* kFilter = "FILTER_INFO_HelperListView";

// The player's own helper is blue. A unit is on loan, and two others lend a red and a green one.
class HelperListTest : public QuestRows {
protected:
    template <class View>
    struct Open : View {
        using View::rows;
        using View::tableView;
    };

    struct Elsewhere : Quorvane::ViewBase {
        std::string getViewId() const override { return "Elsewhere"; }
    };

    HelperListTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    void SetUp() override {
        QuestRows::SetUp();
        quest(1001, "normal");
        stage(1001, 1, "new");
        AreaModel* area = AreaModel::create(1001);
        area->setHelperType(AreaModel::HelperType::OwnAndCandidates);
        battle->setArea(area);
        battle->setStage(StageModel::create(1001, 1, area));
        UnitModel* own = UnitModel::createFromId(3);
        own->setSeq(1);
        ASSERT_TRUE(own->save());
        My::player()->getHelperUnitSeqs() = {{UnitColor::Colorless, 1}};
    }
    void TearDown() override {
        TutorialModel::run(TutorialModel::Function::None);
        engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app->step(2);
        run("DELETE FROM usr.folders");
        FilterInfo().save(kFilter);
        QuestRows::TearDown();
    }
    static void letThrough(std::initializer_list<UnitColor> colors) {
        FilterInfo filter;
        for (auto& color : filter.colors) color.second = false;
        for (UnitColor color : colors) filter.colors[color] = true;
        filter.save(kFilter);
    }
    template <class View>
    Open<View>* show() {
        auto* list = engine::make<Open<View>>(RefPtr<HelperListKeeper>::adopt(new HelperListKeeper(battle)));
        engine::Director::getInstance()->replaceScene(MainScene::scene(list));
        app->step(2);
        server.last().answer(R"({"value": {
            "rentals": [{"unit_rental_id": 7, "character_id": 9, "level": 1, "daily_rentable_count": 3}],
            "helpmates": [{"player_id": 20, "helper_units": {"free": {"character_id": 1, "character_level": 1}}},
                          {"player_id": 21, "helper_units": {"free": {"character_id": 5, "character_level": 1}}}],
            "friends": []}})");
        app->stepSeconds(1.5f);
        return list;
    }
    // Headings tell how many follow, helpers who they are.
    static std::vector<int> told(const Vector<FriendModel*>& rows) {
        std::vector<int> numbers;
        for (FriendModel* row : rows) {
            auto* heading = dynamic_cast<HelperListView::Separator*>(row);
            numbers.push_back(heading ? heading->count : row->getPlayer()->getId());
        }
        return numbers;
    }

    SentRequests server;
    RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
};

}  // namespace

TEST_F(HelperListTest, HeadingsStayWhereTheFilterLeavesNobody) {
    EXPECT_THAT(told(show<HelperListView>()->rows), ElementsAre(1, -100, 1, 10, 2, 20, 21));
    letThrough({UnitColor::Red});
    EXPECT_THAT(told(show<HelperListView>()->rows), ElementsAre(0, 0, 1, 20));
}

TEST_F(HelperListTest, AListThatGrowsStaysAtItsTop) {
    UnitModel* red = UnitModel::createFromId(1);
    red->setSeq(2);
    ASSERT_TRUE(red->save());
    My::player()->getHelperUnitSeqs()[UnitColor::Red] = 2;
    auto* list = show<HelperListView>();
    list->tableView->setViewSize(Size(640, 100));
    list->tableView->setGLContentOffset(Vec2());
    for (const char* tab : {"btn_red", "btn_all"}) {
        app->tap(tab);
        app->stepSeconds(1.5f);
        EXPECT_EQ(list->tableView->getGLContentOffset().y, 0) << tab;
    }
}

// At each moment around the end of the button's rest
TEST_F(HelperListTest, WhoLeavesWhileTheRefreshButtonRestsFindsItAwake) {
    for (int frames = 160; frames < 178; frames += 3) {
        show<HelperListView>();
        app->tap("btn_update");
        app->step(2);
        server.last().answer(R"({"value": {"rentals": [], "helpmates": [], "friends": []}})");
        app->step(frames);
        EXPECT_FALSE(OnScreen::nodesNamed("btn_update_gray").empty());
        EXPECT_TRUE(DefaultTransition::pushTo(engine::make<Elsewhere>(), true));
        app->stepSeconds(1);
        DefaultTransition::popToPrevious(false);
        app->stepSeconds(1);
        EXPECT_EQ(OnScreen::topScreen(), "HelperListView");
        EXPECT_TRUE(OnScreen::nodesNamed("btn_update_gray").empty());
    }
}

// The lesson goes on, whatever the player has filtered.
TEST_F(HelperListTest, ALessonPointsAtTheOwnHelper) {
    letThrough({UnitColor::Blue});
    TutorialModel::run(TutorialModel::Function::Accessor);
    auto* list = show<TutorialHelperListView>();
    EXPECT_THAT(told(list->rows), ElementsAre(0, 1, 10, 0));
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    app->tap("helperThumb");
    app->stepSeconds(1.5f);
    EXPECT_EQ(OnScreen::topScreen(), "TeamPickerView");
}
