#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Ref.h"

#include <vector>

namespace Battle {

class StatusNodeBase;

// Knows the statuses that lie on an enemy, those of the field included.
class MultiSkillIconUpdater : public engine::Ref {
public:
    explicit MultiSkillIconUpdater(engine::Node* anchor) : anchor(anchor) {}

    void addOwner(NodeBase* owner) { owners.push_back(owner); }
    void updateStatus(bool reload);
    bool hasVirus();
    bool hasCounter();

private:
    template <class Status>
    bool has();

    engine::Node* anchor;  // without one it knows nothing
    std::vector<NodeBase*> owners;
    std::vector<StatusNodeBase*> statuses;  // those that have an icon
};

}  // namespace Battle
