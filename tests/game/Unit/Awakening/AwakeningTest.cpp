/*
 * Drives the awakening screens as a player would, from the list of candidates through the choice
 * of a form and the animation to the unit's own page, and checks what reaches the server on the
 * way. The fixture signs in player 99, and the tests write rows into the user and master tables
 * before they open a screen, because the screens show what stands there. Answers of the server are
 * prepared before the tap that asks for them. The last three tests play the guided lesson, which
 * lends a unit and has to cope with being left halfway.
 */
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Awakening/UnitExAwakeningView.h"
#include "Classes/View/Widget/Button/UnitTab.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/Skill/SkillTurns.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

constexpr int kHeron = 51, kMistHeron = 52, kOwl = 7, kPetal = 15;
constexpr int kUnit = 901, kOther = 902;  // in the folder; Mira has none of so high a number

// Reed Heron becomes Mist Heron for 1,000 bits and three petals, at level 20.
class AwakeningTest : public testing::Test {
protected:
    AwakeningTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        // Comes after the sign-in, which brings the folder. A heron from the sample data could
        // otherwise serve as material and upset the tests that count on owning just the ones they
        // insert.
        run("DELETE FROM usr.folders WHERE character_id = 51");
    }
    // A failed ASSERT leaves this function but not the test that called it, so the statement is
    // printed to show where things began to go wrong.
    static void run(const std::string& sql) {
        ASSERT_TRUE(Quorvane::SQLiteManager::getInstance()->exec(sql)) << sql;
    }
    // The values go in by position, so they must match the columns of usr.folders in number and
    // order.
    static void own(int seq, int character, int level) {
        run("INSERT INTO usr.folders VALUES (" + std::to_string(seq) + ", " + std::to_string(character) +
            ", " + std::to_string(level) + ", 0, 1, 0, 0, 0, 0, 99, 1, 0, 0, 0, 0)");
    }
    // REPLACE lets a test set the count again, as from 5 to 6 petals, where a second INSERT would
    // clash with the first.
    static void ownPetals(int count) {
        run("REPLACE INTO usr.material_counter (character_id, quantity) VALUES (15, " +
            std::to_string(count) + ")");
    }
    void show(engine::Layer* screen) {
        engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
        app.stepSeconds(2);
    }
    // Leaves the current page for the gifts and pops back to it, so that the page is entered a
    // second time without being built anew by the test.
    void followLink() {
        DefaultTransition::transitFromEventPage("gift");
        ASSERT_TRUE(app.reaches("GiftView"));
        DefaultTransition::popToPrevious(true);
        app.stepSeconds(1);
    }
    // How the list shows the unit.
    const ThumbnailViewModel* entryOf(int seq) {
        // The list has to be in the scene for one step before it makes its entries, and is taken
        // out again so that it doesn't cover what a test shows next. List and entries are kept as
        // members, because the result points to one of the entries: a later call replaces them, so
        // don't hold the result across calls. Null means that the unit isn't on the list.
        list = dynamic_cast<UnitAwakeningView*>(UnitAwakeningView::create());
        app.scene()->addChild(list);
        app.step();
        entries = list->makeEntries();
        list->removeFromParent();
        for (Quorvane::ISimpleThumbnail* entry : entries) {
            if (UnitGrid::unitOf(entry)->getSeq() == seq) return static_cast<ThumbnailViewModel*>(entry);
        }
        return nullptr;
    }

    WorldBox app;
    RefPtr<UnitAwakeningView> list;
    UnitGrid::Entries entries;
};

}  // namespace

TEST_F(AwakeningTest, WhoCanAwakenShines) {
    // The first row meets the three needs exactly, and the others miss one each: a bit, a petal or
    // a level. So the limits themselves are enough, and a failure tells which need was overlooked.
    const struct {
        int bits, petals, level;
        bool shines;
    } cases[] = {{1000, 3, 20, true}, {999, 3, 20, false}, {1000, 2, 20, false}, {1000, 3, 19, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.bits) + " " + std::to_string(c.petals) + " " + std::to_string(c.level));
        // Each round inserts number 901 again, so the row of the round before has to go first.
        run("DELETE FROM usr.folders WHERE folder_unit_no = 901");
        own(kUnit, kHeron, c.level);
        ownPetals(c.petals);
        My::player()->setBit(c.bits);
        const ThumbnailViewModel* heron = entryOf(kUnit);
        EXPECT_EQ(heron->isHighlight(), c.shines);
        EXPECT_EQ(heron->isGrayout(), !c.shines);
        // A unit that still lacks something is gray but can be opened, so that the player can see
        // what is missing. The Mist Heron below has no further form and can't be opened.
        EXPECT_TRUE(heron->isEnabled());
    }
    own(kOther, kMistHeron, 40);
    EXPECT_TRUE(entryOf(kOther)->isDeepGray()) << "leads nowhere";
    EXPECT_FALSE(entryOf(kOther)->isEnabled());
}

