#include "Classes/Battle/Common/Record/ScoreNode.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"

namespace Battle {

bool ScoreNode::isReachedFloorAttackScoreLimit() const {
    const auto& settings = Quorvane::MyBase::application()->getConstants();
    const engine::Value& limit = engine::lookup(settings, "RANKING_QUEST_DAMAGE_LIMIT");
    return !limit.isNull() && getFloorAttackPoint() >= limit.asLong();
}

}  // namespace Battle
