#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Record/MessageLogNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/debug/SampleBattle.h"

#include <gtest/gtest.h>

using namespace Battle;

TEST(MessageLogTest, CountsOnInABattleThatIsResumed) {
    SampleBattle models;
    for (int index : {2, 1}) {
        SampleBattle::add("MessageLogModel", models.area)->SetValue("message_log_index", index);
    }
    BattleManager battle(models.root);
    MessageLogManager* log = MessageLogManager::getInstance();
    log->addMessageLog("The boss appears");
    log->addSerifLog("You again!", "Zuf");

    auto entries = log->getSortedMessageList();
    ASSERT_EQ(entries.size(), 4u);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(entries[static_cast<std::size_t>(i)]->getMessageLogIndex(), i + 1);
    EXPECT_EQ(entries[2]->getMessageLogType(), 1);
    EXPECT_EQ(entries[2]->getInvokerName(), "");
    EXPECT_EQ(entries[3]->getMessageLog(), "You again!");
    EXPECT_EQ(entries[3]->getInvokerName(), "Zuf");
    EXPECT_EQ(entries[3]->getMessageLogType(), 0);
    EXPECT_EQ(models.area->children().back(), entries[3]->GetModel()) << "stored with the battle";
}
