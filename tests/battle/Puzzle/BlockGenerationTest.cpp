/*
 * Checks which panels the block manager makes and when they reach the board. Statuses hung under
 * the board node change the outcome of the random draw: they choose another kind, an owner, ice or
 * a virus. Most tests add such statuses to a fresh box, ask for records and look at the fields;
 * one feeds records back to the manager and lets time pass.
 */
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropFreezeStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropVirusStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/InvalidateDropBlockStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "libs/framework/Battle/Director.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::DropBlockStatusNode;

namespace {

// "210 yellow, 265 jammer": where it falls, and what it is.
std::string describe(const std::vector<Battle::BlockData>& records) {
    // Indexed by the number of the colour, so the order must match BlockAttribute. Number 0 has an
    // empty name and leaves no word in the text; a number above 5 would read past the end.
    static const char* const kColors[] = {"", "red", "green", "blue", "yellow", "heal"};
    std::string text;
    for (const Battle::BlockData& record : records) {
        if (!text.empty()) text += ", ";
        text += std::to_string(static_cast<int>(record.x));
        std::string color = kColors[static_cast<int>(record.getAttribute())];
        if (!color.empty()) text += " " + color;
        std::string type = BlockConditions::Types::getNameFromType(record.getType());
        if (type != "normal") text += " " + type;
    }
    return text;
}

// Puts one more unit into the party. The number and the colour are set on the model first, because
// the node tree is created from it.
void addUnit(BoardBox& box, int index, BlockAttribute color) {
    Battle::Model* unit = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("UnitModel");
    unit->SetValue("index", index);
    unit->SetValue("attribute", static_cast<int>(color));
    box.battle->AddChildNow(box.party(), box.battle->CreateNodeTree(unit));
}

Battle::BlockData newPanel(BoardBox& box) {
    // None asks for no particular kind, which leaves the choice to the statuses on the board;
    // without one a normal panel comes.
    return box.board->getBlockManager()->generateRandomBlockData(BlockType::None);
}

}  // namespace

TEST(BlockGenerationTest, TheSameSeedDropsTheSamePanels) {
    BoardBox box(100);
    auto records = box.board->getBlockManager()->generateRandomBlockDataList(10, BlockType::None);
    // The list depends on the seed and on the order in which random numbers are drawn. One more
    // draw, or two swapped, can change each entry after it.
    EXPECT_EQ(
        describe(records),
        "210 yellow, 265 blue, 345 blue, 242 red, 428 red, 264 red, 448 green, 344 blue, 391 heal, 434 red");
    EXPECT_EQ(records.front().getSerialId(), 1);
    EXPECT_EQ(records.back().getSerialId(), 10);
    EXPECT_EQ(records.back().y, 1000);
}

TEST(BlockGenerationTest, SkillsDropOtherKinds) {
    BoardBox box(100);
    for (auto [type, rate] : {std::pair("jammer", 0.3f), std::pair("time_bomb", 0.2f)}) {
        // A max_count of -1 sets no limit, so both statuses stay in force for the whole list. In
        // the result a jammer has no colour while a time bomb keeps its own.
        box.addStatus<DropBlockStatusNode>(box.boardNode(), "block_type", type, "rate", rate, "max_count",
                                           -1);
    }
    EXPECT_EQ(
        describe(box.board->getBlockManager()->generateRandomBlockDataList(10, BlockType::None)),
        "210 jammer, 469 blue, 242 jammer, 250 jammer, 448 green, 444 red, 434 red, 217 green, 210 jammer, "
        "239 green time_bomb");
}

TEST(BlockGenerationTest, PanelsComeOneByOne) {
    BoardBox box;
    BlockManager* manager = box.board->getBlockManager();
    auto count = [manager] { return manager->allBlocks().size(); };
    manager->startGenerateBlock(0.8f, manager->generateRandomBlockDataList(4, BlockType::Normal));
    // Four panels in 0.8 seconds means one every 0.2. The steps add up to 0.19, 0.21, 0.71, 0.76
    // and 0.81 seconds, so the counts change just after 0.2, 0.4, 0.6 and 0.8.
    for (auto [seconds, expected] :
         {std::pair(0.19f, 0u), {0.02f, 1u}, {0.5f, 3u}, {0.05f, 3u}, {0.05f, 4u}}) {
        manager->updateGeneration(seconds);
        EXPECT_EQ(count(), expected);
    }
    manager->startGenerateBlock(0.8f, manager->generateRandomBlockDataList(4, BlockType::Normal));
    manager->stopGenerateBlock();  // all at once
    // No time passes in this update, yet the four waiting panels have to be on the board
    // afterwards, which makes 4 + 4 = 8.
    manager->updateGeneration(0);
    EXPECT_EQ(count(), 8u);
}

