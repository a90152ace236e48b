// What the player sees of an attack: what flies, how it hits, what it did in all.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Message/PuzzleSkillCutinLayer.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/view/scene/RunningBattle.h"

#include <algorithm>
#include <numeric>

using namespace Battle;
using Drelm::Framework::UI::UILayer;

namespace {

TEST(AttackLayoutsTest, EachColourHasItsOwn) {
    AppBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    using Manager = EffectResourceManager;
    struct Row {
        std::string (Manager::*nameOf)(int) const;
        const char* endings[6];  // of colours 0 to 4, and of one that doesn't exist
        bool isBigHit;
    };
    const Row rows[] = {
        {&Manager::getUnitAttackEffectName, {"0101", "0101", "0301", "0201", "0401", "0101"}, false},
        {&Manager::getUnitAttackHitEffectName, {"0102", "0102", "0302", "0202", "0402", "0102"}, false},
        {&Manager::getUnitAttackBigHitEffectName, {"0103", "0103", "0303", "0203", "0403", "0103"}, true},
        {&Manager::getUnitAttackHugeHitEffectName, {"0104", "0104", "0304", "0204", "0404", "0104"}, true},
        {&Manager::getUnitAttackBigEffectName, {"0105", "0105", "0305", "0205", "0405", "0105"}, false},
        {&Manager::getUnitAttackHugeEffectName, {"0106", "0106", "0306", "0206", "0406", "0106"}, false},
        {&Manager::getEnemyAttackEffectName, {"1501", "1101", "1301", "1201", "1401", "1101"}, false}};
    for (const Row& row : rows) {
        for (int color = 0; color < 6; ++color) {
            const std::string file = (Manager::getInstance()->*row.nameOf)(color);
            EXPECT_EQ(file,
                      std::string("asset/interface/effect/CCBFXAttack_") + row.endings[color] + ".ccbi");
            auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
            ASSERT_NE(layer, nullptr) << file;
            std::string events;
            layer->AddDelegate([&](engine::Node*, const std::string& event) { events += event; });
            layer->setRemoveByComplete(true);
            app.scene()->addChild(layer);
            app.stepSeconds(1.5f);
            EXPECT_EQ(app.scene()->getChildrenCount(), 0) << file << " doesn't end";
            // The number appears with it.
            EXPECT_EQ(events, row.isBigHit ? "FX_SHAKE_BIG" : "") << file;
        }
    }
}

class AttackEffectsTest : public RunningBattle<BattleSceneBase> {
protected:
    // Files that the test has written, before those of the game.
    void preferOwnFiles() const {
        auto paths = engine::Files::getSearchPaths();
        paths.insert(paths.begin(), app.dataFolder());
        engine::Files::setSearchPaths(paths);
    }
    std::vector<std::string> totals() const {
        std::vector<std::string> texts;
        for (engine::Node* child : scene->getEffectLayer()->getChildren()) {
            auto* window = dynamic_cast<UILayer*>(child);
            auto* label = window ? window->GetUIComponent<engine::Label>("damage") : nullptr;
            if (label) texts.push_back(label->getString());
        }
        return texts;
    }
};

TEST_F(AttackEffectsTest, TheTotalOfAnAttackIsShownAtItsEnd) {
    for (const char* points : {"hp", "max_hp"})
        models.area->children()[0]->children()[0]->children()[0]->SetValue(points, 1'000'000LL);
    models.unit->SetValue("attack", 700LL);
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    board->releaseTouchedBlock(board->getBlockManager()
                                   ->getBlocks([](Block* block) {
                                       return block->getBlockType() == BlockType::Normal &&
                                              block->data.getAttribute() == BlockAttribute::Red;
                                   })
                                   .front());
    ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 1200));
    EXPECT_EQ(totals(), std::vector<std::string>());
    ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::PartyAttack; }, 1200));
    const auto* enemy = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(1);
    const long long damage = 1'000'000 - enemy->getHp();
    ASSERT_GT(damage, 0);
    EXPECT_EQ(totals(), std::vector<std::string>{Quorvane::Number::toStringWithCommas(damage)});
    app.stepSeconds(2);
    EXPECT_EQ(totals(), std::vector<std::string>());
}

// Also what has come on top of it, and not over whoever is struck next.
TEST_F(AttackEffectsTest, TheTotalsOfAFeverAreShownAtItsEnd) {
    start();
    DamageInfo record;
    record.target = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(1);
    record.invoker = PartyNode::currentUnit();
    record.value = 1200;
    record.attackCount = 1;
    record.hasExtraDamage = true;
    record.extraDamage = 34;
    battle().ChangeState(StateId::FeverAttack);
    ASSERT_TRUE(waitFor(StateId::FeverAttack));
    auto* message = new Message(MessageType::FeverAttackSequence);
    message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
    battle().PostMessage(message);
    ASSERT_TRUE(app.stepUntil([&] { return state() != StateId::FeverAttack; }, 1200));
    EXPECT_THAT(totals(), testing::UnorderedElementsAre("1,200", "M34"));
}

