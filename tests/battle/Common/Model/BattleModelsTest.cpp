#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/debug/SampleBattle.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <gtest/gtest.h>

namespace {

using Drelm::Framework::Battle::Director;

class BattleModelsTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Battle::BattleFactory::getInstance()->initNodeFactories(); }

    static Battle::Model* create(const char* type) {
        return Director::GetInstance()->GetModelFactoryLibrary().Create(type);
    }
};

}  // namespace

TEST_F(BattleModelsTest, AnInterruptedBattleComesBack) {
    std::unique_ptr<Battle::Model> party(create("PartyModel"));
    ASSERT_TRUE(party->ReadFromJsonStr(
        R"({"version":{"BATTLE_MODEL_FORMAT_VERSION":"7.10.0"},"type":"PartyModel","params":[)"
        R"({"type":"long long","name":"hp","value":9000000000},{"type":"int","name":"max_hp","value":5}],)"
        R"("models":[{"type":"NoSuchModel","params":[]},{"type":"PuzzleModel","params":[)"
        R"({"type":"vector<BlockData>","name":"blocks","value":)"
        R"([{"type":255,"x":312.4567,"attri":3,"frozenCount":3,"darkOut":2}]},)"
        R"({"type":"float","name":"red_ratio","value":0.25}]},{"type":"SkillFactorModel","params":[)"
        R"({"type":"int","name":"priority","value":3},)"
        R"({"type":"string","name":"effect","value":"a<b \"c\" \\d\te"}]}]})"));
    const std::string expected =
        R"({"version":{"BATTLE_MODEL_FORMAT_VERSION":"7.10.0"},"type":"PartyModel","params":[)"
        R"({"type":"string","name":"PRAM_UNIQUE_NAME","value":"PartyModel"},)"
        R"({"type":"long long","name":"hp","value":9000000000},)"
        R"({"type":"long long","name":"max_hp","value":0},{"type":"int","name":"current","value":1},)"
        R"({"type":"int","name":"over_heal","value":0}],"models":[{"type":"PuzzleModel","params":[)"
        R"({"type":"string","name":"PRAM_UNIQUE_NAME","value":"PuzzleModel"},)"
        R"({"type":"vector<BlockData>","name":"blocks","value":[{"id":511,"type":255,"x":312.457,"y":0,)"
        R"("attri":3,"angle":0,"value":0,"unitIndex":0,"scale":1,"frozenCount":1,"virusPanel":0,)"
        R"("virusValueRate":0,"virusValueFix":0,"darkOut":1,"grayOut":0,"countDown":0,)"
        R"("startedCountDown":0}]},{"type":"float","name":"red_ratio","value":0.250000},)"
        R"({"type":"float","name":"blue_ratio","value":0.200000},)"
        R"({"type":"float","name":"green_ratio","value":0.200000},)"
        R"({"type":"float","name":"yellow_ratio","value":0.200000},)"
        R"({"type":"float","name":"pink_ratio","value":0.200000},)"
        R"({"type":"int","name":"crash_panel_materials","value":6}]},{"type":"SkillFactorModel","params":[)"
        R"({"type":"string","name":"PRAM_UNIQUE_NAME","value":"SkillFactorModel"},)"
        R"({"type":"int","name":"priority","value":3},)"
        R"({"type":"string","name":"effect","value":"a\u003Cb \u201Dc\u201D \\d\u0009e"}]}]})";
    EXPECT_EQ(party->ConvToJsonStr(), expected);

    std::unique_ptr<Battle::Model> again(create("PartyModel"));
    ASSERT_TRUE(again->ReadFromJsonStr(expected));
    std::string quoted = expected;
    for (std::size_t at; (at = quoted.find(R"(\u201D)")) != std::string::npos;)
        quoted.replace(at, 6, "\u201D");
    EXPECT_EQ(again->ConvToJsonStr(), quoted);
}

