#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitSelectView.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitView.h"
#include "Classes/View/Unit/List/RemoveCell.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/TotalWar/MirasSuite.h"

#include <gmock/gmock.h>

using Quorvane::ISimpleThumbnail;
using Slot = TotalWarUnionSlotType;
using testing::HasSubstr;

// The first union unit of Mira's first corps, whose places are all taken, on the stage.
class UnionUnitTest : public MirasSuite {
protected:
    void SetUp() override {
        auto keeper = RefPtr<TotalWarCorpsGetKeeper>(TotalWarCorpsGetKeeper::create());
        My::TotalWarCorpsList()->isCorpsReceived = false;
        keeper->requestGetCorps();
        ASSERT_TRUE(app->waitUntil([] { return My::TotalWarCorpsList()->isCorpsReceived; }));
        corps = My::TotalWarCorpsList()->getCorpsFromIndex(0);
        screen = TotalWarUnionUnitView::create(corps, corps->getTeamsFromIndex(0), 0, nullptr);
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app->stepSeconds(1);
    }

    TotalWarUnionUnitModel* unionUnit(int number) { return corps->getUnionUnitModelFromUninNo(number); }
    int standing(int number, Slot slot) { return unionUnit(number)->getUnitSeqNoFromSlotType(slot); }
    static bool isChanged() { return TotalWarCorpsListModel::isExistsChange(); }
    // The screen that chooses for a place.
    TotalWarUnionUnitSelectView* choiceFor(const char* button) {
        app->tap(button);
        EXPECT_TRUE(app->reaches("TotalWarUnionUnitSelectView"));
        return static_cast<TotalWarUnionUnitSelectView*>(MainScene::currentScene()->getCurrentLayer());
    }
    static const UnitGrid::Entries& shownIn(const Node* view) {
        UnitGrid* grid = nullptr;
        for (Node* child : view->getChildren()) grid = grid ? grid : dynamic_cast<UnitGrid*>(child);
        return grid->getShown();
    }
    static ThumbnailViewModel* entryOf(const Node* view, int seq) {
        for (ISimpleThumbnail* entry : shownIn(view)) {
            UnitModel* unit = UnitGrid::unitOf(entry);
            if (unit && unit->getSeq() == seq) return static_cast<ThumbnailViewModel*>(entry);
        }
        return nullptr;
    }
    void decide() {
        app->tap("btnDecide");
        EXPECT_TRUE(app->reaches("TotalWarUnionUnitView"));
    }

    RefPtr<TotalWarCorpsModel> corps;
    TotalWarUnionUnitView* screen = nullptr;
};

TEST_F(UnionUnitTest, AUnitStandsInOnePlace) {
    const int skill = standing(1, Slot::SKILL), other = standing(5, Slot::MAIN);
    auto* view = choiceFor("btnAddSkill");
    view->thumbnailTapped(0, entryOf(view, skill));
    EXPECT_TRUE(AppBox::find(view, "nodeWarning")->isVisible());
    decide();
    EXPECT_FALSE(isChanged());

    view = choiceFor("btnAddSkill");
    view->thumbnailTapped(0, entryOf(view, other));
    EXPECT_TRUE(AppBox::find(view, "nodeWarning")->isVisible());
    decide();
    EXPECT_TRUE(isChanged());
    EXPECT_EQ(standing(1, Slot::SKILL), other);
    EXPECT_EQ(standing(5, Slot::MAIN), 0);
    EXPECT_EQ(unionUnit(5)->isValid() & 2, 2);
    EXPECT_EQ(unionUnit(5)->getTotalHP(),
              unionUnit(5)->getStatusAssignFromStatusType(TotalWarUnionStatusType::HP).value)
        << "nothing is left of the one who has gone";
}

