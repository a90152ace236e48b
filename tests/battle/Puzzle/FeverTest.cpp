#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Status/Drop/FeverDropBlockStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Fever/FeverBlockManager.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/NirraFeverPuzzleLayer.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <cstdlib>
#include <map>

namespace MessageType = Battle::MessageType;
namespace StateId = Battle::StateId;

namespace {

constexpr auto kSkill = FeverBlockType::Skill;

FeverBlockType kindOf(const Block* panel) {
    return static_cast<FeverBlockType>(panel->data.getBlockValue());
}

// A fever board over the battle's own. It isn't updated by the scene.
struct FeverBox {
    explicit FeverBox(
        int level = 1, FeverPuzzleLayer* (*make)() = [] { return engine::make<FeverPuzzleLayer>(); }) {
        box.battle->getRootModel()->SetValue("fever_level", level);
        box.enterState(StateId::FeverStart);
        board = make();
        board->setTouchEnabled(true);
        box.scene->addChild(board);
        box.board->setTouchEnabled(false);
    }
    ~FeverBox() { board->removeFromParent(); }

    FeverBlockManager* manager() const { return static_cast<FeverBlockManager*>(board->getBlockManager()); }
    Block* put(FeverBlockType type, int x, int y) { return manager()->generateFeverBlock(x, y, type, false); }
    void tap(Vec2 point) { app().tap(board->convertToWorldSpace(point)); }
    AppBox& app() { return box.app; }

    BoardBox box;
    RefPtr<FeverPuzzleLayer> board;
};

class CountingBoard : public FeverPuzzleLayer {
public:
    void generatePanels(int count, float elapsed) override {
        places.push_back(count);
        const auto& blocks = blockManager->allBlocks();
        const int before = blocks.empty() ? 0 : blocks.rbegin()->first;
        FeverPuzzleLayer::generatePanels(count, elapsed);
        for (auto& [id, panel] : blocks) {
            if (id > before) ++made[kindOf(panel)];
        }
    }
    std::vector<int> places;
    std::map<FeverBlockType, int> made;
};

}  // namespace

TEST(FeverTest, WavesKeepTheirRhythmWhateverTheDraws) {
    for (unsigned seed : {1u, 7u, 99u}) {
        std::srand(seed);
        FeverBox fever(50, []() -> FeverPuzzleLayer* { return engine::make<CountingBoard>(); });
        auto* board = static_cast<CountingBoard*>(fever.board.get());
        board->startFeverGeneration();
        for (int frame = 0; frame < 330; ++frame) board->update(1.0f / 60);
        ASSERT_EQ(board->places.size(), 45u);
        for (std::size_t i = 0; i < 45; ++i) EXPECT_EQ(board->places[i], i % 2 ? 3 : 2);
        EXPECT_EQ(board->made[FeverBlockType::Bomb], 6);
    }
}

TEST(FeverTest, PanelsFallThroughAndThenTheBattleGoesOn) {
    FeverBox fever;
    FeverPuzzleLayer& board = *fever.board;
    fever.box.enterState(StateId::Fever);
    Block* panel = fever.put(FeverBlockType::Normal, 320, 600);
    board.onEndTimer(std::make_unique<Battle::Message>(MessageType::FeverEffectTickLast).get());
    fever.box.messages.clear();
    int frames = 0;
    for (; !fever.manager()->allBlocks().empty() && frames < 60; ++frames) board.update(1.0f / 60);
    EXPECT_EQ(frames, 35);
    EXPECT_FALSE(panel->isOnBoard());
    EXPECT_EQ(board.getWaveCount(), 0);
    for (int i = 0; i < 60; ++i) board.update(1.0f / 60), fever.box.step();
    EXPECT_EQ(fever.box.count(MessageType::NextState), 1);
    EXPECT_TRUE(fever.box.battle->getCurrentState().isState(StateId::FeverEnd));
    EXPECT_EQ(fever.box.count(MessageType::FeverPuzzleEnd), 1);
}

TEST(FeverTest, ATouchBreaksWhatLiesAroundIt) {
    FeverBox fever;
    std::vector<Block*> panels;
    for (int x : {100, 220, 340, 600}) panels.push_back(fever.put(FeverBlockType::Normal, x, 300));
    std::vector<RefPtr<Block>> kept(panels.begin(), panels.end());
    fever.tap({100, 300});
    fever.board->update(1.0f / 60);
    EXPECT_FALSE(kept[0]->isOnBoard());
    EXPECT_FALSE(kept[1]->isOnBoard());  // 120 points away: within 85 and its own 40
    EXPECT_TRUE(kept[2]->isOnBoard());
    EXPECT_TRUE(kept[3]->isOnBoard());
}

