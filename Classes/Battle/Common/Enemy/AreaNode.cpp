/*
 * Walks a battle area from floor to floor and answers for its settings, which are read from the
 * model by key. The model's current_floor picks the current floor among the children. That floor
 * holds the state delegate: set-up attaches it, and moving on takes it from the old floor before
 * the counter changes, because afterwards getCurrentFloor finds another one.
 */
#include "Classes/Battle/Common/Enemy/AreaNode.h"

#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/models/Resource/ImageStore.h"

#include <string_view>

namespace Battle {

void AreaNode::InitWithChildren() {
    const std::vector<FloorNode*> floors = getFloors();
    if (FloorNode* floor = getCurrentFloor()) floor->setStateDelegate();
    // back() needs at least one floor, hence the check.
    if (!floors.empty()) floors.back()->GetModel()->SetValue("is_boss_floor", 1);
    AddStateBeginFunc(StateId::Continue, &AreaNode::onContinueState);
}

FloorNode* AreaNode::getCurrentFloor() const {
    if (!GetModel()) return nullptr;
    const int current = number("current_floor");
    for (NodeBase* child : children()) {
        auto* floor = dynamic_cast<FloorNode*>(child);
        if (floor && floor->getIndex() == current) return floor;
    }
    return nullptr;
}

std::vector<FloorNode*> AreaNode::getFloors() const {
    return GetChildren<FloorNode>();
}

bool AreaNode::hasNext() const {
    // This fits floor numbers that count from 1: of 3 floors, number 2 still has a next one and
    // number 3 has not.
    return number("current_floor") < static_cast<int>(getFloors().size());
}

void AreaNode::forwardToNextFloor() {
    if (FloorNode* floor = getCurrentFloor()) floor->removeStateDelegate();
    GetModel()->SetValue("current_floor", number("current_floor") + 1);
    if (FloorNode* floor = getCurrentFloor()) floor->setStateDelegate();
}

void AreaNode::registEnemyDrop() {
    for (FloorNode* floor : getFloors()) floor->registEnemyDrop();
}

std::string AreaNode::getBackground() const {
    return ImageStore::getBackgroundImage(number("background_id"));
}

std::string AreaNode::getBgm() const {
    return ImageStore::getNormalBattleBgm(number("bgm_id"));
}

std::string AreaNode::getBossBgm() const {
    return ImageStore::getBossBattleBgm(number("boss_bgm_id"));
}

std::string AreaNode::getBossLastBgm() const {
    const int id = number("boss_last_bgm_id");
    return id == -1 ? "" : ImageStore::getBossLastBattleBgm(id);
}

void AreaNode::onContinueState() {
    const int left = getContinueLimit();
    // A limit of 3 becomes 2, while 0 and the unlimited -1 stay as they are.
    if (left > 0) GetModel()->SetValue("continue_limit", left - 1);
}

bool AreaNode::hasOption(const std::string& word) const {
    if (!GetModel()) return false;
    std::string_view options = GetModel()->GetValue<std::string>("options");
    while (!options.empty()) {
        std::size_t comma = options.find(',');
        // Entries are compared whole and without trimming: "a,bc" yields "a", then "bc", so "b" is
        // not found.
        if (options.substr(0, comma) == word) return true;
        options.remove_prefix(comma == options.npos ? options.size() : comma + 1);
    }
    return false;
}

}  // namespace Battle