TEST_F(AwakeningTest, NobodyIsHisOwnMaterial) {
    // With this row the step from 51 to 52 takes another 51. While 901 is the one heron in the
    // folder it must not count itself, and 902 then fills the place.
    run("REPLACE INTO mst.fork_awake_materials VALUES (51, 52, 51, 1, 1, 2)");
    own(kUnit, kHeron, 20);
    EXPECT_FALSE(entryOf(kUnit)->isHighlight());
    own(kOther, kHeron, 1);
    EXPECT_TRUE(entryOf(kUnit)->isHighlight());
    run("UPDATE usr.folders SET favorite_flg = 1 WHERE folder_unit_no = 902");
    EXPECT_FALSE(entryOf(kUnit)->isHighlight()) << "a favourite";
    // The mark is taken off before 902 joins a team, so that the team alone has to rule it out.
    run("UPDATE usr.folders SET favorite_flg = 0 WHERE folder_unit_no = 902");
    run("UPDATE usr.decks SET folder_unit_no_2 = 902");
    EXPECT_FALSE(entryOf(kUnit)->isHighlight()) << "in a team";
}

// Twice three petals are six, however the player has come to the page.
TEST_F(AwakeningTest, TheNeedIsOneNumber) {
    run("UPDATE mst.fork_awake_materials SET material_count = 2, material_bug = 3 "
        "WHERE character_id = 51");
    // Leaves petals as the owl's one kind of material. Were another one missing too, the same
    // dialog would come for that reason and the test would prove nothing about the petals.
    run("DELETE FROM mst.fork_awake_materials WHERE character_id = 7 AND material_character_id <> 15");
    own(kUnit, kHeron, 20);
    own(kOther, kOwl, 20);
    ownPetals(5);
    show(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    EXPECT_FALSE(OnScreen::nodesShowing("x6").empty());
    app.tap("btn_awake");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("all materials"));
    app.tapText("OK");
    app.stepSeconds(1);

    // The heron's page is the first of its scene, and this one is pushed on top of it. An owl has
    // two ways to go, so a choice of forms comes first and its button appears after one is tapped.
    DefaultTransition::pushTo(UnitAwakeningView::createFor(UnitModel::createFromSeq(kOther)), true);
    ASSERT_TRUE(app.reaches("UnitAwakeningView::AwakeSelectView"));
    EXPECT_FALSE(OnScreen::nodesShowing("x6").empty());
    app.tapText("Dusk Keeper");
    app.stepSeconds(2);
    app.tap("btn_awake");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("all materials"));
    EXPECT_EQ(app.server.countOf("unit/awake"), 0);

    // Five petals were one short in both cases and sent nothing. Six meet the need exactly, and
    // now the request goes out.
    ownPetals(6);
    show(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    app.tap("btn_awake");
    EXPECT_TRUE(app.waitUntil([this] { return app.server.countOf("unit/awake") == 1; }));
}

