/*
 * Checks how the words of a panel-changing skill become the ChangeBlock message that the board
 * receives, and how the same words become a Japanese description. Most tests build a small battle,
 * use one skill text and read the last message, so no real board takes part. Abilities take a
 * longer way: they first leave a status on the unit, and that status posts the message later.
 * Unknown words matter as much as known ones, since a misspelled panel must not change anything.
 */
#include "Classes/Battle/Common/Skill/Board/Change/ChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/ChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

using Kinds = ChangeBlockSkillNode::Kinds;
// In a list of kinds this stands for every color of the type, as with the bomb that the word
// "crash" leaves alone.
constexpr auto kAny = BlockAttribute::None;

// Nobody has any attack, as no blows are struck. The unit is red, which is 1 in the color columns
// below.
struct Table : SkillDuel {
    Table() : SkillDuel({{Fighter::Red, 3000, 0, 0}}, {{Fighter::Blue, 3000, 0, 0}}, 3000) {}
};

// Types and colors are compared as numbers. The colors are 1 red, 2 green and 3 blue, with 0 for
// no particular one. A plain colored panel has type 255, and block_all gives 0 for both type and
// color.
TEST(ChangeBlockSkillTest, TheBoardIsToldWhatIsWanted) {
    // Without a count, val is taken as the count: "val:5" asks for 5 panels with value 0, while
    // "count:3, val:12" keeps both. Ratios travel as whole percents, so 0.1 becomes 10. Magnet and
    // paint pack their switches into val as bits: four colors and reverse make 1 + 2 + 4 + 8 + 32
    // = 47, and blue with jammer makes 4 + 64 = 68. The magnet's turns arrive as min_time_count.
    const struct {
        const char* text;
        int newType, newColor, targetType, targetColor, count, value, minTime, maxTime;
        const char* animation;
    } cases[] = {
        {"special_block, count:3, val:12", 2, 1, 0, 0, 3, 12, 0, 0, ""},
        {"special_block, val:5", 2, 1, 0, 0, 5, 0, 0, 0, ""},
        {"force_change_block, new_block:time_bomb, target:block_red, color:block_green, count:0, val:0.1, "
         "min_time_count:2, max_time_count:5, animation:change_block",
         5, 2, 255, 1, 0, 10, 2, 5, "change_time_bomb_green"},
        {"force_change_block, new_block:damage, target:block_all, count:5, val:250, damage_type:fix", 11, 1,
         0, 0, 5, 100, 1, 0, "change_damage_panel_red"},
        {"force_change_block, new_block:damage, target:block_all, count:5, val:0.1", 11, 1, 0, 0, 5, 10, 0, 0,
         "change_damage_panel_red"},
        {"change_block, new_block:block_green, target:block_red", 255, 2, 255, 1, 0, 0, 0, 0, ""},
        {"change_block, new_block:normal, color:block_blue, target:crash", 255, 3, 2, 0, 0, 0, 0, 0, ""},
        {"change_block, new_block:crash, color:block_blue, target:normal", 2, 0, 255, 0, 0, 0, 0, 0, ""},
        {"force_change_block, new_block:poison, target:block_all, count:2, valList01:300, valList02:20", 19,
         1, 0, 0, 2, 100, 0, 15, ""},
        {"force_change_durable, new_block:durable, target:block_all, count:2, val:3", 16, 0, 0, 0, 2, 3, 0, 0,
         "change_count_panel"},
        {"force_change_magnet, target:block_all, color:block_red, count:1, red:1, green:1, blue:1, yellow:1, "
         "heart:0, reverse:1, generate:0, turn:4",
         12, 1, 0, 0, 1, 47, 4, 0, ""},
        {"force_change_paint, target:block_all, color:block_red, count:1, blue:1, jammer:1", 14, 1, 0, 0, 1,
         68, 1, 0, ""},
    };
    for (const auto& row : cases) {
        Table table;
        table.useSkill(table.unit(1), "[effect:" + std::string(row.text) + "]");
        const Message* message = table.last(MessageType::ChangeBlock);
        ASSERT_NE(message, nullptr) << row.text;
        EXPECT_EQ(static_cast<int>(message->GetValue<BlockType>("new_block_type")), row.newType) << row.text;
        EXPECT_EQ(static_cast<int>(message->GetValue<BlockAttribute>("new_attribute")), row.newColor)
            << row.text;
        EXPECT_EQ(static_cast<int>(message->GetValue<BlockType>("target_type")), row.targetType) << row.text;
        EXPECT_EQ(static_cast<int>(message->GetValue<BlockAttribute>("target_attribute")), row.targetColor)
            << row.text;
        EXPECT_EQ(message->GetValue<int>("count"), row.count) << row.text;
        EXPECT_EQ(message->GetValue<short>("val"), row.value) << row.text;
        EXPECT_EQ(message->GetValue<int>("min_time_count"), row.minTime) << row.text;
        EXPECT_EQ(message->GetValue<int>("max_time_count"), row.maxTime) << row.text;
        EXPECT_EQ(message->GetValue<std::string>("animation"), row.animation) << row.text;
        // The comparison yields 1 or 0, so a magnet must post exactly one ChangeMagnet beside its
        // ChangeBlock, and no other kind may post one.
        EXPECT_EQ(table.count(MessageType::ChangeMagnet), row.newType == 12) << row.text;
    }
}

