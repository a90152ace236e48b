#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Enhance/EnhanceLessons.h"
#include "Classes/debug/LessonFinger.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <algorithm>
#include <set>
#include <utility>

namespace {

using Lesson = TutorialModel::Function;

// Mira, to whom a lesson on growth is still due.
class EnhanceLessonsTest : public testing::TestWithParam<Lesson> {
protected:
    EnhanceLessonsTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    ~EnhanceLessonsTest() { TutorialModel::run(Lesson::None); }

    void setDue(Lesson lesson) {
        const std::string name = TutorialModel::fromFunction(lesson);
        app.server.change([&](world::World& world) { world.players[99].force_tutorials[name] = false; });
        TutorialModel::updateStatus({{name, Value(false)}});
        if (TutorialModel::getState(lesson) == TutorialModel::State::Locked) TutorialModel::run(lesson);
    }
    void open(Lesson lesson) {
        auto* list = createDueLesson({lesson});
        ASSERT_TRUE(list);
        engine::Director::getInstance()->runWithScene(MainScene::scene(list));
        app.step();
    }
    // As the arrows and words say.
    bool followsTo(const std::string& screen) {
        constexpr int kFrames = 20000;
        for (int i = 0; i < kFrames; ++i) {
            if (!finger.isDown() && !OnScreen::isChanging() && OnScreen::topScreen() == screen) return true;
            finger.play();
            app.step();
            if (const Node* target = TutorialGrayoutLayer::getTarget()) lit.insert(target->getName());
            for (UnitModel* unit : My::folder()) {
                constexpr int kLentUnit = -10;
                if (unit->getSeq() == kLentUnit) shown = {unit->getLevel(), unit->getSkill()->getLevel()};
            }
        }
        ADD_FAILURE() << OnScreen::topScreen() << " isn't left: " << finger.whyNot();
        return false;
    }
    static bool isAnythingLent() {
        const auto isLent = [](const UnitModel* unit) { return unit->getSeq() < -9; };
        return std::any_of(My::folder().begin(), My::folder().end(), isLent) ||
               std::any_of(My::materialFolder().begin(), My::materialFolder().end(), isLent);
    }

    WorldBox app;
    LessonFinger finger;
    std::set<std::string> lit;  // what the player was shown
    std::pair<int, int> shown;  // how far the lent unit came: its level, and that of its skill
};

}  // namespace

TEST_P(EnhanceLessonsTest, EndsInTheMenuWithAPresent) {
    Quorvane::SQLiteManager::getInstance()->exec(  // more charms than there is room for
        "UPDATE mst.tutorial_sequence_materials SET count = 120 WHERE tutorial_type = 'limit_break' AND "
        "seq_no = 2");
    const std::size_t units = My::folder().size();
    const int bits = My::player()->getBit();
    setDue(GetParam());
    open(GetParam());
    ASSERT_TRUE(followsTo("UnitView"));
    app.stepSeconds(1);
    EXPECT_EQ(TutorialModel::getState(GetParam()), TutorialModel::State::Completed);
    EXPECT_TRUE(app.server.getWorld().players[99].force_tutorials[TutorialModel::fromFunction(GetParam())]);
    EXPECT_FALSE(isAnythingLent());
    EXPECT_EQ(My::folder().size(), units + 1) << "the lent one stays";
    const world::Unit gift = app.server.getWorld().players[99].units.back();
    constexpr int kCharmsKept = 10;
    if (GetParam() == Lesson::LimitBreak)
        EXPECT_EQ(gift.attack_plus, kCharmsKept) << "99 win every battle of a first evening";
    else
        EXPECT_EQ(std::pair(gift.level, gift.skill_level), shown);
    EXPECT_EQ(My::player()->getBit(), bits);
    EXPECT_EQ(OnScreen::blockers(), "");
    EXPECT_EQ(lit.count("AfterPlusAttack") == 1, GetParam() == Lesson::LimitBreak);
}
INSTANTIATE_TEST_SUITE_P(All, EnhanceLessonsTest,
                         testing::Values(Lesson::Enhance, Lesson::SkillLevel, Lesson::LimitBreak,
                                         Lesson::BugUp),
                         [](const auto& each) { return TutorialModel::fromFunction(each.param); });

TEST_P(EnhanceLessonsTest, EndWhereTheyHaveNothingToLend) {
    const std::string lesson = TutorialModel::fromFunction(GetParam());
    for (const char* missing : {"3", "2"}) {
        Quorvane::SQLiteManager::getInstance()->exec(
            "DELETE FROM mst.tutorial_sequence_materials WHERE tutorial_type = '" + lesson +
            "' AND seq_no = " + missing);
        setDue(GetParam());
        open(GetParam());
        ASSERT_TRUE(followsTo("UnitView")) << missing;
        app.stepSeconds(1);
        EXPECT_EQ(TutorialModel::getState(GetParam()), TutorialModel::State::Completed);
        EXPECT_FALSE(isAnythingLent());
        EXPECT_EQ(OnScreen::blockers(), "");
    }
}

// Both would be marked with what is chosen of one.
TEST_F(EnhanceLessonsTest, LendSeedsInPlaceOfThePlayersOwn) {
    constexpr int kSeed = 11;
    RefPtr<UnitModel> own = UnitModel::createFromId(kSeed);
    own->setCount(7);
    own->save();
    setDue(Lesson::Enhance);
    open(Lesson::Enhance);
    ASSERT_TRUE(followsTo("TutorialUnitEnhanceView::SelectMaterialView"));
    EXPECT_FALSE(OnScreen::nodesShowing("x7").empty()) << "none is lent yet";
    ASSERT_TRUE(followsTo("TutorialUnitEnhanceView::EnhanceDetailView"));
    ASSERT_TRUE(followsTo("TutorialUnitEnhanceView::SelectMaterialView"));
    bool areLentShown = false, areOwnShown = false;
    while (OnScreen::topScreen() == "TutorialUnitEnhanceView::SelectMaterialView") {
        finger.play();
        app.step();
        areLentShown |= !OnScreen::nodesShowing("x3").empty();
        areOwnShown |= !OnScreen::nodesShowing("x7").empty();
    }
    EXPECT_TRUE(areLentShown);
    EXPECT_FALSE(areOwnShown);
}

// Who knows the game may skip them; a refusal costs nothing, and who leaves begins anew.
TEST_F(EnhanceLessonsTest, CanBeLeft) {
    const std::size_t units = My::folder().size();
    My::player()->setRank(100);
    setDue(Lesson::Enhance);
    open(Lesson::Enhance);
    app.server.refuseOnce("mission/tutorial_enhance", 4711);
    app.tapText("I know it");
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::dialogText().find("4711") != std::string::npos; }))
        << OnScreen::dialogText();
    app.tapText("OK");
    ASSERT_TRUE(followsTo("TutorialUnitEnhanceView::EnhanceDetailView"));
    EXPECT_TRUE(isAnythingLent());

    DefaultTransition::transitTo(TransitViews::Unit, DefaultTransition::kAlone);
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_FALSE(isAnythingLent());
    EXPECT_EQ(My::folder().size(), units);
    EXPECT_EQ(TutorialModel::getRunningFunction(), Lesson::None);

    open(Lesson::Enhance);
    app.tapText("I know it");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    app.tapText("OK");
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(TutorialModel::getState(Lesson::Enhance), TutorialModel::State::Completed);
}
