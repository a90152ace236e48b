// Which older statuses on the board or on a unit give way to a new one
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/FeverDropBlockStatusNode.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct Board : Duel {
    Board() : Duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 100, 0, 0}}, 100) {}
};

TEST(BoardStatusTest, OnlyThoseThatMeanTheSameGiveWay) {
    using Values = std::vector<std::pair<const char*, const char*>>;
    const struct {
        const char *older, *newer;
        Values olderValues, newerValues;
        bool givesWay;
    } cases[] = {
        {"drop_block", "drop_block", {{"block_type", "crash"}}, {{"block_type", "crash"}}, true},
        {"drop_block", "drop_block", {{"block_type", "crash"}}, {{"block_type", "jammer"}}, false},
        {"drop_freeze", "drop_freeze", {{"color", "red"}}, {{"color", "blue"}}, false},
        {"drop_freeze", "drop_virus", {}, {}, false},
        {"fever_drop_block", "fever_drop_block", {{"block_type", "heal"}}, {{"block_type", "heal"}}, true},
        {"panel_break", "panel_break", {{"option", "all"}}, {{"option", "touch"}}, false},
        {"enhance_crash", "degrade_crash", {}, {}, true},
        {"multicolor_chain", "multicolor_chain", {{"option", "red"}}, {{"option", "blue"}}, true},
        {"multicolor_chain",
         "multicolor_chain",
         {{"color", "red"}, {"status", "normal"}},
         {{"color", "blue"}, {"status", "normal"}},
         false},
        {"invalidate_change_block", "invalidate_change_block", {{"block_type", "jammer"}}, {}, true},
        {"invalidate_change_block", "invalidate_change_block", {}, {{"block_type", "jammer"}}, false},
        {"change_panel_ratio", "change_panel_ratio", {{"status", "red"}}, {{"status", "blue"}}, false},
        {"laser", "laser", {}, {}, false},
    };
    for (const auto& row : cases) {
        Board board;
        NodeBase* holder = PuzzleNode::getInstance();
        auto give = [&](const char* effect, const Values& values) {
            Model* model = SampleBattle::add("StatusModelBase", nullptr);
            model->SetValue("effect", effect);
            for (const auto& [name, value] : values) model->SetValue(name, value);
            auto* node = Drelm::Framework::Battle::Director::GetInstance()->CreateNodeWithModel(
                board.manager.get(), model);
            static_cast<StatusNodeBase*>(node)->addTo(holder, true);
        };
        give(row.older, row.olderValues);
        give(row.newer, row.newerValues);
        board.hearAll();
        EXPECT_EQ(holder->GetChildren<StatusNodeBase>().size(), row.givesWay ? 1u : 2u)
            << row.older << " and " << row.newer;
    }
}

TEST(BoardStatusTest, AHeartsSealIsOfEitherKind) {
    Board board;
    NodeBase* holder = PuzzleNode::getInstance();
    board.giveStatus(holder, "dis_heart");
    board.giveStatus(holder, "dis_panel", "attribute", 1);
    board.giveStatus(holder, "dis_panel", "attribute", 5);
    board.hearAll();
    EXPECT_EQ(holder->GetChildren<StatusNodeBase>().size(), 2u);
    board.giveStatus(holder, "dis_heart");
    board.hearAll();
    EXPECT_EQ(holder->GetChildren<StatusNodeBase>().size(), 2u);
}

TEST(BoardStatusTest, PanelsGrowStrongerByWhatTheyWere) {
    for (const auto& [calc, val] : {std::pair("mul", 3.0f), {"add", 3.5f}, {"", 1.5f}}) {
        Board board;
        board.giveStatus(board.unit(1), "enhance_block", "color", "block_red", "val", 2.0f);
        board.giveStatus(board.unit(1), "enhance_block", "color", "block_red", "val", 1.5f, "calc", calc);
        board.hearAll();
        const auto statuses = board.unit(1)->GetChildren<EnhanceBlockStatusNode>();
        ASSERT_EQ(statuses.size(), 1u);
        EXPECT_EQ(statuses[0]->getEnhanceBlockValue(), val) << calc;
    }
}

TEST(BoardStatusTest, IconsTellWhatComesDown) {
    Board board;
    auto* drop = board.giveStatus(PuzzleNode::getInstance(), "drop_block", "option", "block_blue");
    EXPECT_EQ(drop->getIconName(), "ico_DropAqua.png");
    EXPECT_EQ(drop->getStatusType(), StatusNodeBase::Buff);
    drop->GetModel()->SetValue("block_type", "worm");
    EXPECT_EQ(drop->getIconName(), "ico_DropWorm.png");
    EXPECT_EQ(drop->getStatusType(), StatusNodeBase::Debuff);
    auto* fever =
        board.giveStatus(PuzzleNode::getInstance(), "fever_drop_block", "block_type", "bomb", "rate", 0.5f);
    EXPECT_EQ(fever->getIconName(), "ico_UP_DropBomb.png");
}

}  // namespace
