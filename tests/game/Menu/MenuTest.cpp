/*
 * Tests the menu screens, the list widget they are built from, and the use of items. The menu
 * tests stand on MainStage, where requests are recorded and answered by hand, so each step of a
 * dialogue can be checked in turn. The list and item tests use a WorldBox with a signed-in player
 * instead, and call the list's delegate or the keeper directly where a tap isn't the point.
 */
#include "Classes/Keeper/Menu/ItemListKeeper.h"
#include "Classes/View/Menu/ExtraMenuView.h"
#include "Classes/View/Menu/ItemListView.h"
#include "Classes/View/Menu/MenuView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/BasicMenuList.h"
#include "Classes/models/Guide/UnlockContentsModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/text/Label.h"
#include "platform/kits/support/SupportDesk.h"
#include "tests/game/Main/MainStage.h"
#include "tests/support/WorldBox.h"

namespace {

class MenuTest : public MainStage {
protected:
    // The titles come in tree order, so a test can tell from the index which rows are neighbours.
    std::vector<std::string> rows() {
        std::vector<std::string> titles;
        collect(main, titles);
        return titles;
    }

private:
    static void collect(Node* node, std::vector<std::string>& titles) {
        if (auto* layout = dynamic_cast<Drelm::Framework::UI::UILayer*>(node)) {
            if (auto* title = layout->getOptionalComponent<engine::Label>("lab_MenuText")) {
                titles.push_back(title->getString());
                // A row has one title, so nothing below it is searched once that is found.
                return;
            }
        }
        for (Node* child : node->getChildren()) collect(child, titles);
    }
};

}  // namespace

TEST_F(MenuTest, WhatIsSwitchedOffIsLeftOut) {
    // Set before the view is made, so that the rows are built with promotion already off.
    Quorvane::MyBase::application()->setPromotionEnabled(false);
    DefaultTransition::pushTo(MenuView::create(), true);
    settle();
    const std::vector<std::string> shown = rows();
    ASSERT_GE(shown.size(), 5u);
    // Rows 2, 3 and 4 are compared by position, so a row that should be missing would push the
    // others down and be noticed.
    EXPECT_EQ(shown[2], "Items");
    EXPECT_EQ(shown[3], "Settings");
    EXPECT_EQ(shown[4], "Community") << "no tune, no jukebox";

    // Has to come before the tap, since the configuration checked below is the one handed over
    // when Help opens.
    My::player()->setPurchaseCount(1);
    app.tapText("Help");
    const ValueMap told = engine::SupportDesk::lastConfiguration().at("hs-custom-metadata").asMap();
    EXPECT_EQ(told.at("paid").asString(), "paid");
    EXPECT_EQ(told.at("hs-tags").asVector().at(0).asString(), "paid");
    EXPECT_EQ(told.at("push").asString(), "yes");
}

// With new master data comes a login. Without it the old ones stay, and no file comes that nobody opens.
TEST_F(MenuTest, NewDataWaitForALogin) {
    DefaultTransition::pushTo(ExtraMenuView::create(), true);
    settle();
    app.tapText("Look for new data");
    settle();
    app.tapText("OK");
    settle();
    // Makes sure that there is a request before last() is asked for it.
    ASSERT_GT(server.count(), 0u);
    ASSERT_EQ(server.last().path, "auth/ver");
    server.last().answer(R"({"value": {"master_data_version": 1000, "mst": [{"size_byte": 5000000}]}})");
    settle();
    app.tapText("OK");
    settle();
    ASSERT_EQ(server.last().path, "auth/login");
    // The login fails after the player agreed to the new data. The last path is still the login
    // afterwards, so no download was asked for.
    server.last().fail(-1);
    settle();
    EXPECT_EQ(shown(), "ExtarMenuView");
    EXPECT_EQ(server.last().path, "auth/login");
}

// ---- The list itself ----

// A feature that was just unlocked opens once, whatever the player does meanwhile.
TEST(BasicMenuListTest, AnUnlockedFeatureOpensOnce) {
    using Function = UnlockContentsModel::Function;
    WorldBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.signIn();
    const RefPtr<UnlockContentsModel> feature = UnlockContentsModel::createFrom(Function::MultiJoin);
    ASSERT_TRUE(feature);
    feature->setState(UnlockContentsModel::State::Locked);
    // The list item gets only the function and not this object, so a state that isn't saved would
    // not reach the list.
    feature->save();

    int taps = 0, lockedTaps = 0;
    BasicMenuList::Items items;
    for (Function function : {Function::None, Function::MultiJoin}) {
        auto* item = BasicMenuList::BasicMenuListItem::create();
        item->title = function == Function::None ? "Open" : "Locked";
        item->unlockFunction = function;
        // The counters are captured by reference and have to outlive the list, which is why they
        // are declared before it.
        item->onTap = [&] { ++taps; };
        item->onLockedTap = [&] { ++lockedTaps; };
        items.pushBack(item);
    }
    RefPtr<BasicMenuList> list = BasicMenuList::create(items, Size(640, 800), 20, 0);
    app.scene()->addChild(list);
    app.step(3);
    app.tapText("Open");
    app.step(3);
    EXPECT_EQ(taps, 1);
    // Touches the locked row through the delegate: taps stays 1 and lockedTaps goes from 0 to 1.
    list->getDelegate()->tableCellTouched(list, list->cellAtIndex(1));
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(lockedTaps, 1);

    feature->setState(UnlockContentsModel::State::Pending);
    feature->save();
    // Drawing the cells again lets the list notice the pending feature and start opening it, with
    // touches held back meanwhile.
    list->updateAllUsedCells();
    app.step(3);
    EXPECT_TRUE(TouchInterceptor::isIntercepted());
    // Removing the list halfway must still release the touches and leave the feature unlocked, or
    // the player would be stuck or see it open again.
    list->removeFromParent();  // in the middle of it
    app.step(3);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_EQ(UnlockContentsModel::getState(Function::MultiJoin), UnlockContentsModel::State::Unlocked);
}

// ---- Items ----

TEST(ItemListTest, OnlyWhatIsThereCanBeUsed) {
    WorldBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.signIn(99);
    engine::Director::getInstance()->runWithScene(MainScene::scene(ItemListView::create()));
    app.stepSeconds(1);

    struct Screen : Ref, ItemListKeeper::Delegate {
        void successUse() override { result = 0; }
        void failUse(int code) override { result = code; }
        // -1 means no answer yet, 0 success, and other values are the code of a failure.
        int result = -1;
    };
    auto screen = RefPtr<Screen>::adopt(new Screen);
    RefPtr<ItemListKeeper> keeper = ItemListKeeper::create();
    keeper->setDelegate(screen);
    keeper->use("nothing of that name");
    // Read without stepping the app, so an unknown code has to be refused at once, within use().
    EXPECT_EQ(screen->result, 9905);
    ASSERT_FALSE(My::items().empty());
    const std::string code = My::items().front()->getCode();
    const long long before = My::itemOf(code)->getCount();
    keeper->use(code);
    // A use that succeeds is answered later, so the count can be compared only after the wait.
    ASSERT_TRUE(app.waitUntil([&] { return screen->result == 0; }));
    EXPECT_EQ(My::itemOf(code)->getCount(), before - 1);
}
