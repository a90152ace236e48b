#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// Chooses the team for a quest.
class TeamPickerView {
public:
    // One member of the team.
    class PartyMemberItem : public engine::Layer {
    public:
        static PartyMemberItem* create() { return engine::make<PartyMemberItem>(); }
    };
};
