#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <box2d/box2d.h>

namespace {

using Battle::ChargePanelStatusNode;
using Battle::MessageType::BlockBurstEnd;

class ChargePanelTest : public testing::Test {
protected:
    ChargePanelTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    ChargePanel* put(int turns) {
        status = box.addStatus<ChargePanelStatusNode>(box.boardNode(), "x", 220.0f, "y", 200.0f, "color",
                                                      "red", "val", 3.0f, "turn", turns);
        box.board->updateChargePanels();
        return box.board->getChargePanels().at(0);
    }
    static bool isShown(Node* panel, const char* name) { return AppBox::find(panel, name)->isVisible(); }

    BoardBox box;
    ChargePanelStatusNode* status = nullptr;
};

}  // namespace

TEST_F(ChargePanelTest, EachChainThroughItChargesIt) {
    ChargePanel* panel = put(-1);
    box.put(BlockAttribute::Red, 100, 200);
    Block* tapped = box.put(BlockAttribute::Red, 340, 200);
    box.touch(panel->getPosition());
    EXPECT_FALSE(box.board->isTouchingBlock()) << "it isn't tapped itself, nor what lies beside it";
    box.release();
    box.touch(tapped);
    EXPECT_EQ(status->getChargedRate(), 0);  // so far the finger only rests
    box.release();
    ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 4));
    EXPECT_FLOAT_EQ(status->getChargedRate(), 1.0f / 3);
    EXPECT_EQ(box.count(Battle::MessageType::ChargePanelCount), 1);
    const auto& records = box.last(BlockBurstEnd)->GetValue<std::vector<BurstBlockInfo>>("burst_infos");
    EXPECT_EQ(records.size(), 3u);
    EXPECT_EQ(box.board->getBlockManager()->getReserveCount(), 2);

    box.stepSeconds(1);
    EXPECT_TRUE(panel->isOnBoard());
    box.board->updateChargePanels();
    EXPECT_FLOAT_EQ(panel->getAmountCharged(), 1.0f / 3);
}

// A root as large as the screen would turn and grow about the screen's middle.
TEST_F(ChargePanelTest, WhateverLiesOnAPanelIsCentredOnIt) {
    auto check = [](Node* panel, const std::string& what) {
        for (Node* part : panel->getChildren()) {
            for (Node* inner : part->getChildren()) {
                if (dynamic_cast<Drelm::Framework::UI::UILayer*>(inner))
                    EXPECT_EQ(inner->getContentSize(), Size()) << what;
            }
            if (dynamic_cast<Drelm::Framework::UI::UILayer*>(part))
                EXPECT_EQ(part->getContentSize(), Size()) << what;
        }
    };
    check(put(-1), "charge panel");
    for (int type = 0; type < 256; ++type) {
        Block* block = box.put(static_cast<BlockType>(type), BlockAttribute::Red, 320, 200, 14);
        block->setFrozenStatus(1);
        block->setVirusStatus(true, 0, 1);
        check(block, "kind " + std::to_string(type));
        box.board->getBlockManager()->removeBlock(block);
    }
}

TEST_F(ChargePanelTest, CountsItsTurnsAndGoesWithItsStatus) {
    ChargePanel* panel = put(2);
    EXPECT_TRUE(isShown(panel, "turn_white"));
    EXPECT_FALSE(isShown(panel, "infinity"));
    EXPECT_EQ(static_cast<engine::Label*>(AppBox::find(panel, "label_white"))->getString(), "2");
    status->GetModel()->SetValue("turn", 1);
    box.board->updateChargePanels();
    EXPECT_FALSE(isShown(panel, "turn_white"));
    EXPECT_TRUE(isShown(panel, "turn_red"));

    const int bodies = box.board->getWorld()->GetBodyCount();
    box.battle->DestroyNodeNow(status);
    box.board->updateChargePanels();
    EXPECT_TRUE(box.board->getChargePanels().empty());
    EXPECT_EQ(box.board->getWorld()->GetBodyCount(), bodies - 1);
}

TEST_F(ChargePanelTest, ChargedPanelsNeedNoNewOnes) {
    box.board->generateInitialBlocks();
    const BlockManager& manager = *box.board->getBlockManager();
    ASSERT_TRUE(box.stepUntil([&] { return manager.allBlocks().size() == 46; }));
    put(-1);
    put(-1);
    for (ChargePanel* panel : box.board->getChargePanels()) panel->setCharged(true);
    auto next = manager.allBlocks().begin();
    for (int i = 0; i < 10; ++i) (next++)->second->coercionDestroy();
    box.board->onAllBlockBurstEnd({}, 10);
    std::vector<std::size_t> counts;
    for (int i = 0; i < 9; ++i) {
        box.step(i == 0 ? 5 : 6);  // one each 0.1 s
        counts.push_back(manager.allBlocks().size());
    }
    EXPECT_EQ(counts, (std::vector<std::size_t>{36, 37, 38, 39, 40, 41, 42, 43, 44}));
    for (ChargePanel* panel : box.board->getChargePanels()) EXPECT_FALSE(panel->isCharged());
    box.enterState(Battle::StateId::PartyRotate);
    box.enterState(Battle::StateId::AbilitySkillDamage);
    EXPECT_TRUE(box.stepUntil([&] { return manager.allBlocks().size() == 46; }, 1));
}
