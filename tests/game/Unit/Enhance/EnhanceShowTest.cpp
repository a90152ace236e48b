#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Enhance/EnhanceDetailView.h"
#include "Classes/View/Unit/Folder/UnitView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

namespace {

constexpr const char* kDetail = "UnitEnhanceView::EnhanceDetailView";
constexpr int kFox = 19, kRare = 5, kAcorn = 16;

// Mira before a young fox: level 2, with 40 of the next 100.
class EnhanceShowTest : public testing::Test {
protected:
    EnhanceShowTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        signInWith(1, 2, 40);
        engine::Director::getInstance()->runWithScene(MainScene::scene(UnitView::create()));
        app.step();
    }

    void signInWith(int foxId, int level, int experience) {
        app.server.change([=](world::World& world) {
            world::Player& mira = world.players[99];
            mira.reinforced_material[kAcorn] = 50;
            for (world::Unit& unit : mira.units) {
                if (unit.folder_unit_no == kRare) unit.character_id = 41;
                if (unit.folder_unit_no != kFox) continue;
                unit.character_id = foxId;
                unit.level = level;
                unit.experience = experience;
            }
            mira.weapons[0].folder_unit_no = kRare;
            mira.weapons[0].slot = 0;
        });
        app.signIn(99);
    }
    void open(UnitModel* material) {
        keeper = UnitEnhanceKeeper::create();
        keeper->load();
        keeper->setBaseUnit(findInFolder(kFox));
        keeper->addMaterial(material);
        DefaultTransition::pushTo(UnitEnhanceView::EnhanceDetailView::create(keeper), true);
        ASSERT_TRUE(app.reaches(kDetail));
    }
    static UnitModel* stackOf(int id, int count) {
        UnitModel* stack = UnitModel::createFromId(id);
        stack->setCount(count);
        return stack;
    }
    static UnitModel* acorns(int count) { return stackOf(kAcorn, count); }
    // To the first moment of the show.
    void enhance() {
        app.server.change([](world::World& world) { world.chances = 20000; });  // no lucky roll
        app.tap("btn_enhance");
        ASSERT_TRUE(app.waitUntil([this] {
            app.pressBack();  // too late
            return OnScreen::topScreen() != kDetail;
        }));
        ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceAnimationView"));
        app.stepSeconds(1);
        app.tap(kMiddle);
        ASSERT_TRUE(app.stepUntil([] { return OnScreen::topScreen() == kDetail; }));
    }
    // What "Next_EXP" has shown, and how often a new level was announced.
    void watch(int frames) {
        for (int i = 0; i < frames; ++i) {
            const std::string now = shown("Next_EXP");
            if (!now.empty() && (missing.empty() || missing.back() != now)) missing.push_back(now);
            const bool isSign = !OnScreen::nodesNamed("enhance overlay").empty();
            levelSigns += isSign && !isSignShown;
            isSignShown = isSign;
            app.step();
        }
    }
    // A heron that could awaken then. Ends when all has been counted.
    void growToTheTop() {
        signInWith(51, 19, 0);
        open(acorns(50));
        for (UnitModel* stack : My::materialFolder()) {
            if (stack->getGainExperience() == 2000) keeper->addMaterial(stackOf(stack->getId(), 1));
        }
        enhance();
        app.stepSeconds(1);
        app.tap(kMiddle);
    }
    void expectAllClear() {
        EXPECT_EQ(shown("Next_EXP"), "170");
        EXPECT_EQ(findInFolder(kFox)->getLevel(), 4);
        EXPECT_EQ(OnScreen::blockers(), "");
        app.pressBack();
        EXPECT_TRUE(app.reaches("UnitView"));
    }
    static std::string shown(const char* label) {
        const auto labels = OnScreen::nodesNamed(label);
        return labels.empty() ? "" : dynamic_cast<engine::Label&>(*labels[0]).getString();
    }

    static constexpr Vec2 kMiddle{320, 500};
    WorldBox app;
    RefPtr<UnitEnhanceKeeper> keeper;
    std::vector<std::string> missing;
    int levelSigns = 0;
    bool isSignShown = false;
};

}  // namespace

// 24 acorns bring 10 each: 60 for level 3, 150 for level 4, and 30 of the next 200 remain.
TEST_F(EnhanceShowTest, TheGaugeTellsTheTruth) {
    open(acorns(24));
    enhance();
    watch(60 * 8);
    EXPECT_EQ(missing.size(), 30u + 30 + 30 + 1) << "thirty ticks for each level, and for the rest";
    missing.resize(4);
    EXPECT_THAT(missing, testing::ElementsAre("60", "58", "56", "54"));
    EXPECT_EQ(levelSigns, 2);
    expectAllClear();
}

TEST_F(EnhanceShowTest, ATapSkipsTheCounting) {
    open(acorns(24));
    enhance();
    ASSERT_TRUE(app.reaches(kDetail));
    app.pressBack();  // not now
    app.tap(kMiddle);
    watch(60 * 3);
    EXPECT_EQ(levelSigns, 1);
    expectAllClear();
}

// Somewhere else all is as usual, and the fox has grown all the same.
TEST_F(EnhanceShowTest, ALinkLeadsAwayInTheMiddle) {
    open(acorns(24));
    enhance();
    watch(40);
    DefaultTransition::transitTo(TransitViews::Gift, DefaultTransition::kAlone);
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::topScreen() != kDetail && !OnScreen::isChanging(); }));
    app.stepSeconds(3);
    EXPECT_EQ(OnScreen::blockers(), "");
    EXPECT_EQ(findInFolder(kFox)->getLevel(), 4);
    app.pressBack();
    EXPECT_FALSE(OnScreen::topScreen().empty());
}