TEST_F(AttackEffectsTest, TheLastPanelLendsItsLightToThoseThatBurstWithIt) {
    preferOwnFiles();
    app.write("asset/images/effect/pfx_AggregateReso.plist", R"({"max": 7, "rate": 9, "life": [1, 0]})");
    start();
    std::vector<BurstBlockInfo> panels(2);
    panels[0].attribute = BlockAttribute::Red;
    panels[0].blockType = BlockType::Normal;
    panels[1].blockType = BlockType::Jammer;
    auto* message = new Message(MessageType::BlockBurstEnd);
    message->SetValue("burst_infos", panels);
    battle().PostMessage(message);
    app.step(3);
    const auto& shown = scene->getEffectLayer()->getChildren();
    EXPECT_TRUE(std::any_of(shown.begin(), shown.end(), [](engine::Node* child) {
        auto* light = dynamic_cast<engine::ParticleSystem*>(child);
        return light && light->getTotalParticles() == 7;
    }));
}

TEST_F(AttackEffectsTest, AHitWhoseLayoutHasNoTimelineHoldsNothing) {
    using engine::Files;
    const auto paths = Files::getSearchPaths();
    for (int color = 1; color <= 4; ++color) {
        app.write(EffectResourceManager::getInstance()->getUnitAttackBigHitEffectName(color),
                  R"({"class": "UILayer"})");
    }
    preferOwnFiles();
    start();
    PuzzleLayer* board = scene->getPuzzleLayer();
    ASSERT_TRUE(app.stepUntil([&] { return !board->isWorldStepping(); }, 900));
    app.tap(board->getBlockManager()->allBlocks().begin()->second);
    ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 1200));
    EXPECT_TRUE(app.stepUntil([&] { return state() != StateId::PartyAttack; }, 1200));
    Files::setSearchPaths(paths);
}

// A player who wants to see every hit.
class CountedAttackTest : public AttackEffectsTest {
protected:
    struct Numbers : IStateDelegate {  // that appear over enemies
        void hear(Message* message) {
            if (message->GetType() != MessageType::EnemyDamage) return;
            for (const auto& hit : message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos))
                values.push_back(hit.value);
        }
        std::vector<long long> values;
    };

    ~CountedAttackTest() override {
        battle().removeDelegateFromAllStates(&numbers);
        for (const char* key : {kAutoSkip, kShort}) engine::SettingsStore::remove(key);
    }
    void start() {
        engine::SettingsStore::setBool(kAutoSkip, false);
        for (const char* points : {"hp", "max_hp"})
            models.area->children()[0]->children()[0]->children()[0]->SetValue(points, 1'000'000LL);
        AttackEffectsTest::start();
        battle().GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, &numbers, &Numbers::hear);
    }
    void tapRed() {
        PuzzleLayer* board = scene->getPuzzleLayer();
        ASSERT_TRUE(app.stepUntil([&] { return !board->isWorldStepping(); }, 900));
        board->releaseTouchedBlock(board->getBlockManager()->getBlocks([](Block* block) {
            return block->getBlockType() == BlockType::Normal &&
                   block->data.getAttribute() == BlockAttribute::Red;
        })[0]);
    }
    void waitForAttack() {
        ASSERT_TRUE(app.stepUntil([&] { return state() == StateId::PartyAttack; }, 1200));
    }
    int framesOfAttack() {
        int frames = 0;
        EXPECT_TRUE(app.stepUntil([&] { return ++frames && state() != StateId::PartyAttack; }, 1200));
        return frames;
    }
    void post(int type, int count, long long value, long long use = -1, const char* animation = "") {
        DamageInfo hit;
        hit.invoker = PartyNode::currentUnit();
        hit.target = BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->getEnemyAtIndex(1);
        hit.value = value;
        hit.attribute = 1;
        hit.animationId = animation;
        auto* message = new Message(type);
        message->SetValue(MessageParameter::DamageInfos,
                          std::vector<DamageInfo>(static_cast<std::size_t>(count), hit));
        message->SetValue("invoke_id", use);
        battle().PostMessage(message);
    }

    static constexpr const char *kAutoSkip = "AUTO_SKIP_ATTACK_ANIMATION", *kShort = "SKIP_ATTACK_ANIMATION";
    Numbers numbers;
};

