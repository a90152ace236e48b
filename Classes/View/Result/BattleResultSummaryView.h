#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

// What a battle has brought.
class BattleResultSummaryView {
public:
    // The result of one quest.
    class BattleQuestResultItem : public engine::Layer {
    public:
        static BattleQuestResultItem* create() { return engine::make<BattleQuestResultItem>(); }
    };
};
