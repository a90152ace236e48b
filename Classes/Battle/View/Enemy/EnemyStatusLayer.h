#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

namespace Battle {
class EnemyNode;
}

// What is known of an enemy, while the finger holds it.
class EnemyStatusLayer : public engine::Layer {
public:
    static EnemyStatusLayer* create(Battle::EnemyNode* enemy, Vec2 position) {
        return engine::make<EnemyStatusLayer>();
    }
    virtual float getLayerHeight() const { return getContentSize().height; }
    virtual void scroll(float distance) {}
    virtual void close() { removeFromParent(); }
};
