/*
 * Checks how a tree of models is saved as JSON and restored, and how a single model is copied. A
 * model starts with the parameters its type declares, and reading only fills those whose name and
 * type both match. Children are made anew from the type names in the text, so their factories must
 * be registered with the Director beforehand. The version at the start of the text decides whether
 * it is read at all.
 */
#include "Classes/Battle/Puzzle/Block/BlockData.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/ModelFactory.h"
#include "libs/framework/Battle/Node/NodeFactory.h"

#include <gtest/gtest.h>

namespace {

using namespace Drelm::Framework::Battle;
using Drelm::Framework::Battle::Node::NodeBase;
using Drelm::Framework::Battle::Node::NodeFactory;

class SampleModel : public Model::Model {
public:
    static constexpr const char* kTypeName = "SampleModel";
    SampleModel() : Model(kTypeName) {}
    // The order here is the order in the saved text, behind the unique name that comes first. The
    // values are the ones that remain when the text offers nothing fitting.
    void InitModelParams() override {
        AddParams({
            {Int, "count", -1},
            {LongLong, "hp", 0},
            {Float, "rate", 0.2},
            {Double, "fine", 0},
            {String, "name", "none"},
            {Time, "since", 3},
        });
        AddParam(new Parameter<std::vector<::Battle::BlockData>>("blocks", {}));
    }
};
class SampleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "SampleNode";
    SampleNode() : NodeBase(kTypeName) {}
};

class ModelTest : public testing::Test {
protected:
    // Runs once for the whole suite, so the pair is registered a single time although each test
    // builds models.
    static void SetUpTestSuite() {
        Director::GetInstance()->AddFactoryPair(new NodeFactory<SampleNode>,
                                                new Model::ModelFactory<SampleModel>);
    }
    // Goes through the factory because the constructor alone doesn't add the sample parameters.
    static std::unique_ptr<Model::Model> fresh() {
        return std::unique_ptr<Model::Model>(Model::ModelFactory<SampleModel>().Create());
    }

    std::unique_ptr<Model::Model> model = fresh();
};

// Ends in a comma with the object still open, so it only makes valid JSON together with the rest
// that a test appends.
const std::string kStart = R"({"version":{"BATTLE_MODEL_FORMAT_VERSION":"7.10.0"},)";

}  // namespace

TEST_F(ModelTest, AnInterruptedBattleComesBack) {
    // Of the outer parameters only "count" gets through. "hp" comes as an int but is a long long,
    // so it stays 0; "unknown" isn't declared; "rate" holds text and stays 0.2; the time isn't
    // restored and stays 3. The foreign type name "Other" does no harm, whereas the child of an
    // unknown type is left out.
    ASSERT_TRUE(model->ReadFromJsonStr(kStart + R"("type":"Other","params":[
        {"type":"int","name":"count","value":7}, {"type":"int","name":"hp","value":5},
        {"type":"int","name":"unknown","value":5}, {"type":"time_t","name":"since","value":9}, {"type":"int"},
        {"type":"float","name":"rate","value":"text"}],
        "Models":[{"type":"NoSuchModel","params":[]},
                  {"type":"SampleModel","params":[
                      {"type":"long long","name":"hp","value":-1234567890123456789},
                      {"type":"double","name":"fine","value":0.125},
                      {"type":"vector<BlockData>","name":"blocks","value":[{}]},
                      {"type":"string","name":"name","value":"a<b \"c\" \\d\te"}]}]})"));
    const char* empty = R"({"type":"vector<BlockData>","name":"blocks","value":[]}])";
    std::string expected =
        kStart +
        R"("type":"SampleModel","params":[{"type":"string","name":"PRAM_UNIQUE_NAME","value":"SampleModel"},)"
        R"({"type":"int","name":"count","value":7},{"type":"long long","name":"hp","value":0},)"
        R"({"type":"float","name":"rate","value":0.200000},{"type":"double","name":"fine","value":0.000000},)"
        R"({"type":"string","name":"name","value":"none"},{"type":"time_t","name":"since","value":3},)" +
        empty +
        R"(,"models":[{"type":"SampleModel","params":[)"
        R"({"type":"string","name":"PRAM_UNIQUE_NAME","value":"SampleModel"},)"
        R"({"type":"int","name":"count","value":-1},{"type":"long long","name":"hp","value":-1234567890123456789},)"
        R"({"type":"float","name":"rate","value":0.200000},{"type":"double","name":"fine","value":0.125000},)"
        R"({"type":"string","name":"name","value":"a\u003Cb \u201Dc\u201D \\d\u0009e"},)"
        R"({"type":"time_t","name":"since","value":3},)" +
        empty + "}]}";
    EXPECT_EQ(model->ConvToJsonStr(), expected);

    auto again = fresh();
    // The model's own output must be readable again, including the key "models" in small letters.
    ASSERT_TRUE(again->ReadFromJsonStr(expected));
    // The quotes don't come back straight: they were replaced when writing, so the curly ones are
    // now the real value.
    EXPECT_EQ(again->children()[0]->GetValue<std::string>("name"), "a<b \u201Dc\u201D \\d\te");
}

TEST_F(ModelTest, OnlyTheCurrentVersionIsRead) {
    const std::string rest = R"("type":"SampleModel","params":[{"type":"int","name":"count","value":7}]})";
    // In turn: no version, no object at all, another version, a number instead of text, and a
    // version that isn't an object.
    for (const char* start :
         {"{", "", R"({"version":{"BATTLE_MODEL_FORMAT_VERSION":"7.9.0"},)",
          R"({"version":{"BATTLE_MODEL_FORMAT_VERSION":7.1},)", R"({"version":"7.10.0",)"}) {
        EXPECT_FALSE(model->ReadFromJsonStr(start + rest)) << start;
        EXPECT_FALSE(Model::Model::IsValidBackUpJsonString(start + rest)) << start;
        // The rest of the text would set 7, so -1 shows that nothing is taken over before the
        // version has been accepted.
        EXPECT_EQ(model->GetValue<int>("count"), -1);
    }
    EXPECT_TRUE(Model::Model::IsValidBackUpJsonString(kStart + rest));
}

TEST_F(ModelTest, ACopyHasTheValuesAndNothingElse) {
    // AddChild takes ownership, hence the release.
    model->AddChild(fresh().release());
    model->SetValue("rate", 0.75f);
    model->SetValue("name", "copied");
    model->SetValue("since", 4L);
    // The copy has the parameters its type declares, so one added later to a single model is not
    // in it.
    model->AddParam(new Parameter<int>("added", 1));
    std::unique_ptr<Model::Model> copy(model->copyModel());
    EXPECT_EQ(copy->GetValue<float>("rate"), 0.75f);
    EXPECT_STREQ(copy->GetValue<const char*>("name"), "copied");
    EXPECT_EQ(copy->GetValue<long>("since"), 3) << "times keep their start";
    EXPECT_EQ(copy->GetParamIndex("added"), -1);
    EXPECT_EQ(copy->GetFirstChild(), nullptr);
    EXPECT_EQ(copy->GetParent(), nullptr);

    // Text is parsed up to the first character that doesn't fit, so "12x" gives 12. The plain
    // number for "hp" is not taken and leaves 0.
    model->SetParamValuesFromDictionary({{"count", Value("12x")}, {"hp", Value(5)}});
    EXPECT_EQ(model->GetValue<int>("count"), 12);
    EXPECT_EQ(model->GetValue<long long>("hp"), 0);
}
