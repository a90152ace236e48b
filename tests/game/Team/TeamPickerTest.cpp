#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Team/LastSelectedMembers.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Team/Formation/RecommendEditDialogLayer.h"
#include "Classes/View/Team/Picker/ClearPartyDialogLayer.h"
#include "Classes/View/Team/Picker/TeamView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A newcomer chooses his team for the first stage. His three teams are [1, 2, 3], [1, 3] and one more.
class TeamPickerTest : public testing::Test {
protected:
    struct Picker : TeamPickerView {
        float middleOfPage() const { return getRing()->getPage()->getPositionX(); }
    };
    struct Elsewhere : Quorvane::ViewBase {
        std::string getViewId() const override { return "Elsewhere"; }
    };

    TeamPickerTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        TemporaryStoreModel::deleteFromDB("LAST_SELECTED_MEMBERS_AT_EACH_QUEST");
    }
    Picker* open(int quest = 1) {
        battle = BattleInformationModel::create();
        battle->setArea(AreaModel::create(quest));
        battle->setStage(StageModel::create(quest, 1, nullptr));
        auto* picker = engine::make<Picker>(TeamPickerKeeper::create(battle));
        engine::Director::getInstance()->runWithScene(MainScene::scene(picker));
        app.stepSeconds(1);
        return picker;
    }
    static std::vector<int> membersOf(TeamModel* team) {
        std::vector<int> seqs;
        for (int place = 0; place < 3; ++place) {
            if (const UnitModel* unit = team->getUnit(place)) seqs.push_back(unit->getSeq());
        }
        return seqs;
    }
    std::vector<int> chosen() const { return membersOf(battle->getTeam()); }

    WorldBox app;
    RefPtr<BattleInformationModel> battle;
};

}  // namespace

TEST_F(TeamPickerTest, TeamsTurnInARing) {
    Picker* picker = open();
    const auto first = chosen();
    app.tap("CarouselNext");
    std::vector<int> places;
    for (int frame = 0; frame < 9; ++frame) {
        places.push_back(static_cast<int>(picker->middleOfPage()));
        app.step();
    }
    EXPECT_THAT(places, testing::Contains(40)) << "half of what is left, each frame";
    EXPECT_EQ(places.back(), 0);
    EXPECT_EQ(My::player()->getCurrentTeamSeq(), 1);
    EXPECT_NE(chosen(), first);
    for (std::size_t i = 1; i < My::teams().size(); ++i) {
        app.tap("CarouselNext");
        app.step(20);
    }
    EXPECT_EQ(chosen(), first);

    app.drag({200, 900}, {299, 900});
    app.step(20);
    EXPECT_EQ(My::player()->getCurrentTeamSeq(), 0) << "too short";
    app.drag({400, 900}, {290, 900});
    app.step(20);
    EXPECT_EQ(My::player()->getCurrentTeamSeq(), 1);
}

TEST_F(TeamPickerTest, TheLastTeamIsKeptOrDropped) {
    open();
    app.tap("CarouselNext");
    app.step(20);
    const auto second = chosen();
    LastSelectedMembers::remember(battle);
    app.tap("CarouselBack");
    app.step(20);
    const auto first = chosen();
    battle = nullptr;
    open();
    My::player()->setCurrentTeamSeq(0);
    app.tap("btn_LastPT_on");
    app.stepSeconds(1);
    EXPECT_EQ(chosen(), second);
    EXPECT_EQ(app.server.countOf("unit/edit_deck"), 0);

    app.tap("CarouselNext");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("team 1"));
    app.tapText("Cancel");
    app.stepSeconds(1);
    EXPECT_EQ(chosen(), first) << "as it was saved";
    EXPECT_FALSE(TouchInterceptor::isIntercepted());

    app.tap("btn_LastPT_on");
    app.stepSeconds(1);
    app.tap("CarouselNext");
    app.stepSeconds(1);
    app.tapText("OK");
    ASSERT_TRUE(app.waitUntil([this] { return app.server.countOf("unit/edit_deck") == 1; }));
    ASSERT_TRUE(app.waitUntil([] { return My::player()->getCurrentTeamSeq() == 1; }));
    EXPECT_EQ(membersOf(TeamModel::create(0)), second);
    EXPECT_EQ(app.server.getWorld().players.at(My::player()->getId()).decks[0].members, second);
}

// Somebody of the team has changed on another screen.
TEST_F(TeamPickerTest, AProposalThatIsGoneAsksNothing) {
    open();
    LastSelectedMembers::remember(battle);
    open();
    app.tap("btn_LastPT_on");
    app.stepSeconds(1);
    DefaultTransition::pushTo(engine::make<Elsewhere>(), true);
    ASSERT_TRUE(app.reaches("Elsewhere"));
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("UNIT_STATUS_CHANGED_EVENT");
    DefaultTransition::popToPrevious(true);
    ASSERT_TRUE(app.reaches("TeamPickerView"));
    app.stepSeconds(1);
    app.tap("CarouselNext");
    app.step(20);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_EQ(My::player()->getCurrentTeamSeq(), 1);
}