// A value that a class declares twice, or under a name too long to keep, would get lost here.
TEST_F(BattleModelsTest, EveryKindOfModelComesBackWithAllItsValues) {
    const char* const types[] = {"TutorialBattleModel",
                                 "StatisticModel",
                                 "ScoreModel",
                                 "BattleLogModel",
                                 "PuzzleModel",
                                 "FieldModel",
                                 "PartyModel",
                                 "UnitModel",
                                 "UnitSkillModelBase",
                                 "BombSkillModelBase",
                                 "AbilitySkillModelBase",
                                 "StatusConditionModel",
                                 "SkillFactorModel",
                                 "SkillSerifModel",
                                 "StatusModelBase",
                                 "AreaModel",
                                 "MessageLogModel",
                                 "DropAggregateModel",
                                 "FloorModel",
                                 "EnemyModel",
                                 "EnemyStateDataModel",
                                 "EnemySkillModelBase",
                                 "DropModel"};
    std::unique_ptr<Battle::Model> battle(create("BattleModel"));
    int number = 0;
    for (const char* type : types) {
        Battle::Model* model = create(type);
        ASSERT_NE(model, nullptr) << type;
        battle->AddChild(model);
        for (Battle::IParameter* parameter : model->getParameters()) {
            if (parameter->GetType() != "time_t") parameter->ParseStr(std::to_string(++number).c_str());
        }
    }
    std::string text = battle->ConvToJsonStr();
    std::unique_ptr<Battle::Model> again(create("BattleModel"));
    ASSERT_TRUE(again->ReadFromJsonStr(text));
    EXPECT_EQ(again->ConvToJsonStr(), text);
}

TEST_F(BattleModelsTest, ABattleTellsWhatItLacks) {
    const struct {
        void (*change)(SampleBattle& battle);
        const char* missing;
    } cases[] = {
        {[](SampleBattle&) {}, ""},
        {[](SampleBattle& battle) { battle.unit->SetValue("index", 2); }, "unit 1, whose turn it is"},
        {[](SampleBattle& battle) { battle.area->SetValue("current_floor", 3); }, "floor 3, the current one"},
        {[](SampleBattle& battle) { battle.area->children()[1]->children()[0]->SetValue("state_index", 1); },
         "form 2 (EnemyStateDataModel) of enemy 1 on floor 2"},
        {[](SampleBattle& battle) {
             battle.area->children()[1]->children()[0]->SetValue("state_max", 2147483647);
         },
         "form 2147483647 (EnemyStateDataModel) of enemy 1 on floor 2"},
        {[](SampleBattle& battle) { battle.root->children()[0]->SetValue("tap_total", -1); },
         "a possible \"tap_total\" (StatisticModel)"},
        {[](SampleBattle& battle) {
             battle.area->RemoveFromParent();
             delete battle.area;
         },
         "a floor (FloorModel in AreaModel)"},
    };
    for (const auto& c : cases) {
        SampleBattle battle;
        c.change(battle);
        std::unique_ptr<Battle::Model> root(battle.root);
        EXPECT_EQ(static_cast<Battle::BattleModel&>(*root).findMissing(), c.missing);
    }
}

TEST_F(BattleModelsTest, ABattleGrowsFromItsModels) {
    const struct {
        const char *model, *node;
    } pairs[] = {{"UnitModel", "UnitNode"},
                 {"EnemyModel", "EnemyNode"},
                 {"SkillFactorModel", "DoNothingSkillNode"},
                 {"StatusConditionModel", "EncloseConditionNode"}};
    Battle::Model* root = create("BattleModel");
    for (const auto& pair : pairs) root->AddChild(create(pair.model));
    static_cast<Battle::BattleModel*>(root)->setRestart(true);
    Drelm::Framework::Battle::DefaultManager manager({}, root);
    EXPECT_TRUE(Battle::BattleNode::getInstance()->isRestart());
    const auto& nodes = manager.getRootNode()->children();
    ASSERT_EQ(nodes.size(), std::size(pairs));
    for (std::size_t i = 0; i < nodes.size(); ++i) EXPECT_STREQ(nodes[i]->GetType(), pairs[i].node);
}
