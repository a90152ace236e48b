// A newcomer's first battle, played by a finger that only does what it's told.
#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/Keeper/Battle/BattleMediator.h"
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/LessonFinger.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <numeric>

namespace {

using Battle::TutorialBattleNode;

class GuidedBattleTest : public testing::Test, TitleKeeper::Delegate {
protected:
    static void SetUpTestSuite() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app = std::make_unique<WorldBox>();
        app->signIn();
        app->scene();
        app->server.change([](world::World& world) {
            world::Player& newcomer = world.players[My::player()->getId()];
            newcomer.tutorial_progress = 1;
            newcomer.stages.erase("9-1");
        });
        My::player()->setTutorialProgress(1);
        bool hasQuests = false;
        BackgroundCommunicator::getInstance()->inquireQuests([&] { hasQuests = true; }, nullptr, true);
        ASSERT_TRUE(app->waitUntil([&] { return hasQuests; }));
    }
    static void TearDownTestSuite() { app.reset(); }

    // As the title does it.
    void enter() {
        const RefPtr<TitleKeeper> keeper = TitleKeeper::create();
        const RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
        battle->setArea(My::questsOf(QuestType::Tutorial).front());
        battle->setStage(battle->getArea()->getAvailableStages().front());
        battle->setTeam(My::currentTeam());
        keeper->setDelegate(this);
        answers = 0;
        keeper->scanForTutorial(battle);
        ASSERT_TRUE(app->waitUntil([this] { return answers == 1; }));
        keeper->crackForTutorial(battle);
        ASSERT_TRUE(app->waitUntil([this] { return answers == 2; }));
        keeper->setDelegate(nullptr);
        ASSERT_NE(BattleMediator::gotoBattle(battle), nullptr);
        steps.clear();
    }
    // Until the step has begun, or the battle is over. Notes the steps on the way.
    static constexpr int kEnd = -1;
    bool playTo(int step) {
        constexpr int kFrames = 40000;
        for (int i = 0; i < kFrames; ++i) {
            const TutorialBattleNode* lesson = TutorialBattleNode::ofBattle();
            if (!lesson && !steps.empty()) return false;
            const int now = lesson ? lesson->getState() : 0;
            if (now != 0 && (steps.empty() || steps.back() != now)) { steps.push_back(now); fprintf(stderr, "%d at %d\n", now, i); }
            if (now == step) return true;
            finger.play();
            app->step();
        }
        ADD_FAILURE() << "step " << (steps.empty() ? 0 : steps.back()) << " doesn't end";
        return false;
    }

    void successScan() override { ++answers; }
    void successCrack() override { ++answers; }

    static inline std::unique_ptr<WorldBox> app;
    LessonFinger finger;
    std::vector<int> steps;
    int answers = 0;
};

}  // namespace

TEST_F(GuidedBattleTest, ANewcomerGetsThrough) {
    enter();
    EXPECT_FALSE(playTo(kEnd));
    EXPECT_EQ(My::player()->getTutorialProgress(), 20);
}

TEST_F(GuidedBattleTest, TheFirstFloorFalls) {
    for (int i = 0; i < 3; ++i) fprintf(stderr, "unit %d\n", My::currentTeam()->getUnit(i) ? My::currentTeam()->getUnit(i)->getId() : 0);
    enter();
    EXPECT_TRUE(playTo(29));
}
