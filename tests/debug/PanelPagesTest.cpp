// The pages that change the board.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/Panel/BlockArrangementDebugLayer.h"
#include "Classes/debug/Panel/BlockPositioningDebugLayer.h"
#include "libs/framework/Battle/Message.h"
#include "tests/debug/DebugBattle.h"

using namespace Battle;

namespace {

class PanelPagesTest : public DebugBattle, public IStateDelegate {
protected:
    void SetUp() override {
        start();
        app->stepSeconds(3);  // the panels have fallen
        scene->getBattleManager()
            ->GetState(StateId::Any)
            ->SetDelegatorM(State::PhaseMessage, this, &PanelPagesTest::hear);
        openMenu();
        app->tapText("▷ ﾌﾞﾛｯｸ配置");
        app->step(2);
    }
    void TearDown() override { scene->getBattleManager()->removeDelegateFromAllStates(this); }

    // "change_all 1, block_type CrackBomb ..." of the last request
    void hear(Message* message) {
        if (message->GetType() != MessageType::DebugBlocks) return;
        asked.clear();
        for (const auto* parameter : message->getParameters()) {
            asked += std::string(parameter->GetName()) + " " + parameter->GetValueAsString() + "; ";
        }
    }
    std::vector<Block*> blocks() {
        return scene->getPuzzleLayer()->getBlockManager()->getBlocks([](Block*) { return true; });
    }
    template <class Page>
    Page* page() {
        for (Node* child : scene->getChildren()) {
            if (auto* found = dynamic_cast<Page*>(child)) return found;
        }
        return nullptr;
    }

    std::string asked;
};

TEST_F(PanelPagesTest, EveryPanelBecomesWhatIsAskedFor) {
    app->tapText("自由配置");
    app->tapText(">>");
    app->tapText("全パネル変更");
    app->step(3);
    EXPECT_EQ(asked.find("change_all 1; block_type"), 0u) << asked;
    EXPECT_NE(asked.find("count 12; position"), std::string::npos) << asked;
    EXPECT_NE(asked.find("attribute 1; "), std::string::npos) << asked;
    ASSERT_GT(blocks().size(), 20u);
    for (const Block* block : blocks()) {
        EXPECT_EQ(block->getBlockType(), BlockType::CrackBomb);
        EXPECT_EQ(block->data.getBlockValue(), 12u);
        EXPECT_EQ(block->data.getAttribute(), static_cast<BlockAttribute>(1));
    }
}

TEST_F(PanelPagesTest, ATapPutsAPanelThereAndTheBattleDoesNotHearIt) {
    app->tapText("自由配置");
    app->tapText("<<");
    app->tapText("<<");  // viruses
    Block* block = blocks().front();
    app->tap(block->getParent()->convertToWorldSpace(block->getPosition()));
    app->step(3);
    EXPECT_TRUE(block->isVirusStatus());
    EXPECT_TRUE(scene->getBattleManager()->getCurrentState().isRunning(StateId::PlayerInput));
    EXPECT_TRUE(flag("ShowSerialId"));
    app->tapText("もどる");
    EXPECT_FALSE(flag("ShowSerialId"));
}

TEST_F(PanelPagesTest, ProtectionAndTheLastColour) {
    app->tapText("◆ すべて");
    app->step(3);
    for (const Block* block : blocks()) EXPECT_TRUE(block->isFrozenStatus());
    app->tapText("◆ 全解除");
    app->step(3);
    for (const Block* block : blocks()) EXPECT_FALSE(block->isFrozenStatus());

    app->tapText("次頁");
    app->step(2);
    auto* colors = page<BlockArrangementDebugLayer>();
    ASSERT_TRUE(colors);
    auto button = [&](int tag) { return colors->getChildByTag(tag)->getChildByTag<ToggleButton*>(tag); };
    for (int tag = 26; tag <= 30; ++tag) button(tag)->setOn(false);
    EXPECT_TRUE(button(30)->isOn());
    EXPECT_FALSE(BattleNode::getInstance()->isBlockAvailable(static_cast<BlockAttribute>(1)));
    EXPECT_TRUE(BattleNode::getInstance()->isBlockAvailable(static_cast<BlockAttribute>(5)));
    colors->didTapButtonCallBack(nullptr, 33);
    EXPECT_FLOAT_EQ(PuzzleNode::getInstance()->getBlockRatio(static_cast<BlockAttribute>(1)), 0.21f);
}

}  // namespace
