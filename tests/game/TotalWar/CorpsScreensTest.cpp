/*
 * Drives the corps screens as a player would, with taps, typed names, drags and dialog answers,
 * and checks what becomes of unsaved edits. The screens are pushed above a UnitView and work on
 * the shared list in My::TotalWarCorpsList(), whose change flags decide whether saving is offered
 * and whether leaving raises a question. Tests compare the nodes on screen, that list and the
 * world kept by the test server. Because the list is shared, SetUp clears its received flag before
 * a form opens, and a refusal has to be armed before the request it is meant for.
 */
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsCopyView.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsFormView.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSaveItem.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSelectView.h"
#include "Classes/View/TotalWar/Corps/TotalWarTeamFormView.h"
#include "Classes/View/Unit/Folder/UnitView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/TotalWar/TotalWarLogic.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/game/TotalWar/MirasSuite.h"

#include <gmock/gmock.h>

using Drelm::Framework::UI::Component::UINodeButton;
using Drelm::Framework::UI::Component::UISpriteButton;
using testing::HasSubstr;

namespace {

const KnownScreen team("TotalWarTeamFormView", [] { return TotalWarTeamFormView::create(1, 0, nullptr); });
const KnownScreen copy("TotalWarCorpsCopyView",
                       [] { return TotalWarCorpsCopyView::create(nullptr, nullptr, 1); });
const KnownScreen selection("TotalWarCorpsSelectView",
                            [] { return TotalWarCorpsSelectView::create(nullptr, nullptr); });

}  // namespace

// Below the corps lies the menu of the units.
class CorpsScreensTest : public MirasSuite {
protected:
    void SetUp() override {
        // The list may still count as received from an earlier test. With the flag cleared the
        // next form asks the server again, which the request count and the refusals below rely on.
        My::TotalWarCorpsList()->isCorpsReceived = false;
        engine::Director::getInstance()->runWithScene(MainScene::scene(UnitView::create()));
        app->stepSeconds(1);
        // Taken last, so that requests made while UnitView comes up stay out of newRequests().
        requests = app->server.countOf("totalwar/get_corps");
    }
    // Returns after the loading layer has gone and one more second has passed, so that a test can
    // tap right away. A failed ASSERT here leaves only this helper; the test itself runs on.
    void open(Node* screen) {
        DefaultTransition::pushTo(screen, true);
        app->stepSeconds(1);
        ASSERT_TRUE(app->waitUntil([] { return !LoadingLayer::isShowing(); }));
        app->stepSeconds(1);
    }
    static TotalWarCorpsModel* corps(int index) { return My::TotalWarCorpsList()->getCorpsFromIndex(index); }
    // The flags are kept by corpsNo while the tests speak of list positions, so the number is
    // looked up first. Position 0 is the corps that the server stores under 1.
    static bool isChanged(int index) { return TotalWarCorpsListModel::m_existsChange[corps(index)->corpsNo]; }
    static bool canSave() {
        return dynamic_cast<UISpriteButton*>(OnScreen::nodesNamed("BtnCorpsSave").at(0))->GetEnabled();
    }
    // Enter ends the input, and the half second lets the form pass the name to the model before a
    // test reads corpsName.
    static void rename(const std::string& name) {
        app->tap("btnInputName");
        engine::input::typeText(name);
        engine::input::editKey(engine::EditKey::enter);
        app->stepSeconds(0.5f);
    }
    // Waits for the dialog, as it may depend on a server answer that takes some steps to arrive.
    // The second after the tap lets the screen react, so two calls in a row can answer two dialogs
    // that follow each other.
    void expectAnswer(const std::string& text, const std::string& answer) {
        ASSERT_TRUE(app->waitUntil([] { return !OnScreen::dialogText().empty(); }));
        app->stepSeconds(1);
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr(text));
        app->tapText(answer);
        app->stepSeconds(1);
    }
    int newRequests() const { return app->server.countOf("totalwar/get_corps") - requests; }

    int requests = 0;
};

