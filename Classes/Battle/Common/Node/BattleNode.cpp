#include "Classes/Battle/Common/Node/BattleNode.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {
namespace {

BattleNode* instance = nullptr;

template <class T>
T* firstChild(const NodeBase& node) {
    for (NodeBase* child : node.children()) {
        if (auto* match = dynamic_cast<T*>(child)) return match;
    }
    return nullptr;
}

}  // namespace

BattleNode::BattleNode() : NodeBase(kTypeName) {
    instance = this;
}

BattleNode::~BattleNode() {
    if (instance == this) instance = nullptr;
}

BattleNode* BattleNode::getInstance() {
    return instance;
}

PartyNode* BattleNode::getPartyNode() const {
    return firstChild<PartyNode>(*this);
}

AreaNode* BattleNode::getAreaNode() const {
    return firstChild<AreaNode>(*this);
}

PuzzleNode* BattleNode::getPuzzleNode() const {
    return firstChild<PuzzleNode>(*this);
}

FieldNode* BattleNode::getFieldNode() const {
    return firstChild<FieldNode>(*this);
}

int BattleNode::getTargetEnemyIndex() {
    const int index = number("target_enemy_index");
    if (index == -1) return -1;
    AreaNode* area = getAreaNode();
    FloorNode* floor = area ? area->getCurrentFloor() : nullptr;
    if (floor && index >= 0) {
        auto enemies = floor->getEnemies();
        auto place = static_cast<std::size_t>(index);
        if (place < enemies.size() && enemies[place]->isAlive()) return index;
    }
    setTargetEnemyIndex(-1);
    return -1;
}

void BattleNode::setFeverPoint(int points, bool) {
    GetModel()->SetValue("fever_point", points < 0 ? 0 : points);
}

bool BattleNode::isRestart() const {
    auto* battle = dynamic_cast<const BattleModel*>(GetModel());
    return battle && battle->isRestart();
}

int BattleNode::getMode() const {
    return GetModel()->GetValue<int>("mode");
}

int BattleNode::getFeverLevel() const {
    return GetModel()->GetValue<int>("fever_level");
}

bool BattleNode::hasOption(const std::string& word) const {
    AreaNode* area = getAreaNode();
    return area && area->hasOption(word);
}

bool BattleNode::isBlockAvailable(BlockAttribute attribute) const {
    static constexpr const char* kParameters[] = {nullptr,      "red_block",    "green_block",
                                                  "blue_block", "yellow_block", "heal_block"};
    auto index = static_cast<std::size_t>(attribute);
    if (index == 0 || index >= std::size(kParameters)) return true;
    return GetModel()->GetValue<int>(kParameters[index]) == 1;
}

int BattleNode::getBlockSerial() const {
    return GetModel()->GetValue<int>("block_serial");
}

void BattleNode::setBlockSerial(int serial) {
    GetModel()->SetValue("block_serial", serial);
}

}  // namespace Battle
