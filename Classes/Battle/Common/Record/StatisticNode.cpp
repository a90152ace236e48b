#include "Classes/Battle/Common/Record/StatisticNode.h"

#include <algorithm>

namespace Battle {
namespace {

StatisticNode* instance = nullptr;

}  // namespace

StatisticNode::StatisticNode() : NodeBase(kTypeName) {
    instance = this;
}

StatisticNode::~StatisticNode() {
    if (instance == this) instance = nullptr;
}

StatisticNode* StatisticNode::getInstance() {
    return instance;
}

void StatisticNode::setMaxHP(long long points) {
    long long largest = GetModel()->GetValue<long long>("current_turn_max_hp");
    GetModel()->SetValue("current_turn_max_hp", std::max(largest, points));
}

}  // namespace Battle
