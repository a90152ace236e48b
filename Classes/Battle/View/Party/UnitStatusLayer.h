#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

namespace Battle {
class UnitNode;
}

// What a unit is worth now, with its statuses, while the finger holds its panel.
class UnitStatusLayer : public engine::Layer {
public:
    static UnitStatusLayer* create(Battle::UnitNode* unit, Vec2 position) {
        return engine::make<UnitStatusLayer>();
    }
    virtual float getLayerHeight() const { return getContentSize().height; }
    virtual void scroll(float distance) {}
    virtual void close() { removeFromParent(); }
};