// The rows of a new form may come at different times.
TEST_F(AwakeningTest, NoWayLeadsToAFormKnownInPart) {
    own(kUnit, kOwl, 20);
    // A form counts as a way when its rows are there in both tables. Without its unit row form 14
    // drops out, and the owl's page skips the choice and opens the pager for form 8. Without its
    // levels form 8 drops out as well, so the owl leads nowhere and is disabled.
    run("DELETE FROM mst.units WHERE character_id = 14");
    show(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    EXPECT_EQ(OnScreen::topScreen(), "UnitAwakeningView::AwakePagerView") << "one way is left";
    run("DELETE FROM mst.unit_levels WHERE character_id = 8");
    EXPECT_FALSE(entryOf(kUnit)->isEnabled());
}

// The list of forms and their pages are about a unit that is no more.
TEST_F(AwakeningTest, AfterwardsAllIsClear) {
    own(kUnit, kOwl, 20);
    ownPetals(3);
    // The list goes underneath first, so that there is a page to return to. At the end one press
    // of back has to land here, past the choice of forms and the pager.
    show(UnitAwakeningView::create());
    DefaultTransition::pushTo(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)), true);
    ASSERT_TRUE(app.reaches("UnitAwakeningView::AwakeSelectView"));
    app.tapText("Dawn Keeper");
    app.stepSeconds(2);
    // The unit keeps its number 901 and becomes character 8. What stands under accessor_exchanged
    // is told in a dialog on the unit's page after the animation.
    app.server.answer("unit/awake", R"({"bits": 5, "materials": [],
        "awaked": {"character_id": 8, "level": 1, "folder_unit_no": 901, "bug": 1, "skill_level": 1},
        "reinforced_material": {"15": 3}, "accessor_exchanged": {"reinforced_material": {"11": 2}}})");
    // The place is worked out once, because the loop goes on tapping while the screen changes and
    // the button may no longer be found by name. The loop taps at each check until the animation
    // is on top, and still one request may be sent.
    const Vec2 button = OnScreen::middleOf(OnScreen::nodesNamed("btn_awake").at(0));
    ASSERT_TRUE(app.waitUntil([&] {
        app.tap(button);
        return OnScreen::topScreen() == "UnitAwakeningView::AwakeAnimationView";
    }));
    EXPECT_EQ(app.server.countOf("unit/awake"), 1) << "however often it is tapped";
    ASSERT_TRUE(app.reaches("UnitAwakeningView::AwakeAnimationView"));
    app.stepSeconds(8);
    app.tap(Vec2(320, 500));
    ASSERT_TRUE(app.reaches("UnitDetailView"));
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("You got these for it."));
    app.tapText("OK");
    app.stepSeconds(1);
    app.pressBack();
    EXPECT_TRUE(app.reaches("UnitAwakeningView"));
}

TEST_F(AwakeningTest, LevelsMaySaveTurns) {
    UnitModel* heron = UnitModel::createFromId(kHeron);
    SkillModel* skill = heron->getSkill();
    // The lesson is marked as not yet done in the server's world, and the client learns of it by
    // signing in again.
    skill->setCost(10);
    // A sign-in is what carries the change to the client; without it the lesson would still count
    // as done and the ordinary list would open.
    skill->setLevelupValue(3);
    // With a level-up value of 3, a skill that costs 10 stays at 10 turns while its levels add
    // power, and comes to 10 - 3 = 7 once they lower the cost.
    skill->setLevelupType(SkillLevelupType::PowerUp);
    EXPECT_EQ(SkillTurns(heron).of(skill), 10);
    skill->setLevelupType(SkillLevelupType::CostDown);
    EXPECT_EQ(SkillTurns(heron).of(skill), 7);
}