TEST_F(CorpsScreensTest, EditsLiveUntilTheyAreSaved) {
    // Corps 3 is taken from the server before saving. If the form sent unchanged corps too, it
    // would turn up there again, and the count of 0 below would fail.
    app->server.change([](world::World& world) { world.players[99].totalWar.corps.erase(3); });
    open(TotalWarCorpsFormView::create(nullptr, 0));
    EXPECT_FALSE(canSave());
    rename("River Guard");
    EXPECT_TRUE(canSave());
    rename("");
    EXPECT_EQ(corps(0)->corpsName, "River Guard") << "no name is none";

    app->tap("btnOption");
    app->tapText("Copy another");
    ASSERT_TRUE(app->reaches("TotalWarCorpsCopyView"));
    EXPECT_EQ(OnScreen::nodesShowing("River Guard").size(), 1u);
    app->tap("btnLeft");
    ASSERT_TRUE(app->reaches("TotalWarCorpsFormView"));
    EXPECT_EQ(corps(0)->corpsName, "River Guard");
    // The one request is that of the first opening. Coming back from the copy screen must not
    // fetch again, since fresh data would replace the unsaved name.
    EXPECT_EQ(newRequests(), 1);

    // The first save fails and has to leave the change flag standing, or the button would be
    // disabled and the second attempt impossible.
    app->server.refuseOnce("totalwar/save_corps");
    app->tap("BtnCorpsSave");
    expectAnswer("", "OK");
    EXPECT_TRUE(canSave()) << "he may try again";
    app->tap("BtnCorpsSave");
    expectAnswer("saved", "Go on");
    EXPECT_FALSE(canSave());
    // A copy of the server's corps, which must live as long as the references into it that follow.
    const auto saved = app->server.getWorld().players.at(99).totalWar.corps;
    EXPECT_EQ(saved.count(3), 0u) << "only what has changed is sent";
    const world::Json& first = saved.at(1);
    EXPECT_EQ(first["corps_name"].string(), "River Guard");
    ASSERT_EQ(first["teams"].list().size(), 3u);
    for (const world::Json& team : first["teams"].list()) EXPECT_EQ(team["union_units"].list().size(), 4u);
    // Numbers run on through the teams: the third team's fourth unit is 2 * 4 + 3 + 1 = 12.
    const world::Json& last = first["teams"].list()[2]["union_units"].list()[3];
    EXPECT_EQ(last["union_no"].number(), 12);
    EXPECT_EQ(last["total_hp"].number(), corps(0)->getUnionUnitModelFromUninNo(12)->getTotalHP());
    EXPECT_EQ(
        last["union_unit"]["accessor"].number(),
        corps(0)->getUnionUnitModelFromUninNo(12)->getUnitSeqNoFromSlotType(TotalWarUnionSlotType::ACCESSOR));

    app->pressBack();
    EXPECT_TRUE(app->reaches("UnitView")) << "nothing to ask";
}

TEST_F(CorpsScreensTest, OrUntilThePlayerGivesThemUp) {
    open(TotalWarCorpsFormView::create(nullptr, 1));
    // Copied, because disbanding changes the name in the model and the last checks need the old
    // one.
    const std::string name = corps(1)->corpsName;
    app->tap("btnOption");
    app->tapText("Disband");
    expectAnswer("folder", "Disband");
    EXPECT_NE(corps(1)->corpsName, name);
    app->pressBack();
    expectAnswer("aren't saved", "Back");
    EXPECT_EQ(OnScreen::topScreen(), "TotalWarCorpsFormView");
    // Armed after the form has opened, otherwise the opening request would use up the refusal.
    // Discarding fetches the corps anew, so when that fails the form stays and the edits with it.
    app->server.refuseOnce("totalwar/get_corps");
    app->tap("btn_SideBtn_Left");
    expectAnswer("aren't saved", "Discard");
    expectAnswer("", "OK");
    EXPECT_EQ(OnScreen::topScreen(), "TotalWarCorpsFormView");
    EXPECT_TRUE(canSave()) << "nothing is lost yet";
    app->pressBack();
    expectAnswer("aren't saved", "Discard");
    EXPECT_TRUE(app->reaches("UnitView"));
    EXPECT_EQ(corps(1)->corpsName, name);
    EXPECT_FALSE(TotalWarCorpsListModel::isExistsChange());
}

TEST_F(CorpsScreensTest, WithoutAnAnswerThePlayerGoesBack) {
    app->server.refuseOnce("totalwar/get_corps");
    // Pushed directly, since here the opening request itself is refused and the next thing to wait
    // for is a dialog.
    DefaultTransition::pushTo(TotalWarCorpsFormView::create(nullptr, 0), true);
    app->stepSeconds(1);
    expectAnswer("", "OK");
    EXPECT_TRUE(app->reaches("UnitView"));
}

TEST_F(CorpsScreensTest, ACorpsIsCopiedOntoAnother) {
    open(TotalWarCorpsFormView::create(nullptr, 2));
    // Read before the copy is made, so the later comparison shows that the units came along and
    // not just the name.
    const int main =
        corps(0)->getUnionUnitModelFromUninNo(1)->getUnitSeqNoFromSlotType(TotalWarUnionSlotType::MAIN);
    app->tap("btnOption");
    app->tapText("Copy another");
    ASSERT_TRUE(app->reaches("TotalWarCorpsCopyView"));
    auto canCopy = [] {
        return dynamic_cast<UINodeButton*>(OnScreen::nodesNamed("btnRight").at(0))->GetEnabled();
    };
    EXPECT_TRUE(canCopy());
    // The copy screen starts at position 0. One step back wraps round to 2, the corps being
    // edited, and one step forward leads to 0 again.
    app->tap("CarouselBack");
    app->stepSeconds(1);
    EXPECT_FALSE(canCopy()) << "onto itself";
    app->tap("CarouselNext");
    app->stepSeconds(1);

    // A visit elsewhere on the way.
    app->tap("btnEdit");
    ASSERT_TRUE(app->reaches("TotalWarCorpsFormView"));
    EXPECT_EQ(OnScreen::nodesShowing(corps(0)->corpsName).size(), 1u) << "the one that was shown";
    app->pressBack();
    ASSERT_TRUE(app->reaches("TotalWarCorpsCopyView"));
    app->tap("btnRight");
    ASSERT_TRUE(app->reaches("TotalWarCorpsFormView"));
    EXPECT_EQ(corps(2)->corpsName, corps(0)->corpsName + " copy");
    EXPECT_EQ(corps(2)->getUnionUnitModelFromUninNo(1)->getUnitSeqNoFromSlotType(TotalWarUnionSlotType::MAIN),
              main);
    EXPECT_TRUE(isChanged(2));
    // Copying marks the target alone; the source is merely read.
    EXPECT_FALSE(isChanged(0));
    EXPECT_TRUE(canSave());
}

