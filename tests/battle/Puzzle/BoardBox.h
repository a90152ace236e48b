#pragma once

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/debug/BoardStage.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"
#include "tests/support/AppBox.h"

#include <memory>
#include <string>
#include <vector>

// A board in a battle of one red unit, without pictures. It waits for the player's tap, and time stands still
// until step().
//
//     BoardBox box;
//     Block* panel = box.put(BlockAttribute::Red, 100, 200);
//     box.tap(panel);
//     EXPECT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) == 1; }));
class BoardBox {
public:
    explicit BoardBox(unsigned long seed = 100);  // of all random streams
    ~BoardBox();
    BoardBox(const BoardBox&) = delete;
    BoardBox& operator=(const BoardBox&) = delete;

    // A panel that stays where it is put. The first is number 1.
    Block* put(BlockType type, BlockAttribute color, float x, float y, unsigned value = 0);
    Block* put(BlockAttribute color, float x, float y) { return put(BlockType::Normal, color, x, y); }

    void step(int frames = 1) { app.step(frames); }
    void stepSeconds(float seconds) { app.stepSeconds(seconds); }
    bool stepUntil(const std::function<bool()>& condition, float mostSeconds = 15);
    // One finger, in points of the board.
    void touch(Vec2 point);
    void move(Vec2 point);
    void release();
    void touch(Block* block) { touch(block->getPosition()); }
    void tap(Block* block) { touch(block), release(); }
    void enterState(int id);  // and waits until it runs

    // What was posted to the battle, oldest first.
    int count(int messageType) const;
    const Battle::Message* last(int messageType) const;  // null without one
    // The last report of what burst: "1: 255/255" is a panel's number, its kind, and whose effect broke it.
    std::string describeBursts() const;
    std::string tapFirst();  // the first panel, and describes what burst

    // A status with these values, on the unit or on the whole board:
    // box.addStatus<PanelBreakStatusNode>(box.unit(), "block_type", "jammer", "option", "touch");
    template <class Status, class... Values>
    Status* addStatus(Battle::NodeBase* owner, Values... values) {
        auto* status = new Status;
        setValues(*attach(owner, status), values...);
        return status;
    }
    Battle::NodeBase* unit() const;  // red, number 1
    Battle::NodeBase* party() const;
    Battle::NodeBase* boardNode() const;

    AppBox app;
    RefPtr<BoardStage> scene;
    Battle::BattleManager* battle = nullptr;
    PuzzleLayer* board = nullptr;
    std::vector<RefPtr<Block>> panels;  // all that were put, also when they have left the board
    std::vector<std::unique_ptr<Battle::Message>> messages;
    std::vector<int> previewedCounts;  // what the finger has shown in the footer

private:
    Vec2 finger;
    Battle::Model* attach(Battle::NodeBase* owner, Battle::NodeBase* status);
    static void setValues(Battle::Model&) {}
    template <class T, class... Rest>
    static void setValues(Battle::Model& model, const char* name, T value, Rest... rest) {
        model.SetValue(name, value);
        setValues(model, rest...);
    }
};
