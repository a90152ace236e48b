// Battles that try skills by themselves.
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Common/Skill/EnemySkillModelBase.h"
#include "Classes/Battle/Common/Skill/ReplaceSkill.h"
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillModelBase.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/Skill/SkillDebugScene.h"
#include "Classes/debug/Skill/UnitSkillDebugScene.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "platform/engine/runtime/Director.h"
#include "tests/debug/DebugBattle.h"
#include "tests/support/SentRequests.h"

using namespace Battle;

namespace {

class SkillBattleTest : public DebugBattle {
protected:
    static void SetUpTestSuite() {
        DebugBattle::SetUpTestSuite();
        Tables::createUserTables();
        Tables::createCacheTables();
    }
    void enter(SkillBattleBase* battle) {
        ASSERT_TRUE(battle);
        entered = battle;
        battle->loadResources([battle] { app->scene()->addChild(battle); });
    }
    ~SkillBattleTest() override { entered->removeFromParent(); }
    engine::RefPtr<SkillBattleBase> entered;

    // What each of the player's turns began with.
    std::vector<std::string> turns(SkillBattleBase& battle, std::size_t count) {
        std::vector<std::string> seen;
        bool wasInput = false;
        app->stepUntil(
            [&] {
                const bool isInput =
                    battle.getBattleManager()->getCurrentState().isState(StateId::PlayerInput);
                if (isInput && !wasInput) {
                    std::string turn;
                    for (int index = 1; index <= 3; ++index) {
                        turn += !enemy(index)->isAlive() ? '-' : enemy(index)->getTurn() == 1 ? '!' : '.';
                    }
                    seen.push_back(turn);
                }
                wasInput = isInput;
                return seen.size() == count;
            },
            20000);
        return seen;
    }
};

template <class Battle>
struct Watched : Battle {
    void moveToMain() override { ++timesLeft; }
    int timesLeft = 0;
};

TEST_F(SkillBattleTest, EachEnemyUsesEachSkillOnceAndDies) {
    const auto& enemies = models.area->children().front()->children();
    for (std::size_t owner : {0, 0, 2}) {
        enemies[owner]->children().front()->AddChild(
            makeSkill(EnemySkillModelBase::kTypeName, "[effect:heal, target:enemy_all, val:1]", "", ""));
    }
    models.root->SetValue("system_message_check", 1);  // a raid's
    BattleBackup::saveNow({{BattleBackup::kBattleKey, "the player's own"}});
    SentRequests sent;

    auto* battle = engine::make<Watched<SkillDebugScene>>(static_cast<BattleModel*>(models.root));
    enter(battle);
    EXPECT_EQ(turns(*battle, 6), (std::vector<std::string>{"!..", "!..", "-..", "--.", "--!", "---"}));
    EXPECT_TRUE(app->stepUntil([&] { return battle->timesLeft > 0; }, 3000));
    EXPECT_EQ(sent.count(), 0u);
    auto* stored = TemporaryStoreModel::create(BattleBackup::kBattleKey);
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->getValue(), "the player's own");
}

TEST_F(SkillBattleTest, UnitSkillsOfAFileAreTriedInItsOrder) {
    app->write("CheckUnitSkill.txt",
               "Heal@[effect:heal, target:party, val:10]@a remark\n"
               "no skill\n"
               "@[effect:heal, target:party, val:20]\n");
    auto* battle = engine::make<Watched<UnitSkillDebugScene>>(static_cast<BattleModel*>(models.root));
    enter(battle);
    std::vector<std::string> names;
    EXPECT_TRUE(app->stepUntil(
        [&] {
            const UnitNode* unit = PartyNode::ofBattle() ? PartyNode::currentUnit() : nullptr;
            const std::string name = unit ? unit->getSkillName() : "";
            if (!name.empty() && (names.empty() || names.back() != name)) names.push_back(name);
            return names.size() == 2;
        },
        5000));
    EXPECT_EQ(names, (std::vector<std::string>{"1:Heal", "3:"}));
    battle->giveupBattle(nullptr);
    EXPECT_EQ(battle->timesLeft, 1);
}

}  // namespace
