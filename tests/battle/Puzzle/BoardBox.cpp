#include "tests/battle/Puzzle/BoardBox.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Record/RandomGenerator.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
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
        box.messages.emplace_back(message->createDeepCopy());
        BattleManager::PostMessage(message);
    }

private:
    BoardBox& box;
};

class BoardScene : public Battle::BattleSceneBase {
public:
    bool init(BoardBox* owner) {
        if (!BattleSceneBase::init()) return false;
        box = owner;
        puzzleLayer = PuzzleLayer::createForBattle();
        addChild(puzzleLayer);
        puzzleLayer->setTouchEnabled(true);
        scheduleUpdate();
        return true;
    }
    void update(float seconds) override {
        box->battle->Update(seconds);
        puzzleLayer->update(seconds);
    }

private:
    BoardBox* box = nullptr;
};

Model* newModel(const char* type, Model* parent = nullptr) {
    Model* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create(type);
    if (parent) parent->AddChild(model);
    return model;
}

Model* battleModel() {
    Model* battle = newModel("BattleModel");
    newModel("PuzzleModel", battle);
    Model* unit = newModel("UnitModel", newModel("PartyModel", battle));
    unit->SetValue("index", 1);
    unit->SetValue("attribute", static_cast<int>(BlockAttribute::Red));
    unit->SetValue("current_tap_count", 1);
    return battle;
}

}  // namespace

BoardBox::BoardBox(unsigned long seed) {
    for (RandomKey key : {RandomKey::Board, RandomKey::Battle, RandomKey::Roulette, RandomKey::Display}) {
        RandomGenerator::getInstance(key)->initialize(seed);
    }
    Battle::BattleFactory::getInstance()->initNodeFactories();
    battle = std::make_unique<RecordingManager>(battleModel(), *this);
    scene = engine::make<BoardScene>(this);
    board = scene->getPuzzleLayer();
    app.scene()->addChild(scene);
    enterState(kPlayerInput);
    messages.clear();
}

BoardBox::~BoardBox() {
    scene->removeFromParent();
    scene = nullptr;
}

Block* BoardBox::put(BlockType type, BlockAttribute color, float x, float y, unsigned value) {
    BlockManager* manager = board->getBlockManager();
    manager->countupSerial();
    Battle::BlockData record;
    record.setSerialId(BlockManager::serial);
    record.setType(type);
    record.setAttribute(color);
    record.setBlockValue(value);
    record.x = x;
    record.y = y;
    Block* block = manager->generateBlock(record);
    block->setGravityFreeze(true);
    panels.push_back(block);
    return block;
}

bool BoardBox::stepUntil(const std::function<bool()>& condition, float mostSeconds) {
    return app.stepUntil(condition, static_cast<int>(mostSeconds * 60));
}

void BoardBox::touch(Vec2 point) {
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
    app.stepUntil([&] { return battle->getCurrentState().isRunning(id); });
}

int BoardBox::count(int type) const {
    return static_cast<int>(
        std::count_if(messages.begin(), messages.end(), [type](auto& m) { return m->GetType() == type; }));
}

const Message* BoardBox::last(int type) const {
    for (auto message = messages.rbegin(); message != messages.rend(); ++message) {
        if ((*message)->GetType() == type) return message->get();
    }
    return nullptr;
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

Model* BoardBox::attach(Battle::NodeBase* owner, Battle::NodeBase* status) {
    Model* model = newModel("StatusModelBase");
    status->bind(battle.get(), model);
    battle->AddChildNow(owner, status);
    return model;
}