TEST_F(CountedAttackTest, ATapCountsOnceItsPanelsHaveReachedTheUnit) {
    for (const char* taps : {"max_tap_count", "current_tap_count"}) models.unit->SetValue(taps, 5);
    start();
    tapRed();
    DamageController* damage = battle().getDamageController();
    ASSERT_TRUE(app.stepUntil([&] { return damage->getBurstAttackBlockCount() > 0; }, 600));
    const auto shown = [] {
        return dynamic_cast<engine::Label*>(OnScreen::nodesNamed("countLabel").front())->getString();
    };
    app.stepSeconds(0.3f);
    EXPECT_EQ(shown(), "0");
    app.stepSeconds(2);
    EXPECT_EQ(shown(), std::to_string(damage->getBurstAttackBlockCount()));
}

TEST_F(CountedAttackTest, TheButtonShortensTheCounting) {
    start();
    for (bool isSkipped : {false, true}) {
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
        tapRed();
        waitForAttack();
        numbers.values.clear();
        post(MessageType::SimplePartyAttack, 30, 100);
        app.step(30);
        if (isSkipped) app.tap("button_count");
        const int frames = framesOfAttack();
        EXPECT_EQ(frames < 130, isSkipped) << frames;
        EXPECT_GE(std::accumulate(numbers.values.begin(), numbers.values.end(), 0LL), 3000);
        EXPECT_EQ(numbers.values.size() < 30, isSkipped);
    }
}

TEST_F(CountedAttackTest, CrashSkillsAreShownAlsoWhenTheTapsHaveEarnedNoHit) {
    start();
    using Values = std::vector<long long>;
    for (const auto& [isShort, wanted] : {std::pair(false, Values{100, 200}), {true, {300}}}) {
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
        scene->getEffectLayer()->setIsEnabledAutoSkip(isShort);
        scene->skipPlayerInput();
        waitForAttack();
        numbers.values.clear();
        post(MessageType::SkillEffectAnimation, 1, 100, 1);
        post(MessageType::SkillEffectAnimation, 1, 200, 2);
        framesOfAttack();
        EXPECT_EQ(numbers.values, wanted) << isShort;
    }
}

TEST_F(CountedAttackTest, WhoStopsWaitingSeesTheOtherCrashSkillsAtOnce) {
    engine::SettingsStore::setBool(kShort, false);
    start();
    tapRed();
    waitForAttack();
    for (int use = 1; use <= 6; ++use) post(MessageType::SkillEffectAnimation, 1, 1000, use);
    ASSERT_TRUE(app.stepUntil([&] { return scene->getCutinLayer()->getChildrenCount() > 0; }, 900));
    app.tap("button_count");
    framesOfAttack();
    EXPECT_EQ(std::count(numbers.values.begin(), numbers.values.end(), 1000), 1);
    EXPECT_EQ(numbers.values.back(), 5000) << "the others in one blow";
}

TEST_F(CountedAttackTest, ABattleCanBeLeftWhileCrashSkillsAreShown) {
    engine::SettingsStore::setBool(kShort, false);
    start();
    scene->skipPlayerInput();
    waitForAttack();
    for (int use = 1; use <= 3; ++use)
        post(MessageType::SkillEffectAnimation, 2, 100, use,
             use == 2 ? "damage_all_red03" : "damage_one_red01");
    ASSERT_TRUE(app.stepUntil([&] { return scene->getCutinLayer()->getChildrenCount() > 1; }, 900));
    scene->removeFromParent();
    const std::size_t shown = numbers.values.size();
    app.stepSeconds(2);
    EXPECT_EQ(numbers.values.size(), shown);
}

TEST_F(CountedAttackTest, CrashSkillsHitWhenTheirAnimationSaysSo) {
    const char* layout = R"({"class": "UILayer", "timelines": [{"name": "Default Timeline", "auto": true,
        "length": 3, "events": [[0.1, "NEXT"], [2, "DAMAGE"]]}]})";
    const auto paths = engine::Files::getSearchPaths();
    start();
    preferOwnFiles();
    for (const char* id : {"damage_one_red01", "damage_anger_all_blue03"}) {  // on its target; over the field
        app.write(EffectResourceManager::getInstance()->getSkillFileName(id), layout);
        ASSERT_TRUE(waitFor(StateId::PlayerInput));
        scene->skipPlayerInput();
        waitForAttack();
        numbers.values.clear();
        post(MessageType::SkillEffectAnimation, 2, 100, 1, id);
        app.stepSeconds(2.1f);
        EXPECT_EQ(numbers.values, std::vector<long long>()) << id;
        framesOfAttack();
        EXPECT_EQ(numbers.values.size(), 2u) << id;
    }
    engine::Files::setSearchPaths(paths);
}

}  // namespace