TEST(FeverTest, ABombSweepsTheBoardAndSetsOffTheOthers) {
    FeverBox fever;
    fever.put(FeverBlockType::Bomb, 100, 300);
    fever.put(FeverBlockType::Bomb, 600, 100);
    for (int x : {250, 400, 550}) fever.put(FeverBlockType::Normal, x, 450);
    fever.put(kSkill, 320, 640);
    fever.tap({100, 300});
    fever.board->update(1.0f / 60);
    EXPECT_TRUE(fever.manager()->allBlocks().empty());
    EXPECT_FALSE(fever.board->isBurstRunning());
}

TEST(FeverTest, ColoursAreTheBattles) {
    struct Case {
        std::vector<BlockAttribute> allowed;
        FeverBlockType type;
        std::set<BlockAttribute> drawn;
    };
    using A = BlockAttribute;
    const Case cases[] = {{{A::Red, A::Green, A::Blue, A::Yellow, A::Heal}, FeverBlockType::Heal, {A::Heal}},
                          {{A::Red, A::Green, A::Heal}, FeverBlockType::Normal, {A::Red, A::Green}},
                          {{A::Red, A::Blue}, FeverBlockType::Heal, {A::Red, A::Blue}},
                          {{A::Heal}, FeverBlockType::Normal, {A::Heal}}};
    static constexpr const char* kNames[] = {"red_block", "green_block", "blue_block", "yellow_block",
                                             "heal_block"};
    for (const Case& c : cases) {
        BoardBox box;
        for (const char* name : kNames) box.battle->getRootModel()->SetValue(name, 0);
        for (A color : c.allowed) {
            box.battle->getRootModel()->SetValue(kNames[static_cast<int>(color) - 1], 1);
        }
        FeverBlockManager manager;
        std::set<A> drawn;
        for (int i = 0; i < 100; ++i) drawn.insert(manager.chooseBlockAttribute(c.type));
        EXPECT_EQ(drawn, c.drawn);
    }
}

TEST(FeverTest, StatusesChangeWhatFalls) {
    FeverBox fever(1, []() -> FeverPuzzleLayer* { return engine::make<CountingBoard>(); });
    for (const char* type : {"normal", "heal", "bomb"}) {
        fever.box.addStatus<Battle::FeverDropBlockStatusNode>(fever.box.boardNode(), "block_type",
                                                              std::string(type), "rate", 0.0f);
    }
    auto* board = static_cast<CountingBoard*>(fever.board.get());
    for (int i = 0; i < 20; ++i) board->generatePanels(2, 0);
    EXPECT_EQ(board->made, (std::map<FeverBlockType, int>{{kSkill, 40}}));
}

TEST(FeverTest, GroupsGetUnitsFacesWithTheLevel) {
    struct Case {
        int level, faces;
    };
    for (Case c : {Case{9, 0}, {30, 3}, {79, 7}, {80, 8}}) {
        FeverBox fever(c.level, []() -> FeverPuzzleLayer* { return engine::make<CountingBoard>(); });
        for (const char* type : {"heal", "skill", "bomb"}) {
            fever.box.addStatus<Battle::FeverDropBlockStatusNode>(fever.box.boardNode(), "block_type",
                                                                  std::string(type), "rate", 0.0f);
        }
        auto* board = static_cast<CountingBoard*>(fever.board.get());
        board->generatePanels(2, 0);
        EXPECT_EQ(board->made[FeverBlockType::MiniSkill], 2 * c.faces) << c.level;
        EXPECT_EQ(board->made[FeverBlockType::Normal], 2 * (8 - c.faces)) << c.level;
    }
}

TEST(FeverTest, TheCollaborationsPanelsFanOut) {
    FeverBox fever(1, []() -> FeverPuzzleLayer* { return NirraFeverPuzzleLayer::create(0); });
    Block* left = fever.put(FeverBlockType::Normal, 130, 620);
    Block* right = fever.put(FeverBlockType::Normal, 510, 620);
    left->setTag(130), right->setTag(510);
    fever.board->update(1.0f / 60);
    EXPECT_NEAR(left->getPositionX(), 192.9f, 0.1f);
    EXPECT_NEAR(right->getPositionX(), 447.1f, 0.1f);
    for (int i = 0; i < 15; ++i) fever.board->update(1.0f / 60);
    EXPECT_EQ(left->getPositionX(), 130);
    // The battle waits for this answer.
    fever.box.battle->PostMessage(new Battle::Message(MessageType::CollaborationFeverEffect));
    EXPECT_TRUE(
        fever.box.stepUntil([&] { return fever.box.count(MessageType::CollaborationFeverBoard) == 1; }, 3));
}