// It would empty the board, and the player could tap nothing any more.
TEST(ChangeBlockSkillTest, PanelsAreNotTurnedIntoNothing) {
    // The first text names no new panel and the second names one that doesn't exist. A count of 0
    // means the whole board, so the second would reach every panel if it were let through.
    Table table;
    for (const char* text :
         {"[effect:change_block]", "[effect:force_change_block, new_block:blok_red, count:0]"}) {
        table.useSkill(table.unit(1), text);
        EXPECT_EQ(table.count(MessageType::ChangeBlock), 0) << text;
    }
}

// One word may stand for several kinds: block_positive becomes five. A word that isn't known adds
// nothing, and neither does block_all, so neither can switch off the change itself.
TEST(ChangeBlockSkillTest, SomeKindsAreLeftAlone) {
    const struct {
        const char* word;
        Kinds kinds;
    } cases[] = {
        {"block_heart", {{BlockType::Normal, BlockAttribute::Heal}}},
        {"crash", {{BlockType::Bomb, kAny}}},
        {"block_all", {}},
        {"misspelled", {}},
        {"block_positive",
         {{BlockType::CrackBomb, kAny},
          {BlockType::Bomb, kAny},
          {BlockType::ColorBreak, kAny},
          {BlockType::Magnet, kAny},
          {BlockType::Paint, kAny}}},
    };
    for (const auto& row : cases) {
        Table table;
        table.useSkill(table.unit(1),
                       "[effect:force_change_block, new_block:jammer, target:block_all, count:1, "
                       "val:0, ignore01:" +
                           std::string(row.word) + "]");
        // The lists are compared in order, so the durable panel has to be added behind the kinds
        // that the row names.
        Kinds expected = row.kinds;
        expected.emplace_back(BlockType::Durable, kAny);  // always
        EXPECT_EQ(table.last(MessageType::ChangeBlock)->GetValue<Kinds>("ignore_block_list"), expected)
            << row.word;
    }
}

