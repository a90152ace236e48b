/*
 * Runs one table of parameters of different types through naming, writing, parsing and copying.
 * Each row gives the type name, the text of the starting value and the text after parsing the same
 * half-numeric input. A second test covers the limits on names and the lookup by type.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "libs/framework/Battle/Parameter.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Drelm::Framework::Battle;
using Drelm::Framework::Battle::Node::NodeBase;

TEST(ParameterTest, EveryTypeHasItsNameAndItsText) {
    struct Case {
        IParameter* parameter;
        // A null in the last column means that parsing must leave the value as it was.
        const char *type, *text, *afterParsing;  // of "-7.5abc"
    };
    float infinite = std::numeric_limits<float>::infinity();
    double nothing = std::numeric_limits<double>::quiet_NaN();
    // Infinity and NaN have no JSON form and are written as a plain 0, while 0.0000004 is a real
    // number that six decimals round to 0.000000. The last two types have neither a name nor a
    // text.
    const Case cases[] = {
        {new Parameter<int>("p", 12), "int", "12", "-7"},
        {new Parameter<long long>("p", 9000000000), "long long", "9000000000", "-7"},
        {new Parameter<long>("p", 1), "time_t", "1", "-7"},
        {new Parameter<float>("p", 0.2f), "float", "0.200000", "-7.500000"},
        {new Parameter<float>("p", infinite), "float", "0", "-7.500000"},
        {new Parameter<double>("p", 0.0000004), "double", "0.000000", "-7.500000"},
        {new Parameter<double>("p", nothing), "double", "0", "-7.500000"},
        {new Parameter<std::string>("p", "a \"b\""), "string", "a \"b\"", "-7.5abc"},
        {new Parameter<engine::Vec2>("p", {1.0f / 3, -2}), "Vec2", "{\"x\":0.333333,\"y\":-2}", nullptr},
        {new Parameter<NodeBase*>("p", nullptr), "NodeBase", "\"\"", nullptr},
        {new Parameter<std::vector<::Battle::DamageInfo>>("p", {}), "vector<DamageInfo>", "", nullptr},
        {new Parameter<short>("p", 5), "", "", nullptr},
        {new Parameter<bool>("p", true), "", "", nullptr},
    };
    for (const Case& c : cases) {
        // The copy is made before the original is changed, and both are owned here, so each row
        // can be used only once.
        std::unique_ptr<IParameter> parameter(c.parameter), copy(c.parameter->copyParameter());
        EXPECT_EQ(parameter->GetType(), c.type);
        EXPECT_EQ(parameter->GetValueAsString(), c.text);
        // Whole numbers stop at the point and give -7, the floating types read -7.5, and a string
        // takes everything.
        parameter->ParseStr("-7.5abc");
        EXPECT_EQ(parameter->GetValueAsString(), c.afterParsing ? c.afterParsing : c.text);
        EXPECT_EQ(copy->GetValueAsString(), c.text) << "a copy is independent";
        EXPECT_STREQ(copy->GetName(), "p");
    }
}

TEST(ParameterTest, LongNamesAreCutAndWrongTypesAreNotFound) {
    Parameter<int> parameter("a_name_of_more_than_thirty_one_letters", 1);
    // This is 31 characters long; the rest of the name is dropped without an error.
    EXPECT_STREQ(parameter.GetName(), "a_name_of_more_than_thirty_one_");
    EXPECT_EQ(parameterAs<int>(&parameter), &parameter);
    // The type must be the same, not merely convertible.
    EXPECT_EQ(parameterAs<float>(&parameter), nullptr);
}
