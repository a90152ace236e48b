#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "platform/engine/text/Label.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class CrackPreviewTest : public testing::Test {
protected:
    CrackPreviewTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        BlockNumber::loadFontFile();
    }
    ~CrackPreviewTest() override { BlockNumber::destroy(); }

    void putRow(int count) {
        for (int i = 0; i < count; ++i)
            box.put(BlockAttribute::Red, 70 + 100.0f * static_cast<float>(i), 200);
    }
    // All that a preview may touch.
    std::string describeBoard() const {
        std::string text;
        for (const auto& [id, block] : box.board->getBlockManager()->allBlocks()) {
            text += std::to_string(id) + ":";
            for (int value :
                 {static_cast<int>(block->data.getType()), static_cast<int>(block->data.getBlockValue()),
                  static_cast<int>(block->data.getUnitIndex()), block->chainDepth,
                  static_cast<int>(block->crackedBy), static_cast<int>(block->chainParent != nullptr)}) {
                text += " " + std::to_string(value);
            }
            text += "\n";
        }
        return text;
    }
    std::string shownNumbers() const {
        std::string text;
        for (Node* child : box.scene->getChildren()) {
            if (!dynamic_cast<BlockNumber*>(child)) continue;
            auto* label = static_cast<engine::Label*>(AppBox::find(child, "attackLabel"));
            const Vec2 place = box.board->convertToNodeSpace(child->getPosition());
            text += label->getString() + "@" + std::to_string(static_cast<int>(place.x + 0.5f)) + " ";
        }
        return text;
    }

    BoardBox box;
};

}  // namespace

TEST_F(CrackPreviewTest, LeavesNoTrace) {
    putRow(6);
    const std::string before = describeBoard();
    box.touch(box.panels[0]);
    EXPECT_THAT(box.previewedCounts, ElementsAre(6));
    EXPECT_EQ(box.panels[5]->getBlockType(), BlockType::Resonance);
    EXPECT_EQ(shownNumbers(), "6@570 ");

    box.move({320, 450});
    EXPECT_EQ(describeBoard(), before);
    EXPECT_EQ(shownNumbers(), "");
    box.release();
    EXPECT_EQ(box.count(Battle::MessageType::BlockBurstEnd), 0);
}

TEST_F(CrackPreviewTest, ShortChainsShowTheirCountFarFromTheFinger) {
    putRow(5);
    box.touch(box.panels[0]);
    EXPECT_THAT(box.previewedCounts, ElementsAre(0));
    EXPECT_EQ(shownNumbers(), "5@470 ");
}

TEST_F(CrackPreviewTest, FollowsTheFinger) {
    putRow(6);
    Block* blue = box.put(BlockAttribute::Blue, 70, 400);
    box.touch(box.panels[0]);
    box.move(blue->getPosition());
    EXPECT_THAT(box.previewedCounts, ElementsAre(6, 0));
    EXPECT_EQ(box.panels[5]->getBlockType(), BlockType::Normal);
    EXPECT_EQ(shownNumbers(), "1@70 ");
}

TEST_F(CrackPreviewTest, PanelsMayLeaveMeanwhile) {
    putRow(6);
    box.touch(box.panels[0]);
    box.panels[5]->coercionDestroy();
    box.panels[2]->coercionDestroy();
    box.step();
    box.move({320, 450});
    box.release();
    EXPECT_FALSE(box.board->isBurstRunning());
}