// Sizes belong to places by their position in the lists: place 4 is 2 wide and place 9 is 3 wide.
// Heights and radii aren't given, so each place gets one filled in. These are kept as text, which
// makes "1" and "1.0" different answers.
TEST(ChangeBlockSkillTest, APlaceHasASizeOfOneUnlessItSaysMore) {
    using Names = std::vector<std::string>;
    Table table;
    table.useSkill(table.unit(1),
                   "[effect:change_range_block, new_block:crash, target:block_all, count:0, val:1, "
                   "block_change:1, position01:4, position02:9, value_w01:2, value_w02:3]");
    const Message* message = table.last(MessageType::ChangeBlock);
    EXPECT_EQ(message->GetValue<int>("square_count"), 9);
    EXPECT_EQ(message->GetValue<Names>("position_list"), (Names{"4", "9"}));
    EXPECT_EQ(message->GetValue<Names>("value_w_list"), (Names{"2", "3"}));
    EXPECT_EQ(message->GetValue<Names>("value_h_list"), (Names{"1", "1"}));
    EXPECT_EQ(message->GetValue<Names>("value_rad_list"), (Names{"1.0", "1.0"}));
}

TEST(ChangeBlockSkillTest, AnAbilitysChangeWaitsForTheNextTurn) {
    // The sleeping unit is the counterpart: the status is there already when sleep comes, and
    // still no change may reach the board.
    for (const bool sleeps : {false, true}) {
        Table table;
        auto* ability = table.addSkill<AbilitySkillNodeBase>(
            table.unit(1), R"({"ver":"1.8.0","type":"ability","effects":"[effect:special_block,val:2]"})");
        ability->invokeAbility(table.unit(1));
        // invokeAbility hands the change to a status under the unit. at(0) throws if there is
        // none, so a missing status ends the test before the pointer is used.
        auto* waiting = table.unit(1)->GetChildren<ChangeBlockStatusNode>().at(0);
        if (sleeps) table.addStatus<SleepStatusNode>(table.unit(1));
        waiting->isConditionActive();  // finds its ability
        waiting->invoke();
        waiting->onInvokeAbility(table.unit(1), 1);
        // The status is invoked three times in all, but the board may be told only once. The count
        // is read at the end, so the test doesn't say which of the calls posts the message.
        waiting->invoke();
        waiting->invoke();
        table.hearAll();
        EXPECT_EQ(table.count(MessageType::ChangeBlock), sleeps ? 0 : 1);
    }
}

// Only the first text, the unit's, is compared. Two effects with the same new panel are joined
// into one sentence that lists both colors. A width numbered 01 beside a place numbered 02 gives
// an error text, as sizes and places must match. For paint, val:3 turns into the word for large
// and red:1 into the color in brackets.
TEST(ChangeBlockSkillTest, Descriptions) {
    const struct {
        const char *text, *description;
    } cases[] = {
        {"[effect:force_change_block, new_block:crash, target:block_all, ignore01:crash, count:3, val:12]",
         "Cパネル以外の全パネルを3個SCPに変換"},
        {"[effect:force_change_block, new_block:block_green, target:block_all, color:block_green, count:0, "
         "val:0]",
         "全パネルを緑パネルに変換"},
        {"[effect:force_change_block, new_block:block_green, target:block_red, count:0, val:0],"
         "[effect:force_change_block, new_block:block_green, target:block_blue, count:0, val:0]",
         "赤・青パネルを緑パネルに変換"},
        {"[effect:change_range_block, new_block:crash, count:0, val:1, value_w01:2, position02:4]",
         "エラー: valueの数は必ずpositionの数と対応させてください"},
        {"[effect:force_change_block, new_block:damage, target:block_all, count:1, val:0.1]",
         "エラー:割合ダメージのダメージパネルが指定されています"},
        {"[effect:force_change_paint, target:block_all, color:block_red, count:2, val:3, red:1]",
         "ランダムで2個赤大ペイントパネル(赤)に変換"},
        {"[effect:special_block, val:3]", ""},
    };
    Table table;
    for (const auto& row : cases) {
        auto* skill = table.addSkill<UnitSkillNodeBase>(table.unit(1), row.text);
        EXPECT_EQ(skill->getDescription().at(0), row.description) << row.text;
    }
}

}  // namespace
