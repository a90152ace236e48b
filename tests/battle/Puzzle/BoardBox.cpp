/*
 * Runs a real battle with a puzzle board for tests and moves it on frame by frame. The stage
 * supplies a battle manager and a footer that write what reaches them into the box's messages and
 * previewedCounts. The constructor starts the scene, enters PlayerInput and then empties the
 * messages, so a test counts from zero. Touch calls turn board points into world points, feed them
 * to the engine's input and step one frame. Statuses are bound to a model, woken and hung into the
 * battle tree before their values are set.
 */
#include "tests/battle/Puzzle/BoardBox.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/Battle/Director.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"

#include <algorithm>

using Battle::Message;
using Battle::Model;

namespace {

class RecordingManager : public Battle::BattleManager {
public:
    RecordingManager(Model* model, BoardBox& box) : BattleManager(model), box(box) {}
    void PostMessage(Message* message) override {
        // The copy is taken before the message is handed on, so the record does not depend on what
        // the manager does with the original.
        box.messages.emplace_back(message->createDeepCopy());
        BattleManager::PostMessage(message);
    }

private:
    BoardBox& box;
};

class RecordingFooter : public Battle::BattleFooterLayer {
public:
    bool init(BoardBox* owner) {
        box = owner;
        // Layer::init is called directly, so no init of BattleFooterLayer itself runs.
        return Layer::init();
    }
    void onStartCrackPreview(int count) override { box->previewedCounts.push_back(count); }

private:
    BoardBox* box = nullptr;
};

class RecordingStage : public BoardStage {
public:
    explicit RecordingStage(BoardBox& box) : box(box) {
        footerLayer = engine::make<RecordingFooter>(&box);
        addChild(footerLayer);
    }

protected:
    std::unique_ptr<Battle::BattleManager> makeBattleManager(Model* model) override {
        return std::make_unique<RecordingManager>(model, box);
    }

private:
    BoardBox& box;
};

}  // namespace

// The stage may only store the box's address here: messages and previewedCounts are declared after
// scene and do not exist yet. They can be written from init() on, which is why that runs in the
// body.
BoardBox::BoardBox(unsigned long seed) : scene(RefPtr<BoardStage>::adopt(new RecordingStage(*this))) {
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    EXPECT_TRUE(scene->init(seed));
    battle = &scene->getBattle();
    board = scene->getPuzzleLayer();
    app.scene()->addChild(scene);
    enterState(Battle::StateId::PlayerInput);
    messages.clear();
}

BoardBox::~BoardBox() {
    // The stage leaves the tree while the whole box still exists. After that the members go in
    // reverse order: messages and panels before scene, and app last.
    scene->removeFromParent();
}

Block* BoardBox::put(BlockType type, BlockAttribute color, float x, float y, unsigned value) {
    BlockManager* manager = board->getBlockManager();
    // The counter is raised before it is read, so the new panel gets the next number and not that
    // of the panel before.
    manager->countupSerial();
    Battle::BlockData record;
    record.setSerialId(BlockManager::serial);
    record.setType(type);
    record.setAttribute(color);
    record.setBlockValue(value);
    record.x = x;
    record.y = y;
    Block* block = manager->generateBlock(record);
    // Without this the panel would fall as soon as the world is stepped. A test that wants it to
    // fall switches it back.
    block->setGravityFreeze(true);
    // The reference held here keeps the panel alive after the board has dropped it, so tests may
    // still ask a burst panel for its state.
    panels.push_back(block);
    return block;
}

bool BoardBox::stepUntil(const std::function<bool()>& condition, float mostSeconds) {
    // Seconds become frames at 60 a second, with fractions cut off: 8 seconds are at most 480
    // frames.
    return app.stepUntil(condition, static_cast<int>(mostSeconds * 60));
}

void BoardBox::touch(Vec2 point) {
    // The place is kept in world points because release() takes no point and lifts the finger
    // where it was last.
    finger = board->convertToWorldSpace(point);
    engine::input::touchBegan(0, finger);
    step();
}

void BoardBox::move(Vec2 point) {
    finger = board->convertToWorldSpace(point);
    engine::input::touchMoved(0, finger);
    step();
}

void BoardBox::release() {
    engine::input::touchEnded(0, finger);
    step();
}

void BoardBox::enterState(int id) {
    battle->ChangeState(id);
    // Frames are stepped because a state that has been asked for need not be running yet.
    app.stepUntil([&] { return battle->getCurrentState().isRunning(id); });
}

int BoardBox::count(int type) const {
    return static_cast<int>(
        std::count_if(messages.begin(), messages.end(), [type](auto& m) { return m->GetType() == type; }));
}

const Message* BoardBox::last(int type) const {
    // Searched from the newest back. The pointer belongs to messages and is valid until that list
    // is cleared.
    for (auto message = messages.rbegin(); message != messages.rend(); ++message) {
        if ((*message)->GetType() == type) return message->get();
    }
    return nullptr;
}

std::string BoardBox::describeBursts() const {
    std::string text;
    const Message* report = last(Battle::MessageType::BlockBurstEnd);
    if (!report) return text;
    for (const BurstBlockInfo& record : report->GetValue<std::vector<BurstBlockInfo>>("burst_infos")) {
        const auto panel = std::find_if(panels.begin(), panels.end(), [&](const RefPtr<Block>& one) {
            // Records are matched to panels by exactly equal position, so a panel must not have
            // moved since the report. If two were put on one spot, the earlier one is named; a
            // record that matches none gets number 0.
            return one->getPosition() == record.position;
        });
        text += (text.empty() ? "" : ", ") +
                std::to_string(panel == panels.end() ? 0 : (*panel)->data.getSerialId()) + ": " +
                std::to_string(static_cast<int>(record.blockType)) + "/" +
                std::to_string(static_cast<int>(record.crackerType));
    }
    return text;
}

std::string BoardBox::tapFirst() {
    tap(panels[0]);
    // Needs a panel in the box. A BlockBurstEnd left over from an earlier burst would also satisfy
    // this wait, so use it before anything else has burst.
    const bool hasEnded = stepUntil([this] { return count(Battle::MessageType::BlockBurstEnd) > 0; }, 8);
    return hasEnded ? describeBursts() : "no end";
}

Battle::NodeBase* BoardBox::unit() const {
    return Battle::PartyNode::currentUnit();
}
Battle::NodeBase* BoardBox::party() const {
    return Battle::PartyNode::ofBattle();
}
Battle::NodeBase* BoardBox::boardNode() const {
    return Battle::BattleNode::getInstance()->getPuzzleNode();
}

// Returns the model so that addStatus() can fill it afterwards. The values are therefore not there
// yet during Awake() and Init(); a status that reads them that early would miss them.
Model* BoardBox::attach(Battle::NodeBase* owner, Battle::NodeBase* status) {
    auto& factories = Battle::Director::GetInstance()->GetModelFactoryLibrary();
    Model* model = factories.Create("StatusModelBase");
    // Statuses of abilities count while the ability is there.
    if (unit()->GetChildren<Battle::AbilitySkillNodeBase>().empty()) {
        // One ability serves for all statuses: the next call finds it among the unit's children.
        // It goes to the unit even if the status itself belongs to the board.
        auto* ability = new Battle::AbilitySkillNodeBase;
        ability->bind(battle, factories.Create("AbilitySkillModelBase"));
        battle->AddChildNow(unit(), ability);
    }
    // The number of the unit that unit() returns.
    model->SetValue("invoker_index", 1);
    status->bind(battle, model);
    status->Awake();
    status->Init();
    battle->AddChildNow(owner, status);
    return model;
}
