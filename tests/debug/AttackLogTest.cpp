// The log that is written while a battle goes on.
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/debug/Log/DebugAttackLogLayer.h"
#include "Classes/debug/Log/LogEntries.h"
#include "Classes/debug/Log/LogPrinters.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Files.h"
#include "tests/debug/DebugBattle.h"

using namespace Battle;

namespace {

// Feeds the log of a running battle by hand: tests call its handlers with made-up damage records,
// so no hit points are lost and the expected text follows from the fixed values in SetUp.
class AttackLogTest : public DebugBattle {
protected:
    void SetUp() override {
        const struct {
            const char* name;
            long long attack, defense, heal, hp;
            int taps;
        } units[] = {
            {"Unit A", 152, 35, 41, 300, 3}, {"Unit B", 98, 8, 25, 280, 3}, {"Unit C", 121, 120, 30, 320, 4}};
        Model* party = models.unit->GetParent();
        // Unit 1 comes with the sample battle; 2 and 3 are added beside it. This has to precede
        // start, which builds the scene from the models.
        for (int index = 1; index <= 3; ++index) {
            Model* unit = index == 1 ? models.unit : SampleBattle::add("UnitModel", party);
            const auto& row = units[index - 1];
            unit->SetValue("index", index);
            unit->SetValue("name", std::string(row.name));
            unit->SetValue("attack", row.attack);
            unit->SetValue("defense", row.defense);
            unit->SetValue("heal", row.heal);
            unit->SetValue("hp", row.hp);
            unit->SetValue("max_hp", row.hp);
            unit->SetValue("max_tap_count", row.taps);
        }
        start();
        log = dynamic_cast<IDebugBattleSceneBase&>(*scene).getDebugAttackLogLayer();
        ASSERT_TRUE(log);
        // Drops what the opening of the battle may have written, so that tests can count entries
        // from zero.
        log->clear();
        setEnemy(1, "Enemy A", 85, 40, 450, 600);
        setEnemy(2, "Enemy B", 132, 0, 300, 300);
        PartyNode::ofBattle()->setCurrentHp(720);
        // Comes after the new values, because the log tells changes against what it knows: Enemy
        // A's defense is later told as 40 → 0.
        log->beginAppearEnemy();
    }
    // Writes to the model of the enemy's current state data. hp is what is left and most the
    // maximum, so 450 and 600 make an enemy at 75%.
    void setEnemy(int index, const char* name, long long attack, long long defense, long long hp,
                  long long most) {
        Model* form = enemy(index)->getCurrentStateData()->GetModel();
        form->SetValue("name", std::string(name));
        form->SetValue("attack", attack);
        form->SetValue("defense", defense);
        form->SetValue("max_hp", most);
        form->SetValue("hp", hp);
    }
    DamageInfo hit(CharacterNode* attacker, CharacterNode* target, long long value) {
        DamageInfo record;
        record.invoker = attacker;
        record.target = target;
        record.value = value;
        return record;
    }
    // Hands a message straight to one handler of the log. The message lives on the stack and is
    // gone once this returns.
    void tell(void (DebugAttackLogLayer::*hear)(Message*), int type, const char* kind,
              const std::vector<DamageInfo>& records) {
        Message message(type);
        message.SetValue(MessageParameter::DamageType, std::string(kind));
        message.SetValue(MessageParameter::DamageInfos, records);
        (log->*hear)(&message);
    }
    // Counts from 1, like the numbers in brackets in the log.
    UnitNode* unit(int index) { return PartyNode::ofBattle()->getUnitAtIndex(index); }