// A rare unit with a weapon; a refusal asks everything again.
TEST_F(EnhanceShowTest, NothingPreciousGoesUnasked) {
    const auto asks = [this](const char* words) {
        return app.waitUntil([&] { return OnScreen::dialogText().find(words) != std::string::npos; });
    };
    open(findInFolder(kRare));
    My::player()->setBit(0);
    app.tap("btn_enhance");
    ASSERT_TRUE(asks("bits")) << OnScreen::dialogText();
    app.tapText("OK");

    My::player()->setBit(1000000);
    for (const bool isSure : {false, true}) {
        app.tap("btn_enhance");
        ASSERT_TRUE(asks("Somebody rare")) << OnScreen::dialogText();
        app.tapText("Yes");
        ASSERT_TRUE(asks("carries weapons")) << OnScreen::dialogText();
        app.tapText(isSure ? "Yes" : "No");
        EXPECT_EQ(app.reaches("UnitEnhanceView::EnhanceAnimationView"), isSure);
    }
    EXPECT_FALSE(findInFolder(kRare));
}

// Its ability opens at level 10. What came for the material's weapon is told there, once.
TEST_F(EnhanceShowTest, ANewAbilityOpensBeforeTheNews) {
    signInWith(2, 9, 890);
    open(findInFolder(kRare));
    app.tap("btn_enhance");
    for (int i = 0; i < 2; ++i) {
        app.stepSeconds(1);
        app.tapText("Yes");
    }
    ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceAnimationView"));
    ASSERT_TRUE(app.reaches("UnitEnhanceView::AbilityUnlockAnimationView"));
    EXPECT_EQ(OnScreen::nodesNamed("lock").size(), 1u);
    app.pressBack();  // not now
    app.tap(kMiddle);
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_NE(OnScreen::dialogText().find("You got these for it."), std::string::npos);
    EXPECT_TRUE(OnScreen::nodesNamed("lock").empty());
    app.tapText("OK");
    app.stepSeconds(1);
    app.pressBack();
    ASSERT_TRUE(app.reaches(kDetail));
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_EQ(OnScreen::blockers(), "");
}

// Limit, plus values, skill and bugs follow the level, each with its sign; the last bug has a screen of its
// own.
TEST_F(EnhanceShowTest, AllElseRisesToo) {
    constexpr int kCharm = 12, kPrimer = 17, kLimit = 48;
    signInWith(13, 60, 0);
    app.server.change([](world::World& world) {
        world::Player& mira = world.players[99];
        for (int stack : {kCharm, kPrimer, kLimit}) mira.reinforced_material[stack] = 5;
        for (world::Unit& unit : mira.units) {
            if (unit.folder_unit_no == kRare) unit.character_id = 1;
            if (unit.folder_unit_no == kFox) unit.bug = 98;
        }
    });
    app.signIn(99);
    open(findInFolder(kRare));
    const int plus = findInFolder(kFox)->getPlusCount(), limit = findInFolder(kFox)->getPlusLimit();
    for (int id : {kCharm, kPrimer, kLimit}) keeper->addMaterial(stackOf(id, 1));
    app.tap("btn_enhance");
    app.stepSeconds(1);
    app.tapText("Yes");  // one of them carries a weapon
    ASSERT_TRUE(app.reaches("UnitEnhanceView::EnhanceAnimationView"));
    ASSERT_TRUE(app.reaches("UnitEnhanceView::BugMaxAnimationView"));
    app.stepSeconds(5);
    app.tap(kMiddle);
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_NE(OnScreen::dialogText().find("You got these for it."), std::string::npos);
    app.tapText("OK");
    app.stepSeconds(1);
    UnitModel* grown = findInFolder(kFox);
    EXPECT_TRUE(grown->isBugMax());
    EXPECT_GT(grown->getPlusCount(), plus);
    EXPECT_GT(grown->getPlusLimit(), limit);
    EXPECT_EQ(shown("NowAttack"), std::to_string(grown->getAttackTotal()));
    EXPECT_EQ(OnScreen::blockers(), "");
    app.pressBack();
    EXPECT_TRUE(app.reaches("UnitView"));
}

// It has just come to its highest level, and another form is open to it.
TEST_F(EnhanceShowTest, ThenItCouldAwaken) {
    growToTheTop();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_NE(OnScreen::dialogText().find("could awaken now"), std::string::npos) << OnScreen::dialogText();
    app.tapText("Yes");
    EXPECT_TRUE(app.reaches("UnitAwakeningView::AwakePagerView"));
    EXPECT_EQ(OnScreen::blockers(), "");
}

// Two things at once would take each other's place.
TEST_F(EnhanceShowTest, AMissionThatAskedForItComesFirst) {
    MissionModel* mission = My::challengingGuideMission();
    mission->setMissionId(5);
    mission->setAchievementCriterionType(AchievementCriterionType::UnitCountGeLevel30);
    mission->setProgress(1);
    mission->setProgressMax(1);
    growToTheTop();
    ASSERT_TRUE(
        app.waitUntil([] { return OnScreen::topScreen() != kDetail || !OnScreen::dialogText().empty(); }));
    EXPECT_EQ(OnScreen::topScreen() + OnScreen::dialogText(), "GuideMissionView");
}
