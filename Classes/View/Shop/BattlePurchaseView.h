#pragma once

#include "Classes/Keeper/Shop/PurchaseKeeper.h"
#include "platform/engine/node/Layer.h"

#include <functional>

// The store for the paid currency, over a battle.
class BattlePurchaseView : public engine::Layer {
public:
    // Null: there is nothing to buy yet.
    static BattlePurchaseView* create(PurchaseKeeper* keeper, const engine::Color4B& background) {
        return nullptr;
    }
    void setOnExitCallback(std::function<void()> callback) { exited = std::move(callback); }

private:
    std::function<void()> exited;
};