    DebugAttackLogLayer* log = nullptr;
};

TEST_F(AttackLogTest, ValuesAndDamageOfTheEnemiesAreWrittenInFull) {
    // 300 + 280 + 320 make the maximum of 900, and 720 of that is 80.0%.
    EXPECT_EQ(log->getPartyHpLog(), "HP：  720／（  900 +     0 =   900）（80.0％）\n");
    EXPECT_EQ(log->getUnitStatusLog(-1),
              "《 パーティ情報 》\n"
              "[1] 攻撃：  152　防御：35　回復：   41　HP：  300　タップ：3\n"
              "[2] 攻撃：   98　防御： 8　回復：   25　HP：  280　タップ：3\n"
              "[3] 攻撃：  121　防御：120　回復：   30　HP：  320　タップ：4\n");
    EXPECT_EQ(log->getEnemyStatusLog(2),
              "《 エネミー情報 》\n"
              "[2] Enemy B\n攻撃：  132　防御：    0　HP：  300／  300（100.0％）\n");

    // Hits with the same attacker and target are added up: 30 + 25 = 55 from enemy 1 to unit 2,
    // and 95 in all with the 40 of enemy 2.
    tell(&DebugAttackLogLayer::onPartyDamaged, MessageType::PartyDamage, "normal",
         {hit(enemy(1), unit(2), 30), hit(enemy(1), unit(2), 25), hit(enemy(2), unit(1), 40)});
    // Two records of 50 from one spender are written as a single 50, not as 100. Though told last,
    // they stand before the enemies' attack.
    tell(&DebugAttackLogLayer::onPartyDamaged, MessageType::PartyDamage, "spend",
         {hit(unit(1), unit(1), 50), hit(unit(1), unit(2), 50)});
    log->endEnemyAttack();
    ASSERT_EQ(log->getLog()->getLines().size(), 1u);
    EXPECT_EQ(log->getLog()->getLines()[0],
              "////////// パーティ特殊ダメージ //////////\n《 HP消費 》\nダメージ：50\n" +
                  log->getPartyHpLog() +
                  "////////// エネミー攻撃 //////////\n"
                  "[1] 攻撃力：85 → [2] 防御力：8　ダメージ：55\n"
                  "[2] 攻撃力：132 → [1] 防御力：35　ダメージ：40\n"
                  "合計ダメージ：95\n" +
                  log->getPartyHpLog());
    EXPECT_EQ(log->getUnitDamageLog(), "");
}

TEST_F(AttackLogTest, AnAttackIsSummedUpAndEnemiesThatHitEachOtherAreToldAtOnce) {
    // Only the hit by another enemy is written now; the unit's 30 waits for endPartyAttack.
    tell(&DebugAttackLogLayer::onEnemyDamaged, MessageType::EnemyDamage, "normal",
         {hit(unit(1), enemy(2), 30), hit(enemy(1), enemy(2), 10)});
    // A reference, so the entry that endPartyAttack adds shows up in it too.
    const auto& lines = log->getLog()->getLines();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0],
              "////////// エネミー特殊ダメージ //////////\n《 自傷 》\n[2] ダメージ：10　残HP：300\n");
    log->endPartyAttack();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NE(lines[1].find("ダメージ：30　残HP：300\n"), std::string::npos);
}

TEST_F(AttackLogTest, ChangedValuesAreToldOnce) {
    unit(2)->GetModel()->SetValue("attack", 147LL);
    enemy(1)->getCurrentStateData()->GetModel()->SetValue("defense", 0LL);
    // The first call writes both changes as one entry and takes the new values as known, so the
    // second has nothing to tell.
    log->updateStatus();
    log->updateStatus();
    ASSERT_EQ(log->getLog()->getLines().size(), 1u);
    EXPECT_EQ(log->getLog()->getLines()[0],
              "////////// ユニットステータス変化 //////////\n[2] Unit B\n攻撃：98 → 147\n"
              "////////// エネミーステータス変化 //////////\n[1] Enemy A\n防御：40 → 0\n");
}

TEST_F(AttackLogTest, ALongLogHasLabelsForWhatIsInSight) {
    DebugSetting::getInstance()->saveDebugData("ShowDamageCaluculation", true);
    for (int i = 0; i < 3000; ++i) log->getLog()->addLog("line " + std::to_string(i));
    // Counted after the lines are added, so the limit of 200 is for nodes made while the frames
    // run: labels for the rows in sight, not for all 3,000.
    const int before = Node::getLiveCount();
    app->step(40);
    EXPECT_LT(Node::getLiveCount() - before, 200);
    // The newest end of the log is the one in sight.
    EXPECT_FALSE(OnScreen::nodesShowing("line 2999").empty());
    EXPECT_TRUE(OnScreen::nodesShowing("line 0").empty());
    DebugSetting::getInstance()->saveDebugData("ShowDamageCaluculation", false);
}

TEST_F(AttackLogTest, TheBoardCanBePlayedUnderATransparentLog) {
    DebugSetting::getInstance()->saveDebugData("ShowDamageCaluculation", true);
    app->step(2);
    PuzzleLayer* board = scene->getPuzzleLayer();
    ASSERT_TRUE(app->stepUntil([&] { return !board->isWorldStepping(); }, 900));
    // Taps a block and tells whether a puzzle begins within 60 frames; false means that the tap
    // did not get through the log.
    const auto panelsLeave = [&] {
        app->tap(board->getBlockManager()->allBlocks().begin()->second);
        return waitFor(StateId::Puzzle, 60);
    };
    EXPECT_FALSE(panelsLeave());
    app->tap(OnScreen::nodesShowing("タップ透過").front()->getParent()->getChildren().back());
    // A new line makes the list anew, and what is built then must let taps through as well.
    log->getLog()->addLog("the list is made anew");
    app->stepSeconds(1);
    EXPECT_TRUE(panelsLeave());
    DebugSetting::getInstance()->saveDebugData("ShowDamageCaluculation", false);
}

TEST_F(AttackLogTest, EntriesGoToTheirPrinterLineByLine) {
    {
        // The inner block ends the entry, and its hold on the printer, before the file is read.
        Log::DamageInfoLog entry;
        // A size of 8 leaves seven bytes a line: 値 2.0 fits exactly, while the next line keeps two
        // characters of three bytes and the first byte of a third.
        entry.setLogPrinter(std::make_shared<Log::Printer::Text>("entries.txt", 8));
        entry.value = 2;
        entry.log();
    }
    // Cut to seven bytes
    EXPECT_EQ(Quorvane::File::read(engine::Files::writablePath() + "entries.txt"), "値 2.0\nアニ\xe3\n");
}

}  // namespace
