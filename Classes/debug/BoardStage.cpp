/*
 * Sets up a puzzle board with just enough of a battle behind it to react to taps. init seeds the
 * random streams, builds the models and the manager, and only then creates the puzzle layer;
 * update drives both in each frame. A subclass can put in its own manager through
 * makeBattleManager.
 */
#include "Classes/debug/BoardStage.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/framework/Battle/Director.h"
#include "libs/framework/Battle/Model/Model.h"

using Battle::BattleManager;
using Battle::Model;

namespace {

// With a parent, the new model is added to it before it is returned, so calls can be nested:
// makeModel puts the party into the battle and the unit into that party in one line.
Model* addModel(const char* type, Model* parent = nullptr) {
    Model* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create(type);
    if (parent) parent->AddChild(model);
    return model;
}

}  // namespace

Model* BoardStage::makeModel() {
    Battle::BattleFactory::getInstance()->initNodeFactories();
    Model* battle = addModel("BattleModel");
    addModel("PuzzleModel", battle);
    Model* unit = addModel("UnitModel", addModel("PartyModel", battle));
    unit->SetValue("index", 1);
    unit->SetValue("unit_id", 1);
    unit->SetValue("attribute", static_cast<int>(BlockAttribute::Red));
    unit->SetValue("current_tap_count", 1);
    return battle;
}

// Defined here because the header only declares BattleManager, and the unique_ptr needs the whole
// class to delete it.
BoardStage::BoardStage() = default;
BoardStage::~BoardStage() = default;

bool BoardStage::init(unsigned long seed) {
    if (!Layer::init()) return false;
    RandomGenerator::initializeAll(seed);
    My::player()->setTutorialProgress(0);  // beginners have a board of their own
    // A virtual call, which reaches a subclass because it is made from init and not from the
    // constructor.
    battle = makeBattleManager(makeModel());
    // It's always the player's turn here.
    battle->removeDelegateFromAllStates(Battle::BattleNode::getInstance());
    battle->ChangeState(Battle::StateId::PlayerInput);
    puzzleLayer = PuzzleLayer::createForBattle();
    puzzleLayer->setTouchEnabled(true);
    addChild(puzzleLayer);
    scheduleUpdate();
    return true;
}

std::unique_ptr<BattleManager> BoardStage::makeBattleManager(Model* model) {
    return std::make_unique<BattleManager>(model);
}

void BoardStage::update(float seconds) {
    battle->Update(seconds);
    puzzleLayer->update(seconds);
}