TEST(BlockGenerationTest, ADropIsUsedUp) {
    BoardBox box;
    // Both val and min_time_count exceed what the record can hold. They must be clamped before
    // they reach the setters: cutting bits off would turn 200 into 72 instead of 127.
    auto* drop = box.addStatus<DropBlockStatusNode>(box.boardNode(), "block_type", "durable", "rate", 1.0f,
                                                    "max_count", 2, "val", 200.0f, "min_time_count", 99);
    Battle::BlockData first = newPanel(box);
    EXPECT_EQ(first.getType(), BlockType::Durable);
    EXPECT_EQ(first.getBlockValue(), 127u);  // as much as a record holds
    EXPECT_EQ(first.getCountDown(), 15u);
    // Making a record already uses up one of the two, even though the panel never reaches the
    // board. The third request therefore finds nothing left and gives a normal panel.
    EXPECT_EQ(drop->getMaxCount(), 1);
    EXPECT_EQ(newPanel(box).getType(), BlockType::Durable);
    EXPECT_EQ(newPanel(box).getType(), BlockType::Normal);
    // The used-up status leaves the board node only with the next step, so drop must not be read
    // after this.
    box.step();
    EXPECT_TRUE(box.boardNode()->children().empty());
}

TEST(BlockGenerationTest, AbilitiesGiveWayToSkills) {
    constexpr int kSkill = 1, kAbility = 2;
    BoardBox box;
    auto add = [&box](const char* type, int kind) {
        box.addStatus<DropBlockStatusNode>(box.boardNode(), "block_type", type, "rate", 1.0f, "max_count", -1,
                                           "skill_kind_type", kind);
    };
    // The same kind comes from an ability and from a skill. The invalidating status takes away the
    // skill's jammer, and the ability's then drops in its place.
    add("jammer", kAbility);
    add("jammer", kSkill);
    box.addStatus<Battle::InvalidateDropBlockStatusNode>(box.boardNode(), "block_type", "jammer");
    EXPECT_EQ(newPanel(box).getType(), BlockType::Jammer);  // the ability's: only skills can be cancelled
    add("time_bomb", kSkill);
    add("time_bomb", kAbility);
    int bombs = 0;
    for (int i = 0; i < 200; ++i) bombs += newPanel(box).getType() == BlockType::TimeBomb;
    // The skill's bomb displaces the ability's bomb, which leaves one bomb against one jammer:
    // about 100 of 200. Were all three drawn from, about 133 bombs would come, beyond the 125
    // allowed here.
    EXPECT_NEAR(bombs, 100, 25);  // one of the two, not two of the three
}

TEST(BlockGenerationTest, ABombBelongsToAUnit) {
    struct Case {
        const char* name;
        int target, added, owner;
    };
    // Counting goes round the three units in both directions. From unit 2, two on is 3 and then 1;
    // four back is 1, 3, 2 and 1. A target that names no unit falls back to unit 1, which the box
    // brings along.
    for (const Case& c : {Case{"the unit in front", 0, 0, 1},
                          {"a unit", 2, 0, 2},
                          {"counted on", 2, 2, 1},
                          {"counted back", 2, -4, 1},
                          {"nobody there: the unit in front", 7, 0, 1}}) {
        BoardBox box;
        addUnit(box, 2, BlockAttribute::Green);
        addUnit(box, 3, BlockAttribute::Blue);
        box.addStatus<DropBlockStatusNode>(box.boardNode(), "block_type", "crash", "rate", 1.0f, "max_count",
                                           -1, "option", "yellow", "cp_drop_target", c.target, "add_index",
                                           c.added);
        Battle::BlockData record = newPanel(box);
        EXPECT_EQ(record.getUnitIndex(), c.owner) << c.name;
        // The colour comes from the owner, red for unit 1 and green for unit 2; the yellow in the
        // option has no effect here.
        EXPECT_EQ(record.getAttribute(), c.owner == 1 ? BlockAttribute::Red : BlockAttribute::Green)
            << c.name;
    }
}

TEST(BlockGenerationTest, IceAndViruses) {
    BoardBox box;
    box.addStatus<Battle::DropFreezeStatusNode>(box.boardNode(), "block_type", "normal", "rate", 1.0f,
                                                "count", 3);
    box.addStatus<Battle::DropVirusStatusNode>(box.boardNode(), "rate", 1.0f, "count", 1, "val", 0.5f);
    Battle::BlockData record = newPanel(box);
    // The status asks for a count of 3, but the record has room for 1. Ice and virus can sit on
    // the same panel.
    EXPECT_EQ(record.getFrozenCount(), 1u);
    EXPECT_EQ(record.getVirus(), 1u);
    EXPECT_EQ(record.virusValueRate, 0.5f);

    // A colour that the battle doesn't have never comes; without any there is none.
    Battle::Model* battle = box.battle->getRootModel();
    for (const char* color : {"red_block", "green_block", "blue_block", "yellow_block"})
        battle->SetValue(color, 0);
    // With four colours switched off, each of the 20 draws has to give the remaining one; a single
    // draw could hit it by luck.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(newPanel(box).getAttribute(), BlockAttribute::Heal);
    battle->SetValue("heal_block", 0);
    EXPECT_EQ(newPanel(box).getAttribute(), BlockAttribute::None);
}
