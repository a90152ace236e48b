/*
 * Checks the named values a message carries and the JSON text it is turned into and read back
 * from. Lookups go by name and exact type, and a miss gives an empty value instead of a failure.
 * The round trip goes through a deep copy first, so a value lost in copying would be missing from
 * the text as well.
 */
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "libs/framework/Battle/Message.h"

#include <gtest/gtest.h>

using Drelm::Framework::Battle::Message;
using Bursts = std::vector<BurstBlockInfo>;

TEST(BattleMessageTest, TheFirstValueOfANameStays) {
    Message message(70);
    message.SetValue("a", 1);
    // The second "a" is kept as a further parameter, which is why four are counted below, but a
    // lookup stops at the first.
    message.SetValue("a", 2);
    message.AddValue("unnamed");
    message.SetValue("who", std::string("somebody"));
    EXPECT_EQ(message.getParameters().size(), 4u);
    EXPECT_EQ(message.GetValue<int>("a"), 1);
    EXPECT_STREQ(message.GetValue<const char*>(""), "unnamed");
    EXPECT_EQ(message.GetValue<std::string>("who"), "somebody");
    EXPECT_EQ(message.GetParamaer("b"), nullptr);
    // Slips give an empty value and a line in the log.
    EXPECT_EQ(message.GetValue<int>("b"), 0);
    // There is an "a", but it is an int, and values aren't converted: the result is 0 and not 1.
    EXPECT_EQ(message.GetValue<float>("a"), 0);
    EXPECT_EQ(message.GetValue<Bursts>("a").size(), 0u);
}

TEST(BattleMessageTest, ComesBackFromItsText) {
    EXPECT_EQ(Message(7).ToString(), "{\"type\":7}");

    Message message(2);
    message.SetValue("state", 5);
    message.SetValue("big", 1234567890123456789LL);
    message.SetValue("real", 0.25f);
    // Quotes, a backslash, angle brackets and a line break all need care in JSON, and the long row
    // of digits must stay text.
    message.SetValue("text", "a \"b\" \\ <c> 12345678901234567890\n");
    message.SetValue("node", static_cast<Drelm::Framework::Battle::Node::NodeBase*>(nullptr));
    message.SetValue("flag", true);
    message.SetValue("at", engine::Vec2(1.5f, -2));
    BurstBlockInfo burst;
    burst.crackerType = BlockType::Normal;
    burst.blockType = BlockType::Bomb;
    burst.attribute = BlockAttribute::Heal;
    // Differs from the default of 1 on purpose, to show below that this field isn't written.
    burst.enhanceValue = 3;
    message.SetValue("bursts", Bursts{burst, {}});

    // The copy belongs to the caller, as does the message that FromString returns.
    std::unique_ptr<Message> copy(message.createDeepCopy());
    std::string text = copy->ToString();
    EXPECT_EQ(text.substr(0, 66), R"({"type":2,"params":[{"type":"int","name":"state","value":5},{"type)");
    // The untouched status is written as 65535, which reads back as 0xFFFF.
    EXPECT_NE(text.find(R"([{"burstStatus":65535,"crackerType":255,"blockType":2,"attribute":5},{"burst)"),
              std::string::npos);

    std::unique_ptr<Message> read(Message::FromString(text.c_str()));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->GetType(), 2);
    // Eight values went in. The node pointer and the bool have no form in the text that could be
    // read back.
    EXPECT_EQ(read->getParameters().size(), 6u) << "all but the node and the flag";
    EXPECT_EQ(read->GetValue<int>("state"), 5);
    EXPECT_EQ(read->GetValue<long long>("big"), 1234567890123456789LL);
    EXPECT_EQ(read->GetValue<float>("real"), 0.25f);
    EXPECT_EQ(read->GetValue<std::string>("text"), "a \"b\" \\ <c> 12345678901234567890\n");
    EXPECT_EQ(read->GetValue<engine::Vec2>("at"), engine::Vec2(1.5f, -2));
    const Bursts& bursts = read->GetValue<Bursts>("bursts");
    ASSERT_EQ(bursts.size(), 2u);
    EXPECT_EQ(bursts[0].burstStatus, 0xFFFF);
    EXPECT_EQ(bursts[0].crackerType, BlockType::Normal);
    EXPECT_EQ(bursts[0].attribute, BlockAttribute::Heal);
    EXPECT_EQ(bursts[0].enhanceValue, 1) << "not part of the text";

    // Text that breaks off gives no message at all, not a half-filled one.
    EXPECT_EQ(Message::FromString("{\"type\":"), nullptr);
}
