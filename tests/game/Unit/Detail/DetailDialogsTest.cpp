/*
 * Opens the pages of Mira's units and works their dialogs with taps, drags and held fingers:
 * potentials, the family, weapons, the ways to grow, and the large picture. The fixture signs her
 * in, look() starts a fresh scene with one unit, and the small helpers let time pass after a touch
 * so that the next one meets a settled screen. What comes of it is read from the words on screen,
 * from the unit in the folder and from the server's count of requests. Several tests go to another
 * page and back, since a dialog has to leave and return with its screen.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Detail/MagnifiedView.h"
#include "Classes/View/Unit/Detail/OperationExplanationDialog.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/ScrollView.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

namespace {

// Mira looks at her units.
class DetailDialogsTest : public testing::Test {
protected:
    DetailDialogsTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    // The number must be in the folder, as the iterator is dereferenced as it is. The search is
    // made anew for each call, so the result is the unit as the folder holds it now.
    static UnitModel* unitOf(int seq) {
        return *std::find_if(My::folder().begin(), My::folder().end(),
                             [seq](const UnitModel* unit) { return unit->getSeq() == seq; });
    }
    void look(int seq) {
        engine::Director::getInstance()->runWithScene(MainScene::scene(UnitDetailView::create(unitOf(seq))));
        app.stepSeconds(1.5f);
    }
    // Unlike app.tap(), this lets a second pass. Where a test has to wait for a certain event, it
    // may call app.tap() and wait for that instead.
    void tap(const char* name) {
        app.tap(name);
        app.stepSeconds(1);
    }
    void tapText(const char* text) {
        app.tapText(text);
        app.stepSeconds(1);
    }
    void back() {
        app.pressBack();
        app.stepSeconds(1.5f);
    }
    static bool shows(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }
    // An empty string may mean that no such node is there, that the first one isn't a label, or
    // that the label is empty.
    static std::string textOf(const char* name) {
        const auto nodes = OnScreen::nodesNamed(name);
        const auto* label = nodes.empty() ? nullptr : dynamic_cast<const engine::Label*>(nodes.front());
        return label ? label->getString() : "";
    }
    void openPotentials() {
        app.tap("deep_log_switch_button");
        ASSERT_TRUE(app.waitUntil([] { return shows("New friends of its line"); }))
            << "the first time there is help";
        closeHelp();
    }
    // Closing the help takes two taps on a button of the same name, with time in between for the
    // first to take effect.
    void closeHelp() {
        app.stepSeconds(1);
        tap("close_button");
        tap("close_button");
    }

    WorldBox app;
};

}  // namespace

TEST_F(DetailDialogsTest, PointsOpenTheNextPotential) {
    look(55);
    openPotentials();
    EXPECT_TRUE(shows("Deep-Log[00001]"));
    EXPECT_EQ(textOf("before_Deep-Log_label"), "100");
    EXPECT_EQ(textOf("after_Deep-Log_label"), "100");
    tap("btn_left");
    EXPECT_FALSE(shows("spend")) << "nothing is chosen";
    tap("btn_increase");
    tap("btn_increase");
    EXPECT_EQ(textOf("label_quantity"), "1") << "two of three were open";
    // One potential costs 10 of the 100 points. The second tap on the plus had nothing left to
    // open and so didn't take the number to 80.
    EXPECT_EQ(textOf("after_Deep-Log_label"), "90");

    // Refuses one request and lets the next pass. That is why two are counted below though the
    // potential opens once.
    app.server.refuseOnce("unit/set_potential_points");
    tap("btn_left");
    tapText("OK");
    ASSERT_TRUE(app.waitUntil([] { return shows("OK"); }));
    app.stepSeconds(1);
    tapText("OK");
    EXPECT_EQ(textOf("label_quantity"), "1") << "refused, so nothing has changed";

    tap("btn_left");
    tapText("OK");
    ASSERT_TRUE(app.waitUntil([] { return shows("Something has woken!"); }));
    EXPECT_EQ(app.server.countOf("unit/set_potential_points"), 2);
    app.stepSeconds(0.5f);
    tapText("OK");
    EXPECT_TRUE(shows("All potentials are open."));
    EXPECT_EQ(unitOf(55)->getPotentialPoint(), 40);

    // The help came up for unit 55 and isn't expected again, so the button is tapped directly here
    // instead of through openPotentials().
    look(19);
    // Read before the change: the dialog has to name this old value, and the panel must show
    // another one afterwards.
    const std::string attack = textOf("lab_Attack");
    tap("deep_log_switch_button");
    tap("btn_increase");
    tap("btn_left");
    tapText("OK");
    ASSERT_TRUE(app.waitUntil([] { return shows("Something has woken!"); }));
    EXPECT_TRUE(shows("Attack " + attack + ", now"));
    app.stepSeconds(0.5f);
    tapText("OK");
    tap("btn_right");
    EXPECT_NE(textOf("lab_Attack"), attack) << "the panel behind it has heard";
}

// The dialogs belong to the screen: they leave and come back with it.
TEST_F(DetailDialogsTest, AUnitOfTheLineOpensAboveItsDialogs) {
    look(55);
    openPotentials();
    tap("DeepLogUnit_button");
    ASSERT_TRUE(shows("Hold one to look at it."));
    const auto units = OnScreen::nodesNamed("scrollViewAnchor");
    ASSERT_FALSE(units.empty());
    // The middle of the first picture, measured from the top left of the scrolled content: 70 to
    // the right and 60 down, with y growing upwards.
    const Vec2 first =
        units.front()->convertToWorldSpace(Vec2(70, units.front()->getContentSize().height - 60));
    // A drag that ends where it began is a finger held still, here for 40 steps. That opens the
    // unit's page, as the dialog has promised.
    app.drag(first, first, 40);
    app.stepSeconds(1.5f);
    EXPECT_EQ(textOf("lab_ID"), "00001") << "the first fox";
    EXPECT_FALSE(shows("Hold one to look at it."));
    // Each press of back undoes one step: first the other unit's page, then the list of units, and
    // later the potentials.
    back();
    EXPECT_EQ(textOf("lab_ID"), "00013");
    EXPECT_TRUE(shows("Hold one to look at it."));
    back();
    EXPECT_FALSE(shows("Hold one to look at it."));
    EXPECT_TRUE(shows("Deep-Log[00001]")) << "one dialog at a time";

    tap("btn_increase");
    tap("btn_left");
    tapText("OK");
    ASSERT_TRUE(app.waitUntil([] { return shows("Something has woken!"); }));
    app.stepSeconds(0.5f);
    tapText("OK");
    back();
    EXPECT_FALSE(shows("Deep-Log[00001]"));
    EXPECT_EQ(OnScreen::topScreen().find("UnitDetailView"), 0u);
    // This asks the page itself, through its keeper. unitOf() would show that the folder has
    // changed, but not that a page which was covered for a while still hears of it.
    auto* screen = dynamic_cast<UnitDetailView*>(MainScene::currentScene()->getCurrentLayer());
    ASSERT_TRUE(screen);
    EXPECT_EQ(screen->getKeeper()->getUnit()->getPotentialPoint(), 40) << "it has heard, though it was away";
}

TEST_F(DetailDialogsTest, OneUnitOfALineGrowsByItself) {
    // The order matters, as each turn starts from what the one before has left. Unit 1 is switched
    // on, off and on again, and then 19, of the same line, takes the place over after a question
    // of its own. So 19 is on at the end and 1 is off.
    const struct {
        int seq;
        const char *question, *result;
    } kTurns[] = {{1, "From now on", "It grows by itself now."},
                  {1, "Shall they stay", "It no longer grows"},
                  {1, "From now on", "It grows by itself now."},
                  {19, "Another unit of this line", "It grows by itself now."}};
    for (const auto& [seq, question, result] : kTurns) {
        look(seq);
        tap("auto_enhance_switch_button");
        EXPECT_TRUE(shows(question)) << seq;
        tapText("Yes");
        // C++17 doesn't let a lambda capture a structured binding, so the text is handed over
        // under a name of its own.
        ASSERT_TRUE(app.waitUntil([&, text = result] { return shows(text); })) << question;
        app.stepSeconds(1);
        tapText("OK");
        EXPECT_FALSE(shows(question));
    }
    EXPECT_TRUE(unitOf(19)->isAutoEnhanceEnabled());
    EXPECT_FALSE(unitOf(1)->isAutoEnhanceEnabled());

    look(10);
    tap("auto_enhance_switch_button");
    EXPECT_TRUE(shows("It already has all the bugs"));
    tapText("OK");
    // Going to the large picture and back brings the page in again, which must not repeat the
    // words.
    tap("magnify");
    back();
    EXPECT_FALSE(shows("It already has all the bugs")) << "said once";
}

TEST_F(DetailDialogsTest, AKeyOpensAPlaceForAWeapon) {
    // The first pair gives the list its type, and the braces after it are read as another pair of
    // the same kind.
    for (const auto& [keys, question] :
         {std::pair(0, "You have no Belt Hook."), {3, "Belt Hook: you have 3"}}) {
        // The keys are set in the server's world and reach the client with the sign-in that
        // follows. The anvil token stays at 0 in both rounds.
        app.server.change([held = keys](world::World& world) {
            world.players[99].items["belt_hook"] = held;
            world.players[99].items["anvil_token"] = 0;
        });
        app.signIn(99);
        // The token now opens places too, and the question must still name the Belt Hook, the kind
        // she holds. This changes the client's own table, so it is done after the sign-in.
        if (keys > 0)  // another kind, of which she has none
            Quorvane::SQLiteManager::getInstance()->exec(
                "UPDATE mst.items SET ability_type = 'accessor_unlock', ability_count = 0 WHERE item_code = "
                "'anvil_token'");
        look(55);
        tap("weapon_switch_button");
        tapText("Locked. A key opens it.");
        EXPECT_TRUE(shows(question));
        tapText("OK");
    }
    // The second round had a key, so its "OK" opened the place, and with the answer the lock
    // disappears. Nothing may be left on the screen that keeps touches away.
    ASSERT_TRUE(app.waitUntil([] { return !shows("Locked."); }));
    EXPECT_EQ(OnScreen::blockers(), "");
}

// Its three rows fill the panel.
TEST_F(DetailDialogsTest, ThePanelIsPulledByItsWeapons) {
    look(56);
    tap("weapon_switch_button");
    const auto rows = OnScreen::nodesNamed("slot_button");
    ASSERT_EQ(rows.size(), 3u);
    const Vec2 before = OnScreen::middleOf(rows[1]);
    // The finger comes down on a weapon's button and moves 60 points down. The panel has to follow
    // by more than half of that, and the button must not take it for a tap. The plain tap
    // afterwards shows that the button does open a dialog.
    app.drag(before, before - Vec2(0, 60), 20);
    app.stepSeconds(1);
    EXPECT_LT(OnScreen::middleOf(rows[1]).y, before.y - 30);
    EXPECT_EQ(OnScreen::dialogText(), "");
    tap("slot_button");
    EXPECT_NE(OnScreen::dialogText(), "");
}

TEST_F(DetailDialogsTest, OffersTheWaysInWhichAUnitCanGrow) {
    look(9);
    tap("enhance_button");
    EXPECT_TRUE(shows("They strike harder, or sooner."));
    EXPECT_FALSE(shows("Awaken")) << "it has no other form";
    tap("hint");
    EXPECT_TRUE(shows("Others make it stronger"));
    closeHelp();
    back();
    EXPECT_FALSE(shows("They strike harder, or sooner."));

    // This unit has a further form, so awakening is among the ways offered. The dialog also has to
    // go when one of its entries leads to another page.
    look(1);
    tap("enhance_button");
    EXPECT_TRUE(shows("Awaken"));
    tapText("Who carries what?");
    EXPECT_TRUE(app.reaches("UnitEquipWeaponView"));
    EXPECT_FALSE(shows("They strike harder, or sooner."));
}

TEST_F(DetailDialogsTest, TheFamilyLeadsToWhatEachAwakeningTakes) {
    look(55);
    tap("Unit_Awake_Tree_Button");
    Node* tree =
        AppBox::find(engine::Director::getInstance()->getRunningScene(), "Evolution_Tree")->getChildren()[0];
    // Takes a height in the tree's own coordinates and converts it at each call, because the drag
    // below may move the tree on the screen.
    auto formAt = [tree](float y) { return tree->convertToWorldSpace(Vec2(0, y)); };
    app.tap(formAt(0));
    app.stepSeconds(1);
    // The first letter is left out, so that the word is found with a capital or without.
    EXPECT_FALSE(shows("wakening")) << "nobody was the first form before";
    // Starts on the map beside the forms and ends far away from there. The family must stay open,
    // since what counts is where the finger came down and not where it was lifted.
    app.drag(tree->convertToWorldSpace(Vec2(60, -40)), Vec2(600, 100));
    app.stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesNamed("Evolution_Tree").empty()) << "the finger came down on the map";
    app.tap(formAt(-156));
    app.stepSeconds(1);
    EXPECT_TRUE(shows("EX awakening"));
    EXPECT_TRUE(shows("x9"));
    EXPECT_TRUE(OnScreen::nodesNamed("btn_left").empty() && OnScreen::nodesNamed("btn_right").empty())
        << "there is one way only";
    // A form that is held opens in place of both.
    const auto forms = OnScreen::nodesNamed("BeforeUnit_Thumb");
    ASSERT_FALSE(forms.empty());
    const Vec2 former = OnScreen::middleOf(forms.front());
    app.drag(former, former, 40);
    app.stepSeconds(1.5f);
    EXPECT_EQ(textOf("lab_ID"), "00002");
    back();
    EXPECT_EQ(textOf("lab_ID"), "00013");
    EXPECT_FALSE(shows("EX awakening"));
}

TEST_F(DetailDialogsTest, TheLargePictureShowsBothSkills) {
    // A tap on the picture shows one skill and a held finger the other, so the same spot serves
    // for both.
    constexpr Vec2 kMiddle(320, 568);
    look(55);
    tap("magnify");
    ASSERT_TRUE(app.reaches("UnitDetailView::MagnifiedView"));
    app.tap(kMiddle);
    EXPECT_TRUE(app.stepUntil([] { return shows("Red Crash"); }));
    EXPECT_TRUE(app.stepUntil([] { return !shows("Red Crash"); })) << "gone by itself";
    // Held for 34 steps, which is long enough to count as holding. The release must not bring up
    // the tap's skill as well.
    app.drag(kMiddle, kMiddle, 34);
    EXPECT_TRUE(app.stepUntil([] { return shows("Midsummer"); }));
    EXPECT_FALSE(shows("Red Crash")) << "letting go is no tap";
    EXPECT_TRUE(app.stepUntil([] { return !shows("Midsummer"); }));

    // One finger rests, the other pulls.
    const auto* zoomed = dynamic_cast<engine::ScrollView*>(
        MainScene::currentScene()->getCurrentLayer()->getChildren().front());
    ASSERT_TRUE(zoomed);
    engine::input::touchBegan(1, kMiddle);
    // The fingers start 100 apart and end 300 apart, which asks for three times the scale. From
    // anything above 3.5 / 3, about 1.17, that would pass the limit, so the scale has to stop at
    // 3.5.
    engine::input::touchBegan(2, kMiddle + Vec2(0, 100));
    app.step(2);
    engine::input::touchMoved(2, kMiddle + Vec2(0, 300));
    app.step(2);
    EXPECT_FLOAT_EQ(zoomed->getZoomScale(), 3.5f) << "three times as far, and no further than this";
    // Both fingers are lifted at the spot where a tap shows a skill, and after a pinch nothing may
    // appear there.
    for (int finger : {2, 1}) engine::input::touchEnded(finger, kMiddle);
    app.stepSeconds(0.2f);
    EXPECT_TRUE(OnScreen::nodesNamed("fukidashi").empty());
    tap("hidden_button");
    EXPECT_TRUE(OnScreen::nodesNamed("back_button").empty());
    // With the buttons hidden, a tap on the picture brings them back, and the page can be left
    // again.
    app.tap(Vec2(20, 20));
    app.stepSeconds(0.5f);
    tap("back_button");
    EXPECT_TRUE(app.reaches("UnitDetailView"));
    EXPECT_EQ(OnScreen::blockers(), "");

    // A material shows no skills, even if it has some.
    UnitModel* material = UnitModel::createFromId(11);
    // The skills are those of unit 55, which did appear above. If nothing is shown now, it is
    // because the unit is a material and not because there was nothing to show.
    material->setSkill(unitOf(55)->getSkill());
    material->setCrashSkill(unitOf(55)->getCrashSkill());
    engine::Director::getInstance()->runWithScene(
        MainScene::scene(UnitDetailView::MagnifiedView::create(material)));
    app.stepSeconds(1);
    app.tap(kMiddle);
    app.drag(kMiddle, kMiddle, 40);
    app.stepSeconds(0.2f);
    EXPECT_TRUE(OnScreen::nodesNamed("fukidashi").empty());
}

TEST_F(DetailDialogsTest, NotesFollowTheWordsThatTheyExplain) {
    look(1);
    auto* dialog = UnitDetailView::OperationExplanationDialog::show();
    ASSERT_TRUE(dialog);
    app.stepSeconds(1);
    const auto words = OnScreen::nodesNamed("operation1"), note = OnScreen::nodesNamed("operation_ex1");
    ASSERT_TRUE(!words.empty() && !note.empty());
    // The words differ in length, so the note's place is worked out from them: where they start,
    // plus their width, plus a gap of 10.
    EXPECT_FLOAT_EQ(note.front()->getPositionX(),
                    words.front()->getPositionX() + words.front()->getContentSize().width + 10);
    tap("close_button");
    EXPECT_TRUE(OnScreen::nodesNamed("operation1").empty());
}