// What the new form can do: each stage tells how many turns more it takes, and what is closed how it opens.
TEST_F(AwakeningTest, TheNewFormsSkills) {
    run("UPDATE mst.unit_abilities SET unlock_type = 'bug', unlock_value = 3 WHERE character_id = 52");
    own(kUnit, kHeron, 20);
    show(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    const auto sees = [](const char* text) { return !OnScreen::nodesShowing(text).empty(); };
    EXPECT_TRUE(sees("Low Fog") && sees("12 turns") && sees("+2 turns"));
    // Pulls the list up by 70 points to bring the later stage, with its five turns more, into
    // view.
    app.drag(Vec2(320, 260), Vec2(320, 330), 60);
    app.stepSeconds(1);
    EXPECT_TRUE(sees("+5 turns"));
    app.tap("tabbutton_cskill");
    app.stepSeconds(1);
    EXPECT_TRUE(sees("Blue Crash"));
    app.tap("tabbutton_ability");
    app.stepSeconds(1);
    EXPECT_TRUE(sees("Opens with 3 bugs"));

    // The new form's ability is judged by the bugs the heron has now, and exactly three are enough
    // to open it. The page is shown again so that it reads the changed row.
    run("UPDATE usr.folders SET bug = 3 WHERE folder_unit_no = 901");
    show(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    app.tap("tabbutton_ability");
    app.stepSeconds(1);
    EXPECT_TRUE(sees("Ability 1"));
    EXPECT_FALSE(sees("Opens with 3 bugs"));
}

TEST_F(AwakeningTest, AnExFormHasAShowOfItsOwn) {
    own(kUnit, 2, 40);
    own(kOther, 33, 1);
    ownPetals(9);
    show(UnitExAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    // The unit 902 is named among the materials, so it has to vanish from the folder, while 901
    // stays and turns from character 2 into 13. Both are checked at the end.
    app.server.answer("unit/awake", R"({"bits": 5, "materials": [902],
        "awaked": {"character_id": 13, "level": 1, "folder_unit_no": 901, "bug": 1, "skill_level": 1},
        "reinforced_material": {"15": 9}})");
    app.tap("btn_awake");
    ASSERT_TRUE(app.reaches("UnitExAwakeningView::ExAwakeAnimationView")) << OnScreen::dialogText();
    app.stepSeconds(10);
    app.tap(Vec2(320, 500));
    ASSERT_TRUE(app.reaches("UnitDetailView"));
    EXPECT_EQ(UnitModel::createFromSeq(kUnit)->getId(), 13);
    EXPECT_FALSE(UnitModel::createFromSeq(kOther));
}

// Somebody precious goes only if the player agrees, and what goes with him is said before.
TEST_F(AwakeningTest, NothingPreciousGoesUnasked) {
    // Without the sample's own units of character 33, the page has to take 902 as its material,
    // and that is the one made precious below.
    run("DELETE FROM usr.folders WHERE character_id = 33");
    own(kUnit, 2, 40);
    own(kOther, 33, 1);
    // Gives 902 two reasons to ask. The questions come one after the other, the plus limit first.
    run("UPDATE usr.folders SET plus_limit = 120, potential_points = 4 WHERE folder_unit_no = 902");
    ownPetals(9);
    show(UnitExAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    const auto answer = [this](const char* words, const char* button) {
        app.stepSeconds(1);
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr(words));
        app.tapText(button);
    };
    app.tap("btn_awake");
    answer("whose plus limit you have raised", "Cancel");
    app.stepSeconds(1);
    // A "Cancel" at either question ends the attempt, and consent isn't remembered: the next tap
    // begins with the first question again. Three attempts therefore lead to one request, after
    // both have been answered with "OK" in a row.
    app.tap("btn_awake");
    answer("whose plus limit you have raised", "OK");
    answer("potential points", "Cancel");
    app.stepSeconds(1);
    EXPECT_EQ(app.server.countOf("unit/awake"), 0);
    app.tap("btn_awake");
    answer("whose plus limit you have raised", "OK");
    answer("potential points", "OK");
    EXPECT_TRUE(app.waitUntil([this] { return app.server.countOf("unit/awake") == 1; }));
}

// A closed stage says so, an open one is the way to more.
TEST_F(AwakeningTest, WhereAMaterialDrops) {
    own(kUnit, kHeron, 20);
    BackgroundCommunicator::getInstance()->inquireQuests(nullptr, nullptr, true);  // which are open
    show(UnitAwakeningView::createFor(UnitModel::createFromSeq(kUnit)));
    app.tap("Material_1");
    app.stepSeconds(1);
    // The name is too long for its label and is looked up as it is shown, cut off with an
    // ellipsis.
    app.tapText("Closed for Repai…");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("will be announced"));
    app.tapText("OK");
    app.stepSeconds(1);
    app.tapText("Behind the Hedge");
    EXPECT_TRUE(app.reaches("CoopRoleSelectionView"));
}

// He may leave it and come back; played to the end, it brings one new unit, and what was lent is gone.
TEST_F(AwakeningTest, ALesson) {
    const auto say = [this](const char* words) {
        app.stepSeconds(1);
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr(words));
        app.tapText("OK");
    };
    app.server.change([](world::World& world) { world.players[99].force_tutorials["awake"] = false; });
    app.signIn(99);
    // Counted before the lesson begins, because a lent unit joins My::folder() while it runs.
    const std::size_t units = UnitModel::getUnitsInFolder().size();
    auto open = [this] {
        show(UnitAwakeningView::create());
        EXPECT_EQ(OnScreen::topScreen(), "TutorialUnitAwakeningView");
    };
    open();
    EXPECT_EQ(My::folder().size(), units + 1);
    // An empty screen in its place is enough to end the lesson: no function is running any more,
    // and the loan has left the folder.
    show(engine::Layer::create());
    EXPECT_EQ(TutorialModel::getRunningFunction(), TutorialModel::Function::None);
    EXPECT_EQ(My::folder().size(), units);

    // A list was left on another tab before. The lesson must still show its otter where the tap
    // below expects it.
    auto* tab = UnitTab::create();  // all lists share its side
    tab->setType(UnitTab::Type::UnitList);
    tab->setIndex(1);
    open();
    say("This otter is ready");
    app.stepSeconds(1);
    app.tap(Vec2(64, 678));
    app.stepSeconds(1);
    say("who it will be");
    app.stepSeconds(3);
    say("these materials");
    app.stepSeconds(3);
    say("Go ahead");
    app.tap("btn_awake");
    // The lesson has a request of its own, apart from the unit/awake of real awakenings.
    ASSERT_TRUE(app.waitUntil([&] { return app.server.countOf("unit/tutorial_awake") == 1; }));
    ASSERT_TRUE(app.reaches("TutorialUnitAwakeningView::TutorialAwakeAnimationView"));
    app.stepSeconds(8);
    app.tap(Vec2(320, 500));
    ASSERT_TRUE(app.reaches("TutorialUnitAwakeningDetailView"));
    say("It's yours");
    app.stepSeconds(1);
    EXPECT_TRUE(TutorialGrayoutLayer::getTarget()) << "what it can do";
    app.stepSeconds(3);
    EXPECT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(TutorialModel::getState(TutorialModel::Function::Awake), TutorialModel::State::Completed);
    // One more than before in both counts. Had the loan stayed beside the new unit, My::folder()
    // would hold two more.
    EXPECT_EQ(My::folder().size(), units + 1);
    EXPECT_EQ(UnitModel::getUnitsInFolder().size(), units + 1);
}

