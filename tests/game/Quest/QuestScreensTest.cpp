#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Quest/Top/QuestView.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

namespace {

class QuestScreensTest : public testing::Test {
protected:
    QuestScreensTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        auto* keeper = new QuestKeeper;
        keeper->autorelease();
        QuestKeeper::clearCache();
        engine::Director::getInstance()->runWithScene(MainScene::scene(QuestView::create(keeper)));
    }
    static std::string shown() {
        auto* view = dynamic_cast<Quorvane::ViewBase*>(MainScene::currentScene()->getCurrentLayer());
        return view ? view->getViewId() : "";
    }

    WorldBox app;
};

}  // namespace

TEST_F(QuestScreensTest, ATapWaitsForTheListAndLeadsToTheQuests) {
    app.step(40);
    app.tap("btn_story");
    ASSERT_TRUE(app.waitUntil([] { return shown() == "StoryAreaCategoryView"; }));
    ASSERT_FALSE(My::quests().empty());
    app.step(60);
    app.tapText("Greenwood");
    EXPECT_TRUE(app.waitUntil([] { return shown() == "StageListView"; }));
}
