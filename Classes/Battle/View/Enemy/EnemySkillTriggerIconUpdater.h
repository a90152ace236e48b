#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/Ref.h"

#include <vector>

namespace Battle {

class EnemyNode;

// Announces the skills that an enemy will answer the player with. Shows nothing yet.
class EnemySkillTriggerIconUpdater : public engine::Ref {
public:
    explicit EnemySkillTriggerIconUpdater(engine::Node* anchor) : anchor(anchor) {}

    void addOwner(EnemyNode* enemy) { owners.push_back(enemy); }
    virtual void updateStatus(bool reload) {}

protected:
    engine::Node* anchor;
    std::vector<EnemyNode*> owners;
};

}  // namespace Battle
