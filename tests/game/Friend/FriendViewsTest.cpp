#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Friend/FriendRequestListView.h"
#include "Classes/View/Friend/FriendSearchView.h"
#include "Classes/View/Friend/HelperSelectView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Quest/QuestRows.h"
#include "tests/support/SentRequests.h"

namespace {

class FriendViewsTest : public QuestRows {
protected:
    FriendViewsTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }
    void TearDown() override {
        engine::Director::getInstance()->replaceScene(engine::Scene::create());
        app->step(2);
        run("DELETE FROM usr.folders");
        My::friendsApplying().clear();
        QuestRows::TearDown();
    }
    static void show(engine::Layer* screen) {
        engine::Director::getInstance()->replaceScene(MainScene::scene(screen));
        app->stepSeconds(1);
    }
    void answer(const std::string& value) {
        server.last().answer(R"({"code": 0, "value": )" + value + "}");
        app->stepSeconds(1);
    }
    static bool isSeen(const char* node) { return !OnScreen::nodesNamed(node).empty(); }
    static bool says(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }

    SentRequests server;
};

}  // namespace

TEST_F(FriendViewsTest, OneUnitCanHelpInTwoPlaces) {
    for (int id : {1, 3}) {  // a red and a blue one
        UnitModel* unit = UnitModel::createFromId(id);
        unit->setSeq(10 + id);
        ASSERT_TRUE(unit->save());
    }
    My::player()->getHelperUnitSeqs() = {{UnitColor::Colorless, 13}};
    const RefPtr<HelperSelectKeeper> keeper = HelperSelectKeeper::create(nullptr);
    auto* view = HelperSelectView::create(keeper, UnitColor::Colorless);
    show(view);
    const auto lent = [view](const char* place) {
        return dynamic_cast<Thumbnail*>(AppBox::find(view, place))->getViewModel();
    };
    const auto choose = [&](int unit, UnitColor color, const std::string& answered) {
        keeper->setToHelper(UnitModel::createFromSeq(unit), color);
        answer(R"({"helper_type": ")" + answered + R"(", "helper_folder_unit_no": )" + std::to_string(unit) +
               "}");
    };
    EXPECT_EQ(lent("Thumb_1")->getUnit()->getSeq(), 13);
    choose(11, UnitColor::Colorless, "free");
    choose(11, UnitColor::Red, "red");
    EXPECT_EQ(lent("Thumb_1")->getUnit()->getSeq(), 11);
    EXPECT_EQ(lent("Thumb_2")->getUnit()->getSeq(), 11);
    EXPECT_FALSE(lent("Thumb_2")->isBan());
    choose(11, UnitColor::Red, "green");  // the answer decides
    EXPECT_TRUE(lent("Thumb_4")->isBan() && lent("Thumb_4")->isGrayout());
    EXPECT_FALSE(lent("Thumb_3"));
    for (Quorvane::ISimpleThumbnail* entry : view->getGrid()->getEntries()) {
        std::string marks;
        for (Node* mark : dynamic_cast<ThumbnailViewModel&>(*entry).getMessages()) {
            const std::string path = dynamic_cast<engine::Sprite&>(*mark).getTexture()->getPath();
            marks += path.substr(path.rfind('_') + 1);
        }
        EXPECT_EQ(marks, UnitGrid::unitOf(entry)->getSeq() == 11 ? "free.pngred.pnggreen.png" : "");
    }
}

TEST_F(FriendViewsTest, CandidatesComeAfterNobodyWasThere) {
    show(FriendRequestListView::create(FriendRequestListKeeper::create()));
    answer("[]");
    answer("[]");  // nobody was asked
    EXPECT_TRUE(says("You have no friends"));
    app->tap("btn_update");
    answer(R"([{"player_id": 7, "player_name": "<img src=x>Wren", "player_rank": 3}])");
    EXPECT_EQ(server.last().path, "friend/list/sent");
    answer("[]");
    EXPECT_FALSE(says("You have no friends"));
    const std::size_t asked = server.count();
    app->tap("btn_update");
    EXPECT_EQ(server.count(), asked) << "not again within three seconds";

    app->tap("friendRequestButton");
    app->stepSeconds(1);
    EXPECT_TRUE(says("＜img src=x＞Wren"));
    app->tapText("OK");
    app->stepSeconds(1);
    EXPECT_EQ(server.last().path, "friend/request/send");
    answer(R"([{"receiver_id": 7}])");
    answer(R"([{"player_id": 7, "request_id": 1}])");
    app->tapText("OK");
    app->stepSeconds(1);
    EXPECT_FALSE(isSeen("friendRequestButton"));
    EXPECT_TRUE(isSeen("friendClaimedtButton"));
}

TEST_F(FriendViewsTest, ACodeThatNobodyHasIsSaidToBeWrong) {
    show(FriendSearchView::create(FriendSearchKeeper::create()));
    app->tap("searchButton");
    app->stepSeconds(1);
    EXPECT_EQ(server.count(), 0u);
    const std::string wrong = Quorvane::Localized::textOf(4000);
    EXPECT_TRUE(says(wrong));
    app->tapText("OK");
    app->stepSeconds(1);

    app->tap("friendId");
    app->step(2);
    engine::input::typeText("012345678");
    app->tap("searchButton");
    app->stepSeconds(1);
    EXPECT_EQ(server.last().parameters.at("search_code").asString(), "012345678");
    answer("[]");
    EXPECT_TRUE(says(wrong));
}