// It begins with what helps against Old Thorn, who is of wood, and against poison, ice and hackers.
TEST_F(TeamPickerTest, TheGameProposesATeam) {
    open();
    battle->getStage()->setGimmickGroupId(2);
    int answers = 0;
    auto* dialog = RecommendEditDialogLayer::showDialog(
        [&](TeamModel* team) {
            ++answers;
            EXPECT_EQ(membersOf(team), (std::vector<int>{1, 2, 3}))
                << "the fox leads, though the otter is stronger";
        },
        battle, false);
    app.stepSeconds(1);
    auto options = dialog->getOptions();
    EXPECT_TRUE(options.useRed && !options.useBlue && !options.useGreen && !options.useYellow);
    EXPECT_EQ(options.poisonBreakWeight, 10000);
    EXPECT_EQ(options.protectBreakWeight, 1000);
    EXPECT_EQ(options.antiHackingWeight, 100);
    app.drag({300, 400}, {300, 900});
    app.stepSeconds(1);
    app.tapText("Poison");
    options = dialog->getOptions();
    EXPECT_EQ(options.poisonBreakWeight, 0);
    EXPECT_EQ(options.protectBreakWeight, 10000);
    app.tap("ok");
    ASSERT_TRUE(app.waitUntil([&] { return answers > 0; }));
    app.stepSeconds(1);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    EXPECT_EQ(app.find(MainScene::currentScene(), "scroll_anchor"), nullptr);
}

// Refused, the picker is as before; the enemies stay those of the first scan.
TEST_F(TeamPickerTest, StartAsksTheServerOnce) {
    open();
    app.server.change([](world::World& world) {
        auto& player = world.players.at(My::player()->getId());
        player.stamina = 0;
        player.stamina_at = player.last_login_at;
    });
    app.tap("btn_Start");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_FALSE(BattleMediator::hasStashedData());
    app.tapText("OK");
    app.stepSeconds(1);
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    app.tap("btn_Start");
    ASSERT_TRUE(app.waitUntil([this] { return app.server.countOf("quest/solo/crack") == 2; }));
    EXPECT_EQ(app.server.countOf("quest/solo/scan"), 1);
}

// The server has taken the price, but its answer gets lost. Whether he tries again at once or later: it is
// the same battle.
TEST_F(TeamPickerTest, AStartWithoutAnAnswerIsPaidOnce) {
    const auto sendStartIntoTheVoid = [this] {
        open();
        ASSERT_TRUE(app.waitUntil([this] { return !battle->floorEnemies.empty(); }));
        app.server.disturb(GameServer::Fault::noAnswer, 9);
        app.tap("btn_Start");
        ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Try again?"));
        EXPECT_TRUE(BattleMediator::isValidStashedData());
    };
    const auto isFighting = [] {
        const auto* battle = Battle::BattleSceneBase::getInstance();
        return battle && battle->isRunning();
    };
    const auto energy = [this] { return app.server.getWorld().players.at(My::player()->getId()).stamina; };
    const int cost = StageModel::create(1, 1, nullptr)->getCost(), before = energy();
    sendStartIntoTheVoid();
    app.tapText("Yes");
    ASSERT_TRUE(app.waitUntil(isFighting));
    EXPECT_EQ(energy(), before - cost);
    EXPECT_EQ(My::player()->getEnergy(), before - cost);

    app.stepSeconds(1);  // its scene has faded in
    BattleMediator::deleteStashedData();
    sendStartIntoTheVoid();
    app.tapText("No");
    app.stepSeconds(1);
    app.tap("btn_Start");
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "ConfirmResumeBattleView"; }));
    app.stepSeconds(1);
    app.tapText("Yes");
    ASSERT_TRUE(app.waitUntil(isFighting));
    EXPECT_EQ(energy(), before - 2 * cost);
}

// Three lanterns or a polygon open the gate; with two lanterns it takes the polygon.
TEST_F(TeamPickerTest, WhatAStartCostsIsAsked) {
    app.server.change([](world::World& world) { world.players.at(99).items["paper_lantern"] = 2; });
    app.signIn(99);
    open(17);
    battle->getStage()->setLocked(true);
    app.tap("btn_Start");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("It takes Polygons × 1")) << "the first that he can pay";
    app.tapText("Cancel");
    app.stepSeconds(1);

    StageModel* errand = StageModel::create(20, 1, nullptr);
    errand->setLimitCount(3);
    errand->setPlayCount(1);
    errand->save();
    open(20);
    for (int attempt = 0; attempt < 2; ++attempt) {
        app.tap("btn_Start");
        ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr("stage: 2")) << "each attempt asks anew";
        app.tapText("Cancel");
        app.stepSeconds(1);
    }
    EXPECT_EQ(app.server.countOf("quest/solo/crack"), 0);
    app.tap("btn_Start");
    app.tapText("OK");
    EXPECT_TRUE(app.waitUntil([this] { return app.server.countOf("quest/solo/crack") == 1; }));
}

