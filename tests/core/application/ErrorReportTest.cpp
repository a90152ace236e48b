/*
 * Checks the texts that leave the game when something goes wrong: messages sent as errors, and the
 * failed check noted among the crash keys. Both are formatted like printf and cut at a fixed
 * length.
 */
#include "libs/Quorvane/Application/ErrorReport.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/HostRecords.h"
#include "tests/support/AppBox.h"
#include "tests/support/ErrorReports.h"

using Quorvane::ErrorReport;
using testing::ElementsAre;

// The limit of 4095 holds for the formatted text: "peer 7: " takes 8 characters and leaves 4087. A
// context does not use up room.
TEST(ErrorReportTest, LongMessagesAreCut) {
    ErrorReports reports;
    ErrorReport::sendError("peer %d: %s", 7, std::string(5000, 'x').c_str());
    ErrorReport::sendError(ErrorReport::Context{{"url", "a"}}, "%s", std::string(5000, 'x').c_str());
    EXPECT_THAT(reports.take(), ElementsAre("peer 7: " + std::string(4087, 'x'), std::string(4095, 'x')));
}

TEST(ErrorReportTest, TheLastFailedCheckIsKeptForTheCrashReport) {
    AppBox app;
    auto& records = engine::AndroidHost::getInstance().records();
    AssertMessage(true, "a/File.cpp", 1, "fine");
    EXPECT_EQ(records.crashKeys().count("assert"), 0u);
    AssertMessage(false, "File.cpp", 1, "not found item[%d]", 5);
    EXPECT_EQ(records.crashKeys()["assert"], "[File.cpp:1]not found item[5]");
    // Of a path just the last part is kept.
    AssertMessage(false, "jni/../../Classes/Keeper/Quest/BattleResultKeeper", 2248,
                  "not found unit[%d] or level[%d]", 10, 3);
    EXPECT_EQ(records.crashKeys()["assert"], "[BattleResultKeeper:2248]not found unit[10] or level[3]");
    AssertMessage(false, "File.cpp", 1, "%s", std::string(20000, 'x').c_str());
    // The size covers the whole entry, with its place in brackets.
    EXPECT_EQ(records.crashKeys()["assert"].size(), 10239u);
}