// A link takes the words away: they are said again, and nothing goes on beside them.
TEST_F(AwakeningTest, ALessonGoesOnAfterLinks) {
    const auto say = [this](const char* words) {
        app.stepSeconds(1);
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr(words));
        app.tapText("OK");
        app.stepSeconds(1);
    };
    app.server.change([](world::World& world) { world.players[99].force_tutorials["awake"] = false; });
    app.signIn(99);
    show(UnitAwakeningView::create());
    say("This otter is ready");
    app.tap(Vec2(64, 678));
    say("who it will be");
    // These words have already been confirmed, but the lesson hasn't moved on to the materials
    // yet. After the return they must come once more, and the materials follow only when they are
    // confirmed again.
    followLink();
    say("who it will be");
    app.stepSeconds(2);
    say("these materials");
    app.stepSeconds(2);
    say("Go ahead");
    app.tap("btn_awake");
    ASSERT_TRUE(app.reaches("TutorialUnitAwakeningView::TutorialAwakeAnimationView"));
    app.stepSeconds(8);
    app.tap(Vec2(320, 500));
    ASSERT_TRUE(app.reaches("TutorialUnitAwakeningDetailView"));
    // Here the link is followed without the words being confirmed first, so they are expected just
    // once, after the return.
    app.stepSeconds(1);
    followLink();
    say("It's yours");
    EXPECT_TRUE(app.reaches("UnitView")) << OnScreen::topScreen();
}

// Whoever hasn't answered yet is asked again.
TEST_F(AwakeningTest, ALessonThatIsSkippedEndsAfterALinkToo) {
    app.server.change([](world::World& world) { world.players[99].force_tutorials["awake"] = false; });
    app.signIn(99);
    My::player()->setRank(100);
    show(UnitAwakeningView::create());
    // The first link comes while the offer to skip is open, and the offer has to be there again
    // afterwards. The second comes while an "OK" is waiting, and the lesson must then end in
    // UnitView though nobody has tapped it.
    followLink();
    app.tapText("I know it");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("OK").empty(); }));
    app.stepSeconds(1);
    followLink();
    EXPECT_TRUE(app.reaches("UnitView")) << OnScreen::dialogText();
}