TEST_F(UnionUnitTest, TheListTellsWhoFitsAndWhoIsTaken) {
    // Another copy of the main unit, which has no place.
    const int main = standing(1, Slot::MAIN), copy = 9000;
    UnitModel* unit = UnitModel::createFromSeq(main);
    unit->setSeq(copy);
    unit->save();

    auto* view = choiceFor("btnAddAbility6");
    EXPECT_TRUE(dynamic_cast<RemoveCell*>(shownIn(view).front()));
    bool isRefused = false;
    for (std::size_t i = 1; i < shownIn(view).size(); ++i) {
        auto* entry = static_cast<ThumbnailViewModel*>(shownIn(view)[i]);
        EXPECT_GE(entry->isBan(), isRefused) << "the refused ones come last";
        isRefused = entry->isBan();
        if (isRefused) view->thumbnailTapped(0, entry);
    }
    EXPECT_TRUE(isRefused);
    EXPECT_TRUE(entryOf(view, copy)->duplicateId);
    EXPECT_FALSE(entryOf(view, main)->duplicateId);
    EXPECT_EQ(entryOf(view, main)->getMessages().size(), 1u) << "in use";
    auto* button =
        dynamic_cast<Drelm::Framework::UI::Component::UINodeButton*>(AppBox::find(view, "btnDecide"));
    EXPECT_FALSE(button->GetEnabled()) << "no refused one can be chosen";

    app->tap("btnDisplayChange");
    app->tapText("Main unit");
    app->tapText("Close");
    app->stepSeconds(1);
    EXPECT_FALSE(dynamic_cast<RemoveCell*>(shownIn(view).front())) << "somebody must stand there";
    EXPECT_FALSE(entryOf(view, main)->isBan());
    app->tap("btnOption");
    app->tap("button2");
    app->tapText("Disband");
    app->stepSeconds(1);
    EXPECT_EQ(standing(1, Slot::MAIN), 0);
    EXPECT_TRUE(isChanged());
    EXPECT_FALSE(entryOf(view, copy)->duplicateId);
    EXPECT_TRUE(entryOf(view, main)->getMessages().empty());
    UnitModel::createFromSeq(copy)->deleteFromDB();
}

// Eight places, and room for less than three.
TEST_F(UnionUnitTest, AFingerScrollsThePlaces) {
    app->tap("btnChange");
    app->stepSeconds(1);
    const Vec2 middle = OnScreen::middleOf(AppBox::find(screen, "nodeSlotsDetail"));
    const auto nearest = [middle] {
        const Node* row = nullptr;
        const auto distance = [middle](const Node* node) {
            return OnScreen::middleOf(node).distance(middle);
        };
        for (const Node* button : OnScreen::nodesNamed("btnAdd")) {
            if (!row || distance(button) < distance(row)) row = button;
        }
        return row;
    };
    const Node* row = nearest();
    const float before = OnScreen::middleOf(row).y;
    app->drag(OnScreen::middleOf(row), OnScreen::middleOf(row) + Vec2(0, 150), 10);
    app->stepSeconds(1);
    EXPECT_GT(OnScreen::middleOf(row).y, before + 100);
    EXPECT_EQ(OnScreen::topScreen(), "TotalWarUnionUnitView");
    app->tap(OnScreen::middleOf(nearest()));
    EXPECT_TRUE(app->reaches("TotalWarUnionUnitSelectView"));
}

TEST_F(UnionUnitTest, ItIsLinedUpWhileThePlayerWaits) {
    const std::string before = unionUnit(2)->name;
    unionUnit(2)->name = "Old friends";
    app->tap("btnOption");
    app->tapText("Disband");
    app->stepSeconds(1);
    app->tapText("Back");
    app->stepSeconds(1);
    EXPECT_FALSE(isChanged());
    app->tap("btnOption");
    app->tapText("Disband");
    app->stepSeconds(1);
    app->tap("btnLeft2");
    app->stepSeconds(1);
    EXPECT_EQ(unionUnit(1)->isValid(), 2);
    EXPECT_TRUE(isChanged());

    app->tap("btnOption");
    app->tapText("Line up for me");
    app->stepSeconds(1);
    app->tap("ok");
    EXPECT_TRUE(app->stepUntil([] { return LoadingLayer::isShowing(); }));
    EXPECT_TRUE(app->waitUntil([] { return !LoadingLayer::isShowing(); }));
    EXPECT_NE(standing(1, Slot::MAIN), 0);
    EXPECT_EQ(unionUnit(2)->name, "Old friends") << "only this one";
}