// Whoever has used his own keys up, and has signed in again meanwhile, is still lent one.
TEST_F(TeamPickerTest, TheLessonAboutKeysLendsOne) {
    app.signIn(99);
    TutorialModel::run(TutorialModel::Function::LockQuest);
    open(2);
    engine::Director::getInstance()->runWithScene(
        MainScene::scene(TeamPickerView::create(TeamPickerKeeper::create(battle))));
    app.stepSeconds(1);
    TutorialModel::run(TutorialModel::Function::None);
    app.server.change([](world::World& world) { world.players.at(99).items["garden_key"] = 0; });
    app.signIn(99);
    ASSERT_TRUE(My::itemOf("garden_key"));
    app.tap("btn_Start");
    for (const char* words : {"Here is one!", "It takes Garden Key × 1"}) {
        app.stepSeconds(1);
        EXPECT_THAT(OnScreen::dialogText(), HasSubstr(words));
        app.tapText("OK");
    }
    EXPECT_TRUE(app.waitUntil([this] { return app.server.countOf("quest/solo/crack") == 1; }));
}

// The player's teams and the picker's copies, the device and the server know the new name.
// Whoever earns more in an event has his points beside him; the stage's own count, too.
TEST_F(TeamPickerTest, AnEventCountsItsPoints) {
    auto* db = Quorvane::SQLiteManager::getInstance();
    for (const char* sql :
         {"DELETE FROM mst.defrag_ops_schedules", "DELETE FROM mst.defrag_ops_point_conditions",
          "INSERT INTO mst.defrag_ops_schedules VALUES (7, '2020-01-01 00:00:00', '2037-12-31 00:00:00')",
          "INSERT INTO mst.defrag_ops_point_conditions VALUES (1, 7, 'character_color', '=', 'red', 1500), "
          "(2, 7, 'quest_id', '=', '1', 200)"})
        ASSERT_TRUE(db->exec(sql)) << sql;
    DefragEventModel::clearCache();
    open();
    ASSERT_EQ(battle->getTeam()->getLeader()->getColor(), UnitColor::Red);
    EXPECT_FALSE(OnScreen::nodesShowing("1,500").empty());
    EXPECT_FALSE(OnScreen::nodesShowing("1,700").empty()) << "with the stage's";
    // It ends while the screen is open: the page stays as it is.
    for (const char* table : {"schedules", "point_conditions"})
        db->exec(std::string("DELETE FROM mst.defrag_ops_") + table + " WHERE defrag_ops_schedule_id = 7");
    app.tap("CarouselNext");
    app.step(20);
    EXPECT_FALSE(OnScreen::nodesShowing("1,700").empty());
}

TEST_F(TeamPickerTest, ATeamGetsAName) {
    open();
    app.tap("change_PartyName");
    app.stepSeconds(1);
    Node* box = AppBox::find(MainScene::currentScene(), "edit_box");
    ASSERT_TRUE(box) << OnScreen::dialogText();
    app.tap(box);
    engine::input::typeText("River Guard");
    app.tapText("OK");
    ASSERT_TRUE(app.waitUntil([this] { return app.server.countOf("unit/edit_deck") == 1; }));
    app.stepSeconds(1);
    EXPECT_EQ(TeamModel::create(0)->getName(), "River Guar") << "ten characters";
    EXPECT_EQ(My::teams()[0]->getName(), "River Guar");
    EXPECT_EQ(app.server.getWorld().players.at(My::player()->getId()).decks[0].name, "River Guar");
}

// Twelve parties: six of players further on, four of equals, two of beginners. Ten are shown, and at the next
// look those come first that weren't there.
TEST_F(TeamPickerTest, OthersShowHowTheyDidIt) {
    open();
    std::vector<int> copied;
    auto* dialog = ClearPartyDialogLayer::showDialog(
        battle->getStage(), My::teams(), 1,
        [&](int team, const std::vector<int>& unitIds) {
            copied = unitIds;
            copied.push_back(team);
        },
        nullptr);
    ASSERT_TRUE(app.waitUntil([&] { return !dialog->getShownParties().empty(); }));
    auto seen = [dialog] {
        std::map<int, int> bySegment;
        std::set<const void*> all;
        for (const auto* party : dialog->getShownParties()) {
            ++bySegment[party->getSegmentId()];
            all.insert(party);
        }
        EXPECT_EQ(all.size(), 10u) << "nobody twice";
        std::vector<int> counts;
        for (const auto& [segment, count] : bySegment) counts.push_back(count);
        return counts;
    };
    EXPECT_THAT(seen(), ElementsAre(2, 4, 4)) << "beginners, equals, those further on";
    app.stepSeconds(2);
    app.tap("btn_update");
    EXPECT_THAT(seen(), ElementsAre(4, 6));
    app.stepSeconds(2);
    app.tap("btn_copy");
    app.stepSeconds(2);
    app.tap("btn_ok");
    ASSERT_EQ(copied.size(), 5u) << "four units and the team";
    EXPECT_EQ(copied.back(), 1);
}