TEST_F(CorpsScreensTest, FingersMoveUnionUnits) {
    open(TotalWarCorpsFormView::create(nullptr, 0));
    app->tap("btnTeam2");
    ASSERT_TRUE(app->reaches("TotalWarTeamFormView"));
    auto* team = corps(0)->getTeamsFromIndex(1);
    auto nameAt = [&](int index) { return team->getUnionUnitFromIndex(index)->name; };
    const std::string first = nameAt(0), third = nameAt(2);
    // Measured once, as a swap exchanges the units and leaves the slots where they are.
    const Vec2 from = OnScreen::middleOf(OnScreen::nodesNamed("Slot_1").at(0)),
               to = OnScreen::middleOf(OnScreen::nodesNamed("Slot_3").at(0));
    // The 0.3 seconds of rest before the finger moves make this a drag of the unit. The plain drag
    // further down has no such rest and turns to the next team instead.
    auto holdAndDrop = [&](Vec2 target) {
        engine::input::touchBegan(0, from);
        app->stepSeconds(0.3f);
        engine::input::touchMoved(0, target);
        app->step(2);
        engine::input::touchEnded(0, target);
        app->stepSeconds(1);
    };
    holdAndDrop(from + Vec2(200, 0));
    EXPECT_FALSE(isChanged(0)) << "where it was";
    holdAndDrop(to);
    EXPECT_EQ(OnScreen::topScreen(), "TotalWarTeamFormView") << "neither a tap nor a swipe";
    EXPECT_EQ(nameAt(0), third);
    EXPECT_EQ(nameAt(2), first);
    // The second team starts at 1 * 4 + 0 + 1 = 5. A swap moves the names, while unionNo belongs
    // to the place.
    EXPECT_EQ(team->getUnionUnitFromIndex(0)->unionNo, 5) << "places keep their numbers";
    EXPECT_TRUE(isChanged(0));
    EXPECT_TRUE(canSave());

    app->drag(from, from - Vec2(120, 0));
    app->stepSeconds(1);
    EXPECT_EQ(OnScreen::nodesShowing(corps(0)->corpsName + " Team 3").size(), 1u);
    app->tap("Slot_2");
    EXPECT_TRUE(app->reaches("TotalWarUnionUnitView"));
}

// By more than rounding explains.
TEST_F(CorpsScreensTest, CorpsGetNewSharesWhenTheFolderHasGrown) {
    // Opened and left once so that the corps are already received; the rounds below then change
    // the folder under a known list.
    open(TotalWarCorpsFormView::create(nullptr, 0));
    app->pressBack();
    ASSERT_TRUE(app->reaches("UnitView"));
    TotalWarLogic* logic = TotalWarLogic::getInstance();
    // Changes the unit for good and returns the folder's total health. The totals must be
    // calculated anew before they are read; a change of 0 gives the present total.
    auto healthWith = [&](UnitModel* unit, const Vector<UnitModel*>& folder, int more) {
        unit->setHp(unit->getHp() + more);
        std::int64_t totals[4];
        logic->calcTotalStatus(folder);
        logic->getTotalStatusInFolder(totals);
        return totals[0];
    };
    // A shift of 12 leaves the corps as they are, while 13 in either direction marks them changed.
    // The chosen unit keeps its new health, so a round starts from what the last one left.
    for (auto [more, isNew] : {std::pair(12, false), {13, true}, {-13, true}}) {
        const auto folder = UnitModel::getUnitsInFolder();
        // Whose health counts as it is: the strongest of its kind, without bugs.
        const auto counted = std::find_if(folder.begin(), folder.end(), [&, more = more](UnitModel* unit) {
            // The total before is taken first. If adding 13 moves the total from 1000 to 1013, the
            // unit counts and keeps the change; if the total stays at 1000, the 13 are taken off
            // again and the search goes on.
            const std::int64_t before = healthWith(unit, folder, 0), after = healthWith(unit, folder, more);
            if (after - before != more) unit->setHp(unit->getHp() - more);
            return after - before == more;
        });
        ASSERT_NE(counted, folder.end());
        open(TotalWarCorpsFormView::create(nullptr, 0));
        for (int index = 0; index < 3; ++index) EXPECT_EQ(isChanged(index), isNew) << more;
        EXPECT_EQ(canSave(), isNew);
        // With the flags cleared, back leads straight to UnitView without a question, and the next
        // round begins unmarked.
        initExistsChange();
        app->pressBack();
        ASSERT_TRUE(app->reaches("UnitView"));
    }
}
